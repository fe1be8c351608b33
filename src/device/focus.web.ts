import type * as Phone from './focus'

// A browser moves the focus to whatever is pressed; a phone doesn't.
export const keepsFocus: typeof Phone.keepsFocus = {onMouseDown: (event: Event) => event.preventDefault()}
