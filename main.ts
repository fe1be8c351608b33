import {GroupDataCache} from './src/Group/GroupDataCache'
import {groupComponents, packages} from './src/Group/packages'
import {notBuilt} from './src/hostpage/notBuilt'
import {startPackage} from './src/hostpage/startPackage'

// A sub-app is evaluated when the host launches one of its components, not before.
const circle = () => require('./src/Circle/routes').circle()
const approval = (name: string) => () => require('./src/WorkApproval/routes').approvals[name]()
const report = notBuilt('VrnReportModule', 'goBack')
const chat = notBuilt('CustomerModule', 'back')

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
    customerServer: chat,
    customer: chat,
    workReport: report,
    workReportChannel: report,
    reportManageTeam: report,
    reportSetting: report,
    reportMoreTemplate: report,
    reportSearchPage: report,
    reportDetail: report,
    reportStatistics: report,
    reportSchedule: report,
    reportSort: report,
    teamStatisics: report,
    reportInformList: report,
    personReportList: report,
    reportSelectContact: report,
    ...groupComponents(packages.main),
  },
})
