import {call} from '../device/host'
import {createWithTicket, type Wanted} from '../office/tickets'
import {isWebPage, withLastParameters} from '../text/addresses'
import {getBClientId} from './environments'
import {ApprovalHttp} from './http'
import {ApprovalSessionStore} from './session'

export const withTicket = createWithTicket({
  client: ApprovalHttp,
  session: ApprovalSessionStore,
  clientIdIn: getBClientId,
  address: (page, ticket, details) => withLastParameters(page, {platform: 'rnApproval', ...details, ticket}),
})

/** Opens a web page that knows the user in the host's web view. */
export async function openWithTicket(page: string, {title, ...wanted}: Wanted & {title: string}): Promise<void> {
  const url = isWebPage(page) ? await withTicket(page, wanted) : undefined
  if (url) call('VrnApprovalModule', 'callOpenWebview', url, title)
}
