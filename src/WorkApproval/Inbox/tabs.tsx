import {useEffect, useState, type ReactElement} from 'react'
import {StyleSheet, View} from 'react-native'
import {call} from '../../device/host'
import {useIsSeen, useLogin} from '../../hostpage/hooks'
import {useOverlays} from '../../ui/overlays/overlays'
import {Segments, type Segment} from '../../ui/Segments'
import {useToldByAll} from '../Detail/events'
import {type ListKind, type ListScreen, listTypes} from '../records'
import {ApprovalApprovedList} from './ApprovalApprovedList'
import type {ApprovalList} from './approvalList'
import {ApprovalPendingList} from './ApprovalPendingList'
import {FilterChip} from './FilterChip'
import {createInbox, useInbox, type Inbox} from './inbox'

const monthText = '仅显示近一个月的已审批单，自定义筛选可查看更多审批单。'

/** The lists of a page that the host launches. */
export function useLaunchedInbox(settings: {notices: boolean}): Inbox {
  const overlays = useOverlays()
  const isSeen = useIsSeen()
  const [inbox] = useState(() => {
    function onDefaultMonth(): void {
      if (isSeen()) overlays.toast(monthText, {long: true})
    }
    return createInbox({...settings, onDefaultMonth})
  })
  useEffect(() => call('VrnApprovalModule', 'hideCustomerActivity'), [])
  useLogin(inbox.open)
  useToldByAll(inbox.refreshList)
  return inbox
}

const kinds = Object.keys(listTypes) as ListKind[]

/** The number on the tab of waiting approvals. */
const badgeOf = (count: number): string => (count > 0 ? `·${count > 99 ? '99+' : count}` : '')

/** A list below what it is filtered by. */
export const tabPage = (list: ApprovalList, rows: ReactElement): ReactElement => (
  <View style={styles.page}>
    <FilterChip list={list} />
    {rows}
  </View>
)

type TabsProps = {
  inbox: Inbox
  source: ListScreen
  /** lists beside the first two */
  further?: Segment[]
}

/** What waits for the user, and what they have handled. */
export function InboxTabs({inbox, source, further = []}: TabsProps) {
  const {listType, waitApprovalTotal} = useInbox(inbox)
  const {lists} = inbox
  return (
    <Segments
      index={kinds.indexOf(listType)}
      onChange={index => inbox.show(kinds[index]!)}
      segments={[
        {
          title: '待审批',
          badge: badgeOf(waitApprovalTotal),
          page: tabPage(lists.pending, <ApprovalPendingList list={lists.pending} source={source} />),
        },
        {title: '已审批', page: tabPage(lists.handled, <ApprovalApprovedList list={lists.handled} source={source} />)},
        ...further,
      ]}
    />
  )
}

const styles = StyleSheet.create({page: {flex: 1}})
