import type {ComponentRef} from 'react'
import type {View} from 'react-native'
import {copyText} from '../../device/clipboard'
import {dateOf} from '../../text/times'
import {useWaiting} from '../../ui/overlays/waiting'
import {wordsOf} from '../content'
import {useMenuAt} from '../parts/useMenuAt'
import {ImMessageType as Type, type ImMessageRecord, type ImSessionRecord} from '../records'
import {useChat, useRoom} from '../room'

const minute = 60_000

/** What can be done with a message: opened at the message by a long press. */
export function useMessageMenu(dialog: ImSessionRecord) {
  const {chat} = useRoom()
  const openAt = useMenuAt()
  const waitFor = useWaiting()
  const recallsFor = useChat(({recallMinutes}) => recallMinutes)

  // A question out of the knowledge base has its answer at once. A message keeps the time of the phone that sent it: where
  // that clock is off, the servers' time would say that minutes have passed.
  const mayRecall = ({type, fid, createTime = 0}: ImMessageRecord): boolean =>
    recallsFor > 0 &&
    type !== Type.REPOSITORY_MESSAGE &&
    fid === chat.me.userId &&
    Date.now() - dateOf(createTime).getTime() <= recallsFor * minute

  function copy(message: ImMessageRecord): void {
    copyText(wordsOf(message))
    chat.profile.toast('复制成功')
  }

  return (anchor: ComponentRef<typeof View> | null, message: ImMessageRecord): void => {
    if (message.type === Type.WITHDRAWAL_MESSAGE) return
    const {copies, copiesUnsent} = chat.profile
    openAt(anchor, [
      ...(copies.includes(message.type) && (message.id || copiesUnsent) ? [['复制', () => copy(message)] as const] : []),
      ...(message.id && mayRecall(message) ? [['撤回', () => waitFor(chat.recall(dialog, message))] as const] : []),
    ])
  }
}
