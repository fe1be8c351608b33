import {GroupDataCache} from './src/Group/GroupDataCache'
import {groupComponents, packages} from './src/Group/packages'
import {startPackage} from './src/hostpage/startPackage'

// A sub-app is evaluated when the host launches one of its components, not before.
const circle = () => require('./src/Circle/routes').circle()
const approval = (name: string) => () => require('./src/WorkApproval/routes').approvals[name]()
const report = (name: string) => () => require('./src/WorkReport/routes').reports[name]()
const customer = () => require('./src/Customer/routes').clients.customer()
const agents = () => require('./src/CustomerServer/routes').agents.customerServer()

GroupDataCache.init()

startPackage({
  scalesFonts: false,
  components: {
    circle,
    workApproval: approval('workApproval'),
    approvalHome: approval('approvalHome'),
    approvalHomeChannel: approval('approvalHome'),
    approvalDetails: approval('approvalDetails'),
    approvalLaunchList: approval('approvalLaunchList'),
    approvalSubmitted: approval('approvalSubmitted'),
    approvalCopyToMy: approval('approvalCopyToMy'),
    approvalStatistics: approval('approvalStatistics'),
    approvalOperation: approval('approvalOperation'),
    customerServer: agents,
    customer,
    workReport: report('workReport'),
    workReportChannel: report('workReportChannel'),
    reportManageTeam: report('reportManageTeam'),
    reportSetting: report('reportSetting'),
    reportMoreTemplate: report('reportMoreTemplate'),
    reportSearchPage: report('reportSearchPage'),
    reportDetail: report('reportDetail'),
    reportStatistics: report('reportStatistics'),
    reportSchedule: report('reportSchedule'),
    reportSort: report('reportSort'),
    teamStatisics: report('teamStatisics'),
    reportInformList: report('reportInformList'),
    personReportList: report('personReportList'),
    reportSelectContact: report('reportSelectContact'),
    ...groupComponents(packages.main),
  },
})
