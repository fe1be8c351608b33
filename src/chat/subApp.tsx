import type {ReactNode} from 'react'
import {call} from '../device/host'
import type {Answer} from '../http/envelope'
import {entered, refused, type ChatEngine} from './chat'
import {ChatRoot, type Look} from './room'

/** What the sub-apps of all chats have alike. `tell` hears how a login has failed. */
export function chatSubApp(chat: ChatEngine, look: Look, tell: (reply: Answer) => void) {
  chat.bus.$on(refused, (reply: Answer) => {
    // Whoever has left while there was no answer waits for none.
    if (!reply.lost || chat.isShown()) tell(reply)
  })
  return {
    logins: {
      login: chat.launch,
      // Also for the same user a new login drops what the other pages show.
      onChange: (listener: (otherUser: boolean) => void) => chat.bus.$on(entered, listener),
    },
    close: () => call('CustomerModule', 'back'),
    frame: ({children}: {children: ReactNode}) => (
      <ChatRoot chat={chat} look={look}>
        {children}
      </ChatRoot>
    ),
    swipesBack: true,
  }
}
