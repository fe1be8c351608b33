import {use, type ReactNode} from 'react'
import {Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {Failure} from '../http/envelope'
import {LoginLost} from '../http/useAnswer'
import {Busy} from './Busy'
import {colours} from './colours'
import {icons} from './icons'
import {Pressable} from './Press'
import {phoneDesign} from './scale'
import {Text} from './Text'

type Props = {
  /** It is on its way. */
  waits?: boolean
  /** It couldn't be loaded; where it is known also why. */
  failed?: boolean | string | Error | null
  /** what is said where there is nothing */
  text?: ReactNode
  /** a smaller line below that */
  detail?: string
  picture?: ImageSourcePropType
  /** tries once more what has failed */
  again?: () => void
  /** in a sheet or a part of a page there is less room */
  small?: boolean
}

/**
 * In place of what a screen or a list would show: it is on its way, it couldn't be loaded, or there is nothing. Where
 * nobody could be logged in, that is said, and tried once more.
 */
export function Blank({waits, failed, text = '暂无内容', detail, picture = icons.nothing, again, small}: Props) {
  const room = small ? styles.small : styles.room
  const lost = use(LoginLost)
  if (waits && !lost) {
    return (
      <View style={room}>
        <Busy small late text="数据加载中..." />
      </View>
    )
  }
  // A reason of its own says more than that of the login.
  const why = wordsOf((failed !== true && failed) || lost?.why || failed)
  const retry = lost?.again ?? again
  const drawn = why ? (why.startsWith('网络') ? icons.noNetwork : icons.failed) : picture
  return (
    <View style={room}>
      <Image source={drawn} style={small ? styles.smallPicture : styles.picture} />
      <Text style={styles.text}>{why || text}</Text>
      {detail && <Text style={styles.detail}>{detail}</Text>}
      {why !== '' && retry && (
        <Pressable hitSlop={12} onPress={retry}>
          <Text style={styles.again}>重试</Text>
        </Pressable>
      )}
    </View>
  )
}

function wordsOf(failed: Props['failed']): string {
  if (!failed || typeof failed === 'string') return failed || ''
  return (failed instanceof Failure ? failed : new Failure()).message
}

/** A line in place of rows that couldn't be loaded, where others stand. */
export const AskAgain = ({failed, onPress}: {failed?: Error | null; onPress: () => void}) => (
  <Pressable style={styles.line} onPress={onPress}>
    <Text style={styles.lineText}>{`${wordsOf(failed ?? true)}，点击重试`}</Text>
  </Pressable>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  // What ends a screen stays at its foot.
  room: {flexGrow: 1, alignItems: 'center', paddingTop: scaleSize(80), paddingHorizontal: scaleSize(24)},
  small: {alignItems: 'center', padding: scaleSize(24)},
  picture: {width: scaleSize(190), height: scaleSize(161)},
  smallPicture: {width: scaleSize(142), height: scaleSize(120)},
  text: {marginTop: scaleSize(10), fontSize: scaleSize(14), color: colours.content, textAlign: 'center'},
  detail: {marginTop: scaleSize(6), fontSize: scaleSize(12), color: colours.content, textAlign: 'center'},
  again: {padding: scaleSize(14), fontSize: scaleSize(15), color: colours.main},
  line: {alignSelf: 'center', padding: scaleSize(12)},
  lineText: {fontSize: scaleSize(13), color: colours.main},
})
