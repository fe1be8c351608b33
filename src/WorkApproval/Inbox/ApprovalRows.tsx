import type {ReactElement} from 'react'
import {Blank} from '../../ui/Blank'
import {PagedList} from '../../ui/lists/PagedList'
import type {ApprovalListRecord} from '../records'
import {useApprovalList, type ApprovalList} from './approvalList'

/** The rows of a list of approvals, or what stands in their place. Both can be pulled. */
export function ApprovalRows({list, draw}: {list: ApprovalList; draw: (row: ApprovalListRecord) => ReactElement}) {
  const {rows, answered} = useApprovalList(list)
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
