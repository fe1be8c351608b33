import {useEffect, useRef, useState, type ComponentRef, type ReactNode} from 'react'
import {Pressable, ScrollView, StyleSheet, View, type NativeScrollEvent} from 'react-native'
import {colours} from './colours'
import {officeDesign} from './scale'
import {Text} from './Text'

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

/** Pages side by side under their titles, changed by a tap on a title or by swiping. A page is made when first seen. */
export function Segments({segments, index, onChange, beside}: Props) {
  const [width, setWidth] = useState(0)
  const [seen, setSeen] = useState<number[]>([index])
  const pages = useRef<ComponentRef<typeof ScrollView>>(null)
  const shown = useRef(0)
  const goingTo = useRef<number>(undefined)
  if (!seen.includes(index)) setSeen([...seen, index])

  useEffect(() => {
    if (width === 0 || shown.current === index) return
    goingTo.current = index
    pages.current?.scrollTo({x: index * width, animated: true})
  }, [index, width])

  // On its way to a page that was chosen by its title, the view passes others, which aren't meant.
  const follow = ({nativeEvent}: {nativeEvent: NativeScrollEvent}) => {
    const place = nativeEvent.contentOffset.x / width
    const page = Math.round(place)
    if (Math.abs(place - page) > 0.01) return
    shown.current = page
    if (goingTo.current === undefined && page !== index) onChange(page)
    if (goingTo.current === page) goingTo.current = undefined
  }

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
                {dot && <View style={styles.dot} />}
              </View>
              <View style={[styles.mark, active && styles.activeMark]} />
            </Pressable>
          )
        })}
        {beside}
      </View>
      <ScrollView
        ref={pages}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onLayout={({nativeEvent}) => setWidth(nativeEvent.layout.width)}
        onScroll={follow}
        style={styles.fill}>
        {segments.map(({title, page}, place) => (
          <View key={title} aria-hidden={place !== index} style={[styles.page, {width}]}>
            {width > 0 && seen.includes(place) ? page : null}
          </View>
        ))}
      </ScrollView>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  fill: {flex: 1},
  titles: {flexDirection: 'row', height: scaleSize(88)},
  title: {flex: 1, alignItems: 'center', justifyContent: 'center'},
  line: {flexDirection: 'row', alignItems: 'center', height: scaleSize(56)},
  text: {fontSize: scaleSize(32), color: '#959BA6'},
  activeText: {fontSize: scaleSize(36), fontWeight: 'bold', color: colours.title},
  badge: {fontSize: scaleSize(26), fontWeight: 'bold', color: '#B4B8BE'},
  activeBadge: {color: colours.main},
  dot: {
    alignSelf: 'flex-start',
    width: scaleSize(14),
    height: scaleSize(14),
    marginTop: scaleSize(8),
    borderRadius: scaleSize(7),
    backgroundColor: '#F85757',
  },
  mark: {width: scaleSize(32), height: scaleSize(6), borderRadius: scaleSize(3)},
  activeMark: {backgroundColor: colours.main},
  page: {height: '100%'},
})
