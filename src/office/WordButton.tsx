import {StyleSheet} from 'react-native'
import {colours} from '../ui/colours'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'

type Props = {
  text: string
  busy?: boolean
  /** grey: it only leaves something */
  quiet?: boolean
  onPress: () => void
}

/** A blue word to tap, at the end of a title bar or a line. The finger has more room than the eye sees. */
export const WordButton = ({text, busy = false, quiet, onPress}: Props) => (
  <Text
    accessibilityRole="button"
    disabled={busy}
    style={[styles.word, quiet && styles.quiet, busy && styles.busy]}
    onPress={onPress}>
    {text}
  </Text>
)

const {scaleSize} = officeDesign
const around = scaleSize(24)

const styles = StyleSheet.create({
  word: {margin: -around, padding: around, fontSize: scaleSize(30), color: colours.main},
  quiet: {color: colours.content},
  busy: {opacity: 0.5},
})
