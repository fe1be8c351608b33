import type {Answer} from '../http/envelope'
import {recordOf} from '../text/json'
import type {Core, Launch} from './core'

/** Who uses the chat, by what the host sends with each launch. */
export function createUser({profile, store, me, calls, on}: Core) {
  /** by which launch somebody is logged in */
  let launched: Launch = {}
  /** the newest launch that needed a login, and its answer while that is on its way */
  let newest: {by: Launch; answer?: Promise<Answer>} = {by: {}}
  /** the tickets that have logged somebody in */
  const spent = new Set<string | undefined>()
  /** counts logins: what has another number than it began with comes too late */
  let turn = 0

  /** An answer without a user is as good as none. */
  async function logIn(by: Launch): Promise<Answer> {
    const reply = await calls.login(by)
    const user = profile.userOf(recordOf(reply.data))
    return !reply.done || (user.token && user.userId) ? reply : {...reply, done: false, lost: true, message: '登录失败'}
  }

  /** The same login of the host, and the same channel: it is the same person who writes. */
  const isOfSame = (by: Launch, other: Launch): boolean =>
    Boolean(by.token) && by.token === other.token && by.channelNo === other.channelNo

  /** A ticket is good once, but the host may say a launch once more, and each open page still has its own. */
  const isSpent = ({ticket}: Launch): boolean => !ticket || spent.has(ticket)

  /** Nobody is logged in any more. */
  function leave(): void {
    launched = {}
    on.loggedOut()
  }

  /**
   * Logs in by what the host sent, unless that login still holds. Gives the server's answer; nothing where none was
   * needed, or where a newer launch has come meanwhile.
   */
  async function launch(by: Launch): Promise<Answer | undefined> {
    me.set({deviceInfo: by.deviceInfo ?? '', selfPhone: by.userPhone ?? '', ...(by.env !== undefined && {env: String(by.env)})})
    const isSameUser = isOfSame(by, launched)
    const {connection, list} = store.getState()
    // While a line is being opened, nobody knows yet whether the server still takes the old token.
    const holds = (connection === 'connected' && list !== 'lost') || (connection !== 'none' && isSpent(by))
    if (isSameUser && by.companyId === launched.companyId && holds) {
      on.launchedAgain(by)
      return undefined
    }

    const isAgain = isOfSame(by, newest.by)
    // Before the next login, which may fail.
    if (!isSameUser) {
      const {drafts} = store.getState()
      leave()
      // He may have written since his last login failed.
      if (isAgain) store.setState({drafts})
    }
    const mine = (turn += 1)
    const answer = (isAgain && by.ticket === newest.by.ticket && newest.answer) || logIn(by)
    newest = {by, answer}
    const reply = await answer
    if (mine !== turn) return undefined
    newest = {by}
    if (!reply.done) {
      // Without a network nothing speaks against the login there is, unless it has ended.
      if (me.userId && (!reply.lost || store.getState().connection === 'none')) leave()
      store.setState({list: 'lost', why: reply.message})
      return reply
    }
    const user = profile.userOf(recordOf(reply.data))
    // What was typed since the launch is his who is logged in by it.
    if (me.userId && user.userId !== me.userId) leave()
    launched = by
    spent.add(by.ticket)
    me.set({...user, channelNo: by.channelNo ?? ''})
    on.loggedIn()
    return reply
  }

  return {launch, isSpent}
}
