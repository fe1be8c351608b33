import {useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useIsSeen} from '../../hostpage/hooks'
import {monthsBefore} from '../../text/times'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {useWaiting} from '../../ui/overlays/waiting'
import {GroupNavBar} from '../Components/GroupNavBar'
import {useGroupNavigation} from '../navigation'
import {useGroupPage} from '../page'
import {DraggableCalendar} from './DraggableCalendar'
import {showDay, silentDay} from './opening'

/** Finds the messages of a day within the last year. */
export function GroupSerachDate() {
  const page = useGroupPage()
  const navigation = useGroupNavigation()
  const isSeen = useIsSeen()
  const {toast} = useOverlays()
  const waitFor = useWaiting()
  const [[first, last]] = useState(() => [monthsBefore(12), monthsBefore(0)] as const)
  /** the day that was tapped last, for as long as another tap on it could find nothing else */
  const asked = useRef<number>(undefined)

  async function open(day: Date) {
    const start = day.getTime()
    if (asked.current === start) return
    asked.current = start
    const isNewest = () => asked.current === start
    const fault = await waitFor(showDay(page, start, () => isNewest() && isSeen()))
    if (!isNewest()) return
    if (fault !== silentDay) asked.current = undefined
    if (!isSeen()) return
    if (fault) toast(fault)
    else navigation.popToTop()
  }

  return (
    <View style={styles.screen}>
      <GroupNavBar title="按日期查找" leftDescribe="搜索" />
      <DraggableCalendar first={first} last={last} onSelectionChange={open} />
    </View>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.screen}})
