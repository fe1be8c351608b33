import {askAgain, useAnswer} from '../../http/useAnswer'
import {ReportApi} from '../api'
import {ReportSessionStore} from '../session'

export const noticesKey = ['report notices']

/** Of what the user is notified, and who may do so. Nothing as long as it isn't known. */
export function useNotices() {
  const {
    data: notices,
    blank,
    refetch,
  } = useAnswer(noticesKey, () => ReportApi.getConfig({userId: ReportSessionStore.userInfo.userId}))
  /** The settings may be open on several pages. */
  function readAgain(): Promise<unknown> {
    askAgain(noticesKey)
    return refetch({cancelRefetch: false})
  }
  return {notices, blank, readAgain}
}
