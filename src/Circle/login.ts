import {defaultTenant} from '../../deployment'
import {claim, stored} from '../device/storage'
import type {Sent} from '../hostpage/launches'
import {createLogin} from '../hostpage/login'
import {recordOf, textOf, wordOf} from '../text/json'
import type {HomeInitParams} from './records'
import {CircleMedia, CircleSession, ownerNow} from './session'
import {TalkStore} from './TalkStore'

/** What the host says when it launches the work circle. */
export function readLaunch({env, token, userId, userName, userInfo, blocId}: Sent): HomeInitParams | undefined {
  if (typeof token !== 'string') return undefined
  const user = recordOf(userInfo)
  return {
    env: env as number,
    token,
    userId: wordOf(userId) || wordOf(user.userId),
    userName: wordOf(userName) || wordOf(user.userName),
    blocId: textOf(blocId) || defaultTenant,
  }
}

export const circleLogins = createLogin({
  trade: (launch: HomeInitParams) => launch,
  enter({env, token, userId, userName, blocId}) {
    CircleSession.set({isInitSuccess: true, isLost: false, env, token, userId, userName, blocId: env === 1 ? 'abc' : blocId})
    // A login that was kept on the device names the user; the host's session doesn't know the company's id.
    CircleSession.set(stored('userInfo') ?? {})
    TalkStore.belongTo(ownerNow())
    CircleMedia.belongTo(ownerNow())
    claim('redHotDate', ownerNow())
  },
  user: () => CircleSession.userId,
  company: () => CircleSession.blocId,
})
