import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {createStore, useStore} from 'zustand'
import {useAppEvent} from '../../hostpage/appEvents'
import {useBack, useLogin} from '../../hostpage/hooks'
import {granted} from '../../http/envelope'
import {TitleBar} from '../../office/TitleBar'
import {idOf, numberOf, recordOf, textOf} from '../../text/json'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {PagedList} from '../../ui/lists/PagedList'
import {createPager, isLast, newIn, readPage} from '../../ui/lists/pager'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {ReportApi} from '../api'
import {useReportNavigation} from '../navigation'
import {CardHead, FirstField} from '../Reading/ReportCard'
import {Reports} from '../Reading/reports'
import {firstFieldIn} from '../records'
import {ReportSessionStore} from '../session'

const pageSize = 20

type Notice = NonNullable<ReturnType<typeof readNotice>>

/** Nothing without the id of its report, which couldn't be opened. */
function readNotice({id, readState, createTime, userDetail, report}: Record<string, unknown>) {
  if (idOf(id) === '') return undefined
  const {userName, reportName, emergency, state} = recordOf(report)
  return {
    id: idOf(id),
    isUnread: numberOf(readState) === 1,
    time: textOf(createTime),
    name: textOf(reportName),
    emergency: numberOf(emergency),
    state: numberOf(state),
    author: {name: textOf(userName), avatar: textOf(recordOf(userDetail).avatar)},
    firstField: firstFieldIn(report),
  }
}

function createNotices() {
  const store = createStore<{notices: Notice[]}>(() => ({notices: []}))
  const pager = createPager({
    async load(pageNum: number | null) {
      const {userId} = ReportSessionStore.userInfo
      const {data} = await granted(ReportApi.queryAllreportNotice({userId, pageNum: pageNum ?? 1, pageSize}))
      return recordOf(data)
    },
    take({data, total}, pageNum) {
      const held = pageNum ? store.getState().notices : []
      const {rows, size} = readPage(data, readNotice)
      const notices = [...held, ...newIn(rows, held, ({id}) => id)]
      store.setState({notices})
      const page = pageNum ?? 1
      const ended = isLast({page, size, full: pageSize, total: numberOf(total)})
      return {next: page + 1, ended, barren: notices.length === held.length}
    },
  })
  return {store, pager}
}

/** The reports of which the user was told. */
export function ReportInformList() {
  const [{store, pager}] = useState(createNotices)
  const {notices} = useStore(store)
  const navigation = useReportNavigation()
  useLogin(() => void pager.first())
  useAppEvent('allReportsRead', () => void pager.first())
  return (
    <View style={styles.screen}>
      <TitleBar title="汇报通知" background={ground} back={useBack()} />
      <PagedList
        pager={pager}
        rows={notices}
        keyOf={({id}) => String(id)}
        draw={notice => (
          <NoticeCard
            notice={notice}
            open={() => navigation.navigate('ReportDetail', {title: 'other', reportTypeId: notice.id, fromType: 2})}
          />
        )}
        empty={<Blank />}
        endText="没有更多数据了..."
      />
    </View>
  )
}

function NoticeCard({notice, open}: {notice: Notice; open: () => void}) {
  const {id, time, isUnread, firstField} = notice
  const isReadSince = Reports.useReport(id)?.isUnread === false
  return (
    <Pressable touch="row" style={styles.card} onPress={open}>
      <CardHead report={notice} time={time} unread={isUnread && !isReadSince} />
      {firstField && <FirstField {...firstField} />}
    </Pressable>
  )
}

const {scaleSize} = officeDesign
const ground = colours.reports

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: ground},
  card: {
    marginTop: scaleSize(20),
    marginHorizontal: scaleSize(24),
    padding: scaleSize(24),
    borderRadius: scaleSize(16),
    backgroundColor: colours.white,
  },
})
