import {useAppEvent} from '../../hostpage/appEvents'
import {useClosePage} from '../../hostpage/hooks'
import {askAgain, useAnswer} from '../../http/useAnswer'
import {Blank} from '../../ui/Blank'
import {getHost} from '../environments'
import {useReportParams} from '../navigation'
import {ReportSessionStore} from '../session'
import {ReportWebPage} from './ReportWebPage'
import {addressOf, statisticsOf} from './ticket'

type Props = {
  title: string
  /** its path on the report service */
  page: string
  details?: Record<string, string>
}

/** A page of the report service, which is all that the host's page holds. */
function TicketPage({title, page, details}: Props) {
  const close = useClosePage()
  const key = ['ticket page', page, details]
  useAppEvent('ownReportsChanged', () => askAgain(key))
  // What is on show stays where a new ticket is refused.
  const {data: address, blank} = useAnswer(key, () =>
    addressOf(getHost(ReportSessionStore.env).replace(/api$/, '') + page, {details}),
  )
  return (
    <ReportWebPage title={title} back={close} address={address ?? undefined}>
      <Blank {...blank} />
    </ReportWebPage>
  )
}

export const ReportSchedule = () => <TicketPage title="汇报日历" page="reportSchedule" />

export const ReportStatistics = () => <TicketPage title="汇报统计" page="teamReport" />

/** The statistics of the teams that the host names. */
export function TeamStatisics() {
  const teams = useReportParams<'TeamStatisics'>()
  return <TicketPage title="汇报统计" page="statisticsDetail" details={statisticsOf(teams)} />
}
