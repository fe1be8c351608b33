import {SUCCESS} from '../http/envelope'
import {createLogin, type Login} from '../hostpage/login'
import type {Sent} from '../hostpage/page'
import {numberOf, recordOf, textOf} from '../text/json'
import {approvalApiAt} from './api'
import {getHost} from './environments'
import {readUser} from './records'
import {ApprovalSessionStore, type ApprovalUserInfo} from './session'

/** The launch event of every approval page. */
export type ApprovalLaunch = {
  env: string
  token: string
  userInfo?: ApprovalUserInfo
  /** can be traded for a token once */
  ticket: string
  statusBar: number
  bottomSafeAreaHeight: number
}

export const readLaunch = ({env, token, userInfo, ticket, statusBar, bottomSafeAreaHeight}: Sent): ApprovalLaunch => ({
  env: textOf(env),
  token: textOf(token),
  userInfo: readUser(userInfo),
  ticket: textOf(ticket),
  statusBar: numberOf(statusBar),
  bottomSafeAreaHeight: numberOf(bottomSafeAreaHeight),
})

/** A ticket holds once: a launch that brings the same again gets the same user. */
let traded: {ticket: string; user: ReturnType<typeof tradeTicket>} | undefined

export const approvalLogins = createLogin({
  trade({env, token, userInfo, ticket, statusBar, bottomSafeAreaHeight}: ApprovalLaunch) {
    const place = {env, host: getHost(env), SafeAreaH: {statusBar, bottomSafeAreaHeight}}
    if (token) return {...place, token, userInfo}
    if (!ticket) return undefined
    if (traded?.ticket !== ticket) traded = {ticket, user: tradeTicket(ticket, place)}
    return traded.user
  },
  // Server and token change together, so that no open page asks the new server with the old token.
  enter: ({userInfo, ...known}) => ApprovalSessionStore.set({...known, ...(userInfo && {userInfo})}),
  user: () => ApprovalSessionStore.userInfo.userId,
  company: () => ApprovalSessionStore.userInfo.companyId,
})

/** For an approval's own page, which goes by whoever is logged in where its launch brings no login. */
export const detailLogins: Login<ApprovalLaunch> = {
  ...approvalLogins,
  login: launch =>
    (!launch.token && !launch.ticket && ApprovalSessionStore.token !== '') || approvalLogins.login(launch),
}

type Place = Pick<typeof ApprovalSessionStore, 'env' | 'host' | 'SafeAreaH'>

async function tradeTicket(ticket: string, place: Place) {
  const reply = await approvalApiAt(place.host).createTicketToken({ticket})
  const {access_token, userInfo} = recordOf(reply?.data)
  const token = textOf(access_token)
  if (reply?.code === SUCCESS && token) return {...place, token, userInfo: readUser(userInfo)}
  if (traded?.ticket === ticket) traded = undefined
  return undefined
}
