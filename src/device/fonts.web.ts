import {StyleSheet} from 'react-native'
import type * as Phone from './fonts'
import {fontScale} from './host'

export const enlarged: typeof Phone.enlarged = style => {
  const scale = fontScale()
  const {fontSize, lineHeight} = StyleSheet.flatten(style) ?? {}
  if (scale === 1 || !fontSize) return style
  return [style, {fontSize: fontSize * scale, lineHeight: lineHeight && lineHeight * scale}]
}
