import type {ReactNode} from 'react'
import {call} from '../device/host'
import type {Answer} from '../http/envelope'
import type {ChatEngine} from './chat'
import {chatLogins} from './login'
import {ChatRoot, type Look} from './room'

/** What the sub-apps of all chats have alike. `refused` hears how a login has failed. */
export const chatSubApp = (chat: ChatEngine, look: Look, refused: (reply: Answer) => void) => ({
  logins: chatLogins(chat, refused),
  close: () => call('CustomerModule', 'back'),
  frame: ({children}: {children: ReactNode}) => (
    <ChatRoot chat={chat} look={look}>
      {children}
    </ChatRoot>
  ),
  swipesBack: true,
})
