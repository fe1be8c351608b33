import {openOnHost} from '../../hostpage/openOnHost'
import {scenes, type Launch} from '../launch'
import type {GroupPage} from '../page'
import {messagesIn, type Message} from './messages'

const dayLength = 86_400_000

export const silentDay = '没有该天的聊天记录'

/** Has the host show the chat at a message. */
export const showInChat = ({scene, toId}: Launch, message: Message): void =>
  openOnHost('ToastExample', 'toChatMessage', message.msid, scene === scenes.single ? toId : message.toId)

/**
 * Has the host show the chat as it was on a day, if that is still wanted when the day's messages are known. Without
 * success it tells why.
 */
export async function showDay({launch, api}: GroupPage, start: number, isWanted: () => boolean): Promise<string | undefined> {
  if (launch.scene === scenes.single) {
    openOnHost('ToastExample', 'toChatMessageDate', start, launch.toId)
    return undefined
  }
  const reply = await api.searchMsg({
    subType: '',
    type: 10,
    scene: launch.scene,
    startTime: start,
    endTime: start + dayLength - 1,
    sid: launch.chatId,
    fid: launch.userId,
    footSize: 1000,
  })
  if (!reply.done || !Array.isArray(reply.data)) return '请求错误'
  const earliest = messagesIn(reply.data).findLast(({msid}) => msid)
  if (!earliest) return silentDay
  if (isWanted()) showInChat(launch, earliest)
  return undefined
}
