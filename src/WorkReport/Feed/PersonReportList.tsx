import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useAppEvent} from '../../hostpage/appEvents'
import {useBack, useLogin} from '../../hostpage/hooks'
import {TitleBar} from '../../office/TitleBar'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {ReportApi} from '../api'
import {useReportNavigation, useReportParams} from '../navigation'
import {createReportList, useReportIds} from '../Reading/reportList'
import {ReportRows} from '../Reading/ReportRows'
import {Reports} from '../Reading/reports'
import {ReportSessionStore} from '../session'

const pageSize = 20

/** One page of what somebody has sent to the user. */
export function reportsBy(userId: string, pageNum: number) {
  const {userId: me, companyId, companyOpenId} = ReportSessionStore.userInfo
  return ReportApi.getOtherReport({userId: me, compId: companyId, companyOpenId, reportUserIds: [userId], pageNum, pageSize})
}

/** What one colleague has sent to the user. */
export function PersonReportList() {
  const {reportUserIds} = useReportParams<'PersonReportList'>()
  const [list] = useState(() => createReportList(page => reportsBy(reportUserIds, page), {size: pageSize}))
  const [first] = useReportIds(list)
  const name = Reports.useReport(first ?? '')?.author.name
  const navigation = useReportNavigation()
  const load = () => void (reportUserIds && list.pager.first())
  useLogin(load)
  useAppEvent('allReportsRead', load)

  return (
    <View style={styles.screen}>
      <TitleBar title={name ? `${name}的汇报` : ''} background={ground} back={useBack()} />
      {reportUserIds ? (
        <ReportRows
          list={list}
          kind="person"
          open={(id, at) =>
            navigation.navigate('ReportDetail', {title: 'other', reportTypeId: id, fromType: at === 'comments' ? 1 : 2})
          }
        />
      ) : (
        <Blank />
      )}
    </View>
  )
}

const ground = colours.reports

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: ground}})
