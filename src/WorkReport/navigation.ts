import {useNavigation, useRoute, type RouteProp} from '@react-navigation/native'
import type {NativeStackNavigationProp} from '@react-navigation/native-stack'
import type {TeamDetails} from './Pages/ticket'
import type {Id} from './records'

export type ReportSortParams = {
  templateId: string
  /** with `reportId`: a recalled report is changed */
  entryType?: string
  reportId?: Id
  /** set where the report calendar asks for a report */
  h5Type?: string
  reportDate?: string
  /** whom the calendar proposes to send it to */
  calenderuserId?: string
  calenderUserName?: string
  calenderAvatar?: string
}

/** The screens of the reports and what each is opened with. Every report page knows them all. */
export type ReportRoutes = {
  ReportSort: ReportSortParams
  ReportDetail: {reportTypeId: Id; title: string; fromType?: number}
  WebViewPage: {title: string; url: string}
  ReportSchedule: undefined
  ReportStatistics: undefined
  TeamStatisics: TeamDetails
}

export const useReportNavigation = () => useNavigation<NativeStackNavigationProp<ReportRoutes>>()

export const useReportParams = <Route extends keyof ReportRoutes>() =>
  useRoute<RouteProp<ReportRoutes, Route>>().params as ReportRoutes[Route]
