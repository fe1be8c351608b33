import {defaultToken} from '../../deployment'
import {createMediaMap} from '../device/mediaMap'
import {useIsMine} from '../hostpage/hooks'
import {begunBy, createSession} from '../hostpage/session'

/** The host's session for the work circle, shared by all its pages for as long as the package runs. */
export const CircleSession = createSession({
  /** a launch has been taken */
  isInitSuccess: false,
  /** the servers no longer know the token, and the pages close */
  isLost: false,
  env: 1 as number | string | undefined,
  token: defaultToken,
  userId: '',
  userName: '',
  companyId: '',
  /** the tenant whose feed is shown */
  blocId: 'abc',
})

/** Whose posts the work circle shows and writes right now. */
export const ownerNow = (): string => `${CircleSession.userId} ${CircleSession.blocId}`

export const circleBegun = () => begunBy(ownerNow)
/** Whoever has begun to write for one company doesn't publish it in another. */
export const useIsMyCircle = () => useIsMine(ownerNow)

/** The circle's pictures and videos on the device. */
export const CircleMedia = createMediaMap({key: 'fileList', prefix: 'circle_', wait: 5000})
