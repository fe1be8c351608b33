import {StyleSheet} from 'react-native'
import {colours} from '../ui/colours'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'

type Props = {text: string; busy?: boolean; onPress: () => void}

/** A blue word to tap, at the end of a title bar or a line. The finger has more room than the eye sees. */
export const WordButton = ({text, busy = false, onPress}: Props) => (
  <Text accessibilityRole="button" disabled={busy} style={[styles.word, busy && styles.busy]} onPress={onPress}>
    {text}
  </Text>
)

const {scaleSize} = officeDesign
const around = scaleSize(24)

const styles = StyleSheet.create({
  word: {margin: -around, padding: around, fontSize: scaleSize(30), color: colours.main},
  busy: {opacity: 0.5},
})
