import {useEffect, useState, type ReactElement} from 'react'
import {StyleSheet, View} from 'react-native'
import {call} from '../../device/host'
import {useLaunch} from '../../hostpage/createRoot'
import {useOverlays} from '../../ui/overlays'
import type {ApprovalLaunch} from '../login'
import type {ApprovalList} from './approvalList'
import {FilterChip} from './FilterChip'
import {createInbox, type Inbox} from './inbox'

const monthText = '仅显示近一个月的已审批单，自定义筛选可查看更多审批单。'

/** The lists of a page that the host launches. */
export function useLaunchedInbox(settings: {notices: boolean}): Inbox {
  const overlays = useOverlays()
  const [inbox] = useState(() =>
    createInbox({...settings, onDefaultMonth: () => overlays.toast(monthText, {long: true})}))
  useEffect(() => call('VrnApprovalModule', 'hideCustomerActivity'), [])
  useLaunch<ApprovalLaunch>(launch => void inbox.open(launch))
  return inbox
}

/** The number on the tab of waiting approvals. */
export const badgeOf = (count: number): string => (count > 0 ? `·${count > 99 ? '99+' : count}` : '')

/** A list below what it is filtered by. */
export const tabPage = (list: ApprovalList, rows: ReactElement): ReactElement => (
  <View style={styles.page}>
    <FilterChip list={list} />
    {rows}
  </View>
)

const styles = StyleSheet.create({page: {flex: 1}})
