import {SUCCESS} from '../../http/envelope'
import {isWebPage, queryValue, withParameters} from '../../text/addresses'
import {ApprovalApi} from '../api'
import type {ListScreen, useApprovalNavigation} from '../navigation'
import type {ApprovalListRecord, ApprovalListType} from '../records'
import {ApprovalSessionStore} from '../session'

type From = {navigation: ReturnType<typeof useApprovalNavigation>; listType: ApprovalListType; source: ListScreen}

/** What the approval's page and the urge drawer call the approval. An empty title stays empty here. */
export const headerNameOf = ({templateTitle, auditItemName}: ApprovalListRecord): string => templateTitle ?? auditItemName

/** Opens an approval: its page, or that of the business system it comes from. */
export async function openApproval(record: ApprovalListRecord, {navigation, listType, source}: From, index?: number) {
  const address = record.h5BusinessDetailUrl ?? ''
  const clientId = queryValue(address, 'clientId') ?? ''
  if (isWebPage(address) && clientId && !queryValue(address, 'businessDetail')) {
    return openBusinessPage(address, clientId, navigation)
  }
  navigation.navigate('ApprovalDetails', {
    applyPeople: record.applyPeople,
    templateId: record.templateId,
    apprevalId: record.applyPeopleId,
    headerName: headerNameOf(record),
    procInstId: record.processInstanceId,
    taskId: record.taskId,
    approvalType: listType,
    startType: record.startType,
    source,
    h5BusinessDetailUrl: record.h5BusinessDetailUrl,
    clienId: clientId,
    ...(index !== undefined && {goDetailIndex: index}),
  })
}

/** The business system knows the user by a ticket that holds once. Without one there is no page to open. */
async function openBusinessPage(address: string, clientId: string, navigation: From['navigation']): Promise<void> {
  const {companyId} = ApprovalSessionStore.userInfo
  const reply = await ApprovalApi.getTicket({bClientId: clientId, data: {companyId, channel: 'pqd'}})
  const ticket = reply?.code === SUCCESS ? reply.data?.ticket : undefined
  if (!ticket) return
  const url = withParameters(address, {platform: 'rnApproval', ticket})
  navigation.navigate('WebViewPages', {title: '审批详情', url})
}
