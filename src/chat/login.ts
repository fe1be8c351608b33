import type {LoggedIn} from '../hostpage/login'
import {Failure, type Answer} from '../http/envelope'
import {recordOf} from '../text/json'
import type {Core, Launch} from './core'

/** The code of a login that is refused to whoever has no such part in the company. */
export const NOT_ALLOWED = 10005

/**
 * Who uses the chat, by what the host sends with each launch. All pages show the same talks, so the newest launch counts
 * for all of them, also where it fails.
 */
export function createChatLogin({profile, store, me, calls, on}: Core) {
  /** by which launch somebody is logged in */
  let launched: Launch = {}
  /** the newest launch that needed a login, and its answer while that is on its way */
  let newest: {by: Launch; answer?: Promise<Answer>} = {by: {}}
  /** What each ticket has brought. It is good once, but the host may say a launch once more, and each open page has its own. */
  const traded = new Map<string | undefined, Answer>()
  /** who was logged in last */
  let last = ''

  /** The same login of the host, and the same channel: it is the same person who writes. */
  const isOfSame = (by: Launch, other: Launch): boolean =>
    Boolean(by.token) && by.token === other.token && by.channelNo === other.channelNo

  const isSpent = ({ticket}: Launch): boolean => !ticket || traded.has(ticket)

  /** Whether the login that there is serves this launch, too. */
  function holds(by: Launch): boolean {
    const {connection, list} = store.getState()
    // While a line is being opened, nobody knows yet whether the server still takes the old token.
    const isGood = (connection === 'connected' && list !== 'lost') || (connection !== 'none' && isSpent(by))
    return isGood && isOfSame(by, launched) && by.companyId === launched.companyId
  }

  /** Nobody is logged in any more. */
  function leave(): void {
    launched = {}
    on.loggedOut()
  }

  async function ask(by: Launch): Promise<Answer> {
    const held = traded.get(by.ticket)
    // Only a new ticket takes the login back from another phone.
    if (held && !store.getState().isTakenOver) return held
    const reply = await calls.login(by)
    if (!reply.done) return reply
    const user = profile.userOf(recordOf(reply.data))
    // An answer without a user is as good as none.
    if (!user.token || !user.userId) return {...reply, done: false, lost: true, message: '登录失败'}
    if (by.ticket) traded.set(by.ticket, reply)
    return reply
  }

  async function logIn(by: Launch): Promise<void> {
    const isAgain = isOfSame(by, newest.by)
    // Before the login, which may fail.
    if (!isOfSame(by, launched)) {
      const {drafts} = store.getState()
      leave()
      // He may have written since his last login failed.
      if (isAgain) store.setState({drafts})
    }
    const answer = (isAgain && by.ticket === newest.by.ticket && newest.answer) || ask(by)
    const mine = {by, answer}
    newest = mine
    const reply = await answer
    if (mine !== newest) return
    newest = {by}
    if (!reply.done) {
      // Without a network nothing speaks against the login there is, unless it has ended.
      if (me.userId && (!reply.lost || store.getState().connection === 'none')) leave()
      return on.refused(reply)
    }
    const user = profile.userOf(recordOf(reply.data))
    // What was typed since the launch is his who is logged in by it.
    if (me.userId && user.userId !== me.userId) leave()
    launched = by
    me.set({...user, channelNo: by.channelNo ?? ''})
    const isOther = last !== '' && last !== user.userId
    last = user.userId
    on.loggedIn(isOther)
  }

  return {
    /** Logs in by what the host sent, unless that login still holds. Tells whether somebody is logged in. */
    async launch(by: Launch): Promise<LoggedIn> {
      me.set({deviceInfo: by.deviceInfo ?? '', selfPhone: by.userPhone ?? '', ...(by.env !== undefined && {env: String(by.env)})})
      if (holds(by)) {
        // The user is back before the login for another company has ended.
        if (newest.by.companyId !== by.companyId) newest = {by}
        on.launchedAgain(by)
        return true
      }
      void logIn(by)
      // A newer one may have come meanwhile.
      while (newest.answer) await newest.answer
      return me.userId !== '' || new Failure({message: store.getState().why})
    },

    /** The server no longer takes the token. False where this launch can't bring another one. */
    renew(by: Launch): boolean {
      if (isSpent(by)) return false
      void logIn(by)
      return true
    },
  }
}
