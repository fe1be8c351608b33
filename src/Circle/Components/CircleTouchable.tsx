import type {ReactNode} from 'react'
import {TouchableHighlight, View} from 'react-native'

type Props<Key> = {
  touchable?: (tabKey: Key) => void
  html: ReactNode
  tabKey?: Key
  /** the colour while pressed */
  underlayColor?: string
}

/** Something to press. Offered to the circle's screens; none uses it today. */
export function CircleTouchable<Key = undefined>({touchable, html, tabKey, underlayColor}: Props<Key>) {
  return (
    <TouchableHighlight
      underlayColor={underlayColor ?? 'transparent'}
      activeOpacity={1}
      onPress={() => touchable?.(tabKey as Key)}>
      <View>{html}</View>
    </TouchableHighlight>
  )
}
