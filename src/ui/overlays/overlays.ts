import {createContext, use, type ReactNode} from 'react'
import {Keyboard, type ImageSourcePropType, type TextStyle, type ViewStyle} from 'react-native'
import {create} from 'zustand'
import {useShallow} from 'zustand/react/shallow'
import {showToast} from '../../device/showToast'
import {afterPause} from '../../tasks/afterPause'
import {frontPage, isOpenPage} from './pages'

/*
 * Whatever lies over a page is an absolute view of it, drawn by `OverlayHost`: a `Modal` would show above a newer page.
 * It goes with its page; a toast that `outlives` the page is said on by the host. `useOverlays` opens what has no answer,
 * and `overlays` does it for code outside of a page. What answers is a drawer.
 */

export type Side = 'bottom' | 'top' | 'left' | 'right' | 'centre'

/** Closes an overlay. False where it is closing already: what the second of two quick taps chose doesn't count. */
export type Close = () => boolean

export type Opening = {
  draw: (close: Close) => ReactNode
  /** the edge that it slides in from; in the centre it fades in */
  side?: Side
  /** what lies over the page: a dimmed ground, a clear one, or nothing, so that the page can still be used */
  ground?: 'dim' | 'clear' | 'none'
  /** neither a tap outside nor the back key closes it; with 'ground' the key does */
  locked?: boolean | 'ground'
  /** the back key leads a step back in it; where that gives false there is none, and it closes */
  stepBack?: () => boolean
  /** it is a question that has to be read: a second tap doesn't answer it, also where the finger has slipped */
  asks?: boolean
  /** the content gets all of the page, not only what it needs */
  fills?: boolean
  /** it begins to close, and takes no more taps */
  onClosing?: () => void
}

export type Overlay = {key: number; close: Close}

type ToastOptions = {
  /** for longer texts, which take longer to read */
  long?: boolean
  /** stands above the text */
  icon?: ImageSourcePropType
  /** the page may close with it, such as when its work is done: the host then says it on */
  outlives?: boolean
}

export type Toast = ToastOptions & {
  text: string
  /** gives it its whole time, which begins once it is drawn, or once more */
  stays: () => void
}

/** An open overlay. A toast has its words in place of a drawing. */
export type Item = Partial<Opening> & {toast?: Toast; key: number; page: number; closing: boolean}

export const useItems = create<{items: Item[]}>(() => ({items: []}))
const now = (): Item[] => useItems.getState().items
const change = (to: (items: Item[]) => Item[]): void => useItems.setState(({items}) => ({items: to(items)}))

let lastKey = 0

function open(page: number, opening: Partial<Opening> & {toast?: Toast}): Overlay {
  // A list takes its first tap for a wish to hide the keyboard.
  if ((opening.ground ?? 'dim') === 'dim') Keyboard.dismiss()
  const key = (lastKey += 1)
  change(items => [...items, {...opening, key, page, closing: false}])
  return {key, close: () => closeItem(key)}
}

/** Draws an open overlay anew, with what its opener knows now. */
export function redraw(key: number, draw: Opening['draw']): void {
  change(items => items.map(item => (item.key === key ? {...item, draw} : item)))
}

/** It begins to close: `OverlayHost` removes it once it has gone from sight. */
export function closeItem(key: number): boolean {
  const item = now().find(other => other.key === key && !other.closing)
  if (!item) return false
  change(items => items.map(other => (other === item ? {...other, closing: true} : other)))
  item.onClosing?.()
  return true
}

export const removeItem = ({key}: Item): void => change(items => items.filter(item => item.key !== key))

/** A page has gone, and all that lay on it. */
export function removeAll(page: number): void {
  for (const {toast, closing, page: on} of now()) if (on === page && toast?.outlives && !closing) showToast(toast.text)
  change(items => items.filter(item => item.page !== page))
}

const shownFor = {short: 1500, long: 3500}

/** A short message in the page; where that has closed, the host says it. Said again, it only stands there for longer. */
function say(page: number, text: string, options: ToastOptions = {}): void {
  if (!isOpenPage(page)) return showToast(text)
  const said = now().find(item => item.page === page && item.toast?.text === text && !item.closing)
  if (said) return said.toast?.stays()
  const {long} = options
  const {later: stays} = afterPause(() => close(), long ? shownFor.long : shownFor.short)
  const {close} = open(page, {toast: {...options, text, stays}, side: 'centre', ground: 'none'})
}

/** What has to be dealt with before the page below can be used. */
export const topOf = (items: Item[], page: number): Item | undefined =>
  items.findLast(item => item.page === page && item.ground !== 'none' && !item.closing)

/** Whether something lies on a page that has to be dealt with first. */
export const isCovered = (page: number): boolean => topOf(now(), page) !== undefined

/** Closes what lies on top of a page; false when nothing does. The back key comes here first. */
export function closeTopOverlay(page: number): boolean {
  const top = topOf(now(), page)
  if (!top) return false
  if (top.locked !== true && !top.stepBack?.()) closeItem(top.key)
  return true
}

/** The edges from which things came that dim a page, or one of its screens, the newest last. What fills it leaves nothing to dim. */
export const useDimmedFrom = (page: number): readonly Side[] =>
  useItems(
    useShallow(({items}) => {
      const open = items.filter(item => item.page === page && item.ground !== 'none' && !item.closing)
      const dims = open.slice(open.findLastIndex(({fills}) => fills) + 1).filter(({ground = 'dim'}) => ground === 'dim')
      return dims.map(({side = 'bottom'}) => side)
    }),
  )

/** Opens overlays on a screen, and says toasts on its page. */
export const overlaysOn = (screen: () => number, page = screen) => ({
  open: (opening: Opening): Overlay => open(screen(), opening),
  toast: (text: string, options?: ToastOptions): void => say(page(), text, options),
})

/**
 * For what is asked for now: says how it has ended. What a page asks for before anybody has touched it only fills that page.
 * Once it is closed nothing is said of that, or it would be taken for the next page's.
 */
export function toastOfNow(): (text: string) => void {
  const page = frontPage()
  return text => {
    if (!page || page.isTouched || isOpenPage(page.id)) overlays.toast(text)
  }
}

type Overlays = ReturnType<typeof overlaysOn>

/** For code outside a page: opens in the page that was launched or touched last. */
export const overlays: Overlays = overlaysOn(() => frontPage()?.id ?? 0)

export const PageOverlays = createContext<Overlays>(overlays)

/** Opens overlays in the page that draws the caller, however long it takes until it asks. */
export const useOverlays = (): Overlays => use(PageOverlays)

/** How toasts and the answers to a question look in a sub-app, where that differs. */
export type Looks = {toast?: ViewStyle; toastText?: TextStyle; answer?: TextStyle}
export const LooksContext = createContext<Looks>({})
