import {circleEndpoints} from '../../deployment'
import {call} from '../device/host'
import {ofEnvironment} from '../http/endpoints'
import {createTokenHttp} from '../http/tokenHttp'
import {circleClear} from './redDot'
import {CircleMedia, CircleSession} from './session'
import {TalkStore} from './TalkStore'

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
    // Several requests may hear of it, also late ones of an earlier login. The page closes once.
    if (code !== LOGIN_LOST || sent !== CircleSession.token || !TalkStore.keptOnDevice()) return
    circleClear()
    TalkStore.keepOnDevice(false)
    CircleMedia.forgetStored()
    call('CircleModule', 'back')
  },
})

/** The client of the login service. Nobody logs in here yet, so it has no token. */
export const CircleLoginHttp = createTokenHttp({
  baseURL: () => CircleEnvConfig.getConfig().baseURLLogin,
  putBaseURL: () => CircleEnvConfig.getConfig().baseURL,
  token: () => '',
})
