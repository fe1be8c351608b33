import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useBack} from '../../hostpage/page'
import {monthsBefore} from '../../text/times'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays'
import {useOnce} from '../../ui/useOnce'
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
  const {toast} = useOverlays()
  const [[first, last]] = useState(() => [monthsBefore(12), monthsBefore(0)] as const)

  const [open] = useOnce(async (day: Date) => {
    const fault = await showDay(page, day.getTime(), navigation.isFocused)
    if (!navigation.isFocused()) return
    if (fault) toast(fault)
    else navigation.popToTop()
  })

  return (
    <View style={styles.screen}>
      <GroupNavBar title="按日期查找" leftDescribe="搜索" goBack={back} />
      <DraggableCalendar first={first} last={last} onSelectionChange={open} />
    </View>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.screen}})
