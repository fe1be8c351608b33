import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalImages} from '../Assets/images'
import type {ApprovalFilterResult, ListKind} from '../records'
import {useApprovalList, type ApprovalList} from './approvalList'
import {ApprovalFilterConstants, listOptions} from './options'

/** What a list is narrowed to, in words. */
export function filterText(kind: ListKind, filter: ApprovalFilterResult): string {
  const {startTime, endTime, departName, positionName, businessKey, businessName, type, typeName, flowType} = filter
  const {byTask, byProcess} = listOptions[kind]
  return [
    `筛选条件：时间：${startTime} 至 ${endTime}`,
    departName,
    positionName,
    businessKey && businessName,
    byTask && type !== 0 && typeName,
    byProcess && flowType !== 0 && ApprovalFilterConstants.progressStatus[flowType]?.name,
  ]
    .filter(Boolean)
    .join('，')
}

/** Stands above a list that is filtered, and takes the filter away. */
export function FilterChip({list}: {list: ApprovalList}) {
  const {filter} = useApprovalList(list)
  if (!filter) return null
  return (
    <View style={styles.chip}>
      <Text style={styles.text}>{filterText(list.kind, filter)}</Text>
      <Pressable accessibilityLabel="清除筛选" hitSlop={12} onPress={list.clearFilter}>
        <Image source={ApprovalImages.Common.search_close} style={styles.close} />
      </Pressable>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    marginHorizontal: scaleSize(24),
    marginTop: scaleSize(16),
    padding: scaleSize(16),
    borderRadius: scaleSize(10),
    backgroundColor: colours.blank,
  },
  text: {flex: 1, fontSize: scaleSize(24), lineHeight: scaleSize(34), color: colours.content},
  close: {width: scaleSize(32), height: scaleSize(32), marginLeft: scaleSize(12)},
})
