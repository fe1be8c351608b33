import {overlays} from '../../ui/overlays'
import {withParameters} from '../../text/addresses'
import {recordOf, textOf} from '../../text/json'
import {ReportApi} from '../api'
import {getBClientId} from '../environments'
import {ReportSessionStore} from '../session'

/**
 * The address of a web page that logs the user in by a ticket, which holds once. Nothing where none is given; the user
 * has then been told why.
 */
export async function withTicket(page: string, details: Record<string, string> = {}): Promise<string | undefined> {
  const {env, userInfo} = ReportSessionStore
  const reply = await ReportApi.getTicket({bClientId: getBClientId(env), data: {companyId: userInfo.companyId}})
  const ticket = textOf(recordOf(reply?.data).ticket)
  if (ticket) return withParameters(page, {ticket, ...details, fromChannelRN: 'RN'})
  if (reply?.message) overlays.toast(reply.message)
  return undefined
}

export type TeamDetails = Record<'templateId' | 'teamType' | 'teamIds' | 'teamNames' | 'dateStart' | 'dateEnd', string>

/** What the statistics page wants to know of teams, a template and a time. */
export const statisticsOf = (teams: TeamDetails) => ({...teams, timeType: '2', commitCycle: '1', templateName: '日报'})
