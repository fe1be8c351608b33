import {StyleSheet, type StyleProp, type TextStyle} from 'react-native'
import {colours} from '../ui/colours'
import {phoneDesign} from '../ui/scale'
import {Text} from '../ui/Text'

type Props = {text: string; style?: StyleProp<TextStyle>; onPress: () => void}

/** Looks like an input, and opens the drawer that has it. */
export const CommentPrompt = ({text, style, onPress}: Props) => (
  <Text accessibilityRole="button" style={[styles.prompt, style]} numberOfLines={1} onPress={onPress}>
    {text}
  </Text>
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
