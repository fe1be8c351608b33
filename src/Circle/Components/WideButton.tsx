import {StyleSheet, type StyleProp, type ViewStyle} from 'react-native'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'

export function WideButton({title, style, onPress}: {title: string; style?: StyleProp<ViewStyle>; onPress?: () => void}) {
  return (
    <Pressable style={[styles.button, style]} onPress={onPress}>
      <Text style={styles.title}>{title}</Text>
    </Pressable>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  button: {
    height: scaleSize(46),
    borderRadius: scaleSize(23),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colours.main,
  },
  title: {fontSize: scaleSize(16), color: colours.white},
})
