import type {ReactElement} from 'react'
import {useStore} from 'zustand'
import {Blank} from '../../ui/Blank'
import {PagedList} from '../../ui/lists/PagedList'
import {useWaitingSign} from '../../ui/overlays/waiting'
import type {ApprovalListRecord} from '../records'
import {useApprovalList, type ApprovalList} from './approvalList'

/** The rows of a list of approvals, or what stands in their place. Both can be pulled. */
export function ApprovalRows({list, draw}: {list: ApprovalList; draw: (row: ApprovalListRecord) => ReactElement}) {
  const now = useApprovalList(list)
  const {rows, answered} = now
  const loading = useStore(list.pager.store, pager => pager.loading)
  // The old rows would pass for those of the new filter.
  useWaitingSign(loading && rows.length > 0 && !list.isAnswered(now))
  return (
    <PagedList
      pager={list.pager}
      rows={rows}
      answers={answered}
      keyOf={row => `${row.processInstanceId}/${row.taskId}`}
      draw={draw}
      empty={<Blank />}
      endText="--没有更多数据了--"
      onEndReachedThreshold={0.05}
      initialNumToRender={4}
    />
  )
}
