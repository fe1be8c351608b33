import {readRecruitingLaunch, type RecruitingLaunch} from '../../chat/launch'
import {NOT_ALLOWED} from '../../chat/login'
import {chatSubApp} from '../../chat/subApp'
import {createRoots, type SubApp} from '../../hostpage/createRoots'
import {overlays} from '../../ui/overlays/overlays'
import {FastProcessList} from './FastProcessList'
import {ChatRoom} from './HrmServerChatRoom'
import {HrmSessionList} from './HrmSessionList'
import type {RecruiterRoutes} from './navigation'
import {recruiterChat, recruiterLook} from './recruiterChat'

const subApp: SubApp<RecruitingLaunch, RecruiterRoutes> = {
  screens: {HrmSessionList: () => HrmSessionList, ChatRoom: () => ChatRoom, FastProcessList: () => FastProcessList},
  reads: readRecruitingLaunch,
  // Whoever isn't a recruiter reads it in place of the list.
  ...chatSubApp(recruiterChat, recruiterLook, ({code, message}) => {
    if (code !== NOT_ALLOWED) overlays.toast(message)
  }),
}

export const recruiters = createRoots(subApp, {customerServerHrm: {event: 'InitServerHrmParams', first: 'HrmSessionList'}})
