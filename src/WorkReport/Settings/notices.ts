import {useAnswer} from '../../http/useAnswer'
import {ReportApi} from '../api'
import {ReportSessionStore} from '../session'

export const noticesKey = ['report notices']

/** Of what the user is notified, and who may do so. Nothing as long as it isn't known. */
export function useNotices() {
  const answer = useAnswer(noticesKey, () => ReportApi.getConfig({userId: ReportSessionStore.userInfo.userId}))
  return {...answer, notices: answer.data}
}
