import {
  createContext,
  use,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  type ComponentRef,
  type ReactNode,
} from 'react'
import {
  Animated,
  Image,
  Keyboard,
  StyleSheet,
  View,
  type ImageSourcePropType,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native'
import {create} from 'zustand'
import {useShallow} from 'zustand/react/shallow'
import {keepsFocus} from '../../device/focus'
import {nativeDriver} from '../../device/host'
import {showToast} from '../../device/showToast'
import {afterPause} from '../../tasks/afterPause'
import {colours, faded} from '../colours'
import {Guard} from '../Guard'
import {useKeyboardCover} from '../keyboard'
import {Pressable, Word} from '../Press'
import {phoneDesign} from '../scale'
import {Text} from '../Text'
import {frontPage, isOpenPage} from './pages'

/*
 * Whatever lies over a page is an absolute view of it: a `Modal` would show above a newer page. It goes with its page;
 * a toast that `outlives` the page is said on by the host. `useOverlays` opens what has no answer, and `overlays` does
 * it for code outside of a page.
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
  /** the content gets all of the page, not only what it needs */
  fills?: boolean
  /** it begins to close, and takes no more taps */
  onClosing?: () => void
  /** it is gone */
  onClosed?: () => void
}

export type Overlay = {key: number; close: Close}

/** What a toast is besides. `stays` gives it its whole time once more. */
type Said = {text?: string; outlives?: boolean; stays?: () => void}

type Item = Opening & {key: number; page: number; openedAt: number; closing: boolean} & Said

const useItems = create<{items: Item[]}>(() => ({items: []}))
let lastKey = 0

const change = (items: (items: Item[]) => Item[]) => useItems.setState(state => ({items: items(state.items)}))

function closeItem(key: number): boolean {
  const item = useItems.getState().items.find(other => other.key === key && !other.closing)
  if (!item) return false
  change(items => items.map(other => (other === item ? {...other, closing: true} : other)))
  item.onClosing?.()
  return true
}

function open(page: number, opening: Opening & Said): Overlay {
  // A list takes its first tap for a wish to hide the keyboard.
  if ((opening.ground ?? 'dim') === 'dim') Keyboard.dismiss()
  const key = (lastKey += 1)
  const close = () => closeItem(key)
  change(items => [...items, {...opening, key, page, openedAt: Date.now(), closing: false}])
  return {key, close}
}

/** Draws an open overlay anew, with what its opener knows now. */
export function redraw(key: number, draw: Opening['draw']): void {
  change(items => items.map(item => (item.key === key ? {...item, draw} : item)))
}

function remove(item: Item): void {
  change(items => items.filter(({key}) => key !== item.key))
  item.onClosed?.()
}

const shownFor = {short: 1500, long: 3500}

/** A page has gone, and all that lay on it. */
function drop(page: number): void {
  const {items} = useItems.getState()
  items.forEach(item => item.page === page && item.outlives && !item.closing && showToast(item.text ?? ''))
  change(all => all.filter(item => item.page !== page))
}

type ToastOptions = {
  /** for longer texts, which then stand at the bottom, where they hide less */
  long?: boolean
  /** stands above the text */
  icon?: ImageSourcePropType
  /** the page may close with it, such as when its work is done: the host then says it on */
  outlives?: boolean
}

/** A short message in the page; where that has closed, the host says it. Said again, it only stands there for longer. */
function toast(page: number, text: string, {long = false, icon, outlives}: ToastOptions = {}): void {
  if (!isOpenPage(page)) return showToast(text)
  const said = useItems.getState().items.find(item => item.page === page && item.text === text && !item.closing)
  if (said) return said.stays?.()
  const {later: stays} = afterPause(() => close(), long ? shownFor.long : shownFor.short)
  const {close} = open(page, {
    text,
    outlives,
    stays,
    side: long ? 'bottom' : 'centre',
    ground: 'none',
    draw: () => <Toast text={text} low={long} icon={icon} />,
  })
  stays()
}

/** What has to be dealt with before the page below can be used. */
const topOf = (items: Item[], page: number): Item | undefined =>
  items.findLast(item => item.page === page && item.ground !== 'none' && !item.closing)

/** Whether something lies on a page that has to be dealt with first. */
export const isCovered = (page: number): boolean => topOf(useItems.getState().items, page) !== undefined

/** Closes what lies on top of a page; false when nothing does. The back key comes here first. */
export function closeTopOverlay(page: number): boolean {
  const top = topOf(useItems.getState().items, page)
  if (!top) return false
  if (top.locked !== true) closeItem(top.key)
  return true
}

const overlaysOf = (screen: () => number, page = screen) => ({
  open: (opening: Opening): Overlay => open(screen(), opening),
  toast: (text: string, options?: ToastOptions): void => toast(page(), text, options),
})

/** The edge from which something came that dims a page, or one of its screens. What fills it leaves nothing to dim. */
export const useDimmedFrom = (page: number): Side | undefined =>
  useItems(({items}) => {
    const top = topOf(items, page)
    return top && !top.fills && (top.ground ?? 'dim') === 'dim' ? (top.side ?? 'bottom') : undefined
  })

type Overlays = ReturnType<typeof overlaysOf>

/** For code outside a page: opens in the page that was launched or touched last. */
export const overlays: Overlays = overlaysOf(() => frontPage()?.id ?? 0)

const PageOverlays = createContext<Overlays>(overlays)

/** Opens overlays in the page that draws the caller, however long it takes until it asks. */
export const useOverlays = (): Overlays => use(PageOverlays)

/** How toasts and the answers to a question look in a sub-app, where that differs. */
export type Looks = {toast?: ViewStyle; toastText?: TextStyle; answer?: TextStyle}
export const LooksContext = createContext<Looks>({})

function Toast({text, low, icon}: {text: string; low: boolean; icon?: ImageSourcePropType}) {
  const looks = use(LooksContext)
  return (
    <View accessibilityRole="alert" accessibilityLiveRegion="polite" style={[styles.toast, low && styles.low, looks.toast]}>
      {icon && <Image source={icon} style={styles.toastIcon} />}
      <Text style={[styles.toastText, looks.toastText]}>{text}</Text>
    </View>
  )
}

type HostProps = {
  page: number
  /** the host around this one, in which the toasts stand: they outlive the screen */
  toasts?: number
  children: ReactNode
}

/** Draws the overlays of a page, or of one screen, above it. They share its contexts and go with it. */
export function OverlayHost({page, toasts = page, children}: HostProps) {
  const items = useItems(useShallow(state => state.items.filter(item => item.page === page)))
  const [own] = useState(() =>
    overlaysOf(
      () => page,
      () => toasts,
    ),
  )
  const top = topOf(items, page)
  useEffect(() => () => drop(page), [page])

  return (
    <PageOverlays value={own}>
      <View style={styles.fill} aria-hidden={top !== undefined}>
        {children}
      </View>
      {items.length > 0 && <Layers items={items} top={top} />}
    </PageOverlays>
  )
}

function Layers({items, top}: {items: Item[]; top?: Item}) {
  const {frame, covered} = useKeyboardCover()
  return (
    <View {...frame} style={styles.layers}>
      {items.map(
        item =>
          item.text === undefined && (
            <Layer
              key={item.key}
              item={item}
              hidden={item.ground !== 'none' && item !== top}
              style={[styles.layer, places[item.side ?? 'bottom'], {paddingBottom: covered}]}
            />
          ),
      )}
      {/* Toasts stand under one another, and below the middle, where an empty screen has its text and button. */}
      {(['centre', 'bottom'] as const).map(place => (
        <View
          key={place}
          accessibilityLiveRegion="polite"
          style={[
            styles.layer,
            styles.untouched,
            places[place],
            {paddingBottom: covered},
            place === 'centre' && !covered && styles.lower,
          ]}>
          {items.map(item => item.text !== undefined && item.side === place && <Layer key={item.key} item={item} />)}
        </View>
      ))}
    </View>
  )
}

const duration = 200
const doubleTap = 400

function Layer({item, hidden, style}: {item: Item; hidden?: boolean; style?: StyleProp<ViewStyle>}) {
  const {side = 'bottom', ground = 'dim', locked, fills, closing, openedAt} = item
  const [shown] = useState(() => new Animated.Value(0))
  const [size, setSize] = useState<{width: number; height: number}>()
  // Until it stands still nobody can have aimed at something in it: that is the second of two quick taps. The second
  // tap on what closes it isn't meant for the page below either.
  const [stands, setStands] = useState(false)
  const done = useEffectEvent(() => remove(item))
  const ready = size !== undefined
  const content = useRef<ComponentRef<typeof View>>(null)
  // The phone knows its size at once. The layout event comes later, behind whatever else the tap has begun.
  useLayoutEffect(() => content.current?.measure((_x, _y, width, height) => setSize({width, height})), [])
  useEffect(() => {
    if (!ready && !closing) return
    Animated.timing(shown, {toValue: closing ? 0 : 1, duration, useNativeDriver: nativeDriver}).start(() =>
      closing ? done() : setStands(true),
    )
  }, [shown, closing, ready])
  const close = () => closeItem(item.key)
  // The second of two quick taps falls on the ground, and isn't meant to close what the first one opened.
  const leave = () => !locked && Math.abs(Date.now() - openedAt) > doubleTap && close()

  return (
    <View aria-hidden={hidden} style={[style, {pointerEvents: ground === 'none' ? 'none' : 'auto'}]}>
      {ground !== 'none' && (
        <Animated.View style={[StyleSheet.absoluteFill, ground === 'dim' && dimmed, {opacity: shown}]}>
          <Pressable touch="none" {...keepsFocus} accessibilityLabel="关闭" style={styles.fill} onPress={leave} />
        </Animated.View>
      )}
      <Animated.View
        ref={content}
        onLayout={event => setSize(event.nativeEvent.layout)}
        style={[
          fills ? styles.fill : styles.fitting,
          ground === 'none' || !stands || closing ? styles.untouched : styles.passing,
          {opacity: ready ? (side === 'centre' ? shown : 1) : 0},
          {
            transform: slide(side, shown, size),
          },
        ]}>
        <Guard
          broken={
            <Word style={styles.broken} onPress={close}>
              页面出错了
            </Word>
          }>
          <Drawn draw={item.draw} close={close} />
        </Guard>
      </Animated.View>
    </View>
  )
}

/** A part of its own, so that the guard around it sees it fail. */
const Drawn = ({draw, close}: {draw: Opening['draw']; close: Close}) => draw(close)

function slide(side: Side, shown: Animated.Value, size = {width: 0, height: 0}) {
  const from = {bottom: size.height, top: -size.height, left: -size.width, right: size.width, centre: 0}[side]
  const way = shown.interpolate({inputRange: [0, 1], outputRange: [from, 0]})
  return side === 'left' || side === 'right' ? [{translateX: way}] : [{translateY: way}]
}

export const dimmed = {backgroundColor: faded(colours.black, 0.4)}

const places: Record<Side, ViewStyle> = {
  bottom: {justifyContent: 'flex-end'},
  top: {justifyContent: 'flex-start'},
  left: {alignItems: 'flex-start'},
  right: {alignItems: 'flex-end'},
  centre: {justifyContent: 'center', alignItems: 'center'},
}

const styles = StyleSheet.create({
  broken: {padding: 32, textAlign: 'center', color: colours.content, backgroundColor: colours.white},
  fill: {flex: 1},
  // The keyboard may leave less room than it would take.
  fitting: {flexShrink: 1},
  layers: {position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, pointerEvents: 'box-none'},
  layer: {position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, overflow: 'hidden'},
  passing: {pointerEvents: 'box-none'},
  untouched: {pointerEvents: 'none'},
  lower: {top: '65%'},
  toast: {
    maxWidth: phoneDesign.scaleSize(300),
    margin: 4,
    paddingVertical: 14,
    paddingHorizontal: 24,
    alignItems: 'center',
    borderRadius: 9,
    backgroundColor: faded(colours.black, 0.75),
  },
  toastIcon: {width: phoneDesign.scaleSize(34), height: phoneDesign.scaleSize(34), marginBottom: 10},
  low: {alignSelf: 'center', marginBottom: 60},
  toastText: {color: colours.white, fontSize: 15, textAlign: 'center'},
})
