import {EventBus} from '../hostpage/EventBus'
import {createSession} from '../hostpage/session'
import {getHost} from './environments'
import {readUser} from './records'

/** The approval user, as the host or the ticket login gives it. Each kind of id is another one. */
export type ApprovalUserInfo = {
  /** the platform's id of the user; lists call it `sysUserId` */
  userId: string
  userName: string
  /** the user in the current company; most calls send it as `userId` */
  staffId: string
  companyId: string
  companyOpenId: string
  avatar: string
  /** the key for look-ups in virtual organisations */
  platformOpenId: string
  openCompId: string
}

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
