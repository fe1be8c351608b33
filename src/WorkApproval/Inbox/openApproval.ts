import {useOpenLater} from '../../office/useOpenLater'
import {isWebPage, queryValue} from '../../text/addresses'
import {useApprovalNavigation, type ApprovalRoutes} from '../navigation'
import {withTicket} from '../openWithTicket'
import {type ApprovalListRecord, type ListKind, type ListScreen, listTypes} from '../records'
import {hasEnded} from './tags'

/** What those who are urged hear of an approval. An empty title stays empty here. */
export const headerNameOf = ({templateTitle, auditItemName}: ApprovalListRecord): string => templateTitle ?? auditItemName

/** Opens an approval: its page, or that of the business system it comes from. */
export function useOpenApproval(listType: ListKind, source: ListScreen): (record: ApprovalListRecord) => void {
  const navigation = useApprovalNavigation()
  const openLater = useOpenLater<ApprovalRoutes['WebViewPages']>(page => navigation.navigate('WebViewPages', page))
  return record => {
    const address = record.h5BusinessDetailUrl ?? ''
    const clientId = queryValue(address, 'clientId') ?? ''
    if (isWebPage(address) && clientId && !queryValue(address, 'businessDetail')) {
      // A copy is only read there, which its row shows already.
      const about = {title: '审批详情', source: listType === 'copied' ? undefined : source}
      return openLater(async () => {
        const url = await withTicket(address, {clientId, channel: 'pqd'})
        return url ? {...about, url} : undefined
      })
    }
    navigation.navigate('ApprovalDetails', {
      procInstId: record.processInstanceId,
      startType: record.startType,
      approvalType: listTypes[listType],
      source,
      headerName: headerNameOf(record),
      runs: !hasEnded(record.flowState),
    })
  }
}
