import {StyleSheet, View} from 'react-native'
import {shortName} from '../../text/names'
import {colours} from '../colours'
import {Text, textScale} from '../Text'

type Props = {name: string | undefined; size: number; radius: number; fontSize: number; colour: string}

/** Stands for a person without a photograph. */
export function NameSquare({name, size, radius, fontSize, colour}: Props) {
  // The square doesn't grow with the phone's font size, so neither may the name in it.
  const fixed = fontSize / textScale()
  return (
    <View style={[styles.square, {width: size, height: size, borderRadius: radius, backgroundColor: colour}]}>
      <Text style={[styles.name, {fontSize: fixed}]} numberOfLines={1}>
        {shortName(name)}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  // A browser drops the click on what goes while it is pressed, as this does where the photograph comes.
  square: {alignItems: 'center', justifyContent: 'center', overflow: 'hidden', pointerEvents: 'none'},
  name: {color: colours.white},
})
