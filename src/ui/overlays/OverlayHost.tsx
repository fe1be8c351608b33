import {use, useEffect, useEffectEvent, useLayoutEffect, useRef, useState, type ComponentRef, type ReactNode} from 'react'
import {Animated, Image, StyleSheet, View, type StyleProp, type ViewStyle} from 'react-native'
import {useShallow} from 'zustand/react/shallow'
import {clipped, keepsFocus} from '../../device/focus'
import {nativeDriver} from '../../device/host'
import {colours, faded} from '../colours'
import {Guard} from '../Guard'
import {useKeyboardCover} from '../keyboard'
import {Pressable, uncover, Word} from '../Press'
import {phoneDesign} from '../scale'
import {Text} from '../Text'
import {
  closeItem,
  LooksContext,
  overlaysOn,
  PageOverlays,
  removeAll,
  removeItem,
  topOf,
  useItems,
  type Close,
  type Item,
  type Side,
  type Toast,
} from './overlays'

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
    overlaysOn(
      () => page,
      () => toasts,
    ),
  )
  const top = topOf(items, page)
  useEffect(() => () => removeAll(page), [page])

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
  const aboveKeyboard = {paddingBottom: covered}
  return (
    <View {...frame} style={styles.layers}>
      {items
        .filter(({toast}) => !toast)
        .map(item => (
          <Layer
            key={item.key}
            item={item}
            hidden={item.ground !== 'none' && item !== top}
            style={[styles.layer, places[item.side ?? 'bottom'], aboveKeyboard]}
          />
        ))}
      {/* Toasts stand under one another, and below the middle, where an empty screen has its text and button. */}
      <View
        accessibilityLiveRegion="polite"
        style={[styles.layer, styles.untouched, places.centre, aboveKeyboard, !covered && styles.lower]}>
        {items.map(item => item.toast && <Layer key={item.key} item={item} />)}
      </View>
    </View>
  )
}

const duration = 200

/** One overlay on its ground, which comes in, stands, and leaves. */
function Layer({item, hidden, style}: {item: Item; hidden?: boolean; style?: StyleProp<ViewStyle>}) {
  const {side = 'bottom', ground = 'dim', locked, asks, fills, closing} = item
  const [shown] = useState(() => new Animated.Value(0))
  const [size, setSize] = useState<{width: number; height: number}>()
  /** Until it stands still nobody can have aimed at something in it, nor beside it. */
  const [stands, setStands] = useState(false)
  const done = useEffectEvent(() => removeItem(item))
  const ready = size !== undefined
  const content = useRef<ComponentRef<typeof View>>(null)
  // The phone knows its size at once. The layout event comes later, behind whatever else the tap has begun.
  useLayoutEffect(() => content.current?.measure((_x, _y, width, height) => setSize({width, height})), [])
  useEffect(() => {
    if (!ready && !closing) return
    const way = Animated.timing(shown, {toValue: closing ? 0 : 1, duration, useNativeDriver: nativeDriver})
    way.start(() => {
      if (closing) done()
      else if (asks) setTimeout(() => setStands(true), duration)
      else setStands(true)
    })
  }, [shown, closing, ready, asks])
  useLayoutEffect(() => {
    if (ground === 'none') return
    uncover()
    return uncover
  }, [ground])
  const close = () => closeItem(item.key)

  return (
    <View aria-hidden={hidden} style={[style, {pointerEvents: ground === 'none' ? 'none' : 'auto'}]}>
      {ground !== 'none' && (
        <Animated.View style={[StyleSheet.absoluteFill, ground === 'dim' && styles.dimmed, {opacity: shown}]}>
          <Pressable
            touch="none"
            {...keepsFocus}
            accessibilityLabel="关闭"
            style={styles.fill}
            onPress={() => !locked && stands && close()}
          />
        </Animated.View>
      )}
      <Animated.View
        ref={content}
        onLayout={event => setSize(event.nativeEvent.layout)}
        style={[
          fills ? styles.fill : styles.fitting,
          ground === 'none' || !stands || closing ? styles.untouched : styles.passing,
          {opacity: ready ? (side === 'centre' ? shown : 1) : 0, transform: slide(side, shown, size)},
        ]}>
        <Guard
          broken={
            <Word style={styles.broken} onPress={close}>
              页面出错了
            </Word>
          }>
          <Content item={item} close={close} />
        </Guard>
      </Animated.View>
    </View>
  )
}

/** A part of its own, so that the guard around it sees it fail. */
const Content = ({item: {toast, draw}, close}: {item: Item; close: Close}) => (toast ? <ToastBox {...toast} /> : draw?.(close))

function ToastBox({text, icon, stays}: Toast) {
  const looks = use(LooksContext)
  useEffect(stays, [stays])
  return (
    <View accessibilityRole="alert" accessibilityLiveRegion="polite" style={[styles.toast, looks.toast]}>
      {icon && <Image source={icon} style={styles.toastIcon} />}
      <Text style={[styles.toastText, looks.toastText]}>{text}</Text>
    </View>
  )
}

function slide(side: Side, shown: Animated.Value, size = {width: 0, height: 0}) {
  const from = {bottom: size.height, top: -size.height, left: -size.width, right: size.width, centre: 0}[side]
  const way = shown.interpolate({inputRange: [0, 1], outputRange: [from, 0]})
  return side === 'left' || side === 'right' ? [{translateX: way}] : [{translateY: way}]
}

/** how much darker a ground makes what lies below it */
export const dimming = 0.4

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
  dimmed: {backgroundColor: faded(colours.black, dimming)},
  // The keyboard may leave less room than it would take.
  fitting: {flexShrink: 1},
  layers: {position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, pointerEvents: 'box-none'},
  layer: {position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, ...clipped},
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
  toastText: {color: colours.white, fontSize: 15, textAlign: 'center'},
})
