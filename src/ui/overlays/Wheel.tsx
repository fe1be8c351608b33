import {createContext, use, useEffect, useRef, type ComponentRef} from 'react'
import {ScrollView, StyleSheet, View, type NativeScrollEvent} from 'react-native'
import {colours} from '../colours'
import {Text} from '../Text'

const rowHeight = 44
const rowsAround = 2
const settles = 120

/** A wheel tells its sheet that it begins to turn, by 1, and that it stands still, by -1. */
export const TellTurning = createContext((_by: 1 | -1): void => undefined)

type Props = {values: string[]; index: number; onChange: (index: number) => void; label: string}

/** One value of several, chosen by turning. */
export function Wheel({values, index, onChange, label}: Props) {
  const list = useRef<ComponentRef<typeof ScrollView>>(null)
  const place = useRef(0)
  const chosen = useRef(index)
  /** runs while the user turns it */
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const tellTurning = use(TellTurning)
  const stopTimer = () => {
    if (!timer.current) return
    clearTimeout(timer.current)
    timer.current = undefined
    tellTurning(-1)
  }
  useEffect(() => {
    chosen.current = index
    // Another wheel may change what is chosen here: February has no 31st. Where this one is being turned, it stops there.
    if (timer.current || Math.abs(place.current - index * rowHeight) <= 1) return
    list.current?.scrollTo({y: index * rowHeight, animated: false})
  }, [index])
  useEffect(() => () => clearTimeout(timer.current), [])

  const turn = ({nativeEvent}: {nativeEvent: NativeScrollEvent}) => {
    const y = nativeEvent.contentOffset.y
    place.current = y
    if (!timer.current && Math.abs(y - chosen.current * rowHeight) <= 1) return
    if (!timer.current) tellTurning(1)
    clearTimeout(timer.current)
    timer.current = setTimeout(() => {
      stopTimer()
      const next = Math.max(0, Math.min(values.length - 1, Math.round(y / rowHeight)))
      if (Math.abs(y - next * rowHeight) > 1) list.current?.scrollTo({y: next * rowHeight, animated: true})
      if (next !== chosen.current) onChange(next)
    }, settles)
  }
  const tap = (row: number) => {
    stopTimer()
    onChange(row)
  }

  return (
    <View
      accessible
      accessibilityRole="adjustable"
      accessibilityLabel={label}
      accessibilityValue={{text: values[index]}}
      accessibilityActions={[{name: 'increment'}, {name: 'decrement'}]}
      onAccessibilityAction={({nativeEvent: {actionName}}) => {
        const next = index + (actionName === 'increment' ? 1 : -1)
        if (values[next] !== undefined) tap(next)
      }}
      style={styles.wheel}>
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
          <Text key={value} style={[styles.value, row === index && styles.chosen]} onPress={() => tap(row)}>
            {value}
          </Text>
        ))}
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  wheel: {userSelect: 'none', flex: 1, height: rowHeight * (2 * rowsAround + 1)},
  mark: {
    position: 'absolute',
    top: rowHeight * rowsAround,
    right: 4,
    left: 4,
    height: rowHeight,
    borderRadius: 8,
    backgroundColor: colours.touched,
  },
  rows: {paddingVertical: rowHeight * rowsAround},
  value: {height: rowHeight, lineHeight: rowHeight, textAlign: 'center', fontSize: 16, color: colours.quiet},
  chosen: {fontSize: 18, color: colours.title},
})
