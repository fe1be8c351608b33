import {useEffect, useState, type ReactNode} from 'react'
import {Animated, Easing, StyleSheet, View} from 'react-native'

/** Grows to the height of its content, and is gone once it has shrunk again. */
export function Growing({open, children}: {open: boolean; children: ReactNode}) {
  const [size] = useState(() => new Animated.Value(0))
  const [height, setHeight] = useState(0)
  const [drawn, setDrawn] = useState(open)
  if (open && !drawn) setDrawn(true)

  useEffect(() => {
    const growth = Animated.timing(size, {
      toValue: open ? height : 0,
      duration: 258,
      easing: Easing.out(Easing.quad),
      useNativeDriver: false,
    })
    growth.start(({finished}) => {
      if (finished && !open) setDrawn(false)
    })
    return () => growth.stop()
  }, [size, open, height])

  if (!drawn) return null
  return (
    <Animated.View style={[styles.frame, {height: size}]} aria-hidden={!open}>
      <View onLayout={({nativeEvent}) => setHeight(nativeEvent.layout.height)}>{children}</View>
    </Animated.View>
  )
}

const styles = StyleSheet.create({frame: {overflow: 'hidden'}})
