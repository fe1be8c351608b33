import {useState} from 'react'
import type {NativeScrollEvent} from 'react-native'

/**
 * The title bar takes over a page's own title while the first `distance` of it are scrolled. What takes the place of
 * `content` begins at its top.
 */
export function useFadingTitle(distance: number, content?: unknown) {
  const [scrolled, setScrolled] = useState({content, opacity: 0})
  const opacity = scrolled.content === content ? scrolled.opacity : 0
  function onScroll({nativeEvent: {contentOffset}}: {nativeEvent: NativeScrollEvent}): void {
    const next = Math.min(1, Math.max(0, Math.round((contentOffset.y / distance) * 10) / 10))
    if (next !== opacity) setScrolled({content, opacity: next})
  }
  return {titleStyle: {opacity}, scrolls: {scrollEventThrottle: 16, onScroll}}
}
