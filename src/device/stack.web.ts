import type * as Phone from './stack'

// The browser's stack hides the screen below with `display: none`, where a list draws all its rows and loses its
// place, unless the screen above counts as see-through.
export const presentation: typeof Phone.presentation = 'transparentModal'
