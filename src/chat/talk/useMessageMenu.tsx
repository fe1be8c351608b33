import type {ComponentRef} from 'react'
import {StyleSheet, View} from 'react-native'
import {copyText} from '../../device/clipboard'
import {dateOf} from '../../text/times'
import {colours} from '../../ui/colours'
import {usePopover} from '../../ui/overlays/popover'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {wordsOf} from '../content'
import {ImMessageType as Type, type ImMessageRecord, type ImSessionRecord} from '../records'
import {useChat, useRoom} from '../room'

const minute = 60_000

/** What can be done with a message: opened at the message by a long press. */
export function useMessageMenu(dialog: ImSessionRecord) {
  const {chat} = useRoom()
  const openAt = usePopover()
  const recallsFor = useChat(({recallMinutes}) => recallMinutes)

  // A question out of the knowledge base has its answer at once.
  const mayRecall = ({type, ftype, createTime = 0}: ImMessageRecord): boolean =>
    recallsFor > 0 &&
    type !== Type.REPOSITORY_MESSAGE &&
    ftype === chat.profile.ftype &&
    Date.now() - dateOf(createTime).getTime() <= recallsFor * minute

  function copy(message: ImMessageRecord): void {
    copyText(wordsOf(message))
    chat.profile.toast('复制成功')
  }

  const recall = (message: ImMessageRecord) => chat.recall(dialog, message)

  return (anchor: ComponentRef<typeof View> | null, message: ImMessageRecord): void => {
    if (message.type === Type.WITHDRAWAL_MESSAGE) return
    const {copies, copiesUnsent} = chat.profile
    const deeds = [
      ...(copies.includes(message.type) && (message.id || copiesUnsent) ? [['复制', copy] as const] : []),
      ...(message.id && mayRecall(message) ? [['撤回', recall] as const] : []),
    ]
    if (deeds.length === 0) return
    openAt(anchor, close => (
      <View style={styles.menu}>
        {deeds.map(([name, act]) => (
          <Pressable key={name} style={styles.deed} onPress={() => close() && void act(message)}>
            <Text style={styles.name}>{name}</Text>
          </Pressable>
        ))}
      </View>
    ))
  }
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  menu: {flexDirection: 'row', borderRadius: scaleSize(8), overflow: 'hidden', backgroundColor: colours.title},
  deed: {height: scaleSize(40), paddingHorizontal: scaleSize(20), justifyContent: 'center'},
  name: {fontSize: scaleSize(14), color: colours.white},
})
