import {call} from '../device/host'
import {createGate} from '../tasks/gate'
import {useReportNavigation, type ReportRoutes} from './navigation'
import {ReportSessionStore} from './session'

const host =
  (method: string) =>
  (...texts: unknown[]): void =>
    call('VrnReportModule', method, ...texts.map(String))

const enterDetail = host('callEnterReportDetail')
const enterSort = host('callEnterSort')

type HostPages = Pick<
  ReportRoutes,
  'ReportDetail' | 'ReportSort' | 'SearchPage' | 'Setting' | 'manageTeam' | 'ReportStatistics' | 'ReportSchedule'
>

/** How the host opens the pages that it has of its own. */
const hostPages: {[Page in keyof HostPages]: (params: HostPages[Page]) => void} = {
  ReportDetail: ({title, reportTypeId, goDetailIndex = 0, fromType = 2, reportTotal = 0}) =>
    enterDetail(title, reportTypeId, goDetailIndex, fromType, reportTotal),
  ReportSort: ({templateId, reportId = '', entryType = ''}) => enterSort(templateId, reportId, entryType),
  SearchPage: () => host('callEnterSearchPage')(),
  Setting: () => host('callEnterSetting')(),
  manageTeam: () => host('callEnterManageTeam')(),
  ReportStatistics: () => host('callEnterReportStatistics')(),
  ReportSchedule: () => host('callEnterReportSchedule')(),
}

/** The host opens a page for each call, so that two quick taps would open two. */
const mayAskHost = createGate(1000)

/** `open('ReportDetail', params)`: as a page of the host's in its channel, and otherwise on this page. */
export function useOpenPage() {
  const navigation = useReportNavigation()
  return <Page extends keyof HostPages>(
    page: Page,
    ...params: undefined extends HostPages[Page] ? [] : [HostPages[Page]]
  ): void => {
    if (ReportSessionStore.channel) {
      if (mayAskHost()) hostPages[page](params[0] as HostPages[Page])
    } else if (navigation.isFocused()) (navigation.navigate as (name: Page, given?: unknown) => void)(page, params[0])
  }
}
