import {useRef, type ReactNode} from 'react'
import {StyleSheet, View, type GestureResponderEvent} from 'react-native'

const edge = 24
const begun = 12
const farEnough = 60

type Props = {
  mayGoBack: () => boolean
  back: () => void
  children: ReactNode
}

/** Goes back by a swipe from the left edge, which the navigator knows on other phones only. */
export function SwipeBack({mayGoBack, back, children}: Props) {
  const from = useRef({x: 0, y: 0})
  const moved = ({nativeEvent: {pageX, pageY}}: GestureResponderEvent) => ({
    across: pageX - from.current.x,
    down: Math.abs(pageY - from.current.y),
  })
  return (
    <View
      style={styles.page}
      onStartShouldSetResponderCapture={({nativeEvent: {pageX, pageY}}) => {
        from.current = {x: pageX, y: pageY}
        return false
      }}
      onMoveShouldSetResponderCapture={event => {
        const {across, down} = moved(event)
        return from.current.x < edge && across > begun && across > 2 * down && mayGoBack()
      }}
      // `true` keeps a native list below from taking the swipe away.
      onResponderGrant={() => true}
      onResponderTerminationRequest={() => false}
      onResponderRelease={event => {
        if (moved(event).across > farEnough) back()
      }}>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({page: {flex: 1}})
