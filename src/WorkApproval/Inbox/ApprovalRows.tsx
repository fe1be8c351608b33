import type {ReactElement} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {RefreshControl} from '../../device/refresh'
import {useLogin} from '../../hostpage/page'
import {Loading} from '../../office/NoData'
import {usePager} from '../../ui/pager'
import {PagedList} from '../../ui/PagedList'
import {ApprovalNullDataView} from '../Components/ApprovalNullDataView'
import type {ApprovalListRecord} from '../records'
import {useApprovalList, type ApprovalList} from './approvalList'

/** The rows of a list of approvals, or what stands in their place. Both can be pulled. */
export function ApprovalRows({list, draw}: {list: ApprovalList; draw: (row: ApprovalListRecord) => ReactElement}) {
  const {rows} = useApprovalList(list)
  const {state, loading, refreshing} = usePager(list.pager)
  const nobody = useLogin() === 'failed'
  if (rows.length === 0) {
    const pull = <RefreshControl refreshing={refreshing} onRefresh={() => void list.pager.pull()} />
    return (
      <ScrollView refreshControl={pull} contentContainerStyle={styles.empty}>
        {!refreshing && (
          <ApprovalNullDataView
            needLoading={!nobody && (loading || state === 'waiting')}
            failed={nobody || state === 'failed'}
            again={nobody ? undefined : () => void list.pager.first()}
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
      waiting={<Loading />}
      onEndReachedThreshold={0.05}
    />
  )
}

const styles = StyleSheet.create({empty: {flexGrow: 1}})
