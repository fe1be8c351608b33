import {useEffect, type ReactNode} from 'react'
import {readRecruitingLaunch, type RecruitingLaunch} from '../../chat/launch'
import {chatLogins} from '../../chat/login'
import {ChatRoot} from '../../chat/room'
import {call} from '../../device/host'
import {createRoots, type SubApp} from '../../hostpage/createRoots'
import {candidateChat, candidateLook} from './candidateChat'
import {OpenedDialog} from './ListHome'
import type {CandidateRoutes} from './navigation'
import {SessionList} from './SessionList'

function Frame({children}: {children: ReactNode}) {
  useEffect(() => candidateChat.attend(), [])
  return <ChatRoot chat={candidateChat} look={candidateLook}>{children}</ChatRoot>
}

const subApp: SubApp<RecruitingLaunch, CandidateRoutes> = {
  screens: {SessionList: () => SessionList, listHome: () => OpenedDialog},
  reads: readRecruitingLaunch,
  logins: chatLogins(candidateChat, ({message}) => candidateChat.profile.toast(message)),
  close: () => call('CustomerModule', 'back'),
  frame: Frame,
  swipesBack: true,
}

export const candidates = createRoots(subApp, {hrmApp: {event: 'InitClientHrmParams', first: 'SessionList'}})
