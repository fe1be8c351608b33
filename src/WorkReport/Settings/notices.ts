import {useAnswer} from '../../http/useAnswer'
import {peopleIn} from '../../people/person'
import {ReportApi} from '../api'
import {ReportSessionStore} from '../session'

export const noticesKey = ['report notices']

/** Of what the user is notified, and who may do so. Nothing as long as it isn't known. */
export function useNotices() {
  const answer = useAnswer(noticesKey, () =>
    ReportApi.getConfig({userId: ReportSessionStore.userInfo.userId}))
  const {isOpenNotice, newPeopleNotice, noticeList, unNoticeList} = answer.data ?? {}
  const notices = answer.data && {
    isOn: Boolean(isOpenNotice),
    ofNewcomers: newPeopleNotice === 1,
    allowed: peopleIn('reportStaff', noticeList),
    blocked: peopleIn('reportStaff', unNoticeList),
  }
  return {...answer, notices}
}
