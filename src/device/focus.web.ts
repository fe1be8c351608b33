import type * as Phone from './focus'

// A browser moves the focus to whatever is pressed; a phone doesn't.
export const keepsFocus: typeof Phone.keepsFocus = {onMouseDown: (event: Event) => event.preventDefault()}

// A browser scrolls what is merely hidden into sight, to show what has the focus, and the box stays out of place.
export const clipped = {overflow: 'clip'} as object

export const focusAt: typeof Phone.focusAt = (input, at) => {
  input?.focus()
  const element = input as unknown as HTMLTextAreaElement | null
  element?.setSelectionRange(at, at)
}
