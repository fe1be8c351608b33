import {StackActions, useNavigation} from '@react-navigation/native'
import {useState} from 'react'
import {useLogin} from '../../hostpage/hooks'
import {api, getJsonByToken, postJsonByToken, whole} from '../../http/api'
import {useCover} from '../../ui/overlays/cover'
import {useOverlays} from '../../ui/overlays/overlays'
import type {ChatEngine} from '../chat'
import type {RecruitingLaunch} from '../launch'
import {readRecords, type ImSessionRecord} from '../records'
import {useRoom} from '../room'

const hrm = '/varnel-customer-im-v2/api/client-customer/hrm'

/** What recruiters and candidates ask in the same way. */
const askedBy = ({http}: ChatEngine) =>
  api(http, {
    getChatRoomSession: getJsonByToken<{customerId: string; serverId: string}, ImSessionRecord[]>(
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
    if (!reply.done) return false
    rows.forEach(row => chat.moved(chat.profile.keyOfDialog(row)))
    chat.store.setState(({dialogs}) => ({
      dialogs:
        as === 'hidden'
          ? dialogs.filter(({sid}) => !sids.includes(sid))
          : dialogs.map(row => (sids.includes(row.sid) ? {...row, unreadCount: 0} : row)),
    }))
    return true
  }
}

type Linked = {dialog?: ImSessionRecord}

/**
 * The one dialog for which the host has opened the page. Without it the page shows the list; until its answer is there,
 * and where there is no such dialog, it shows neither.
 */
export function useLinkedDialog(): Linked | undefined {
  const {chat} = useRoom()
  const overlays = useOverlays()
  const cover = useCover()
  const navigation = useNavigation()
  const [linked, setLinked] = useState<Linked>()
  useLogin<RecruitingLaunch | undefined>(async launch => {
    if (!launch?.clientId || !launch.serverId) return setLinked(undefined)
    const mine = {}
    setLinked(mine)
    // Another dialog may lie above the list.
    if (navigation.canGoBack()) navigation.dispatch(StackActions.popToTop())
    const asked = askedBy(chat).getChatRoomSession({customerId: launch.clientId, serverId: launch.serverId})
    const reply = await cover(asked, '正在加载中...')
    if (!reply.done) return overlays.toast(reply.message)
    const [dialog] = reply.data
    if (dialog) setLinked(now => (now === mine ? {dialog} : now))
  })
  return linked
}
