import {useRef, type ComponentRef, type ReactNode} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {Busy} from '../../ui/Busy'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ChatImages} from '../images'
import {ChatAvatar} from '../parts/ChatAvatar'
import {ImMessageType as Type, type ImMessageRecord, type ImSessionRecord} from '../records'
import {useRoom} from '../room'
import {useMessageMenu} from './useMessageMenu'
import {useOpening} from './useOpening'

type Props = {
  message: ImMessageRecord
  dialog: ImSessionRecord
  photo?: string
  gender?: number
  name?: string
  time?: string
  children: ReactNode
}

/** A message beside whoever wrote it. One that didn't arrive can be sent once more. */
export function Bubble({message, dialog, photo, gender, name, time, children}: Props) {
  const {chat, look} = useRoom()
  const isOwn = (message.ftype ?? 1) === chat.profile.ftype
  const open = useOpening(dialog, message)
  const menu = useMessageMenu(dialog)
  const box = useRef<ComponentRef<typeof View>>(null)
  const side = isOwn ? styles.own : styles.others
  // Whoever asks opens a file, however long his finger lies on it.
  const onlyOpens = message.type === Type.DOCUMENT_MESSAGE && chat.profile.ftype === 0

  return (
    <View style={[styles.row, side]}>
      <ChatAvatar photo={photo} face={isOwn ? look.ownFace : look.otherFace} size={look.avatarSize} gender={gender} />
      <View style={[styles.column, isOwn && styles.end]}>
        {name !== undefined && (
          <View style={[styles.head, side]}>
            <Text style={styles.name} numberOfLines={1}>
              {name}
            </Text>
            <Text style={styles.time}>{time}</Text>
          </View>
        )}
        <View style={[styles.line, side]}>
          <View ref={box} collapsable={false} style={styles.body}>
            <Pressable
              touch="none"
              style={message.type === Type.PICTURE_MESSAGE && [styles.picture, isOwn && styles.end]}
              onPress={open}
              onLongPress={onlyOpens ? undefined : () => menu(box.current, message)}>
              {children}
            </Pressable>
          </View>
          <Sending message={message} again={() => chat.repeat(dialog, message)} />
        </View>
        {isOwn && message.id ? <Text style={styles.read}>{message.markread ? '已读' : '未读'}</Text> : null}
      </View>
    </View>
  )
}

const files: number[] = [Type.PICTURE_MESSAGE, Type.VIDEO_MESSAGE, Type.DOCUMENT_MESSAGE]

function Sending({message: {sending, type}, again}: {message: ImMessageRecord; again: () => void}) {
  // While a file is on its way to the storage, the message itself tells how far it is.
  if (!sending || (sending.at === undefined && files.includes(type))) return null
  if (sending.at !== 0) return <Busy small late />
  return (
    <Pressable accessibilityLabel="重新发送" hitSlop={10} style={styles.again} onPress={again}>
      <Image source={ChatImages.ChatWindow.warnIcon} style={styles.warning} />
    </Pressable>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  row: {alignItems: 'flex-start', gap: scaleSize(10), paddingHorizontal: scaleSize(12), paddingVertical: scaleSize(8)},
  own: {flexDirection: 'row-reverse'},
  others: {flexDirection: 'row'},
  column: {flexShrink: 1, gap: scaleSize(4), alignItems: 'flex-start'},
  end: {alignItems: 'flex-end'},
  head: {minHeight: scaleSize(18), gap: scaleSize(6), alignItems: 'center'},
  name: {maxWidth: scaleSize(140), fontSize: scaleSize(12), color: colours.content},
  time: {fontSize: scaleSize(11), color: colours.content},
  line: {maxWidth: '100%', alignItems: 'center'},
  body: {flexShrink: 1},
  // A long screenshot is narrower than a finger.
  picture: {minWidth: scaleSize(44)},
  again: {padding: scaleSize(6)},
  warning: {width: scaleSize(20), height: scaleSize(20)},
  read: {fontSize: scaleSize(12), color: colours.grey},
})
