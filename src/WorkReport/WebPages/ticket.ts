import {AppEvents} from '../../hostpage/appEvents'
import {createTicketPages} from '../../office/tickets'
import {withParameters} from '../../text/addresses'
import {getBClientId} from '../environments'
import {ReportHttp} from '../http'
import {ReportSessionStore} from '../session'

export const {addressOf, withTicket} = createTicketPages({
  client: ReportHttp,
  session: ReportSessionStore,
  clientIdIn: getBClientId,
  address: (page, ticket, details) => withParameters(page, {ticket, ...details, fromChannelRN: 'RN'}),
})

/** The user's own reports have changed. Calendars that are open are opened anew, since they can't be told. */
export const openCalendarAnew = (): void => AppEvents.$emit('ownReportsChanged')

export type TeamDetails = Record<'templateId' | 'teamType' | 'teamIds' | 'teamNames' | 'dateStart' | 'dateEnd', string>

/** What the statistics page wants to know of teams, a template and a time. */
export const statisticsOf = (teams: TeamDetails) => ({...teams, timeType: '2', commitCycle: '1', templateName: '日报'})
