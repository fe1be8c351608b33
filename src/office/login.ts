import type {Sent} from '../hostpage/launches'
import type {Login} from '../hostpage/login'
import {numberOf, textOf} from '../text/json'

/** What approvals and reports read of every launch: a token with its user, or a ticket. */
export const readOfficeLaunch = ({env, token, ticket, statusBar, bottomSafeAreaHeight}: Sent) => ({
  env: textOf(env),
  token: textOf(token),
  /** can be traded for a token once */
  ticket: textOf(ticket),
  statusBar: numberOf(statusBar),
  bottomSafeAreaHeight: numberOf(bottomSafeAreaHeight),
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
