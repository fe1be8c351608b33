import {useEffect, type ReactNode} from 'react'
import {call} from '../device/host'
import {chatLogins} from '../chat/login'
import {ChatRoot} from '../chat/room'
import {createRoots, type SubApp} from '../hostpage/createRoots'
import {CustomerHome} from './Client/CustomerHome'
import {LeaveMessage} from './Client/LeaveMessage'
import {clientChat, clientLook, toast} from './clientChat'
import {readClientLaunch, type ClientLaunch} from './launch'
import type {ClientRoutes} from './navigation'
// Hears the line from its beginning, before the first screen is drawn.
import './service'

function Frame({children}: {children: ReactNode}) {
  useEffect(() => clientChat.attend(), [])
  return <ChatRoot chat={clientChat} look={clientLook}>{children}</ChatRoot>
}

const subApp: SubApp<ClientLaunch, ClientRoutes> = {
  screens: {Home: () => CustomerHome, LeaveMessage: () => LeaveMessage},
  reads: readClientLaunch,
  logins: chatLogins(clientChat, ({message}) => toast(message)),
  close: () => call('CustomerModule', 'back'),
  frame: Frame,
  swipesBack: true,
}

export const clients = createRoots(subApp, {customer: {event: 'InitParams', first: 'Home'}})
