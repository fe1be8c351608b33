import {StyleSheet, type StyleProp, type ViewStyle} from 'react-native'
import {colours} from '../ui/colours'
import {Word} from '../ui/Press'
import {phoneDesign} from '../ui/scale'

type Props = {text: string; style?: StyleProp<ViewStyle>; onPress: () => void}

/** Looks like an input, and opens the drawer that has it. */
export const CommentPrompt = ({text, style, onPress}: Props) => (
  <Word place={style} style={styles.prompt} numberOfLines={1} onPress={onPress}>
    {text}
  </Word>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  prompt: {
    paddingHorizontal: scaleSize(14),
    borderRadius: scaleSize(18),
    overflow: 'hidden',
    fontSize: scaleSize(14),
    lineHeight: scaleSize(36),
    color: colours.tips,
    backgroundColor: colours.touched,
  },
})
