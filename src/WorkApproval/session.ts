import {EventBus} from '../hostpage/EventBus'
import {useIsMine} from '../hostpage/hooks'
import {begunBy, createSession} from '../hostpage/session'
import {getHost} from './environments'
import {readUser} from './records'

/** Shared by all approval pages: a later launch changes it for the pages that are open too. */
export const ApprovalSessionStore = createSession({
  token: '',
  /** nobody yet */
  userInfo: readUser({})!,
  env: '3',
  host: getHost(undefined),
  /** unset until a page has stored the heights of the phone's bars */
  SafeAreaH: undefined as {statusBar: number; bottomSafeAreaHeight: number} | undefined,
})

/** `changeStatusBarColor` and `changeBottomSafeAreaColor`: every open approval page recolours its strips. */
export const ApprovalEventBus = new EventBus()

function ownerNow(): string {
  const {userId, companyId} = ApprovalSessionStore.userInfo
  return `${userId} ${companyId}`
}

export const approvalBegun = () => begunBy(ownerNow)
export const useIsMyApproval = () => useIsMine(ownerNow)
