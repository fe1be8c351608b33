import type {ReactElement} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {usePager} from '../../ui/pager'
import {PagedList} from '../../ui/PagedList'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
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
      waiting={<More />}
      onEndReachedThreshold={0.05}
    />
  )
}

function More() {
  return (
    <View style={styles.more}>
      <ActivityIndicator size="small" color={colours.main} />
      <Text style={styles.text}>数据加载中...</Text>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  more: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(12)},
  text: {fontSize: scaleSize(24), color: colours.tips},
})
