import {createStore} from 'zustand'
import {askUser} from '../../hostpage/ask'
import {pageEvents} from '../../hostpage/hooks'
import {openOnHost} from '../../hostpage/openOnHost'
import {isRecord} from '../../text/json'
import type {GroupPage} from '../page'
import {noticesChanged, readNotice, type Notice} from './notices'

/** A notice that stands on the screen below may have been changed. */
export const {useTell, useTold} = pageEvents<{published: undefined}>()

const MUST_SIGN = 20001
/** The reader sees first why there is something to sign. */
const pause = 1500

/** Tells whether the user has signed; nothing where somebody else has asked meanwhile. */
async function sign({launch}: GroupPage, id: Notice['id']): Promise<boolean | undefined> {
  const answer = await askUser<{code?: unknown}>('EventNoticeSign', () =>
    openOnHost('ToastExample', 'go2PostSignActivity', id, launch.chatId),
  )
  return answer && !!answer.code
}

export const mustBeSigned = ({sign: isToSign, selfRead}: Notice): boolean => isToSign === 1 && !selfRead

/** Has the host let the user sign a notice, or prove first who they are. False where that isn't known. */
export async function letSign(page: GroupPage, notice: Notice, isWanted: () => boolean): Promise<boolean> {
  const reply = await page.api.getYqSysUserInfo(page.launch.userId)
  if (!reply.done) return false
  if (!isWanted()) return true
  if (reply.data === '0') openOnHost('ToastExample', 'realName')
  else void sign(page, notice.id)
  return true
}

export type NoticeState = {state: 'waiting'} | {state: 'ready'; notice: Notice} | {state: 'failed'; message: string}

/** One notice on the screen. Its screen calls `load` at the start, and `close` in the end, and `tells` the user. */
export function createNoticeView(page: GroupPage, id: Notice['id'], tells: (text: string) => void = () => {}) {
  const {launch, api} = page
  const store = createStore<NoticeState>(() => ({state: 'waiting'}))
  let timer: ReturnType<typeof setTimeout> | undefined
  let turn = 0

  function close(): void {
    turn += 1
    clearTimeout(timer)
  }

  /** A notice counts as read once it was shown. The user is then one of its readers. */
  async function markRead(notice: Notice): Promise<void> {
    const {userName, userId} = launch
    const groupId = launch.chatId || notice.groupId
    const {done} = await api.saveGroupNoticeRead({userName, groupId, afficheId: id, userId})
    if (!done) return
    const shown = store.getState()
    // It may have been changed meanwhile, and loaded anew.
    if (!notice.selfRead && shown.state === 'ready' && shown.notice === notice) {
      store.setState({notice: {...notice, selfRead: true, readCount: notice.readCount + 1}})
    }
    noticesChanged(page)
  }

  async function askToSign(mine: number): Promise<void> {
    const signed = await sign(page, id)
    if (signed === undefined || mine !== turn) return
    tells(signed ? '签署成功' : '签署生成图片失败，请重试')
    if (signed) await load()
  }

  async function load(): Promise<void> {
    close()
    const mine = turn
    const reply = await api.getGroupNoticeById({id})
    if (mine !== turn) return
    if (reply.done && isRecord(reply.data)) {
      const notice = readNotice(reply.data)
      store.setState({state: 'ready', notice}, true)
      void markRead(notice)
      return
    }
    // Whoever comes back to it without a network reads on.
    if (reply.lost && store.getState().state === 'ready') return tells(reply.message)
    store.setState({state: 'failed', message: reply.done ? '请求失败' : reply.message}, true)
    // Somebody may have deleted it, and the list below still shows it.
    if (!reply.done && !reply.lost) noticesChanged(page)
    if (reply.code === MUST_SIGN) timer = setTimeout(() => void askToSign(mine), pause)
  }

  return {
    store,
    load,
    close,
    /** It says something else now, and whoever goes on with what it said would undo that. */
    forget: () => store.setState({state: 'waiting'}, true),
  }
}
