import {call} from '../device/host'
import {SUCCESS} from '../http/envelope'
import {isWebPage, withLastParameters} from '../text/addresses'
import {ApprovalApi} from './api'
import {getBClientId} from './environments'
import {ApprovalSessionStore} from './session'

const inHost = (title: string, url: string): void => call('VrnApprovalModule', 'callOpenWebview', url, title)

type Opening = {
  title: string
  /** the service behind the page; as a rule the forms' own */
  clientId?: string
  channel?: string
  /** what the page has to be told beside the ticket */
  details?: Record<string, string>
  /** where it opens; as a rule in the host's web view */
  open?: (title: string, url: string) => void
}

/** Opens a web page that knows the user by a ticket, which holds once. Without a ticket there is no page to open. */
export async function openWithTicket(page: string, {title, clientId, channel, details, open = inHost}: Opening): Promise<void> {
  if (!isWebPage(page)) return
  const {env, userInfo} = ApprovalSessionStore
  const reply = await ApprovalApi.getTicket({
    bClientId: clientId ?? getBClientId(env),
    data: {companyId: userInfo.companyId, ...(channel && {channel})},
  })
  const ticket = reply?.code === SUCCESS && reply.data?.ticket
  if (ticket) open(title, withLastParameters(page, {platform: 'rnApproval', ...details, ticket}))
}
