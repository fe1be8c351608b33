import {createContext, use, useLayoutEffect, useRef, type ReactNode, type RefObject} from 'react'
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
import {onFront} from '../device/front'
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
  /** one taps it and then the next of its kind there, such as arrows that lead back, crosses of a list, or small letters */
  repeats?: boolean
}

/** For how long something has to lie there before somebody can have aimed at it, in ms. */
const aims = 500
/** The same for the next of its kind, which one expects there. Only the second tap of a twitch comes sooner. */
const goesOn = 200
const fingertip = 20
/** Where all has changed around the finger, it may slip by so much between two taps: nothing there has been aimed at. */
const slips = 40
/** the last tap that counted; where something else has come into its place since, `time` says when, and `reach` is wider */
let last = {time: 0, x: Infinity, y: Infinity, on: undefined as unknown, repeats: false, reach: fingertip}

/** A drawer or a screen has come or gone: what lies under the finger by now hasn't been there before. */
export const uncover = (): void => void Object.assign(last, {time: performance.now(), reach: slips})

// Where the last tap fell on a page of the host, such as a picker, nobody knows: its second one may come anywhere.
onFront(inFront => {
  if (inFront) last = {time: performance.now(), x: NaN, y: NaN, on: undefined, repeats: false, reach: slips}
})

/**
 * Whether a tap was meant for what lay there before: impatient people tap twice, and meanwhile something else has come under
 * the finger. `on` is the control, and since when it is there.
 */
function isStray(
  {nativeEvent: {pageX: x, pageY: y, timestamp}, timeStamp}: GestureResponderEvent,
  on: RefObject<number>,
  repeats: boolean,
): boolean {
  // Screen readers tap without a place, and mean what they have read out.
  if (x === undefined) return false
  // A busy phone hears of a tap late. Browsers write its time in another place.
  const time = timestamp ?? timeStamp
  const isFar = Math.hypot(x - last.x, y - last.y) >= last.reach
  const least = repeats && last.repeats ? goesOn : aims
  if (!isFar && on !== last.on && time - Math.max(last.time, on.current) < least) return true
  last = {time, x, y, on, repeats, reach: fingertip}
  return false
}

/**
 * Whatever can be tapped, in place of React Native's own. For screen readers it is a button, unless it isn't `accessible`;
 * with nothing to do it is a plain box, and leaves the buttons in it alone.
 */
export function Pressable({touch = 'pale', repeats = false, style, onPress, ...press}: Props) {
  const actions = use(MoreActions)
  const since = useRef(0)
  useLayoutEffect(() => {
    since.current = performance.now()
    return () => {
      if (last.on === since) uncover()
    }
  }, [])
  if (!onPress && !press.onLongPress && !press.disabled) {
    return <View {...(press as ViewProps)} style={typeof style === 'function' ? style({pressed: false}) : style} />
  }
  return (
    <Plain
      accessibilityActions={actions.map(({label}) => ({name: label, label}))}
      onAccessibilityAction={({nativeEvent: {actionName}}) => actions.find(({label}) => label === actionName)?.act()}
      onPress={onPress && (event => !isStray(event, since, repeats) && onPress(event))}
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
