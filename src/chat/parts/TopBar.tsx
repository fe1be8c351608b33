import type {ReactNode} from 'react'
import {Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {statusBarHeight} from '../../device/host'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ChatImages} from '../images'
import {useChat, useRoom} from '../room'
import type {Connection} from '../socket'

const states: Partial<Record<Connection, string>> = {none: '(未连接)', connecting: '(连接中)', connected: ''}

type Props = {
  title: string
  /** a second line */
  about?: string
  /** whether the title tells how the line to the server is */
  tellsState?: boolean
  icon?: ImageSourcePropType
  /** whatever lies behind the bar shows */
  clear?: boolean
  back: () => void
  right?: ReactNode
}

/** How the line to the server is, unless it is up. */
export function LineState() {
  const {look} = useRoom()
  const connection = useChat(now => now.connection)
  return <Text style={styles.state}>{states[connection] ?? look.lost}</Text>
}

/** The title bar of the chats. Its colour runs on under the status bar. */
export function TopBar({title, about, tellsState, icon = ChatImages.Common.globalBlack, clear, back, right}: Props) {
  return (
    <View style={[styles.bar, clear && styles.clear]}>
      <Pressable repeats accessibilityLabel="返回" hitSlop={8} style={styles.side} onPress={back}>
        <Image source={icon} style={styles.icon} />
      </Pressable>
      <View style={styles.middle}>
        <View style={styles.line}>
          <Text accessibilityRole="header" style={styles.title} numberOfLines={1}>
            {title}
          </Text>
          {tellsState && <LineState />}
        </View>
        {about ? (
          <Text style={styles.about} numberOfLines={1}>
            {about}
          </Text>
        ) : null}
      </View>
      <View style={[styles.side, styles.right]}>{right}</View>
    </View>
  )
}

const {scaleSize, setSpText} = phoneDesign

const styles = StyleSheet.create({
  bar: {
    minHeight: scaleSize(44) + statusBarHeight(),
    paddingTop: statusBarHeight(),
    flexDirection: 'row',
    alignItems: 'flex-start',
    backgroundColor: colours.screen,
  },
  clear: {backgroundColor: 'transparent'},
  side: {width: '17%', minHeight: scaleSize(44), paddingHorizontal: scaleSize(12), justifyContent: 'center'},
  right: {width: 'auto', minWidth: '17%', paddingLeft: 0, alignItems: 'flex-end'},
  icon: {width: scaleSize(25), height: scaleSize(25)},
  // A title stands beside the arrow, also where a second line follows.
  middle: {flex: 1, alignItems: 'center', paddingTop: scaleSize(10)},
  line: {maxWidth: '100%', flexDirection: 'row', alignItems: 'center'},
  title: {flexShrink: 1, fontSize: setSpText(18), lineHeight: setSpText(24), fontWeight: 'bold', color: colours.title},
  state: {fontSize: setSpText(14), color: colours.content},
  about: {paddingBottom: scaleSize(4), fontSize: setSpText(10), lineHeight: setSpText(14), color: colours.content},
})
