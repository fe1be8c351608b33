import type {LoggedIn, Login} from '../hostpage/login'
import {Failure, type Answer} from '../http/envelope'
import {ranOut, type ChatEngine} from './chat'
import type {Launch} from './core'

/** The code of a login that is refused to whoever has no such part in the company. */
export const NOT_ALLOWED = 10005

/**
 * A chat's login for the pages of the host. Of two launches the newer one counts for both. `refused` hears how
 * a login has failed.
 */
export function chatLogins(chat: ChatEngine, refused: (reply: Answer) => void): Login<Launch> {
  const listeners = new Set<(otherUser: boolean) => void>()
  let newest: Promise<LoggedIn> = Promise.resolve(true)
  let user = ''

  async function ask(launch: Launch): Promise<LoggedIn> {
    const reply = await chat.launch(launch)
    // Nobody new: the login still holds, or a newer launch is under way.
    if (!reply) return true
    if (!reply.done) {
      refused(reply)
      // Where nobody answers, whoever was logged in still is.
      return reply.lost && chat.me.userId ? true : new Failure(reply)
    }
    const before = user
    user = chat.me.userId
    // Also for the same user a new login drops what the other pages show.
    if (before) listeners.forEach(listener => listener(before !== user))
    return true
  }

  function login(launch: Launch): Promise<LoggedIn> {
    const mine: Promise<LoggedIn> = ask(launch).then(done => (mine === newest ? done : newest))
    newest = mine
    return mine
  }
  chat.bus.$on(ranOut, login)

  return {
    login,
    onChange(listener) {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
  }
}
