import {useEffect, useRef, useState} from 'react'
import {Animated} from 'react-native'
import {nativeDriver} from '../device/host'

/** Glides to each new place. Where it starts it stands: an animation that changes nothing would still cost every frame. */
export function useGlide(place: number, duration: number): Animated.Value {
  const [at] = useState(() => new Animated.Value(place))
  const last = useRef(place)
  useEffect(() => {
    if (last.current === place) return
    last.current = place
    Animated.timing(at, {toValue: place, duration, useNativeDriver: nativeDriver}).start()
  }, [at, place, duration])
  return at
}
