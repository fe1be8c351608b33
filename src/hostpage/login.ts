import {Failure} from '../http/envelope'

/** Whether somebody is logged in, or why nobody is. */
export type LoggedIn = boolean | Failure

type Settings<Launch, User> = {
  /** Finds out who is logged in by a launch; nothing where nobody is, or a `Failure`. Leaves the session as it is. */
  trade: (launch: Launch) => User | undefined | Promise<User | undefined>
  /** puts the user into the session */
  enter: (user: User) => void
  user: () => string
  /** with another company the open screens ask anew; with another user all pages go back to their first screen */
  company: () => string
  /** another user has come: drops what the last one leaves in stores and on the device */
  forget?: () => void
}

/**
 * The logins of a sub-app, whose pages share one session. The newest launch wins, however long its login takes: an
 * older one waits for it and counts with it. Where the newer one fails, the older one's own user is taken.
 */
export function createLogin<Launch, User>({trade, enter, user, company, forget}: Settings<Launch, User>) {
  const underWay = new Map<number, Promise<LoggedIn>>()
  const listeners = new Set<(otherUser: boolean) => void>()
  let latest = 0
  let entered = 0

  function settle(mine: number, found: User | undefined): boolean {
    if (entered > mine) return true
    if (!found) return false
    const before = {user: user(), company: company()}
    enter(found)
    const otherUser = entered > 0 && before.user !== user()
    entered = mine
    if (otherUser) forget?.()
    if (otherUser || before.company !== company()) listeners.forEach(listener => listener(otherUser))
    return true
  }

  async function wait(mine: number, traded: Promise<User | undefined>): Promise<LoggedIn> {
    let why: unknown
    const found = await traded.catch((error: unknown) => void (why = error))
    for (const [number, newer] of underWay) if (number > mine) await newer
    underWay.delete(mine)
    return settle(mine, found ?? undefined) || (why instanceof Failure && why)
  }

  return {
    /** Tells whether somebody is logged in by it: at once where no server had to be asked. */
    login(launch: Launch): boolean | Promise<LoggedIn> {
      const mine = (latest += 1)
      const traded = trade(launch)
      // Whoever is being logged in counts for a launch that brings nobody, too.
      if (!traded) return [...underWay.values()].at(-1) ?? false
      if (!(traded instanceof Promise)) return settle(mine, traded)
      const done = wait(mine, traded)
      underWay.set(mine, done)
      return done
    },
    /** Tells open pages that the session is another company's, or another user's. */
    onChange(listener: (otherUser: boolean) => void): () => void {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
  }
}

export type Login<Launch> = Pick<ReturnType<typeof createLogin<Launch, unknown>>, 'login' | 'onChange'> & {
  /** whether somebody is logged in for whom a page can be shown that the host has launched without a word */
  isHeld?: () => boolean
}
