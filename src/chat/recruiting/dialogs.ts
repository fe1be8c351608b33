import {api, getJsonByToken, postJsonByToken, whole} from '../../http/api'
import {useOverlays} from '../../ui/overlays/overlays'
import {useCover} from '../../ui/overlays/waiting'
import type {ChatEngine} from '../chat'
import {readRecords, type ImSessionRecord} from '../records'
import {useRoom} from '../room'

const hrm = '/varnel-customer-im-v2/api/client-customer/hrm'

/** What recruiters and candidates ask in the same way. */
export const askedBy = ({http}: ChatEngine) =>
  api(http, {
    getChatRoomSession: getJsonByToken<{customerId?: string; serverId?: string}, ImSessionRecord[]>(
      `${hrm}/dialogsByCustomerIdAndServerId`,
      whole,
      readRecords,
    ),
    setRevealStatus: postJsonByToken<{sids: unknown[]; status: 0 | 2; terminalType: 0 | 1}>(`${hrm}/dialogs/setRevealStatus`),
  })

export const marks = {hidden: 0, read: 2} as const

/** Takes dialogs out of the own list, or marks them as read. Tells whether the server has done it. */
export function useMark(): (rows: ImSessionRecord[], as: keyof typeof marks) => Promise<boolean> {
  const {chat} = useRoom()
  const overlays = useOverlays()
  const cover = useCover()
  return async (rows, as) => {
    const {userId} = chat.me
    const sids = rows.map(({sid}) => sid)
    const asked = askedBy(chat).setRevealStatus({sids, status: marks[as], terminalType: chat.profile.ftype})
    const reply = await cover(asked, '正在提交...')
    if (chat.me.userId !== userId) return false
    if (reply.message) overlays.toast(reply.message)
    // Whoever has written meanwhile is listed again by the server, and his message counts as unread.
    const hasNews = chat.store.getState().dialogs.some(row => sids.includes(row.sid) && !rows.includes(row))
    if (reply.done) {
      rows.forEach(row => chat.moved(chat.profile.keyOfDialog(row)))
      chat.store.setState(({dialogs}) => ({
        dialogs:
          as === 'hidden'
            ? dialogs.filter(({sid}) => !sids.includes(sid))
            : dialogs.map(row => (sids.includes(row.sid) ? {...row, unreadCount: 0} : row)),
      }))
    }
    // Where no answer has come the server may have done it all the same.
    if (reply.lost || hasNews) void chat.refresh()
    return reply.done
  }
}
