import {StyleSheet} from 'react-native'
import type * as Phone from './fonts'
import {fontScale} from './host'

export const enlarged: typeof Phone.enlarged = style => {
  const scale = fontScale()
  if (scale === 1) return style
  const {fontSize, lineHeight} = StyleSheet.flatten(style) ?? {}
  if (!fontSize) return style
  return [style, {fontSize: fontSize * scale, lineHeight: lineHeight && lineHeight * scale}]
}
