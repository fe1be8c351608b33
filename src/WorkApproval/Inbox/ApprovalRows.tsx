import type {ReactElement} from 'react'
import {View} from 'react-native'
import {Loading} from '../../office/NoData'
import {usePager} from '../../ui/pager'
import {PagedList} from '../../ui/PagedList'
import {ApprovalNullDataView} from '../Components/ApprovalNullDataView'
import type {ApprovalListRecord} from '../records'
import {useApprovalList, type ApprovalList} from './approvalList'

/** The rows of a list of approvals, or what stands in their place. */
export function ApprovalRows({list, draw}: {list: ApprovalList; draw: (row: ApprovalListRecord) => ReactElement}) {
  const {rows} = useApprovalList(list)
  const {state, loading, refreshing} = usePager(list.pager)
  if (rows.length === 0 && !refreshing) {
    return <ApprovalNullDataView needLoading={loading || state === 'waiting'} failed={state === 'failed'} />
  }
  return (
    <PagedList
      pager={list.pager}
      rows={rows}
      keyOf={row => `${row.processInstanceId}/${row.taskId}`}
      draw={draw}
      empty={<View />}
      endText="--没有更多数据了--"
      waiting={<Loading />}
      onEndReachedThreshold={0.05}
    />
  )
}
