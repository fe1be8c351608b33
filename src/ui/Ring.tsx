import {useEffect, useState, type ReactNode} from 'react'
import {Animated, StyleSheet, View} from 'react-native'
import {nativeDriver} from '../device/host'

type Props = {
  /** 0 to 100 */
  part: number
  colour: string
  track: string
  children?: ReactNode
}

/** to the middle of the line */
const radius = 42
const width = 13
const size = 2 * radius + width
const circle = {width: size, height: size, borderRadius: size / 2, borderWidth: width}

type Opacity = number | Animated.AnimatedInterpolation<number>

/** A part of a hundred as an arc that springs from the right, clockwise. */
export function Ring({part, colour, track, children}: Props) {
  const [filled] = useState(() => new Animated.Value(0))
  useEffect(() => {
    filled.setValue(0)
    Animated.spring(filled, {toValue: part, friction: 5, tension: 35, useNativeDriver: nativeDriver}).start()
  }, [filled, part])

  const turn = (from: [number, number], to: [number, number]) =>
    filled.interpolate({inputRange: from, outputRange: to.map(degrees => `${degrees}deg`), extrapolate: 'clamp'})
  // An edge that only touches the other half would shine through.
  const beyondHalf = filled.interpolate({inputRange: [50, 50.1], outputRange: [0, 1], extrapolate: 'clamp'})
  // Each half of the ring is a half circle that turns into sight behind the edge of its own half.
  const half = (side: 'left' | 'right', rotate: Animated.AnimatedInterpolation<string>, opacity: Opacity = 1) => (
    <Animated.View style={[styles.half, {[side]: 0, width: size / 2, height: size, opacity}]}>
      <Animated.View style={[styles.whole, {[side]: 0, width: size, height: size, transform: [{rotate}]}]}>
        <View style={[circle, styles.halfCircle, {borderTopColor: colour, borderRightColor: colour}]} />
      </Animated.View>
    </Animated.View>
  )
  const end = (rotate: Animated.AnimatedInterpolation<string>) => (
    <Animated.View style={[styles.whole, styles.end, {width: size, height: size, transform: [{rotate}]}]}>
      <View style={{width, height: width, borderRadius: width / 2, backgroundColor: colour}} />
    </Animated.View>
  )

  return (
    <View style={[styles.ring, {width: size, height: size}]}>
      <View style={[circle, styles.whole, {borderColor: track}]} />
      <View style={[styles.whole, styles.fromRight, {width: size, height: size}]}>
        {half('right', turn([0, 50], [-180, 0]))}
        {/* Where it is full, two edges that only touch would leave a slit. The round end covers what is missing. */}
        {half('left', turn([50, 100], [0, 179]), beyondHalf)}
        {part > 0 && end(turn([0, 1], [0, 0]))}
        {part > 0 && end(turn([0, 100], [0, 360]))}
      </View>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  ring: {alignItems: 'center', justifyContent: 'center'},
  whole: {position: 'absolute'},
  fromRight: {transform: [{rotate: '90deg'}]},
  half: {position: 'absolute', overflow: 'hidden'},
  halfCircle: {borderBottomColor: 'transparent', borderLeftColor: 'transparent', transform: [{rotate: '45deg'}]},
  end: {alignItems: 'center'},
})
