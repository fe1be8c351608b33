import {useEffect, useRef, useState, type ComponentRef, type ReactElement} from 'react'
import {Animated, PanResponder, Pressable, ScrollView, StyleSheet, View} from 'react-native'
import {nativeDriver} from '../device/host'
import {Text} from './Text'
import {dropsClick, keepsTouch} from '../device/hold'

type Item = {id: string}
type Cell = {at: Animated.ValueXY; size: Animated.Value}

const edge = 70
const fastest = 14

/** All that moves during a drag, outside React: the drawing never changes while a finger is down. */
function createArranger(ids: string[], columns: number, width: number, height: number) {
  let order = ids
  const slot = (index: number) => ({x: (index % columns) * width, y: Math.floor(index / columns) * height})
  const cells = new Map<string, Cell>(
    ids.map((id, index) => [id, {at: new Animated.ValueXY(slot(index), {useNativeDriver: nativeDriver}), size: new Animated.Value(1, {useNativeDriver: nativeDriver})}]),
  )
  let lifted: {id: string; from: {x: number; y: number}; finger: {x: number; y: number}} | undefined
  const glide = (id: string, index: number) =>
    Animated.timing(cells.get(id)!.at, {toValue: slot(index), duration: 180, useNativeDriver: nativeDriver}).start()
  return {
    cells,
    lifted: () => lifted?.id,
    order: () => order,
    lift(id: string) {
      const from = slot(order.indexOf(id))
      lifted = {id, from, finger: {x: 0, y: 0}}
      Animated.timing(cells.get(id)!.size, {toValue: 1.15, duration: 120, useNativeDriver: nativeDriver}).start()
    },
    move(dx: number, dy: number) {
      if (!lifted) return
      const x = lifted.from.x + dx
      const y = lifted.from.y + dy
      cells.get(lifted.id)!.at.setValue({x, y})
      const rows = Math.ceil(order.length / columns)
      const column = Math.max(0, Math.min(columns - 1, Math.round(x / width)))
      const row = Math.max(0, Math.min(rows - 1, Math.round(y / height)))
      const to = Math.min(order.length - 1, row * columns + column)
      const now = order.indexOf(lifted.id)
      if (to === now) return
      const others = order.filter(id => id !== lifted!.id)
      order = [...others.slice(0, to), lifted.id, ...others.slice(to)]
      for (let at = Math.min(to, now); at <= Math.max(to, now); at += 1) if (order[at] !== lifted.id) glide(order[at]!, at)
    },
    drop() {
      if (!lifted) return
      glide(lifted.id, order.indexOf(lifted.id))
      Animated.timing(cells.get(lifted.id)!.size, {toValue: 1, duration: 120, useNativeDriver: nativeDriver}).start()
      lifted = undefined
    },
  }
}

type Props<T extends Item> = {items: T[]; columns: number; width: number; height: number; draw: (item: T) => ReactElement; label: string}

export function Arrange<T extends Item>({items, columns, width, height, draw, label}: Props<T>) {
  const list = useRef<ComponentRef<typeof ScrollView>>(null)
  const frame = useRef<ComponentRef<typeof View>>(null)
  const [arranger] = useState(() => createArranger(items.map(({id}) => id), columns, width, height))
  const [holding, setHolding] = useState<string>()
  const [gesture] = useState(() => createGesture(arranger))
  useEffect(() => keepsTouch(frame.current, () => arranger.lifted() !== undefined), [arranger])
  const rows = Math.ceil(items.length / columns)
  return (
    <View style={styles.fill} ref={frame} onLayout={() => frame.current!.measure((_x, _y, _w, h, _px, y) => gesture.frameAt(y, h))} {...gesture.responder(() => setHolding(undefined)).panHandlers}>
      <ScrollView
        ref={list}
        scrollEnabled={!holding}
        scrollEventThrottle={16}
        onScroll={({nativeEvent}) => gesture.scrolled(nativeEvent.contentOffset.y, nativeEvent.contentSize.height)}>
        <Text style={styles.head}>{label}</Text>
        <View style={{height: rows * height, width: columns * width}}>
          {items.map(item => {
            const cell = arranger.cells.get(item.id)!
            return (
              <Animated.View
                key={item.id}
                style={[styles.cell, {width, height, zIndex: item.id === holding ? 1 : 0, transform: [{translateX: cell.at.x}, {translateY: cell.at.y}, {scale: cell.size}]}]}>
                <Pressable
                  style={styles.fill}
                  delayLongPress={350}
                  accessibilityLabel={item.id}
                  onLongPress={() => {
                    gesture.begin(list.current)
                    arranger.lift(item.id)
                    setHolding(item.id)
                  }}
                  onPressOut={() => {
                    // The press ends too when the drag takes the touch over, just before it does.
                    setTimeout(() => {
                      if (gesture.taken()) return
                      arranger.drop()
                      setHolding(undefined)
                    })
                  }}>
                  {draw(item)}
                </Pressable>
              </Animated.View>
            )
          })}
        </View>
        <View style={{height: 600}} />
      </ScrollView>
    </View>
  )
}

function createGesture(arranger: ReturnType<typeof createArranger>) {
  let offset = 0
  let began = 0
  let content = 0
  let top = 0
  let bottom = 0
  let scroller: ComponentRef<typeof ScrollView> | null = null
  let finger = {dx: 0, dy: 0, y: 0}
  let taken = false
  let ticking = 0
  const place = () => arranger.move(finger.dx, finger.dy + offset - began)
  const tick = () => {
    ticking = 0
    if (!arranger.lifted()) return
    const over = finger.y < top + edge ? finger.y - top - edge : finger.y > bottom - edge ? finger.y - bottom + edge : 0
    if (over === 0) return
    const next = Math.max(0, Math.min(content - (bottom - top), offset + fastest * Math.max(-1, Math.min(1, over / edge))))
    if (next !== offset) {
      offset = next
      scroller?.scrollTo({y: next, animated: false})
      place()
    }
    ticking = requestAnimationFrame(tick)
  }
  let dropped = () => {}
  const end = () => {
    taken = false
    arranger.drop()
    dropped()
  }
  const pan = PanResponder.create({
    onMoveShouldSetPanResponderCapture: () => arranger.lifted() !== undefined,
    onPanResponderGrant: () => (taken = true),
    onPanResponderTerminationRequest: () => false,
    onPanResponderMove: (_event, {dx, dy, moveY}) => {
      finger = {dx, dy, y: moveY}
      place()
      if (!ticking) ticking = requestAnimationFrame(tick)
    },
    onPanResponderRelease: () => {
      dropsClick()
      end()
    },
    onPanResponderTerminate: end,
  })
  return {
    responder(then: () => void) {
      dropped = then
      return pan
    },
    taken: () => taken,
    frameAt: (y: number, height: number) => {
      top = y
      bottom = y + height
    },
    scrolled: (y: number, height: number) => {
      if (!arranger.lifted()) offset = y
      content = height
    },
    begin: (list: ComponentRef<typeof ScrollView> | null) => {
      scroller = list
      began = offset
      finger = {dx: 0, dy: 0, y: (top + bottom) / 2}
      if (!content) content = 1e5
    },
  }
}

const styles = StyleSheet.create({
  fill: {flex: 1, userSelect: 'none'},
  head: {height: 40, lineHeight: 40, paddingLeft: 12},
  cell: {position: 'absolute', top: 0, left: 0},
})
