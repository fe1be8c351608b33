import {StyleSheet, View} from 'react-native'
import {shortName} from '../text/names'
import {Text} from './Text'

type Props = {name: string | undefined; size: number; radius: number; fontSize: number; colour: string}

/** Stands for a person without a photograph. */
export function NameSquare({name, size, radius, fontSize, colour}: Props) {
  return (
    <View style={[styles.square, {width: size, height: size, borderRadius: radius, backgroundColor: colour}]}>
      <Text style={[styles.name, {fontSize}]} numberOfLines={1}>{shortName(name)}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  square: {alignItems: 'center', justifyContent: 'center', overflow: 'hidden'},
  name: {color: '#FFFFFF'},
})
