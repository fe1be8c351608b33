import type {ComponentRef} from 'react'
import type {TextInput} from 'react-native'

/** For controls beside an input that must not take the focus, and with it the keyboard, from it. */
export const keepsFocus: object = {}

/** Gives an input the focus, with its cursor at a place in its text. */
export function focusAt(input: ComponentRef<typeof TextInput> | null, at: number): void {
  input?.focus()
  input?.setSelection(at, at)
}
