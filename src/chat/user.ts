import type {Answer} from '../http/envelope'
import {recordOf} from '../text/json'
import type {Core, Launch} from './profile'

/** Who uses the chat, by what the host sends with each launch. */
export function createUser({profile, store, me, calls, on}: Core) {
  /** by which launch somebody is logged in */
  let launched: Launch = {}
  /** the newest launch, and what was answered to its ticket or will be, unless that failed */
  let newest: {by: Launch; reply?: Promise<Answer>} = {by: {}}
  /** counts logins: what has another number than it began with comes too late */
  let turn = 0

  /** An answer without a user is as good as none. */
  async function logIn(by: Launch): Promise<Answer> {
    const reply = await calls.login(by)
    const user = profile.userOf(recordOf(reply.data))
    return !reply.done || (user.token && user.userId) ? reply : {...reply, done: false, lost: true, message: '登录失败'}
  }

  /** Nobody is logged in any more. */
  function leave(): void {
    launched = {}
    on.loggedOut()
  }

  /**
   * Logs in by what the host sent, unless that login still holds. Gives the server's answer; nothing where none was
   * needed, or where a newer launch has come meanwhile.
   */
  return async function launch(by: Launch): Promise<Answer | undefined> {
    me.set({deviceInfo: by.deviceInfo ?? '', selfPhone: by.userPhone ?? '', ...(by.env !== undefined && {env: String(by.env)})})
    const isSameUser = Boolean(by.token) && by.token === launched.token && by.channelNo === launched.channelNo
    const {connection, list} = store.getState()
    // While a line is being opened, nobody knows yet whether the server still takes the old token. It may also have run out
    // since the line was opened: then the server no longer gives the list.
    if (isSameUser && by.companyId === launched.companyId && connection === 'connected' && list !== 'lost') {
      on.launchedAgain()
      return undefined
    }

    // The host may say a launch once more, or the user try it again.
    const isAgain = newest.by.token === by.token && newest.by.ticket === by.ticket
    // Before the next login, which may fail.
    if (!isSameUser) {
      const {drafts} = store.getState()
      leave()
      if (isAgain) store.setState({drafts})
    }
    const mine = (turn += 1)
    // A ticket is good once.
    const answer = (isAgain && newest.reply) || logIn(by)
    newest = {by, reply: answer}
    const reply = await answer
    if (mine !== turn) return undefined
    if (!reply.done) {
      newest = {by}
      // Without a network nothing speaks against the login there is, unless it has ended.
      if (me.userId && (!reply.lost || store.getState().connection === 'none')) leave()
      store.setState({list: 'lost', why: reply.message})
      return reply
    }
    const user = profile.userOf(recordOf(reply.data))
    // What was typed since the launch is his who is logged in by it.
    if (me.userId && user.userId !== me.userId) leave()
    launched = by
    me.set({...user, channelNo: by.channelNo ?? ''})
    on.loggedIn()
    return reply
  }
}
