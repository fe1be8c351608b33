import {chatSubApp} from '../chat/subApp'
import {createRoots, type SubApp} from '../hostpage/createRoots'
import {CustomerHome} from './Client/CustomerHome'
import {LeaveMessage} from './Client/LeaveMessage'
import {clientChat, clientLook, toast} from './clientChat'
import {readClientLaunch, type ClientLaunch} from './launch'
import type {ClientRoutes} from './navigation'
// Hears the line from its beginning, before the first screen is drawn.
import './service'

const subApp: SubApp<ClientLaunch, ClientRoutes> = {
  screens: {Home: () => CustomerHome, LeaveMessage: () => LeaveMessage},
  reads: readClientLaunch,
  ...chatSubApp(clientChat, clientLook, ({message}) => toast(message)),
}

export const clients = createRoots(subApp, {customer: {event: 'InitParams', first: 'Home'}})
