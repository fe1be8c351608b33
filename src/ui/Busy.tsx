import {useEffect, useState} from 'react'
import {ActivityIndicator, Animated, StyleSheet} from 'react-native'
import {nativeDriver} from '../device/host'
import {colours} from './colours'
import {Text} from './Text'

type Props = {
  small?: boolean
  /** what is on its way, in words */
  text?: string
  /** comes a moment later, so that what is quickly there doesn't flicker */
  late?: boolean
}

/** Something is on its way. */
export function Busy({small, text, late}: Props) {
  const [shown] = useState(() => new Animated.Value(late ? 0 : 1))
  useEffect(() => {
    if (late) Animated.timing(shown, {toValue: 1, delay: 250, duration: 150, useNativeDriver: nativeDriver}).start()
  }, [shown, late])
  return (
    <Animated.View style={[styles.busy, {opacity: shown}]} accessibilityLabel={text ?? '加载中'} accessibilityRole="progressbar">
      <ActivityIndicator size={small ? 'small' : 'large'} color={colours.main} />
      {text && <Text style={styles.text}>{text}</Text>}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  busy: {flexDirection: 'row', gap: 8, padding: 12, alignItems: 'center', justifyContent: 'center'},
  text: {fontSize: 13, color: colours.content},
})
