import {useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useBack, useIsSeen} from '../../hostpage/page'
import {monthsBefore} from '../../text/times'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays'
import {useWaiting} from '../../ui/useWaitingSign'
import {GroupNavBar} from '../Components/GroupNavBar'
import {useGroupNavigation} from '../navigation'
import {showDay} from '../opening'
import {useGroupPage} from '../page'
import {DraggableCalendar} from './DraggableCalendar'

/** Finds the messages of a day within the last year. */
export function GroupSerachDate() {
  const page = useGroupPage()
  const navigation = useGroupNavigation()
  const back = useBack()
  const isSeen = useIsSeen()
  const {toast} = useOverlays()
  const waitFor = useWaiting()
  const [[first, last]] = useState(() => [monthsBefore(12), monthsBefore(0)] as const)
  const newest = useRef<Date>(undefined)

  async function open(day: Date) {
    newest.current = day
    const isWanted = () => newest.current === day && isSeen()
    const fault = await waitFor(showDay(page, day.getTime(), isWanted))
    if (!isWanted()) return
    if (fault) toast(fault)
    else navigation.popToTop()
  }

  return (
    <View style={styles.screen}>
      <GroupNavBar title="按日期查找" leftDescribe="搜索" goBack={back} />
      <DraggableCalendar first={first} last={last} onSelectionChange={open} />
    </View>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.screen}})
