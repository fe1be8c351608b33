import {createStore} from 'zustand'
import {EventBus} from '../hostpage/EventBus'
import {createSession} from '../hostpage/session'
import {api} from '../http/api'
import {ofEnvironment} from '../http/endpoints'
import type {Answer} from '../http/envelope'
import {createTokenHttp} from '../http/tokenHttp'
import {uniqueId} from '../text/random'
import type {ChatState, Core, Launch} from './core'
import {createDialogList} from './dialogList'
import {frameOf} from './frames'
import {createChatLogin} from './login'
import {giveUp, receive} from './messages'
import {createOutbox} from './outbox'
import {hear, type Chat, type FullProfile} from './reactions'
import {createRecalls} from './recalls'
import type {ImFrame, ImSessionRecord, User} from './records'
import {createSocket} from './socket'
import {createTalks} from './talks'
import {createView} from './view'

/*
 * All in which the four chats differ stands in `profiles.ts`. What goes out is a row of `frames.ts`; what an incoming
 * frame sets off, a row of `reactions.ts`. A chat's parts are its login, its list of dialogs, the talks in them, what the
 * user says there (`outbox.ts`), and what he looks at (`view.ts`). They report what happens, and `on` says what follows.
 * All copies of a message share its `flowId`.
 */

const nobody: User = {
  token: '',
  userId: '',
  userName: '',
  avatarUrl: '',
  channelNo: '',
  sno: '',
  deviceInfo: '',
  selfPhone: '',
  groupIdList: [],
}

/** An event of a chat's bus: another user comes, and nothing of the last one may stay. */
export const forgotten = 'forgotten'
/** Another one: somebody is logged in. It tells whether that is another user than the last one. */
export const entered = 'entered'
/** Another one: the newest login has failed, by the answer that comes with it. */
export const refused = 'refused'

/**
 * One of the four chats: its login, its line to the server, its dialogs and their messages. It lives as long as
 * the package runs; pages come and go on it.
 */
export function createChat(profile: FullProfile) {
  const {keyOfDialog} = profile
  const empty = {
    isTakenOver: false,
    list: 'waiting' as const,
    why: '',
    dialogs: [],
    open: profile.only,
    messages: {},
    drafts: {},
    handedOn: [],
    reorder: true,
    recallMinutes: profile.recallMinutes,
  }
  const store = createStore<ChatState>(() => ({...empty, connection: 'none'}))
  const me = createSession({...nobody, env: profile.env})
  const bus = new EventBus()
  const endpoints = () => ofEnvironment(profile.endpoints, me.env)
  const http = createTokenHttp({baseURL: () => endpoints().baseURL, token: () => me.token})
  const isOpen = (dialog: ImSessionRecord): boolean => {
    const {open} = store.getState()
    return open !== undefined && keyOfDialog(open) === keyOfDialog(dialog)
  }
  /** This user has had a line before: what was said since it was lost wasn't heard here. */
  let isLater = false

  /** What happens when, step by step. */
  const on = {
    loggedIn(otherUser: boolean): void {
      store.setState({isTakenOver: false})
      // First what the user waits for.
      void list.load()
      outbox.bringBack()
      line.start()
      bus.$emit(entered, otherUser)
    },

    /** The login still holds, as far as this phone knows. Its token may have run out since the line was opened. */
    async launchedAgain(by: Launch): Promise<void> {
      const failed = await list.load(true)
      if (failed && (failed.lost || !login.renew(by))) profile.toast(failed.message)
    },

    /** The newest login has failed. */
    refused(reply: Answer): void {
      store.setState({list: 'lost', why: reply.message})
      bus.$emit(refused, reply)
    },

    /** Nothing of the former user may show any more. */
    loggedOut(): void {
      line.end()
      outbox.putAway()
      isLater = false
      for (const part of [talks, list]) part.reset()
      me.set({...nobody, deviceInfo: me.deviceInfo, selfPhone: me.selfPhone})
      // The store comes last: what is drawn by it reads the user, too.
      store.setState(empty)
      bus.$emit(forgotten)
    },

    lineBack(): void {
      // What began before the server knew this line was told to nobody.
      void list.load(true)
      // Nor was what was said, and no receipt went out. The only dialog begins without its history, until somebody needs it.
      if (isLater || !profile.only || talks.isBegun(profile.only)) {
        talks.cutAll()
        const {open} = store.getState()
        if (open) on.opened(open)
        talks.lookForUnsent()
      }
      isLater = true
    },

    lineLost: (): void => talks.changeAll(held => giveUp(held, Date.now())),

    /** The server speaks with each heartbeat at least. */
    heard(frame: ImFrame): void {
      hear(chat, frame)
      // What has failed is asked for once more.
      const {open} = store.getState()
      void list.insist()
      if (open) void talks.historyOf(open).insist()
    },

    /** Somebody begins to look, or nobody does any more. */
    watched(now: boolean): void {
      line.watch(now)
      on.seen()
    },

    /** A dialog comes on screen. */
    opened(open: ImSessionRecord): void {
      store.setState({open})
      talks.catchUp(open)
    },

    /** More may be in sight. Where all is read in the open dialog, the other side is told. */
    seen(): void {
      const {open} = store.getState()
      if (!open || !talks.isRead(open)) return
      list.see()
      outbox.deeds.order('receipt', open)
    },

    /** Nothing is missing any more at a dialog's newest end. */
    caughtUp(dialog: ImSessionRecord): void {
      if (isOpen(dialog)) on.seen()
    },

    /** A dialog's partner was elsewhere: what he said there wasn't heard here. */
    partnerBack(dialog: ImSessionRecord): void {
      talks.cut(keyOfDialog(dialog))
      const {open} = store.getState()
      if (open && isOpen(dialog)) on.opened(open)
    },
  }

  const core: Core = {profile, store, me, calls: api(http, profile.calls), on}
  const line = createSocket({
    address: () => endpoints().webSocketUrl,
    pace: profile.heartbeat,
    tokenCheck: () => frameOf('tokenCheck', {profile, me, dialog: {}}),
    heartCheck: () => frameOf('heartCheck', {profile, me, dialog: {}}),
    onFrame: on.heard,
    onChange(connection) {
      store.setState({connection})
      if (connection === 'connected') on.lineBack()
      else if (connection !== 'connecting') on.lineLost()
    },
  })
  const view = createView(core)
  const talks = createTalks(core, view)
  const list = createDialogList(core, talks)
  const outbox = createOutbox(core, talks, line)
  const login = createChatLogin(core)

  const chat: Chat = {...core, profile, bus, line, talks, list, outbox}
  return {
    ...chat,
    ...outbox.deeds,
    ...createRecalls(core, talks, list),
    isShown: view.isShown,
    attend: view.attend,
    enter: view.enter,
    leave: view.leave,
    see: view.see,
    refresh: () => list.load(),
    moved: list.moved,
    change: talks.change,
    historyOf: talks.historyOf,
    clear: talks.clear,
    ...login,
    /** whether something can go out; a lost line is opened again at once */
    isUp: line.isUp,
    /** the client for what only one chat asks */
    http,

    /** Puts a line into a dialog that only this phone knows. */
    note: (dialog: ImSessionRecord, type: number, content: object = {}): void =>
      talks.change(keyOfDialog(dialog), held =>
        receive(held, {flowId: uniqueId(), type, ftype: 1, createTime: profile.now(), body: JSON.stringify(content)}),
      ),
  }
}

export type ChatEngine = ReturnType<typeof createChat>
