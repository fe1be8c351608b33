import {SUCCESS, type ApiEnvelope} from '../http/envelope'
import type {Login} from '../hostpage/login'
import type {Sent} from '../hostpage/page'
import {numberOf, recordOf, textOf} from '../text/json'

/** What approvals and reports read of every launch: a token with its user, or a ticket. */
export const readOfficeLaunch = ({env, token, ticket, statusBar, bottomSafeAreaHeight}: Sent) => ({
  env: textOf(env),
  token: textOf(token),
  /** can be traded for a token once */
  ticket: textOf(ticket),
  statusBar: numberOf(statusBar),
  bottomSafeAreaHeight: numberOf(bottomSafeAreaHeight),
})

/** What the ticket service says to a ticket: the token, its user, and what the page was opened for. */
type Told = Record<string, unknown>

/** A ticket holds once: a launch that brings the same again gets the same answer. A refused one can be tried again. */
export function createTickets(ask: (host: string, ticket: string) => Promise<ApiEnvelope | undefined>) {
  let last: {ticket: string; told: Promise<Told | undefined>; data?: Told} | undefined

  async function trade(host: string, ticket: string): Promise<Told | undefined> {
    const reply = await ask(host, ticket)
    const data = recordOf(reply?.data)
    const holds = reply?.code === SUCCESS && textOf(data.access_token) !== ''
    if (last?.ticket === ticket) last = holds ? {...last, data} : undefined
    return holds ? data : undefined
  }

  return {
    trade(host: string, ticket: string): Promise<Told | undefined> {
      if (last?.ticket !== ticket) last = {ticket, told: trade(host, ticket)}
      return last.told
    },
    /** what a ticket that has been traded was for */
    told: (ticket: unknown): Told => (last && last.ticket === ticket && last.data) || {},
  }
}

/** Whoever is logged in stays it where a launch brings no login. `held` is the session's token. */
export const orHeld = <Launch extends {token: string; ticket: string}>(
  logins: Login<Launch>,
  held: () => string,
): Login<Launch> => ({
  ...logins,
  login: launch => (!launch.token && !launch.ticket && held() !== '') || logins.login(launch),
})
