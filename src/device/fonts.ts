import type {StyleProp, TextStyle} from 'react-native'

/** A text's style by the user's font size setting: Android enlarges texts itself. */
export const enlarged = (style: StyleProp<TextStyle>): StyleProp<TextStyle> => style
