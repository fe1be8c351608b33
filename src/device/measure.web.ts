import {UIManager} from 'react-native'

type Tell = (x: number, y: number, width: number, height: number, pageX: number, pageY: number) => void

/**
 * A phone tells where its views lie. For `onLayout` and `measure` a browser would read each one's place by way of all the
 * views around it: hundreds of values a row.
 */
export function measureQuickly(): void {
  const measure = (view: HTMLElement | null, tell: Tell): void => {
    const parent = view?.parentElement
    if (!parent) return
    setTimeout(() => {
      if (!view.isConnected) return
      const isAround = view.offsetParent === parent
      const x = view.offsetLeft + (isAround ? parent.clientLeft : -parent.offsetLeft)
      const y = view.offsetTop + (isAround ? parent.clientTop : -parent.offsetTop)
      const {left, top} = view.getBoundingClientRect()
      tell(x, y, view.offsetWidth, view.offsetHeight, left, top)
    })
  }
  Object.assign(UIManager, {measure})
}
