import {useAnswer} from '../../http/useAnswer'
import {ReportApi} from '../api'
import {ReportSessionStore} from '../session'

export const ownTeams = ['created teams']

/** The teams that the user leads. */
export const useOwnTeams = () =>
  useAnswer(ownTeams, () => ReportApi.getMyCreatTeamList({userId: ReportSessionStore.userInfo.userId}))
