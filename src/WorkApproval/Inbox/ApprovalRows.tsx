import type {ReactElement} from 'react'
import {Blank} from '../../ui/Blank'
import {PagedList} from '../../ui/lists/PagedList'
import {usePager} from '../../ui/lists/pager'
import {useWaitingSign} from '../../ui/overlays/waiting'
import type {ApprovalListRecord, ListScreen} from '../records'
import {useApprovalList, type ApprovalList} from './approvalList'
import {useOpenApproval} from './openApproval'

export type ListProps = {list: ApprovalList; source: ListScreen}

type Props = ListProps & {draw: (row: ApprovalListRecord, open: () => void) => ReactElement}

/** The rows of a list of approvals, or what stands in their place. Both can be pulled. */
export function ApprovalRows({list, source, draw}: Props) {
  const open = useOpenApproval(list.kind, source)
  const now = useApprovalList(list)
  const {rows, answered} = now
  const {loading} = usePager(list.pager)
  // The old rows would pass for those of the new filter.
  useWaitingSign(loading && rows.length > 0 && !list.isAnswered(now))
  return (
    <PagedList
      pager={list.pager}
      rows={rows}
      answers={answered}
      keyOf={row => `${row.processInstanceId}/${row.taskId}`}
      draw={row => draw(row, () => open(row))}
      empty={<Blank />}
      endText="--没有更多数据了--"
      onEndReachedThreshold={0.05}
      initialNumToRender={4}
    />
  )
}
