import {useChat, useRoom} from '../../chat/room'
import {useAnswer} from '../../http/useAnswer'
import {useOverlays} from '../../ui/overlays/overlays'
import {HrmServerApi} from './api'

/** The dialogs of a tab, by its number on the server. The first one has all; which ones the others have, the server says. */
export function useTab(tab: number) {
  const {chat} = useRoom()
  const overlays = useOverlays()
  const dialogs = useChat(now => now.dialogs)
  const answer = useAnswer(
    ['tab of dialogs', tab],
    async () => {
      const reply = await HrmServerApi.getHrmSessionList({channelNo: 'hrm', serverId: chat.me.userId, status: tab})
      if (!reply.done) overlays.toast(reply.message)
      return reply
    },
    {enabled: tab > 0},
  )
  return {
    rows: tab === 0 ? dialogs : dialogs.filter(({sid}) => answer.data?.some(row => row.sid === sid)),
    /** how it stands as long as that isn't known */
    blank: tab > 0 && !answer.data ? answer.blank : undefined,
    refetch: answer.refetch,
  }
}
