import type {Sent} from '../hostpage/launches'
import type {Login} from '../hostpage/login'
import {numberOf, textOf, wordOf} from '../text/json'

/** What approvals and reports read of every launch: a token with its user, or a ticket. */
export const readOfficeLaunch = ({env, token, ticket, statusBar, bottomSafeAreaHeight}: Sent) => ({
  env: textOf(env),
  token: textOf(token),
  /** can be traded for a token once */
  ticket: textOf(ticket),
  statusBar: numberOf(statusBar),
  bottomSafeAreaHeight: numberOf(bottomSafeAreaHeight),
})

/** A user, as the host or a ticket names him. Each kind of id is another one. */
export type OfficeUser = {
  /** the platform's id of the user; lists of approvals call it `sysUserId` */
  userId: string
  userName: string
  /** the user in the current company; most calls of approvals send it as `userId` */
  staffId: string
  companyId: string
  companyOpenId: string
  avatar: string
}

export const officeUserIn = (told: Record<string, unknown>): OfficeUser => ({
  userId: wordOf(told.userId),
  userName: wordOf(told.userName),
  staffId: wordOf(told.staffId),
  companyId: wordOf(told.companyId),
  companyOpenId: wordOf(told.companyOpenId),
  avatar: textOf(told.avatar),
})

/** Whoever is logged in stays it where a launch brings no login. `held` is the session's token. */
export const orHeld = <Launch extends {token: string; ticket: string}>(
  logins: Login<Launch>,
  held: () => string,
): Login<Launch> => ({
  ...logins,
  isHeld: () => held() !== '',
  login: launch => (!launch.token && !launch.ticket && held() !== '') || logins.login(launch),
})
