import {createContext, use, type ReactNode} from 'react'
import {
  Pressable as Plain,
  StyleSheet,
  View,
  type GestureResponderEvent,
  type PressableProps,
  type StyleProp,
  type TextStyle,
  type ViewProps,
  type ViewStyle,
} from 'react-native'
import {colours} from './colours'
import {Text} from './Text'

/** What can also be done with whatever is tapped here: screen readers offer it, as they know no swipe. */
export const MoreActions = createContext<readonly {label: string; act: () => void}[]>([])

type Props = PressableProps & {
  /**
   * How it answers the finger: words, icons and buttons pale; cards and rows get a darker ground; what covers much, such
   * as the ground behind a drawer or a film, stays as it is.
   */
  touch?: 'pale' | 'row' | 'none'
  /** it sends what can't be taken back, so a slower second tap doesn't count either */
  final?: boolean
}

const quickTaps = 250
const slowTaps = 500
const fingertip = 20
let last = {time: 0, x: 0, y: 0, on: undefined as unknown}

/**
 * Whether a tap is the second of two quick ones, and something else lies under the finger by then: a list has moved, or
 * given way to another one. It was meant for what stood there.
 */
function isStray(
  {currentTarget: on, nativeEvent: {pageX: x, pageY: y, timestamp}, timeStamp}: GestureResponderEvent,
  within: number,
): boolean {
  const before = last
  // A busy phone hears of a tap late. Browsers write its time in another place.
  last = {time: timestamp ?? timeStamp, x, y, on}
  return on !== before.on && last.time - before.time < within && Math.hypot(x - before.x, y - before.y) < fingertip
}

/**
 * Whatever can be tapped, in place of React Native's own. For screen readers it is a button, unless it isn't `accessible`;
 * with nothing to do it is a plain box, and leaves the buttons in it alone.
 */
export function Pressable({touch = 'pale', final, style, onPress, ...press}: Props) {
  const actions = use(MoreActions)
  if (!onPress && !press.onLongPress && !press.disabled) {
    return <View {...(press as ViewProps)} style={typeof style === 'function' ? style({pressed: false}) : style} />
  }
  return (
    <Plain
      accessibilityActions={actions.map(({label}) => ({name: label, label}))}
      onAccessibilityAction={({nativeEvent: {actionName}}) => actions.find(({label}) => label === actionName)?.act()}
      onPress={onPress && (event => !isStray(event, final ? slowTaps : quickTaps) && onPress(event))}
      {...press}
      accessibilityRole={press.accessibilityRole ?? (press.accessible === false ? undefined : 'button')}
      style={typeof style === 'function' ? style : ({pressed}) => [style, pressed && touches[touch]]}
    />
  )
}

type WordProps = Omit<Props, 'style' | 'children'> & {
  style?: StyleProp<TextStyle>
  /** how it stands among its neighbours */
  place?: StyleProp<ViewStyle>
  numberOfLines?: number
  children: ReactNode
}

/** A word or a line that can be tapped. */
export const Word = ({style, place, numberOfLines, children, ...press}: WordProps) => (
  <Pressable {...press} style={place}>
    <Text style={style} numberOfLines={numberOfLines}>
      {children}
    </Text>
  </Pressable>
)

const touches = StyleSheet.create({pale: {opacity: 0.6}, row: {backgroundColor: colours.touched}, none: {}})
