import {readChatLaunch} from '../chat/launch'
import type {Launch} from '../chat/profile'
import {chatSubApp} from '../chat/subApp'
import {createRoots, type SubApp} from '../hostpage/createRoots'
import {agentChat, agentLook} from './agentChat'
import type {AgentRoutes} from './navigation'
import {refuse} from './workbench'
import {CustomerServerHome} from './Workbench/CustomerServerHome'
import {ChatRoom} from './Room/ChatRoom'
import {BusinessArchive} from './Room/BusinessArchive'
import {Transmit} from './Transfer/Transmit'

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
