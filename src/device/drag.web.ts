import type * as Phone from './drag'

export const keepTouch: typeof Phone.keepTouch = (node, isHeld) => {
  const element = node as HTMLElement
  const refuse = (event: Event) => isHeld() && event.cancelable && event.preventDefault()
  const refuseMenu = (event: Event) => event.preventDefault()
  // React's own listeners are passive, and can't refuse a move.
  element.addEventListener('touchmove', refuse, {passive: false})
  element.addEventListener('contextmenu', refuseMenu)
  return () => {
    element.removeEventListener('touchmove', refuse)
    element.removeEventListener('contextmenu', refuseMenu)
  }
}

// A mouse that has dragged something still sends a click to what lies under it.
export const dropClick: typeof Phone.dropClick = () => {
  const drop = (event: Event) => event.stopPropagation()
  document.addEventListener('click', drop, {capture: true, once: true})
  setTimeout(() => document.removeEventListener('click', drop, {capture: true}))
}
