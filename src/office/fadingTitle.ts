import {useState} from 'react'
import type {NativeScrollEvent} from 'react-native'

/** The title bar takes over a page's own title while the first `distance` of it are scrolled. */
export function useFadingTitle(distance: number) {
  const [opacity, setOpacity] = useState(0)
  const onScroll = ({nativeEvent: {contentOffset}}: {nativeEvent: NativeScrollEvent}) =>
    setOpacity(Math.min(1, Math.max(0, Math.round((contentOffset.y / distance) * 10) / 10)))
  return {titleStyle: {opacity}, scrolls: {scrollEventThrottle: 16, onScroll}}
}
