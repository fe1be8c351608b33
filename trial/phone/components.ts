import {keptOf} from './conversations.ts'

/** What the company's server tells of a logged-in user. */
export type Session = {
  token: string
  ticket: string
  userInfo: {userId: string; userName: string; companyId: string; companyOpenId: string; phone: string}
  blocId: string
}

export type Extras = {user?: string; [more: string]: unknown}

export type Launchable = {
  package: 'main' | 'hrm' | 'group'
  name: string
  label: string
  /** its picture on the home screen */
  icon: string
  /** launch properties, for the one component that has any */
  properties?: (session: Session, extras: Extras) => object
  /** sent once the page listens */
  event: string
  payload: (session: Session, extras: Extras) => object
  /** screens that no control leads to */
  apart?: string[]
}

const bars = {statusBar: 24, bottomSafeAreaHeight: 16}

const circleSession = ({token, userInfo, blocId}: Session, extras: Extras) => ({
  env: 2,
  token,
  userId: userInfo.userId,
  userName: userInfo.userName,
  blocId,
  ...extras,
})

/** Approvals and reports: a token with its user, or a ticket alone. */
const office = ({token, ticket, userInfo}: Session, {login, env = 2, ...extras}: Extras) => ({
  ...bars,
  env: String(env),
  ...(login === 'ticket' ? {ticket} : {token, userInfo}),
  ...extras,
})

/** The pages of one approval; the address says of which, or it is the newest that waits for the user. */
const oneApproval: Launchable['payload'] = (session, extras) => office(session, {procInstId: 'p1001', ...extras})
const oneTask: Launchable['payload'] = (session, extras) =>
  oneApproval(session, {taskId: 't10010', operationType: 'agree', ...extras})

/** A page of the reports for one thing; the address says which, and whatever it doesn't say is as here. */
const about =
  (name: string, usual: (session: Session) => object): Launchable['payload'] =>
  (session, {login, env = 2, ticket, ...extras}) => ({
    ...office(session, {login, env, ...(ticket !== undefined && {ticket})}),
    [name]: {...usual(session), ...extras},
  })

const oneReport = about('reportDetail', () => ({env: '2', reportTypeId: 8000, title: 'other', fromType: 2}))
const oneTemplate = about('reportSortParams', () => ({templateId: 't1'}))
const oneTeam = about('teamDetail', () => ({
  templateId: 't1',
  teamType: '1',
  teamIds: '301',
  teamNames: '华东项目组',
  dateStart: '2026-01-01 00:00:00',
  dateEnd: '2026-12-31 23:59:59',
}))
const onePerson = about('personReportDetail', () => ({reportUserIds: 'u1002'}))
const recipients = about('selectContactParams', () => ({
  selectArr: JSON.stringify([
    {userId: 'u1002', userName: '林晓彤'},
    {userId: 'u1003', userName: '王建国'},
  ]),
  sendMessage: '请看看这份汇报',
}))

const chat = ({token, ticket, userInfo}: Session, extras: Extras) => ({
  ...bars,
  env: 2,
  token,
  ticket,
  userInfo,
  userPhone: userInfo.phone,
  ...extras,
})

/** A customer comes from one of the company's channels. */
const customer = (session: Session, extras: Extras) => chat(session, {channelNo: 'web', ...extras})

/** A group's pages; `groupId` in the address opens them for another group. */
const group = ({token, userInfo}: Session, {groupId = 'g1001', ...extras}: Extras) => ({
  env: 2,
  token,
  userId: userInfo.userId,
  userName: userInfo.userName,
  rootCompanyId: userInfo.companyOpenId,
  groupId,
  ...keptOf(groupId),
  ...extras,
})

const notices = (session: Session, extras: Extras) => ({
  ...group(session, extras),
  isOwner: session.userInfo.userName === '陈志远',
  isAdmin: ['林晓彤', '王建国'].includes(session.userInfo.userName),
  noticeId: 201,
  ...extras,
})

const singleChat = ({token, userInfo}: Session, {toId = 'u1002', ...extras}: Extras) => ({
  env: 2,
  token,
  userId: userInfo.userId,
  userName: userInfo.userName,
  rootCompanyId: userInfo.companyOpenId,
  sid: 'c1001',
  toId,
  groupName: '林晓彤',
  ...keptOf(toId),
  ...extras,
})

type Rows = [name: string, label: string, icon: string, event: string][]

const of = (name: Launchable['package'], payload: Launchable['payload'], rows: Rows): Launchable[] =>
  rows.map(([component, label, icon, event]) => ({package: name, name: component, label, icon, event, payload}))

const groupPages = (inPackage: Launchable['package']): Launchable[] => [
  ...of(inPackage, group, [['MyApp', '群设置', 'users-four', 'GroupEventReminder']]),
  ...of(inPackage, singleChat, [['UserSetting', '聊天设置', 'user-gear', 'PeopleEventReminder']]),
  ...of(inPackage, notices, [
    ['GroupDetail', '群公告', 'megaphone', 'NoticeDetailEvent'],
    ['GroupNoticeList', '公告列表', 'list-bullets', 'EventNoticeList'],
  ]),
]

const circle: Launchable = {
  package: 'main',
  name: 'circle',
  label: '工作圈',
  icon: 'users-three',
  properties: circleSession,
  event: 'CircleInitParams',
  payload: circleSession,
  apart: ['Home', 'PreviewFile', 'CircleCreate', 'CircleList', 'ExhibitionScope'],
}

/** The phone's home screen: a heading -> the components under it. */
export const components: Record<string, {colour: string; list: Launchable[]}> = {
  沟通: {
    colour: '#3770eb',
    list: [
      circle,
      ...of('main', chat, [['customerServer', '客服工作台', 'headset', 'InitCustomerServerParams']]),
      ...of('main', customer, [['customer', '联系客服', 'chat-circle-dots', 'InitParams']]),
      ...groupPages('main'),
    ],
  },
  审批: {
    colour: '#12a989',
    list: [
      ...of('main', office, [
        ['workApproval', '审批', 'stamp', 'InitApprovalParams'],
        ['approvalHome', '审批首页', 'house', 'InitApprovalHomeParams'],
        ['approvalHomeChannel', '审批频道', 'squares-four', 'InitApprovalHomeParams'],
        ['approvalLaunchList', '发起审批', 'file-plus', 'InitApprovalLaunchListParams'],
        ['approvalSubmitted', '我提交的', 'paper-plane-tilt', 'InitApprovalMySubmittedParams'],
        ['approvalCopyToMy', '抄送我的', 'tray', 'InitApprovalCopyToMyParams'],
        ['approvalStatistics', '审批统计', 'chart-pie-slice', 'InitApprovalStatisticsParams'],
      ]),
      ...of('main', oneApproval, [['approvalDetails', '审批详情', 'file-text', 'InitApprovalDetailsParams']]),
      ...of('main', oneTask, [['approvalOperation', '审批操作', 'signature', 'InitApprovalOperationParams']]),
    ],
  },
  汇报: {
    colour: '#f58a1f',
    list: [
      ...of('main', office, [
        ['workReport', '汇报', 'notebook', 'InitReportParams'],
        ['workReportChannel', '汇报频道', 'squares-four', 'InitReportChannelParams'],
        ['reportManageTeam', '团队管理', 'users', 'InitReportManageTeamParams'],
        ['reportSetting', '汇报设置', 'gear', 'InitReportSettingParams'],
        ['reportMoreTemplate', '快捷入口', 'lightning', 'InitMoreTemplateParams'],
        ['reportSearchPage', '汇报搜索', 'magnifying-glass', 'InitReportSearchPageParams'],
        ['reportStatistics', '汇报统计', 'chart-bar', 'InitReportStatisticsParams'],
        ['reportSchedule', '汇报日程', 'calendar-dots', 'InitReportScheduleParams'],
        ['reportInformList', '汇报通知', 'bell', 'InitReportInformListParams'],
      ]),
      ...of('main', oneReport, [['reportDetail', '汇报详情', 'article', 'InitReportDetailParams']]),
      ...of('main', oneTemplate, [['reportSort', '写汇报', 'pencil-line', 'InitReportSortParams']]),
      ...of('main', oneTeam, [['teamStatisics', '团队统计', 'chart-line-up', 'InitTeamStatisicsParams']]),
      ...of('main', onePerson, [['personReportList', '个人汇报', 'user-list', 'InitPersonReportParams']]),
      ...of('main', recipients, [['reportSelectContact', '选联系人', 'address-book', 'InitReportSelectContactParams']]),
    ],
  },
  '招聘（hrm）': {
    colour: '#7357e0',
    list: of('hrm', chat, [
      ['customerServerHrm', '招聘沟通', 'briefcase', 'InitServerHrmParams'],
      ['hrmApp', '求职沟通', 'identification-card', 'InitClientHrmParams'],
    ]),
  },
  '群聊（group）': {colour: '#1f9bd1', list: groupPages('group')},
}

export const launchableBy = (name: string, inPackage?: string): Launchable | undefined =>
  Object.values(components)
    .flatMap(({list}) => list)
    .find(one => one.name === name && (!inPackage || one.package === inPackage))
