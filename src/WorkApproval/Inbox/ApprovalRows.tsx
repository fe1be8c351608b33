import type {ReactElement} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {useLogin} from '../../hostpage/hooks'
import {Blank} from '../../ui/Blank'
import {PagedList} from '../../ui/lists/PagedList'
import {usePager} from '../../ui/lists/pager'
import {Refresh} from '../../ui/lists/Refresh'
import type {ApprovalListRecord} from '../records'
import {useAgain} from '../useAgain'
import {useApprovalList, type ApprovalList} from './approvalList'

/** The rows of a list of approvals, or what stands in their place. Both can be pulled. */
export function ApprovalRows({list, draw}: {list: ApprovalList; draw: (row: ApprovalListRecord) => ReactElement}) {
  const {rows} = useApprovalList(list)
  const {state, loading, refreshing, why} = usePager(list.pager)
  const nobody = useLogin() === 'failed'
  const again = useAgain(() => void list.pager.first())
  if (rows.length === 0) {
    const pull = <Refresh refreshing={refreshing} onRefresh={() => void list.pager.pull()} />
    return (
      <ScrollView refreshControl={pull} contentContainerStyle={styles.empty}>
        {!refreshing && (
          <Blank
            waits={!nobody && (loading || state === 'waiting')}
            failed={nobody || (state === 'failed' && (why ?? true))}
            again={again}
          />
        )}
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
    />
  )
}

const styles = StyleSheet.create({empty: {flexGrow: 1}})
