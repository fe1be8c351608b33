import {chatSubApp} from '../../chat/subApp'
import {createRoots, type SubApp} from '../../hostpage/createRoots'
import {CustomerApi, clientChat, clientLook, toast} from './clientChat'
import {CustomerHome} from './CustomerHome'
import {readClientLaunch, type ClientLaunch} from './launch'
import {LeaveMessage} from './LeaveMessage'
import type {ClientRoutes} from './navigation'

const subApp: SubApp<ClientLaunch, ClientRoutes> = {
  screens: {Home: () => CustomerHome, LeaveMessage: () => LeaveMessage},
  reads: readClientLaunch,
  ...chatSubApp(clientChat, clientLook, ({message}) => toast(message)),
}

export const clients = createRoots(subApp, {
  customer: {
    event: 'InitParams',
    first: 'Home',
    asks: () => CustomerApi.getChannelMsg({channelNo: clientChat.me.channelNo}),
  },
})
