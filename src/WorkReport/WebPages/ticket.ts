import {askAgain} from '../../http/useAnswer'
import {createWithTicket} from '../../office/tickets'
import {withParameters} from '../../text/addresses'
import {getBClientId} from '../environments'
import {ReportHttp} from '../http'
import {ReportSessionStore} from '../session'

export const withTicket = createWithTicket({
  client: ReportHttp,
  session: ReportSessionStore,
  clientIdIn: getBClientId,
  address: (page, ticket, details) => withParameters(page, {ticket, ...details, fromChannelRN: 'RN'}),
})

/** What pages with a ticket are kept under, each with its path. */
export const ticketPage = 'ticket page'

export const calendar = 'reportSchedule'

/** The user's own reports have changed. A calendar that is open is opened anew, since it can't be told. */
export const openCalendarAnew = (): void => askAgain([ticketPage, calendar])

export type TeamDetails = Record<'templateId' | 'teamType' | 'teamIds' | 'teamNames' | 'dateStart' | 'dateEnd', string>

/** What the statistics page wants to know of teams, a template and a time. */
export const statisticsOf = (teams: TeamDetails) => ({...teams, timeType: '2', commitCycle: '1', templateName: '日报'})
