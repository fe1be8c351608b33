import {circleEndpoints} from '../../deployment'
import {ofEnvironment} from '../http/endpoints'
import {createTokenHttp} from '../http/tokenHttp'
import {circleClear} from './redDot'
import {CircleMedia, CircleSession} from './session'

const LOGIN_LOST = 41001

export const CircleEnvConfig = {
  /** Read at every request, so that a change of the environment holds for the next one. */
  getConfig: () => ofEnvironment(circleEndpoints, CircleSession.env),
}

// The development server has the feed service alone, without its prefix.
const developmentPath = (path: string): string => (CircleSession.env === 1 ? path.replace('/im-circle', '') : path)

/** The client of the feed service. */
export const CircleHttp = createTokenHttp({
  baseURL: () => CircleEnvConfig.getConfig().baseURL,
  token: () => CircleSession.token,
  path: developmentPath,
  onReply({code}, sent) {
    CircleMedia.lineIsBack()
    // Late answers may belong to an earlier login.
    if (code !== LOGIN_LOST || sent !== CircleSession.token) return
    CircleSession.set({isLost: true})
    circleClear()
    CircleMedia.forgetStored()
  },
})

/** The client of the login service. Nobody logs in here yet, so it has no token. */
export const CircleLoginHttp = createTokenHttp({
  baseURL: () => CircleEnvConfig.getConfig().baseURLLogin,
  putBaseURL: () => CircleEnvConfig.getConfig().baseURL,
  token: () => '',
})
