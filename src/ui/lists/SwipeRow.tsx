import {useState, type ReactNode} from 'react'
import {Animated, Image, PanResponder, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {dropClick} from '../../device/drag'
import {nativeDriver} from '../../device/host'
import {colours} from '../colours'
import {MoreActions, Pressable} from '../Press'
import {phoneDesign} from '../scale'
import {Text} from '../Text'
import {openRow, touchRow} from './openRow'

function createSwipe(width: number, onTouch: () => void, onOpen: (open: boolean) => void) {
  const x = new Animated.Value(0)
  let open = false
  let from = 0
  function settle(toOpen: boolean): void {
    open = toOpen
    onOpen(open)
    Animated.timing(x, {toValue: open ? -width : 0, duration: 160, useNativeDriver: nativeDriver}).start()
  }
  const close = () => settle(false)
  const pan = PanResponder.create({
    onStartShouldSetPanResponderCapture() {
      onTouch()
      touchRow(close)
      return false
    },
    onMoveShouldSetPanResponder: (_event, {dx, dy}) => Math.abs(dx) > 6 && Math.abs(dx) > 1.5 * Math.abs(dy) && (open || dx < 0),
    onPanResponderGrant() {
      from = open ? -width : 0
      openRow(close)
    },
    onPanResponderTerminationRequest: () => false,
    onPanResponderMove: (_event, {dx}) => x.setValue(Math.max(-width, Math.min(0, from + dx))),
    onPanResponderRelease(_event, {dx, vx}) {
      dropClick()
      settle(from + dx + vx * 100 < -width / 2)
    },
    onPanResponderTerminate: close,
  })
  // Under a closed row their colours would show as a line wherever heights are rounded.
  const shown = x.interpolate({inputRange: [-1, 0], outputRange: [1, 0], extrapolate: 'clamp'})
  return {x, shown, pan, close}
}

export type SwipeAction = {
  label: string
  /** of the label, or of the ground where there is no icon */
  colour: string
  icon?: ImageSourcePropType
  act: () => void
}

type Props = {actions: readonly SwipeAction[]; children: ReactNode}

/** A row that is swiped to the left to show what can be done with it. Its list calls `closeOpenRow` when it is scrolled. */
export function SwipeRow({actions, children}: Props) {
  const [open, setOpen] = useState(false)
  /** Its actions are drawn once a finger has come down on it: nobody sees those of most rows. */
  const [touched, setTouched] = useState(false)
  const [{x, shown, pan, close}] = useState(() => createSwipe(actions.length * actionWidth, () => setTouched(true), setOpen))
  return (
    <View {...pan.panHandlers} style={styles.row}>
      {touched && (
        <Animated.View style={[styles.actions, {opacity: shown}]} aria-hidden={!open}>
          {actions.map(({label, colour, icon, act}) => (
            <Pressable
              key={label}
              accessibilityLabel={label}
              style={[styles.action, !icon && {backgroundColor: colour}]}
              onPress={() => {
                close()
                act()
              }}>
              {icon && <Image source={icon} style={styles.icon} />}
              <Text style={[styles.label, {color: icon ? colour : colours.white}]}>{label}</Text>
            </Pressable>
          ))}
        </Animated.View>
      )}
      <Animated.View style={{transform: [{translateX: x}]}}>
        <MoreActions value={actions}>{children}</MoreActions>
        {open && <Pressable touch="none" accessibilityLabel="收起" style={StyleSheet.absoluteFill} onPress={close} />}
      </Animated.View>
    </View>
  )
}

const {scaleSize} = phoneDesign
const actionWidth = scaleSize(72)

const styles = StyleSheet.create({
  // In a browser the finger's way up and down still scrolls the list.
  row: {overflow: 'hidden', userSelect: 'none', touchAction: 'pan-y'} as object,
  actions: {position: 'absolute', top: 0, right: 0, bottom: 0, flexDirection: 'row'},
  action: {width: actionWidth, gap: scaleSize(6), alignItems: 'center', justifyContent: 'center'},
  icon: {width: scaleSize(44), height: scaleSize(44)},
  label: {fontSize: scaleSize(12)},
})
