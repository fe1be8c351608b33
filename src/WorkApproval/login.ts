import type {Sent} from '../hostpage/launches'
import {createLogin, type Login} from '../hostpage/login'
import {orHeld, readOfficeLaunch} from '../office/login'
import {createTickets} from '../office/tickets'
import {recordOf, textOf} from '../text/json'
import {getHost} from './environments'
import {approvalHttpAt} from './http'
import {readUser} from './records'
import {ApprovalSessionStore} from './session'

/** The launch event of every approval page. */
export const readLaunch = (sent: Sent) => ({...readOfficeLaunch(sent), userInfo: readUser(sent.userInfo)})

export type ApprovalLaunch = ReturnType<typeof readLaunch>

const tickets = createTickets(approvalHttpAt)

const logins = createLogin({
  trade({env, token, userInfo, ticket, statusBar, bottomSafeAreaHeight}: ApprovalLaunch) {
    const place = {env, host: getHost(env), SafeAreaH: {statusBar, bottomSafeAreaHeight}}
    if (token) return {...place, token, userInfo}
    if (!ticket) return undefined
    // The company's open id stands beside the user, who carries it on by two names.
    return tickets.trade(place.host, ticket).then(({access_token, userInfo: user, companyOpenId: id}) => ({
      ...place,
      token: textOf(access_token),
      userInfo: readUser({...recordOf(user), companyOpenId: id, openCompId: id}),
    }))
  },
  // Server and token change together, so that no open page asks the new server with the old token.
  enter: ({userInfo, ...known}) => ApprovalSessionStore.set({...known, ...(userInfo && {userInfo})}),
  user: () => ApprovalSessionStore.userInfo.userId,
  company: () => ApprovalSessionStore.userInfo.companyId,
})

/** Nobody can tell whose a token alone is: it logs nobody in where somebody is logged in already. */
export const approvalLogins: Login<ApprovalLaunch> = {
  ...logins,
  login(launch) {
    const {token, ticket, userInfo} = launch
    if (!token || userInfo || !ApprovalSessionStore.userInfo.userId) return logins.login(launch)
    return !ticket || logins.login({...launch, token: ''})
  },
}

/** For an approval's own page, which goes by whoever is logged in where its launch brings no login. */
export const detailLogins = orHeld(approvalLogins, () => ApprovalSessionStore.token)
