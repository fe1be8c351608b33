import {call} from '../device/host'
import {createRoot, useBack} from '../hostpage/createRoot'
import {NotBuilt} from '../hostpage/notBuilt'
import type {BarHeights} from '../hostpage/strips'
import {WebViewPages} from './Components/WebViewPages'
import {ApprovalSearchPage} from './Inbox/ApprovalSearchPage'
import {CopyToMy} from './Inbox/CopyToMy'
import {Home} from './Inbox/Home'
import {MySubmitted} from './Inbox/MySubmitted'
import {WorkApproval} from './Inbox/WorkApproval'
import type {ApprovalLaunch} from './login'
import type {ApprovalRoutes} from './navigation'
import {ApprovalEventBus, ApprovalSessionStore} from './session'
import {ApprovalStatistics} from './Statistics/ApprovalStatistics'

/** A screen that isn't there yet. */
const Later = () => <NotBuilt close={useBack()} />

const screens = {
  WorkApproval,
  Home,
  SearchPage: ApprovalSearchPage,
  MySubmitted,
  CopyToMy,
  ApprovalStatistics,
  WebViewPages,
  ApprovalDetails: Later,
  ApprovalOperation: Later,
  ApprovalDetailAdd: Later,
  ApprovalDetailRejected: Later,
  ApprovalGroupChat: Later,
  LaunchList: Later,
  LaunchDetails: Later,
  AppApprovalPeople: Later,
}

const ground = '#F7F7FB'

type Row = {
  launchEvent: string
  first: keyof ApprovalRoutes
  /** whether the session keeps the heights of the phone's bars */
  keepsHeights?: boolean
  /** colours of the strips; without one the top strip is a gradient */
  top?: string
  bottom?: string
}

const rows = {
  workApproval: {launchEvent: 'InitApprovalParams', first: 'WorkApproval'},
  approvalHome: {launchEvent: 'InitApprovalHomeParams', first: 'Home'},
  approvalDetails: {
    launchEvent: 'InitApprovalDetailsParams',
    first: 'ApprovalDetails',
    keepsHeights: false,
    bottom: '#FFFFFF',
  },
  approvalLaunchList: {
    launchEvent: 'InitApprovalLaunchListParams',
    first: 'LaunchList',
    keepsHeights: false,
    top: ground,
  },
  approvalSubmitted: {launchEvent: 'InitApprovalMySubmittedParams', first: 'MySubmitted'},
  approvalCopyToMy: {launchEvent: 'InitApprovalCopyToMyParams', first: 'CopyToMy'},
  approvalStatistics: {launchEvent: 'InitApprovalStatisticsParams', first: 'ApprovalStatistics'},
  approvalOperation: {launchEvent: 'InitApprovalOperationParams', first: 'ApprovalOperation', top: ground},
} satisfies Record<string, Row>

const rootOf = ({launchEvent, first, keepsHeights = true, top, bottom = ground}: Row) =>
  createRoot<ApprovalLaunch, ApprovalRoutes>(screens, {
    launchEvent,
    first,
    close: () => call('VrnApprovalModule', 'goBack'),
    swipesBack: true,
    strips: {
      top,
      bottom,
      recolouredBy: ApprovalEventBus,
      resetsTop: true,
      heights({statusBar = 0, bottomSafeAreaHeight = 0}): BarHeights {
        const heights = {statusBar, bottomSafeAreaHeight}
        if (keepsHeights) ApprovalSessionStore.set({SafeAreaH: heights})
        return heights
      },
    },
  })

/** Launch name -> root. */
export const approvals = Object.fromEntries(
  Object.entries(rows).map(([name, row]) => [name, rootOf(row)]),
) as Record<keyof typeof rows, ReturnType<typeof rootOf>>
