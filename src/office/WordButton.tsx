import {StyleSheet} from 'react-native'
import {colours} from '../ui/colours'
import {Word} from '../ui/Press'
import {officeDesign} from '../ui/scale'

type Props = {
  text: string
  busy?: boolean
  /** grey: it only leaves something */
  quiet?: boolean
  onPress: () => void
}

/** A blue word to tap, at the end of a title bar or a line. The finger has more room than the eye sees. */
export const WordButton = ({text, busy = false, quiet, onPress}: Props) => (
  <Word hitSlop={12} disabled={busy} style={[styles.word, quiet && styles.quiet, busy && styles.busy]} onPress={onPress}>
    {text}
  </Word>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  word: {fontSize: scaleSize(30), color: colours.main},
  quiet: {color: colours.content},
  busy: {opacity: 0.4},
})
