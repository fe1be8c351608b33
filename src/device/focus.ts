import type {ComponentRef} from 'react'
import type {TextInput, ViewStyle} from 'react-native'

/** For controls beside an input that must not take the focus, and with it the keyboard, from it. */
export const keepsFocus: object = {}

/** Hides what lies beside a box and slides into it. */
export const clipped: ViewStyle = {overflow: 'hidden'}

/** Gives an input the focus, with its cursor at a place in its text. */
export function focusAt(input: ComponentRef<typeof TextInput> | null, at: number): void {
  input?.focus()
  input?.setSelection(at, at)
}
