import {useEffect, useRef, type ComponentRef} from 'react'
import {ScrollView, StyleSheet, View, type NativeScrollEvent} from 'react-native'
import {colours} from './colours'
import {Text} from './Text'

const rowHeight = 44
const rowsAround = 2
const settles = 120

type Props = {values: string[]; index: number; onChange: (index: number) => void; label: string}

/** One value of several, chosen by turning. */
export function Wheel({values, index, onChange, label}: Props) {
  const list = useRef<ComponentRef<typeof ScrollView>>(null)
  const place = useRef(0)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => {
    if (Math.abs(place.current - index * rowHeight) > 1) list.current?.scrollTo({y: index * rowHeight, animated: false})
  }, [index])
  useEffect(() => () => clearTimeout(timer.current), [])

  const turn = ({nativeEvent}: {nativeEvent: NativeScrollEvent}) => {
    const y = nativeEvent.contentOffset.y
    place.current = y
    clearTimeout(timer.current)
    timer.current = setTimeout(() => {
      const next = Math.max(0, Math.min(values.length - 1, Math.round(y / rowHeight)))
      if (Math.abs(y - next * rowHeight) > 1) list.current?.scrollTo({y: next * rowHeight, animated: true})
      if (next !== index) onChange(next)
    }, settles)
  }

  return (
    <View style={styles.wheel} accessibilityRole="adjustable" accessibilityLabel={label}>
      <View style={styles.mark} />
      <ScrollView
        ref={list}
        showsVerticalScrollIndicator={false}
        snapToInterval={rowHeight}
        decelerationRate="fast"
        scrollEventThrottle={16}
        contentOffset={{x: 0, y: index * rowHeight}}
        contentContainerStyle={styles.rows}
        onLayout={() => list.current?.scrollTo({y: index * rowHeight, animated: false})}
        onScroll={turn}>
        {values.map((value, row) => (
          <Text key={value} style={[styles.value, row === index && styles.chosen]} onPress={() => onChange(row)}>
            {value}
          </Text>
        ))}
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  wheel: {flex: 1, height: rowHeight * (2 * rowsAround + 1)},
  mark: {
    position: 'absolute',
    top: rowHeight * rowsAround,
    right: 4,
    left: 4,
    height: rowHeight,
    borderRadius: 8,
    backgroundColor: '#F3F5F9',
  },
  rows: {paddingVertical: rowHeight * rowsAround},
  value: {height: rowHeight, lineHeight: rowHeight, textAlign: 'center', fontSize: 16, color: colours.tips},
  chosen: {fontSize: 18, color: colours.title},
})
