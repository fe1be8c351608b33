import {useEffect, type ReactNode} from 'react'
import {readRecruitingLaunch, type RecruitingLaunch} from '../../chat/launch'
import {NOT_ALLOWED, chatLogins} from '../../chat/login'
import {ChatRoot} from '../../chat/room'
import {call} from '../../device/host'
import {createRoots, type SubApp} from '../../hostpage/createRoots'
import {overlays} from '../../ui/overlays'
import {FastProcessList} from './FastProcessList'
import {ChatRoom} from './HrmServerChatRoom'
import {HrmSessionList} from './HrmSessionList'
import type {RecruiterRoutes} from './navigation'
import {recruiterChat, recruiterLook} from './recruiterChat'

function Frame({children}: {children: ReactNode}) {
  useEffect(() => recruiterChat.attend(), [])
  return <ChatRoot chat={recruiterChat} look={recruiterLook}>{children}</ChatRoot>
}

const subApp: SubApp<RecruitingLaunch, RecruiterRoutes> = {
  screens: {HrmSessionList: () => HrmSessionList, ChatRoom: () => ChatRoom, FastProcessList: () => FastProcessList},
  reads: readRecruitingLaunch,
  // Whoever isn't a recruiter has an empty list, without a word.
  logins: chatLogins(recruiterChat, ({code, message}) => {
    if (code !== NOT_ALLOWED) overlays.toast(message)
  }),
  close: () => call('CustomerModule', 'back'),
  frame: Frame,
  swipesBack: true,
}

export const recruiters = createRoots(subApp, {customerServerHrm: {event: 'InitServerHrmParams', first: 'HrmSessionList'}})
