import type {ReactElement} from 'react'
import {ScrollView, View} from 'react-native'
import {Blank} from '../../ui/Blank'
import {NoRows, PagedList} from '../../ui/lists/PagedList'
import {usePager} from '../../ui/lists/pager'
import {Refresh} from '../../ui/lists/Refresh'
import type {ApprovalListRecord} from '../records'
import {useApprovalList, type ApprovalList} from './approvalList'

/** The rows of a list of approvals, or what stands in their place. Both can be pulled. */
export function ApprovalRows({list, draw}: {list: ApprovalList; draw: (row: ApprovalListRecord) => ReactElement}) {
  const {rows} = useApprovalList(list)
  const {refreshing} = usePager(list.pager)
  // A list is costly to set up, and the first answer is waited for without one.
  if (rows.length === 0) {
    return (
      <ScrollView refreshControl={<Refresh refreshing={refreshing} onRefresh={() => void list.pager.pull()} />}>
        <NoRows pager={list.pager} empty={<Blank />} />
      </ScrollView>
    )
  }
  return (
    <PagedList
      pager={list.pager}
      rows={rows}
      keyOf={row => `${row.processInstanceId}/${row.taskId}`}
      draw={draw}
      empty={<View />}
      endText="--没有更多数据了--"
      onEndReachedThreshold={0.05}
      initialNumToRender={4}
    />
  )
}
