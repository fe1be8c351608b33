import {api, post, whole} from '../http/api'
import {Failure, type Answer} from '../http/envelope'
import type {createToastingHttp} from '../http/toastingHttp'
import {recordOf, textOf, wordOf} from '../text/json'
import {overlays} from '../ui/overlays/overlays'

/* A ticket logs somebody in, once: the host brings one with a launch, and the app takes one along to a web page. */

type Client = ReturnType<typeof createToastingHttp>
type Asked = {bClientId: string; data: {companyId: string; channel?: string}}

/** What the service says to a ticket: the token, its user, and what the page was opened for. */
type Told = Record<string, unknown>

/** Approvals and reports ask the same ticket service, each by a client of its own. */
const ticketsBy = (client: Client) =>
  api(
    client,
    {
      createTicketToken: post<{ticket: string}, Told>('/oauth2-yq/component/api_create_ticket_token', whole, recordOf),
      getTicket: post<Asked, string>('/oauth2-yq/api_create_ticket_redirect_token', whole, data => wordOf(recordOf(data).ticket)),
    },
    '请求失败',
  )

/**
 * Trades the tickets of launches, or rejects with a `Failure`. One that comes again gets the same answer. A refused one
 * can be tried again.
 */
export function createTickets(clientAt: (host: string) => Client) {
  /** by ticket: several pages may be opened before the first one's has been traded */
  const trades = new Map<string, Promise<Told>>()
  const told = new Map<unknown, Told>()

  async function trade(host: string, ticket: string): Promise<Told> {
    const reply = await ticketsBy(clientAt(host)).createTicketToken({ticket})
    if (!reply.done || !textOf(reply.data.access_token)) {
      trades.delete(ticket)
      throw new Failure(reply)
    }
    told.set(ticket, reply.data)
    return reply.data
  }

  return {
    trade(host: string, ticket: string): Promise<Told> {
      const traded = trades.get(ticket) ?? trade(host, ticket)
      trades.set(ticket, traded)
      return traded
    },
    /** what a ticket that has been traded was for */
    told: (ticket: unknown): Told => told.get(ticket) ?? {},
  }
}

type Details = Record<string, string>

type Pages = {
  client: Client
  session: {env: string; userInfo: {userId: string; companyId: string}}
  /** the sub-app's own client id */
  clientIdIn: (env: string) => string
  /** the address as its pages read it */
  address: (page: string, ticket: string, details: Details) => string
}

export type Wanted = {
  /** the service behind the page, where it isn't the sub-app's own */
  clientId?: string
  channel?: string
  /** what the page has to be told beside the ticket */
  details?: Details
}

/** How a sub-app opens web pages that know the user by a ticket. */
export function createTicketPages({client, session, clientIdIn, address}: Pages) {
  async function addressOf(page: string, {clientId, channel, details = {}}: Wanted = {}): Promise<Answer<string>> {
    const {env, userInfo} = session
    const data = {companyId: userInfo.companyId, ...(channel && {channel})}
    const reply = await ticketsBy(client).getTicket({bClientId: clientId ?? clientIdIn(env), data})
    // Another user may have come meanwhile, to whom nobody else's page may open.
    const isMine = session.userInfo.userId === userInfo.userId
    if (reply.done && reply.data && isMine) return {...reply, data: address(page, reply.data, details)}
    return {...reply, done: false, message: isMine ? reply.message : '', data: undefined}
  }

  return {
    /** a page's address, or why there is none */
    addressOf,
    /** the address alone: where there is none, the user has been told why */
    async withTicket(page: string, wanted?: Wanted): Promise<string | undefined> {
      const {done, data, message} = await addressOf(page, wanted)
      if (!done && message) overlays.toast(message)
      return data
    },
  }
}
