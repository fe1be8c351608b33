import type {ComponentRef, Ref} from 'react'
import {Text as PhoneText, TextInput, type TextInputProps, type TextProps} from 'react-native'

let scaling = false

/** Whether the phone's font size setting enlarges the texts of this package. Told once, at start-up. */
export function scaleFonts(scales: boolean): void {
  scaling = scales
}

export const fontsScale = (): boolean => scaling

// The empty family is the platform's own font, also for a text that lies inside one with another font.
const platformFont = {fontFamily: ''}

export function Text({style, ...props}: TextProps) {
  return <PhoneText allowFontScaling={scaling} {...props} style={[platformFont, style]} />
}

type InputProps = TextInputProps & {ref?: Ref<ComponentRef<typeof TextInput>>}

export function Input({style, ...props}: InputProps) {
  return (
    <TextInput
      allowFontScaling={scaling}
      underlineColorAndroid="transparent"
      {...props}
      style={[platformFont, style]}
    />
  )
}
