import {useState, type ReactNode} from 'react'
import {Animated, PanResponder, Pressable, StyleSheet, View} from 'react-native'
import {nativeDriver} from '../device/host'
import {Text} from './Text'
import {dropsClick} from '../device/hold'

/** One row open at a time. */
export function createOpenRow() {
  let close: (() => void) | undefined
  return {
    opens(row: () => void) {
      if (close !== row) close?.()
      close = row
    },
    closed(row: () => void) {
      if (close === row) close = undefined
    },
    close: () => {
      close?.()
      close = undefined
    },
    any: () => close !== undefined,
  }
}
export type OpenRow = ReturnType<typeof createOpenRow>

const buttonWidth = 72

function createSwipe(rows: OpenRow, width: number) {
  const x = new Animated.Value(0, {useNativeDriver: nativeDriver})
  let open = false
  let from = 0
  const glide = (to: number) =>
    Animated.timing(x, {toValue: to, duration: 160, useNativeDriver: nativeDriver}).start()
  const close = () => {
    open = false
    rows.closed(close)
    glide(0)
  }
  const pan = PanResponder.create({
    onMoveShouldSetPanResponder: (_event, {dx, dy}) =>
      Math.abs(dx) > 6 && Math.abs(dx) > 1.5 * Math.abs(dy) && (open || dx < 0),
    onPanResponderGrant: () => {
      from = open ? -width : 0
      rows.opens(close)
    },
    onPanResponderTerminationRequest: () => false,
    onPanResponderMove: (_event, {dx}) => x.setValue(Math.max(-width - 12, Math.min(0, from + dx))),
    onPanResponderRelease: (_event, {dx, vx}) => {
      dropsClick()
      const to = from + dx + vx * 100
      open = to < -width / 2
      if (open) glide(-width)
      else close()
    },
    onPanResponderTerminate: close,
  })
  return {x, pan, close, isOpen: () => open}
}

type Props = {rows: OpenRow; buttons: [label: string, colour: string, act: () => void][]; children: ReactNode; touch?: string}

export function SwipeRow({rows, buttons, children, touch = 'pan-y'}: Props) {
  const [{x, pan, close}] = useState(() => createSwipe(rows, buttons.length * buttonWidth))
  return (
    <View {...pan.panHandlers} style={[styles.row, {touchAction: touch} as object]}>
      <View style={styles.buttons}>
        {buttons.map(([label, backgroundColor, act]) => (
          <Pressable key={label} accessibilityLabel={label} style={[styles.button, {backgroundColor}]} onPress={() => (close(), act())}>
            <Text style={styles.text}>{label}</Text>
          </Pressable>
        ))}
      </View>
      <Animated.View style={{transform: [{translateX: x}]}}>{children}</Animated.View>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {overflow: 'hidden', userSelect: 'none'},
  buttons: {position: 'absolute', top: 0, right: 0, bottom: 0, flexDirection: 'row'},
  button: {width: buttonWidth, alignItems: 'center', justifyContent: 'center'},
  text: {color: '#fff'},
})
