import {useNavigation, useRoute, type RouteProp} from '@react-navigation/native'
import type {NativeStackNavigationProp} from '@react-navigation/native-stack'
import type {Person} from '../people/person'
import type {Id} from './records'
import type {Member, Role, TeamRule} from './Teams/teams'
import type {TeamDetails} from './WebPages/ticket'

export type ReportSortParams = {
  templateId: string
  /** with `reportId`: a recalled report is changed */
  entryType?: string
  reportId?: Id
  /** set where the report calendar has opened the page, and shows the report itself once it is sent */
  h5Type?: string
  /** the day that a new report is for */
  reportDate?: string
  /** whom the calendar proposes to send it to */
  calenderuserId?: string
  calenderUserName?: string
  calenderAvatar?: string
}

export type ReportDetailParams = {
  reportTypeId: Id
  /** the list that the report was opened from: "mine", "other", "collect" or "team" */
  title: string
  /** 1 opens it at its comments */
  fromType?: number
  /** Where the host opens the page: the report's place in its list, and the length of that. */
  goDetailIndex?: number
  reportTotal?: number
}

type OfTeam = {
  /** nothing as long as the team has yet to be made */
  teamId?: Id
  teamPersonList: readonly Member[]
}

/** What a list of members is opened for; it stands over the list. */
export type MembersFor = '团队人员' | '批量删除' | '设置管理员' | '转让团队' | '不提交人员'

/** The screens of the reports and what each is opened with. Every report page knows them all. */
export type ReportRoutes = {
  Home: undefined
  HomeChannel: undefined
  ReportInformList: undefined
  PersonReportList: {reportUserIds: string}
  SearchPage: undefined
  MoreTemplate: undefined
  ReportDetail: ReportDetailParams
  ShareSelectContact: {selectArr: string; sendMessage?: string}
  ReportSort: ReportSortParams
  Setting: undefined
  NoticePersonPage: {title: '允许汇报通知人员' | '不允许汇报通知人员'}
  /** out of whom to choose those who may notify the user, or may no longer */
  EditNoticePerson: {title: '添加通知人员' | '删除通知人员'; noticeList: readonly Person[]}
  manageTeam: undefined
  ManageTeam: undefined
  TeamDetails: {teamId: Id}
  AddTeam: undefined
  TeamManagements: OfTeam & {administrators: readonly Person[]}
  SelectAdministratar: {teamPersonList: readonly Member[]; administrators: readonly Person[]}
  TeamStaffModal: OfTeam & {popTitle: MembersFor; ticked?: readonly Person[]}
  TeamReportRule: OfTeam & {areadyTaskList: readonly TeamRule[]; role: Role}
  RulesBase: undefined
  /** without a rule it is a new one */
  AddRule: {teamDetail?: TeamRule; teamPersonList: readonly Member[]; role: Role}
  ReportSchedule: undefined
  ReportStatistics: undefined
  TeamStatisics: TeamDetails
  /** A `link` leads there once more, with a new ticket. */
  WebViewPage: {title: string; url: string; link?: string}
  Demo: undefined
}

export const useReportNavigation = () => useNavigation<NativeStackNavigationProp<ReportRoutes>>()

export const useReportParams = <Route extends keyof ReportRoutes>() =>
  useRoute<RouteProp<ReportRoutes, Route>>().params as ReportRoutes[Route]
