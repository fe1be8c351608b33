import {call} from '../device/host'
import {createRoots, type SubApp} from '../hostpage/createRoots'
import {colours} from '../ui/colours'
import {ApprovalApi} from './api'
import {AppApprovalPeople} from './Application/AppApprovalPeople'
import {findOrganisations} from './Application/catalogue'
import {LaunchDetails} from './Application/LaunchDetails'
import {LaunchList} from './Application/LaunchList'
import {WebViewPages} from './Components/WebViewPages'
import {ApprovalDetailAdd} from './Detail/ApprovalDetailAdd'
import {ApprovalDetailRejected} from './Detail/ApprovalDetailRejected'
import {ApprovalDetails} from './Detail/ApprovalDetails'
import {ApprovalGroupChat} from './Detail/ApprovalGroupChat'
import {ApprovalOperation} from './Detail/ApprovalOperation'
import {askBoth, engineFor} from './Detail/engines'
import {firstApprovals} from './Inbox/approvalList'
import {ApprovalSearchPage} from './Inbox/ApprovalSearchPage'
import {CopyToMy} from './Inbox/CopyToMy'
import {inboxForm, yearForm} from './Inbox/forms'
import {Home} from './Inbox/Home'
import {MySubmitted} from './Inbox/MySubmitted'
import {WorkApproval} from './Inbox/WorkApproval'
import {approvalLogins, detailLogins, readLaunch, type ApprovalLaunch} from './login'
import {readDetailsLaunch, readOperationLaunch, type ApprovalRoutes} from './navigation'
import {ApprovalEventBus} from './session'
import {ApprovalStatistics} from './Statistics/ApprovalStatistics'

const ground = colours.approvals

const firstPending = () => firstApprovals('pending', inboxForm('pending'))

const subApp: SubApp<ApprovalLaunch, ApprovalRoutes> = {
  screens: {
    WorkApproval: () => WorkApproval,
    Home: () => Home,
    SearchPage: () => ApprovalSearchPage,
    MySubmitted: () => MySubmitted,
    CopyToMy: () => CopyToMy,
    ApprovalStatistics: () => ApprovalStatistics,
    WebViewPages: () => WebViewPages,
    ApprovalDetails: () => ApprovalDetails,
    ApprovalOperation: () => ApprovalOperation,
    ApprovalDetailAdd: () => ApprovalDetailAdd,
    ApprovalDetailRejected: () => ApprovalDetailRejected,
    ApprovalGroupChat: () => ApprovalGroupChat,
    LaunchList: () => LaunchList,
    LaunchDetails: () => LaunchDetails,
    AppApprovalPeople: () => AppApprovalPeople,
  },
  reads: readLaunch,
  logins: approvalLogins,
  close: () => call('VrnApprovalModule', 'goBack'),
  swipesBack: true,
  strips: {bottom: ground, recolouredBy: ApprovalEventBus, heights: launch => launch},
}

/** Launch name -> root. */
export const approvals = createRoots(subApp, {
  workApproval: {event: 'InitApprovalParams', first: 'WorkApproval', asks: firstPending},
  approvalHome: {event: 'InitApprovalHomeParams', first: 'Home', asks: firstPending},
  approvalDetails: {
    event: 'InitApprovalDetailsParams',
    first: 'ApprovalDetails',
    strips: {bottom: colours.white},
    logins: detailLogins,
    params: readDetailsLaunch,
    asks: ({procInstId}) => askBoth(procInstId),
  },
  approvalLaunchList: {
    event: 'InitApprovalLaunchListParams',
    first: 'LaunchList',
    strips: {top: ground},
    asks: findOrganisations,
  },
  approvalSubmitted: {
    event: 'InitApprovalMySubmittedParams',
    first: 'MySubmitted',
    asks: () => firstApprovals('submitted', yearForm()),
  },
  approvalCopyToMy: {
    event: 'InitApprovalCopyToMyParams',
    first: 'CopyToMy',
    asks: () => firstApprovals('copied', yearForm()),
  },
  approvalStatistics: {
    event: 'InitApprovalStatisticsParams',
    first: 'ApprovalStatistics',
    asks: () => ApprovalApi.queryApprovalCountByMe({dateType: 3}),
  },
  approvalOperation: {
    event: 'InitApprovalOperationParams',
    first: 'ApprovalOperation',
    strips: {top: ground},
    params: readOperationLaunch,
    asks: ({procInstId}) => engineFor(procInstId),
  },
})
