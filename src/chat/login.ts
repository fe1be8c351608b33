import type {Login} from '../hostpage/login'
import {SUCCESS, type ApiEnvelope} from '../http/envelope'
import type {ChatEngine} from './chat'
import type {Launch} from './profile'

/**
 * A chat's login for the pages of the host. Of two launches the newer one counts for both. `refused` hears what the
 * server said, or nothing where it couldn't be asked.
 */
export function chatLogins(chat: ChatEngine, refused: (reply?: ApiEnvelope) => void): Login<Launch> {
  const listeners = new Set<(otherUser: boolean) => void>()
  let newest: Promise<boolean> | undefined
  let user = ''

  async function ask(launch: Launch): Promise<boolean> {
    const reply = await chat.launch(launch).catch(() => ({code: 0}) as ApiEnvelope)
    if (reply && reply.code !== SUCCESS) {
      refused(reply.code === 0 ? undefined : reply)
      // Where nobody answers, whoever was logged in still is.
      return reply.code === 0 && chat.me.userId !== ''
    }
    const before = user
    user = chat.me.userId
    if (before && user && before !== user) listeners.forEach(listener => listener(true))
    return true
  }

  return {
    async login(launch) {
      const mine = ask(launch)
      newest = mine
      const done = await mine
      return mine === newest ? done : newest
    },
    onChange(listener) {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
  }
}
