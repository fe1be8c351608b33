import type * as Circle from './src/Circle/routes'
import type * as Customer from './src/Customer/Client/routes'
import type * as CustomerServer from './src/CustomerServer/Agent/routes'
import {on} from './src/device/host'
import {forget} from './src/device/storage'
import {groupComponents} from './src/Group/components'
import {GroupDataCache} from './src/Group/GroupDataCache'
import {packages} from './src/Group/packages'
import {rootsOf, startPackage} from './src/hostpage/startPackage'
import type * as WorkApproval from './src/WorkApproval/routes'
import type * as WorkReport from './src/WorkReport/routes'

const approvals = () => (require('./src/WorkApproval/routes') as typeof WorkApproval).approvals

GroupDataCache.init()
// The host logs out. The circle hears it too, but only once somebody has opened it.
on('CircleClear', () => forget('talkList'))

startPackage({
  scalesFonts: false,
  components: {
    ...rootsOf(() => require('./src/Circle/routes') as typeof Circle, 'circle'),
    ...rootsOf(
      approvals,
      'workApproval',
      'approvalHome',
      'approvalDetails',
      'approvalLaunchList',
      'approvalSubmitted',
      'approvalCopyToMy',
      'approvalStatistics',
      'approvalOperation',
    ),
    approvalHomeChannel: () => approvals().approvalHome(),
    ...rootsOf(() => (require('./src/CustomerServer/Agent/routes') as typeof CustomerServer).agents, 'customerServer'),
    ...rootsOf(() => (require('./src/Customer/Client/routes') as typeof Customer).clients, 'customer'),
    ...rootsOf(
      () => (require('./src/WorkReport/routes') as typeof WorkReport).reports,
      'workReport',
      'workReportChannel',
      'reportManageTeam',
      'reportSetting',
      'reportMoreTemplate',
      'reportSearchPage',
      'reportDetail',
      'reportStatistics',
      'reportSchedule',
      'reportSort',
      'teamStatisics',
      'reportInformList',
      'personReportList',
      'reportSelectContact',
    ),
    ...groupComponents(packages.main),
  },
})
