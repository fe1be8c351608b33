import {useEffect, useEffectEvent, useRef} from 'react'
import {ActivityIndicator, StyleSheet, View, type RefreshControlProps} from 'react-native'
import {dropClick} from './drag'

const farEnough = 80
const room = 56
const down = (by: number) => `translateY(${by}px)`

/**
 * Pull to refresh, which a browser doesn't have: draws itself as the first child of the scrolling element. As on
 * the phone, the sign lies over the list, which stays where it is.
 */
export function RefreshControl({refreshing, onRefresh, colors, progressBackgroundColor}: RefreshControlProps) {
  const own = useRef<HTMLElement>(null)
  const refresh = useEffectEvent(() => {
    if (!refreshing) void onRefresh?.()
  })

  useEffect(() => {
    const spinner = own.current
    const list = spinner?.parentElement
    if (!spinner || !list) return
    list.style.overscrollBehavior = 'contain'
    let from: number | undefined
    let pulled = 0
    const place = (event: Event) =>
      'touches' in event ? ((event as TouchEvent).touches[0]?.clientY ?? 0) : (event as MouseEvent).clientY
    const press = (event: Event) => {
      from = list.scrollTop <= 0 ? place(event) : undefined
      pulled = 0
    }
    const move = (event: Event) => {
      if (from === undefined) return
      pulled = list.scrollTop <= 0 ? Math.max(0, place(event) - from) : 0
      if (pulled > 0 && event.cancelable) event.preventDefault()
      if (pulled > 0) getSelection()?.removeAllRanges()
      spinner.style.transform = down(Math.min(pulled / 2, room))
    }
    const release = () => {
      if (from === undefined) return
      from = undefined
      if (pulled > 5) dropClick()
      spinner.style.transform = down(0)
      if (pulled > farEnough) refresh()
    }
    const events: [EventTarget, string, (event: Event) => void][] = [
      [list, 'touchstart', press],
      [list, 'touchmove', move],
      [list, 'touchend', release],
      [list, 'touchcancel', release],
      [list, 'mousedown', press],
      [window, 'mousemove', move],
      [window, 'mouseup', release],
    ]
    for (const [target, name, listener] of events) target.addEventListener(name, listener, {passive: false})
    return () => events.forEach(([target, name, listener]) => target.removeEventListener(name, listener))
  }, [])

  return (
    <View ref={own as never} style={[styles.place, {transform: down(refreshing ? room : 0)}]}>
      <View style={[styles.sign, {backgroundColor: progressBackgroundColor}]}>
        <ActivityIndicator animating={!!refreshing} hidesWhenStopped={false} color={colors?.[0]} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  place: {position: 'sticky' as 'absolute', top: 0, zIndex: 1, height: 0, alignItems: 'center', pointerEvents: 'none'},
  sign: {
    marginTop: -room,
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    filter: 'drop-shadow(0 1px 4px lightgrey)',
  },
})
