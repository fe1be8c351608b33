/** What the company's server tells of a logged-in user. */
export type Session = {
  token: string
  ticket: string
  userInfo: {userId: string; userName: string; companyId: string}
  blocId: string
}

export type Extras = {user?: string; [more: string]: unknown}

export type Launchable = {
  package: 'main' | 'hrm' | 'group'
  name: string
  label: string
  /** launch properties, for the one component that has any */
  properties?: (session: Session, extras: Extras) => object
  /** sent once the page listens */
  event: string
  payload: (session: Session, extras: Extras) => object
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

const chat = ({token, ticket, userInfo}: Session, extras: Extras) => ({...bars, env: 2, token, ticket, userInfo, ...extras})

const group = ({token, userInfo}: Session, extras: Extras) => ({
  env: 2,
  token,
  userId: userInfo.userId,
  userName: userInfo.userName,
  rootCompanyId: userInfo.companyId,
  ...extras,
})

type Rows = [name: string, label: string, event: string][]

const of = (name: Launchable['package'], payload: Launchable['payload'], rows: Rows): Launchable[] =>
  rows.map(([component, label, event]) => ({package: name, name: component, label, event, payload}))

const groupRows: Rows = [
  ['MyApp', '群设置', 'GroupEventReminder'],
  ['UserSetting', '聊天设置', 'PeopleEventReminder'],
  ['GroupDetail', '群公告', 'NoticeDetailEvent'],
  ['GroupNoticeList', '公告列表', 'EventNoticeList'],
]

/** The phone's home screen: a heading -> the components under it. */
export const components: Record<string, Launchable[]> = {
  工作圈: [
    {
      package: 'main',
      name: 'circle',
      label: '工作圈',
      properties: circleSession,
      event: 'CircleInitParams',
      payload: circleSession,
    },
  ],
  审批: of('main', office, [
    ['workApproval', '审批', 'InitApprovalParams'],
    ['approvalHome', '审批首页', 'InitApprovalHomeParams'],
    ['approvalHomeChannel', '审批频道', 'InitApprovalHomeParams'],
    ['approvalDetails', '审批详情', 'InitApprovalDetailsParams'],
    ['approvalLaunchList', '发起审批', 'InitApprovalLaunchListParams'],
    ['approvalSubmitted', '我提交的', 'InitApprovalMySubmittedParams'],
    ['approvalCopyToMy', '抄送我的', 'InitApprovalCopyToMyParams'],
    ['approvalStatistics', '审批统计', 'InitApprovalStatisticsParams'],
    ['approvalOperation', '审批操作', 'InitApprovalOperationParams'],
  ]),
  汇报: of('main', office, [
    ['workReport', '汇报', 'InitReportParams'],
    ['workReportChannel', '汇报频道', 'InitReportChannelParams'],
    ['reportManageTeam', '团队管理', 'InitReportManageTeamParams'],
    ['reportSetting', '汇报设置', 'InitReportSettingParams'],
    ['reportMoreTemplate', '快捷入口', 'InitMoreTemplateParams'],
    ['reportSearchPage', '汇报搜索', 'InitReportSearchPageParams'],
    ['reportDetail', '汇报详情', 'InitReportDetailParams'],
    ['reportStatistics', '汇报统计', 'InitReportStatisticsParams'],
    ['reportSchedule', '汇报日程', 'InitReportScheduleParams'],
    ['reportSort', '写汇报', 'InitReportSortParams'],
    ['teamStatisics', '团队统计', 'InitTeamStatisicsParams'],
    ['reportInformList', '汇报通知', 'InitReportInformListParams'],
    ['personReportList', '个人汇报', 'InitPersonReportParams'],
    ['reportSelectContact', '选择联系人', 'InitReportSelectContactParams'],
  ]),
  客服: of('main', chat, [
    ['customerServer', '客服工作台', 'InitCustomerServerParams'],
    ['customer', '联系客服', 'InitParams'],
  ]),
  群聊: of('main', group, groupRows),
  招聘: of('hrm', chat, [
    ['customerServerHrm', '招聘沟通', 'InitServerHrmParams'],
    ['hrmApp', '求职沟通', 'InitClientHrmParams'],
  ]),
  独立群聊包: of('group', group, groupRows),
}

export const launchableBy = (name: string, inPackage?: string): Launchable | undefined =>
  Object.values(components)
    .flat()
    .find(one => one.name === name && (!inPackage || one.package === inPackage))
