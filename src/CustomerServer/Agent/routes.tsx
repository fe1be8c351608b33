import type {Launch} from '../../chat/core'
import {readChatLaunch} from '../../chat/launch'
import {chatSubApp} from '../../chat/subApp'
import {createRoots, type SubApp} from '../../hostpage/createRoots'
import {agentChat, agentLook} from './agentChat'
import {BusinessArchive} from './BusinessArchive'
import {ChatRoom} from './ChatRoom'
import {CustomerServerHome} from './CustomerServerHome'
import type {AgentRoutes} from './navigation'
import {Transmit} from './Transmit'
import {refuse} from './workbench'

const subApp: SubApp<Launch, AgentRoutes> = {
  screens: {
    Home: () => CustomerServerHome,
    ChatRoom: () => ChatRoom,
    Transmit: () => Transmit,
    BusinessArchive: () => BusinessArchive,
  },
  reads: readChatLaunch,
  ...chatSubApp(agentChat, agentLook, refuse),
}

export const agents = createRoots(subApp, {customerServer: {event: 'InitCustomerServerParams', first: 'Home'}})
