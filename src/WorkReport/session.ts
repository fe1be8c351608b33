import {useIsMine} from '../hostpage/hooks'
import {begunBy, createSession} from '../hostpage/session'
import {readUser} from './records'

/** Whether only unread reports are asked for. A feed begins with the number, and its button gives the text. */
export type ReadState = 1 | '1' | ''

/** Shared by all report pages: a later launch changes it for the pages that are open too. */
export const ReportSessionStore = createSession({
  token: '',
  /** nobody yet */
  userInfo: readUser({})!,
  env: '',
  host: '',
  /** filled while the host opens each page itself */
  channel: '' as string | number,
  /** the channel feed's unread-only choice, for when the host shows the feed again */
  reportPageParam: {readStateOther: '' as ReadState, isDetailBack: false},
})

function ownerNow(): string {
  const {userId, companyId} = ReportSessionStore.userInfo
  return `${userId} ${companyId}`
}

export const reportBegun = () => begunBy(ownerNow)
export const useIsMyReport = () => useIsMine(ownerNow)
