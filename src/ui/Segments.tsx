import {useEffect, useState, type ReactNode} from 'react'
import {Animated, PanResponder, StyleSheet, View} from 'react-native'
import {dropClick} from '../device/drag'
import {clipped} from '../device/focus'
import {nativeDriver} from '../device/host'
import {colours} from './colours'
import {Pressable} from './Press'
import {officeDesign} from './scale'
import {Text, textScale} from './Text'

export type Segment = {
  title: string
  /** stands beside the title */
  badge?: string
  /** a red dot beside the title */
  dot?: boolean
  page: ReactNode
}

type Props = {
  segments: Segment[]
  index: number
  onChange: (index: number) => void
  /** stands at the end of the titles' line */
  beside?: ReactNode
}

type Place = {index: number; count: number; width: number; onChange: (index: number) => void}

/**
 * Pages that follow the finger. A native pager would win over the rows that are swiped inside it, and over the swipe
 * that goes back; this one comes after them.
 */
function createSlider(first: number) {
  const x = new Animated.Value(-first * screenW)
  let now: Place = {index: first, count: 0, width: screenW, onChange: () => undefined}
  const settle = () => Animated.timing(x, {toValue: -now.index * now.width, duration: 220, useNativeDriver: nativeDriver}).start()
  const neighbour = (dx: number) => Math.max(0, Math.min(now.count - 1, now.index - Math.sign(dx)))
  const pan = PanResponder.create({
    onMoveShouldSetPanResponder: (_event, {dx, dy}) =>
      Math.abs(dx) > 10 && Math.abs(dx) > 2 * Math.abs(dy) && neighbour(dx) !== now.index,
    onPanResponderTerminationRequest: () => false,
    onPanResponderMove: (_event, {dx}) => x.setValue((neighbour(dx) === now.index ? 0 : dx) - now.index * now.width),
    onPanResponderRelease(_event, {dx, vx}) {
      dropClick()
      const next = Math.abs(dx + vx * 150) > now.width / 3 && dx * vx >= 0 ? neighbour(dx) : now.index
      const {onChange} = now
      const turned = next !== now.index
      now = {...now, index: next}
      settle()
      if (turned) onChange(next)
    },
    onPanResponderTerminate: settle,
  })
  return {
    x,
    pan,
    show(place: Place): void {
      const before = now
      now = place
      if (place.width !== before.width) x.setValue(-place.index * place.width)
      else if (place.index !== before.index) settle()
    },
  }
}

/** Pages side by side under their titles, changed by a tap on a title or by swiping. A page is made when first seen. */
export function Segments({segments, index, onChange, beside}: Props) {
  // Mostly they are as wide as the screen, and are drawn at once.
  const [width, setWidth] = useState(screenW)
  const [seen, setSeen] = useState<number[]>([index])
  const [{x, pan, show}] = useState(() => createSlider(index))
  if (!seen.includes(index)) setSeen([...seen, index])
  useEffect(() => show({index, count: segments.length, width, onChange}))

  return (
    <View style={styles.fill}>
      <View style={styles.titles} accessibilityRole="tablist">
        {segments.map(({title, badge, dot}, place) => {
          const active = place === index
          return (
            <Pressable
              key={title}
              accessibilityRole="tab"
              accessibilityState={{selected: active}}
              style={styles.title}
              onPress={() => onChange(place)}>
              <View style={styles.line}>
                <Text style={[styles.text, active && styles.activeText]}>{title}</Text>
                {badge ? <Text style={[styles.badge, active && styles.activeBadge]}>{badge}</Text> : null}
                {dot && <View accessible accessibilityLabel="有新内容" style={styles.dot} />}
              </View>
              <View style={[styles.mark, active && styles.activeMark]} />
            </Pressable>
          )
        })}
        {beside}
      </View>
      <View {...pan.panHandlers} onLayout={({nativeEvent}) => setWidth(nativeEvent.layout.width)} style={styles.pages}>
        <Animated.View style={[styles.row, {width: width * segments.length, transform: [{translateX: x}]}]}>
          {segments.map(({title, page}, place) => (
            <View key={title} aria-hidden={place !== index} style={[styles.page, {width}]}>
              {seen.includes(place) ? page : null}
            </View>
          ))}
        </Animated.View>
      </View>
    </View>
  )
}

const {scaleSize, screenW} = officeDesign
const lineHeight = scaleSize(56) * textScale()

const styles = StyleSheet.create({
  fill: {flex: 1},
  titles: {flexDirection: 'row', height: scaleSize(32) + lineHeight, paddingHorizontal: scaleSize(8)},
  // A title with a number beside it gets more room than the others.
  title: {flexGrow: 1, alignItems: 'center', justifyContent: 'center'},
  line: {flexDirection: 'row', alignItems: 'center', height: lineHeight},
  text: {fontSize: scaleSize(32), color: colours.quiet},
  activeText: {fontSize: scaleSize(36), fontWeight: 'bold', color: colours.title},
  badge: {fontSize: scaleSize(26), fontWeight: 'bold', color: colours.tips},
  activeBadge: {color: colours.main},
  dot: {
    alignSelf: 'flex-start',
    width: scaleSize(14),
    height: scaleSize(14),
    marginTop: scaleSize(8),
    borderRadius: scaleSize(7),
    backgroundColor: colours.alert,
  },
  mark: {width: scaleSize(32), height: scaleSize(6), borderRadius: scaleSize(3)},
  activeMark: {backgroundColor: colours.main},
  pages: {flex: 1, ...clipped},
  row: {flex: 1, flexDirection: 'row'},
  page: {height: '100%'},
})
