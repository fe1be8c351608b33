/** For controls beside an input that must not take the focus, and with it the keyboard, from it. */
export const keepsFocus: object = {}
