import {useEffect, useEffectEvent, useRef, useState, type ComponentRef, type ReactElement} from 'react'
import {Animated, PanResponder, StyleSheet, View} from 'react-native'
import {createStore, useStore} from 'zustand'
import {dropClick, keepTouch} from '../../device/drag'
import {colours, faded} from '../colours'
import {MoreActions, Pressable} from '../Press'
import {useGlide} from '../useGlide'

type Props<Item> = {
  items: readonly Item[]
  keyOf: (item: Item) => string
  /** of each row */
  height: number
  draw: (item: Item) => ReactElement
  /** takes the items in their new order, once a row is dropped */
  change: (items: readonly Item[]) => void
  /** While a row is held, the page around must not scroll. */
  hold: (holding: boolean) => void
}

/**
 * Rows that are brought into another order: one that is pressed for long follows the finger, and the others make room.
 * Screen readers offer the steps up and down at the buttons of a row.
 */
export function Arrange<Item>({items, keyOf, height, draw, change, hold}: Props<Item>) {
  const frame = useRef<ComponentRef<typeof View>>(null)
  const [drag] = useState(() => createDrag(height))
  const {lifted, from, to} = useStore(drag.store)
  const drop = useEffectEvent((at: number, place: number) => {
    hold(false)
    if (at !== place) change(moved(items, at, place))
  })
  useEffect(() => drag.onDrop((at, place) => drop(at, place)), [drag])
  useEffect(() => keepTouch(frame.current, drag.isHolding), [drag])

  const placeOf = (at: number): number => {
    if (!lifted) return at
    if (at === from) return to
    return at > from && at <= to ? at - 1 : at < from && at >= to ? at + 1 : at
  }
  return (
    <View ref={frame} style={{height: items.length * height}} {...drag.handlers}>
      {items.map((item, at) => {
        const isLifted = lifted && at === from
        const steps = [
          {label: '上移', to: at - 1},
          {label: '下移', to: at + 1},
        ]
          .filter(({to: place}) => items[place])
          .map(({label, to: place}) => ({label, act: () => change(moved(items, at, place))}))
        return (
          <Row key={keyOf(item)} top={placeOf(at) * height} height={height} finger={isLifted ? drag.finger : undefined}>
            <Pressable
              accessible={false}
              touch="none"
              style={styles.fill}
              delayLongPress={350}
              onLongPress={() => {
                drag.lift(at, items.length)
                hold(true)
              }}
              onPressOut={drag.pressEnds}>
              <MoreActions value={steps}>{draw(item)}</MoreActions>
            </Pressable>
          </Row>
        )
      })}
    </View>
  )
}

function moved<Item>(items: readonly Item[], from: number, to: number): Item[] {
  const others = items.filter((_, at) => at !== from)
  return [...others.slice(0, to), items[from]!, ...others.slice(to)]
}

type RowProps = {top: number; height: number; finger?: Animated.Value; children: ReactElement}

const grown = 1.2

/** Stands at its place, glides to another one, or follows the finger. */
function Row({top, height, finger, children}: RowProps) {
  const at = useGlide(top, 180)
  return (
    <Animated.View
      style={[
        styles.row,
        {height, transform: [{translateY: finger ?? at}, {scaleY: finger ? grown : 1}]},
        finger && styles.lifted,
      ]}>
      {children}
    </Animated.View>
  )
}

/** A row on its way. Where the finger is stays outside React, which draws only when another row has to make room. */
function createDrag(height: number) {
  const store = createStore(() => ({lifted: false, from: 0, to: 0}))
  const finger = new Animated.Value(0)
  let rows = 0
  let moving = false
  let dropped: (from: number, to: number) => void = () => {}

  function end(): void {
    const {lifted, from, to} = store.getState()
    moving = false
    if (!lifted) return
    store.setState({lifted: false})
    dropped(from, to)
  }

  const {panHandlers} = PanResponder.create({
    onMoveShouldSetPanResponderCapture: () => store.getState().lifted,
    onPanResponderGrant: () => (moving = true),
    onPanResponderTerminationRequest: () => false,
    onPanResponderMove(_event, {dy}) {
      const {lifted, from, to} = store.getState()
      if (!lifted) return
      const top = from * height + dy
      finger.setValue(top)
      const place = Math.max(0, Math.min(rows - 1, Math.round(top / height)))
      if (place !== to) store.setState({to: place})
    },
    onPanResponderRelease() {
      dropClick()
      end()
    },
    onPanResponderTerminate: end,
  })

  return {
    store,
    finger,
    handlers: panHandlers,
    isHolding: (): boolean => store.getState().lifted,
    onDrop(take: typeof dropped): () => void {
      dropped = take
      return () => (dropped = () => {})
    },
    lift(at: number, of: number): void {
      rows = of
      finger.setValue(at * height)
      store.setState({lifted: true, from: at, to: at})
    },
    /** The press ends too when the drag takes the touch over, just before it does. */
    pressEnds: (): unknown => setTimeout(() => !moving && end()),
  }
}

const styles = StyleSheet.create({
  fill: {flex: 1, userSelect: 'none'},
  row: {position: 'absolute', top: 0, right: 0, left: 0},
  lifted: {zIndex: 1, boxShadow: `0 4px 14px ${faded(colours.black, 0.15)}`},
})
