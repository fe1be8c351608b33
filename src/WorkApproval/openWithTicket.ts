import {call} from '../device/host'
import {useIsSeen} from '../hostpage/hooks'
import {createTicketPages, type Wanted} from '../office/tickets'
import {isWebPage, withLastParameters} from '../text/addresses'
import {getBClientId} from './environments'
import {ApprovalHttp} from './http'
import {ApprovalSessionStore} from './session'

export const {withTicket} = createTicketPages({
  client: ApprovalHttp,
  session: ApprovalSessionStore,
  clientIdIn: getBClientId,
  address: (page, ticket, details) => withLastParameters(page, {platform: 'rnApproval', ...details, ticket}),
})

/** Opens a web page that knows the user in the host's web view, unless the user leaves the screen before. */
export function useOpenWithTicket() {
  const isSeen = useIsSeen()
  return async (page: string, {title, ...wanted}: Wanted & {title: string}): Promise<void> => {
    const url = isWebPage(page) ? await withTicket(page, wanted) : undefined
    if (url && isSeen()) call('VrnApprovalModule', 'callOpenWebview', url, title)
  }
}
