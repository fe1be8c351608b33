import {isWebPage, queryValue} from '../../text/addresses'
import type {useApprovalNavigation} from '../navigation'
import {withTicket} from '../openWithTicket'
import {type ApprovalListRecord, type ListKind, type ListScreen, listTypes} from '../records'

type From = {navigation: ReturnType<typeof useApprovalNavigation>; listType: ListKind; source: ListScreen}

/** What those who are urged hear of an approval. An empty title stays empty here. */
export const headerNameOf = ({templateTitle, auditItemName}: ApprovalListRecord): string => templateTitle ?? auditItemName

/** Opens an approval: its page, or that of the business system it comes from. */
export async function openApproval(record: ApprovalListRecord, {navigation, listType, source}: From) {
  const address = record.h5BusinessDetailUrl ?? ''
  const clientId = queryValue(address, 'clientId') ?? ''
  if (isWebPage(address) && clientId && !queryValue(address, 'businessDetail')) {
    const url = await withTicket(address, {clientId, channel: 'pqd'})
    // A copy is only read there, which its row shows already.
    const about = {title: '审批详情', source: listType === 'copied' ? undefined : source}
    if (url && navigation.isFocused()) navigation.navigate('WebViewPages', {...about, url})
    return
  }
  navigation.navigate('ApprovalDetails', {
    procInstId: record.processInstanceId,
    startType: record.startType,
    approvalType: listTypes[listType],
    source,
    headerName: headerNameOf(record),
  })
}
