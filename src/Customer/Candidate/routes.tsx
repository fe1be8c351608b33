import {readRecruitingLaunch, type RecruitingLaunch} from '../../chat/launch'
import {chatSubApp} from '../../chat/subApp'
import {createRoots, type SubApp} from '../../hostpage/createRoots'
import {candidateChat, candidateLook} from './candidateChat'
import {OpenedDialog} from './ListHome'
import type {CandidateRoutes} from './navigation'
import {SessionList} from './SessionList'

const subApp: SubApp<RecruitingLaunch, CandidateRoutes> = {
  screens: {SessionList: () => SessionList, listHome: () => OpenedDialog},
  reads: readRecruitingLaunch,
  ...chatSubApp(candidateChat, candidateLook, ({message}) => candidateChat.profile.toast(message)),
}

export const candidates = createRoots(subApp, {hrmApp: {event: 'InitClientHrmParams', first: 'SessionList'}})
