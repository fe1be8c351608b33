import {useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {keepsFocus} from '../device/focus'

/** Lies over what has just come up for so many ms, and takes the second of two quick taps, which was meant for what stood there before. */
export function Shield({lasts}: {lasts: number}) {
  const [isUp, setUp] = useState(true)
  useEffect(() => {
    const timer = setTimeout(() => setUp(false), lasts)
    return () => clearTimeout(timer)
  }, [lasts])
  // Android draws no view that shows nothing, unless it is told to: touches would fall through.
  return isUp && <View {...keepsFocus} collapsable={false} style={StyleSheet.absoluteFill} />
}
