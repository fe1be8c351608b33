import type {Sent} from '../hostpage/launches'
import {createLogin, type Login} from '../hostpage/login'
import {orHeld, readOfficeLaunch} from '../office/login'
import {createTickets} from '../office/tickets'
import {numberOf, recordOf, textOf} from '../text/json'
import {getHost} from './environments'
import {reportHttpAt} from './http'
import {Reports} from './Reading/reports'
import {readUser} from './records'
import {ReportSessionStore} from './session'

/** The launch event of every report page. */
export const readLaunch = (sent: Sent) => ({
  ...readOfficeLaunch(sent),
  // A single report's page has its environment where its report stands.
  env: textOf(sent.env) || textOf(recordOf(sent.reportDetail).env),
  userInfo: readUser(sent.userInfo),
  /** set where the host opens each page itself; 1 and "1" mean different things to a page */
  channel: typeof sent.channel === 'number' ? sent.channel : textOf(sent.channel),
  /** the feed begins with the choice of a template */
  writeFlag: numberOf(sent.writeFlag) !== 0,
})

export type ReportLaunch = ReturnType<typeof readLaunch>

export const reportTickets = createTickets(reportHttpAt)

const logins = createLogin({
  trade({env, token, userInfo, ticket}: ReportLaunch) {
    if (token) {
      // The host may name the company by one id alone. All pages share the session, so none may leave the other one out.
      const companyOpenId = userInfo?.companyOpenId || userInfo?.companyId || ''
      return {env, host: getHost(env), token, userInfo: userInfo && {...userInfo, companyOpenId}}
    }
    if (!ticket) return undefined
    const place = {env: env || ReportSessionStore.env, host: getHost(env || ReportSessionStore.env)}
    return reportTickets.trade(place.host, ticket).then(told => ({
      ...place,
      token: textOf(told.access_token),
      userInfo: readUser({...recordOf(told.userInfo), companyOpenId: told.companyOpenId}),
    }))
  },
  // Server and token change together, so that no open page asks the new server with the old token.
  enter: ({userInfo, ...known}) => ReportSessionStore.set({...known, ...(userInfo && {userInfo})}),
  user: () => ReportSessionStore.userInfo.userId,
  company: () => ReportSessionStore.userInfo.companyId,
  forget: Reports.forget,
})

/** One page of the reports goes by whoever is logged in, unless its launch brings a login. */
export const reportLogins = orHeld(logins, () => ReportSessionStore.token)

/** The writing page goes by its ticket even where a token comes too, since only the ticket tells what to write. */
export const writingLogins: Login<ReportLaunch> = {
  ...reportLogins,
  login: launch => reportLogins.login(launch.ticket ? {...launch, token: ''} : launch),
}

/**
 * The feed's launch also tells whether the host opens each page itself. A launch that tells neither that nor who is
 * logged in changes nothing.
 */
const feedLogins = (needsUser: boolean): Login<ReportLaunch> => ({
  ...reportLogins,
  isHeld: undefined,
  login(launch) {
    const {token, ticket, userInfo, channel} = launch
    if (token ? needsUser && !userInfo : !ticket && !channel) return false
    ReportSessionStore.set({channel})
    return reportLogins.login(launch)
  },
})

export const homeLogins = feedLogins(true)
/** The host may launch its channel page by a token alone, for the user it has named before. */
export const channelLogins = feedLogins(false)
