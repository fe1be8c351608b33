import type {ComponentRef, Ref} from 'react'
import {Text as PhoneText, TextInput, type StyleProp, type TextInputProps, type TextProps, type TextStyle} from 'react-native'
import {enlarged} from '../device/fonts'
import {fontScale} from '../device/host'

let scaling = false

/** Whether the phone's font size setting enlarges the texts of this package. Told once, at start-up. */
export function scaleFonts(scales: boolean): void {
  scaling = scales
}

/** How much larger than in the design this package's texts are. */
export const textScale = (): number => (scaling ? fontScale() : 1)

// The empty family is the platform's own font, also for a text that lies inside one with another font.
const platformFont = {fontFamily: ''}

const fontOf = (style: StyleProp<TextStyle>): StyleProp<TextStyle> =>
  scaling ? enlarged([platformFont, style]) : [platformFont, style]

export function Text({style, ...props}: TextProps) {
  return <PhoneText allowFontScaling={scaling} {...props} style={fontOf(style)} />
}

type InputProps = TextInputProps & {ref?: Ref<ComponentRef<typeof TextInput>>}

export function Input({style, ...props}: InputProps) {
  return <TextInput allowFontScaling={scaling} underlineColorAndroid="transparent" {...props} style={fontOf(style)} />
}
