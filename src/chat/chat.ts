import {createStore} from 'zustand'
import {EventBus} from '../hostpage/EventBus'
import {createSession} from '../hostpage/session'
import {api} from '../http/api'
import {ofEnvironment} from '../http/endpoints'
import {createTokenHttp} from '../http/tokenHttp'
import {uniqueId} from '../text/random'
import {createDialogList} from './dialogList'
import {frameOf, type FrameKind} from './frames'
import {giveUp, receive} from './messages'
import {createOutbox} from './outbox'
import type {Chat, ChatState, Core, Profile} from './profile'
import {hear} from './reactions'
import {createRecalls} from './recalls'
import type {ImFrame, ImSessionRecord, User} from './records'
import {createSocket, type Connection} from './socket'
import {createTalks} from './talks'
import {createUser} from './user'
import {createView} from './view'

/*
 * All in which the four chats differ stands in `profiles.ts`. What goes out is a row of `frames.ts`; what an incoming
 * frame sets off, a row of `reactions.ts`. A chat's parts are its user, its list of dialogs, the talks in them, what the
 * user says there (`outbox.ts`), and what he looks at (`view.ts`). All copies of a message share its `flowId`.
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

/**
 * One of the four chats: its login, its line to the server, its dialogs and their messages. It lives as long as
 * the package runs; pages come and go on it.
 */
export function createChat(profile: Profile) {
  const {keyOfDialog} = profile
  const empty = {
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
  const core: Core = {profile, store, me, calls: api(http, profile.calls)}
  const frame = (kind: FrameKind, dialog: ImSessionRecord = {}, given?: Record<string, unknown>): ImFrame =>
    frameOf(kind, {profile, me, dialog}, given)

  const socket = createSocket({
    address: () => endpoints().webSocketUrl,
    pace: profile.heartbeat,
    tokenCheck: () => frame('tokenCheck'),
    heartCheck: () => frame('heartCheck'),
    onFrame(foreign) {
      hear(chat, foreign)
      insist()
    },
    onChange,
  })
  const isOpen = (dialog: ImSessionRecord): boolean => {
    const {open} = store.getState()
    return open !== undefined && keyOfDialog(open) === keyOfDialog(dialog)
  }
  const talks = createTalks(core, dialog => isOpen(dialog) && confirmAll())
  const list = createDialogList(core, key => view.isInSight(key))
  const outbox = createOutbox(core, {change: talks.change, frame, send: socket.send, isUp: socket.isUp})
  const view = createView(core, {
    show,
    watch: socket.watch,
    // What came while nobody looked is seen now.
    sees: confirmAll,
  })

  const chat: Chat = {
    profile,
    me,
    store,
    bus,
    change: talks.change,
    changeAll: talks.changeAll,
    refresh: () => list.load(),
    moved: list.moved,
    resume(dialog) {
      talks.cut(keyOfDialog(dialog))
      const {open} = store.getState()
      if (open && isOpen(dialog)) show(open)
    },
    order: (kind, dialog, given) =>
      !store.getState().handedOn.includes(keyOfDialog(dialog)) && socket.send(frame(kind, dialog, given)),
    logOut: socket.end,
    isShown: view.isShown,
    isInSight: view.isInSight,
    isRead() {
      const {open} = store.getState()
      return open !== undefined && view.isInSight(keyOfDialog(open)) && !talks.isBehind(open)
    },
  }

  /** All is read in the dialog on screen, and the other side is told. */
  function confirmAll(): void {
    const {open} = store.getState()
    if (!open || !chat.isRead()) return
    list.see()
    chat.order('receipt', open)
  }

  /** The user sees a dialog. */
  function show(open: ImSessionRecord): void {
    store.setState({open})
    list.see()
    talks.catchUp(open)
  }

  /** The server can be heard again, so what has failed is asked for once more. It speaks with each heartbeat at least. */
  function insist(): void {
    const {open} = store.getState()
    void list.insist()
    if (open) void talks.historyOf(open).insist()
  }

  /** This user has had a line before: what was said since it was lost wasn't heard here. */
  let isLater = false
  function onChange(connection: Connection): void {
    store.setState({connection})
    if (connection === 'lost' || connection === 'none') talks.changeAll(held => giveUp(held, Date.now()))
    if (connection !== 'connected') return
    // What began before the server knew this line was told to nobody.
    void list.load(true)
    talks.cutAll()
    // A dialog may have been opened before there was a line for its receipt. The only one is open from the start, and its
    // history is left to the user.
    const {open} = store.getState()
    if (open && (isLater || !profile.only || talks.isBegun(open))) show(open)
    isLater = true
  }

  const launch = createUser(core, {
    line: {start: socket.start, end: socket.end},
    goOn: () => void list.load(),
    welcome() {
      // First what the user waits for.
      void list.load()
      outbox.bringBack()
      socket.start()
    },
    forget() {
      outbox.putAway()
      isLater = false
      for (const part of [view, talks, list]) part.reset()
      store.setState(empty)
      me.set({...nobody, deviceInfo: me.deviceInfo, selfPhone: me.selfPhone})
      bus.$emit(forgotten)
    },
  })

  return {
    ...chat,
    ...outbox.deeds,
    // The list of dialogs may still show its words.
    ...createRecalls(core, talks.change, () => void list.load(true)),
    attend: view.attend,
    enter: view.enter,
    leave: view.leave,
    see: view.see,
    historyOf: talks.historyOf,
    clear: talks.clear,
    launch,
    /** whether something can go out; a lost line is opened again at once */
    isUp: socket.isUp,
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
