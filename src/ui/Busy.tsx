import {useEffect, useState} from 'react'
import {ActivityIndicator, Animated, StyleSheet} from 'react-native'
import {nativeDriver} from '../device/host'
import {colours} from './colours'

type Props = {
  small?: boolean
  /** comes a moment later, so that what is quickly there doesn't flicker */
  late?: boolean
}

/** Something is on its way. */
export function Busy({small, late}: Props) {
  const [shown] = useState(() => new Animated.Value(late ? 0 : 1))
  useEffect(() => {
    if (late) Animated.timing(shown, {toValue: 1, delay: 250, duration: 150, useNativeDriver: nativeDriver}).start()
  }, [shown, late])
  return (
    <Animated.View style={[styles.busy, {opacity: shown}]} accessibilityLabel="加载中" accessibilityRole="progressbar">
      <ActivityIndicator size={small ? 'small' : 'large'} color={colours.main} />
    </Animated.View>
  )
}

const styles = StyleSheet.create({busy: {padding: 12, alignItems: 'center', justifyContent: 'center'}})
