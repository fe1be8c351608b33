import {call} from '../device/host'
import {createRoots, type Row, type SubApp} from '../hostpage/createRoots'
import type {Sent} from '../hostpage/launches'
import type {Way} from '../hostpage/page'
import {numberOf, recordOf, textOf, wordOf} from '../text/json'
import {colours} from '../ui/colours'
import {Demo} from './Demo'
import {firstReports} from './Feed/feed'
import {askForLinks} from './Feed/links'
import {MoreTemplate} from './Feed/MoreTemplate'
import {PersonReportList, reportsBy} from './Feed/PersonReportList'
import {HomeChannel, ReportHome} from './Feed/ReportFeed'
import {ReportInformList} from './Feed/ReportInformList'
import {ReportSearchPage} from './Feed/ReportSearchPage'
import {channelLogins, homeLogins, readLaunch, reportLogins, reportTickets, writingLogins, type ReportLaunch} from './login'
import type {ReportDetailParams, ReportRoutes, ReportSortParams} from './navigation'
import {askForReport} from './Reading/actions'
import {ReportDetail} from './Reading/ReportDetail'
import {ShareSelectContact} from './Reading/ShareSelectContact'
import {ReportSessionStore} from './session'
import {EditNoticePerson} from './Settings/EditNoticePerson'
import {NoticePersonPage} from './Settings/NoticePersonPage'
import {Setting} from './Settings/Setting'
import {AddRule} from './Teams/AddRule'
import {AddTeam} from './Teams/AddTeam'
import {ManageTeam} from './Teams/ManageTeam'
import {RulesBase} from './Teams/RulesBase'
import {SelectAdministratar} from './Teams/SelectAdministratar'
import {TeamDetails} from './Teams/TeamDetails'
import {TeamManagements} from './Teams/TeamManagements'
import {TeamReportRule} from './Teams/TeamReportRule'
import {TeamStaffModal} from './Teams/TeamStaffModal'
import {ReportSchedule, ReportStatistics, TeamStatisics} from './WebPages/ticketPages'
import {WebViewPage} from './WebPages/WebViewPage'
import {askAheadForDraft} from './Writing/draft'
import {ReportSort} from './Writing/ReportSort'

const screen = colours.reports
const white = colours.white

const closeBy = (method: 'goBack' | 'closeOtherActivity') => call('VrnReportModule', method)

function close(way: Way): void {
  closeBy(way === 'control' || ReportSessionStore.channel ? 'closeOtherActivity' : 'goBack')
  // On the phone's key the host wants both.
  if (way === 'key') call('VrnApprovalModule', 'goBack')
}

const hidden = {statusBar: 0, bottomSafeAreaHeight: 0}

const subApp: SubApp<ReportLaunch, ReportRoutes> = {
  screens: {
    Home: () => ReportHome,
    HomeChannel: () => HomeChannel,
    ReportInformList: () => ReportInformList,
    PersonReportList: () => PersonReportList,
    SearchPage: () => ReportSearchPage,
    MoreTemplate: () => MoreTemplate,
    ReportDetail: () => ReportDetail,
    ShareSelectContact: () => ShareSelectContact,
    ReportSort: () => ReportSort,
    Setting: () => Setting,
    NoticePersonPage: () => NoticePersonPage,
    EditNoticePerson: () => EditNoticePerson,
    manageTeam: () => ManageTeam,
    ManageTeam: () => ManageTeam,
    TeamDetails: () => TeamDetails,
    TeamReportRule: () => TeamReportRule,
    TeamManagements: () => TeamManagements,
    SelectAdministratar: () => SelectAdministratar,
    RulesBase: () => RulesBase,
    AddTeam: () => AddTeam,
    AddRule: () => AddRule,
    TeamStaffModal: () => TeamStaffModal,
    ReportSchedule: () => ReportSchedule,
    ReportStatistics: () => ReportStatistics,
    TeamStatisics: () => TeamStatisics,
    WebViewPage: () => WebViewPage,
    Demo: () => Demo,
  },
  reads: readLaunch,
  logins: reportLogins,
  close,
  swipesBack: true,
  strips: {top: screen, bottom: screen, heights: launch => launch},
}

/** The feeds draw no strips in the host's channel, whose own bars stand there, and are closed by a call of their own. */
const feed = {
  strips: {heights: (launch: ReportLaunch) => (launch.channel === 1 ? hidden : launch)},
  close: (way: Way) => (way === 'control' ? closeBy('goBack') : close(way)),
} satisfies Partial<Row<ReportLaunch, ReportRoutes>>

function detailOf({token, ticket, reportDetail}: Sent): ReportDetailParams {
  const told = token || !ticket ? undefined : reportTickets.told(ticket)
  const opened = {...recordOf(reportDetail), ...told}
  return {
    reportTypeId: wordOf(told ? opened.id : opened.reportTypeId),
    title: textOf(opened.title) || 'other',
    fromType: numberOf(opened.fromType),
    goDetailIndex: numberOf(opened.goDetailIndex),
    reportTotal: numberOf(opened.reportTotal),
  }
}

function reportOf({ticket, reportSortParams, templateId, reportId}: Sent): ReportSortParams {
  const given = ticket ? reportTickets.told(ticket) : recordOf(reportSortParams)
  const reportDate = given.h5Type ? textOf(given.reportDate) : ''
  if (ticket) return {templateId: wordOf(given.id), reportDate}
  return {
    reportDate,
    templateId: wordOf(given.templateId) || wordOf(templateId),
    entryType: textOf(given.entryType),
    reportId: wordOf(given.reportId) || wordOf(reportId),
  }
}

function teamsOf({teamDetail}: Sent): ReportRoutes['TeamStatisics'] {
  const given = recordOf(teamDetail)
  const word = (name: string) => wordOf(given[name])
  return {
    templateId: word('templateId'),
    teamType: word('teamType'),
    teamIds: word('teamIds'),
    teamNames: word('teamNames'),
    dateStart: word('dateStart'),
    dateEnd: word('dateEnd'),
  }
}

/** Launch name -> root. */
export const reports = createRoots(subApp, {
  workReport: {
    event: 'InitReportParams',
    first: 'Home',
    logins: homeLogins,
    asks: () => [firstReports(false), askForLinks()],
    ...feed,
  },
  workReportChannel: {
    event: 'InitReportChannelParams',
    first: 'HomeChannel',
    logins: channelLogins,
    asks: () => [firstReports(true), askForLinks()],
    ...feed,
  },
  reportManageTeam: {event: 'InitReportManageTeamParams', first: 'ManageTeam', strips: {bottom: white}},
  reportSetting: {event: 'InitReportSettingParams', first: 'Setting'},
  reportMoreTemplate: {event: 'InitMoreTemplateParams', first: 'MoreTemplate'},
  reportSearchPage: {event: 'InitReportSearchPageParams', first: 'SearchPage'},
  reportDetail: {
    event: 'InitReportDetailParams',
    first: 'ReportDetail',
    params: detailOf,
    asks: ({reportTypeId}) => reportTypeId !== '' && askForReport(reportTypeId),
    strips: {top: colours.band, bottom: white},
  },
  reportStatistics: {event: 'InitReportStatisticsParams', first: 'ReportStatistics'},
  reportSchedule: {
    event: 'InitReportScheduleParams',
    first: 'ReportSchedule',
    strips: {heights: launch => (launch.channel ? hidden : launch)},
  },
  reportSort: {
    event: 'InitReportSortParams',
    first: 'ReportSort',
    logins: writingLogins,
    params: reportOf,
    asks: ({templateId, entryType}) => templateId && entryType !== 'recall' && askAheadForDraft(templateId),
  },
  teamStatisics: {event: 'InitTeamStatisicsParams', first: 'TeamStatisics', params: teamsOf},
  reportInformList: {event: 'InitReportInformListParams', first: 'ReportInformList'},
  personReportList: {
    event: 'InitPersonReportParams',
    first: 'PersonReportList',
    asks: ({reportUserIds}) => reportUserIds && reportsBy(reportUserIds, 1),
    params: ({personReportDetail}) => ({reportUserIds: wordOf(recordOf(personReportDetail).reportUserIds)}),
  },
  reportSelectContact: {
    event: 'InitReportSelectContactParams',
    first: 'ShareSelectContact',
    params: ({ticket, selectContactParams}) => {
      const {selectArr, sendMessage} = recordOf(ticket ? undefined : selectContactParams)
      return {selectArr: textOf(selectArr), sendMessage: sendMessage === undefined ? undefined : textOf(sendMessage)}
    },
  },
})
