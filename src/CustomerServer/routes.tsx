import {useEffect, type ReactNode} from 'react'
import {call} from '../device/host'
import {readChatLaunch} from '../chat/launch'
import {chatLogins} from '../chat/login'
import type {Launch} from '../chat/profile'
import {ChatRoot} from '../chat/room'
import {createRoots, type SubApp} from '../hostpage/createRoots'
import {agentChat, agentLook} from './agentChat'
import type {AgentRoutes} from './navigation'
import {refuse} from './workbench'
import {CustomerServerHome} from './Workbench/CustomerServerHome'
import {ChatRoom} from './Room/ChatRoom'
import {BusinessArchive} from './Room/BusinessArchive'
import {Transmit} from './Transfer/Transmit'

/** The chat knows when somebody looks at it. */
function Frame({children}: {children: ReactNode}) {
  useEffect(() => agentChat.attend(), [])
  return <ChatRoot chat={agentChat} look={agentLook}>{children}</ChatRoot>
}

const subApp: SubApp<Launch, AgentRoutes> = {
  screens: {
    Home: () => CustomerServerHome,
    ChatRoom: () => ChatRoom,
    Transmit: () => Transmit,
    BusinessArchive: () => BusinessArchive,
  },
  reads: readChatLaunch,
  logins: chatLogins(agentChat, refuse),
  close: () => call('CustomerModule', 'back'),
  frame: Frame,
  swipesBack: true,
}

export const agents = createRoots(subApp, {customerServer: {event: 'InitCustomerServerParams', first: 'Home'}})
