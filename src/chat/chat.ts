import {createStore} from 'zustand'
import {onFront} from '../device/front'
import {EventBus} from '../hostpage/EventBus'
import {createSession} from '../hostpage/session'
import {api} from '../http/api'
import {ofEnvironment} from '../http/endpoints'
import {SUCCESS, type Answer} from '../http/envelope'
import {createTokenHttp} from '../http/tokenHttp'
import {storeFile} from '../http/upload'
import {recordOf} from '../text/json'
import {uniqueId} from '../text/random'
import {createLock} from '../ui/lock'
import {createPager, newIn} from '../ui/pager'
import {frameOf, type FrameKind} from './frames'
import {addOlder, amend, giveUp, joinNewest, messageOf, oldestId, receive, refuse} from './messages'
import type {Chat, ChatState, Launch, Profile, User} from './profile'
import {ImMessageType, isMessage, readRecord, readRecords, type ImFrame, type ImMessageRecord, type ImSessionRecord} from './records'
import {createSocket, type Connection} from './socket'

const nobody: User = {token: '', userId: '', userName: '', avatarUrl: '', channelNo: '', sno: '', deviceInfo: '', selfPhone: '', groupIdList: []}

type Given = Record<string, unknown>
type Sending = NonNullable<ImMessageRecord['sending']>

/** An event of a chat's bus: another user comes, and nothing of the last one may stay. */
export const forgotten = 'forgotten'

/**
 * One of the four chats: its login, its line to the server, its dialogs and their messages. It lives as long as
 * the package runs; pages come and go on it.
 */
export function createChat(profile: Profile) {
  const {keyOfDialog} = profile
  const empty = {list: 'waiting' as const, dialogs: [], open: profile.only, messages: {}, drafts: {}, handedOn: []}
  const store = createStore<ChatState>(() => ({...empty, connection: 'none', reorder: true, recallMinutes: 2}))
  const me = createSession({...nobody, env: profile.env})
  const bus = new EventBus()

  /** By which launch somebody is logged in. */
  let launched: Launch = {}
  /** Counts logins: what has another number than it began with comes too late. */
  let login = 0
  /** Whose messages these are. Nobody's while a login is under way. */
  const whose = () => me.userId && `${me.userId} ${me.channelNo}`
  /** What the last user has written and not sent. It waits for him: a new token doesn't tell who comes. */
  let left: {by: string; unsent: Pick<ChatState, 'drafts' | 'messages'>} | undefined

  const endpoints = () => ofEnvironment(profile.endpoints, me.env)
  const http = createTokenHttp({baseURL: () => endpoints().baseURL, token: () => me.token})
  const calls = api(http, profile.calls)
  const frame = (kind: FrameKind, dialog: ImSessionRecord = {}, given?: Given): ImFrame =>
    frameOf(kind, {profile, me, dialog}, given)

  const socket = createSocket({
    address: () => endpoints().webSocketUrl,
    pace: profile.heartbeat,
    tokenCheck: () => frame('tokenCheck'),
    heartCheck: () => frame('heartCheck'),
    onFrame,
    onChange,
  })

  const chat: Chat = {
    profile,
    me,
    store,
    bus,
    change,
    refresh: loadDialogs,
    order: (kind, dialog, given) => isOurs(keyOfDialog(dialog)) && socket.send(frame(kind, dialog, given)),
    logOut: socket.end,
    isShown: () => pages.size > 0,
    isWatched: () => watched,
  }

  const isOurs = (key: string): boolean => !store.getState().handedOn.includes(key)

  function change(key: string, to: (list: ImMessageRecord[]) => ImMessageRecord[]): void {
    const {messages} = store.getState()
    const list = messages[key] ?? []
    const next = to(list)
    if (next !== list) store.setState({messages: {...messages, [key]: next}})
  }

  const changeAll = (to: (list: ImMessageRecord[]) => ImMessageRecord[]): void =>
    Object.keys(store.getState().messages).forEach(key => change(key, to))

  function onFrame(foreign: ImFrame): void {
    const incoming = {...foreign, body: readRecord(recordOf(foreign.body))}
    const {code, errorMsg, body} = incoming
    if (code === SUCCESS) {
      const {type} = body
      const events = isMessage(type) ? [ImMessageType.NEW_MESSAGE, type] : [type]
      events.flatMap(event => profile.reactions[event] ?? []).forEach(react => react(chat, body))
      bus.$emit(String(type), incoming)
    } else if (profile.eventCodes.includes(Number(code))) bus.$emit(String(code), incoming)
    else {
      if (errorMsg) profile.toast(errorMsg)
      changeAll(list => refuse(list, body.flowId))
    }
  }

  let interrupted = false
  function onChange(connection: Connection): void {
    store.setState({connection})
    if (connection === 'lost') interrupted = true
    if (connection === 'lost' || connection === 'none') changeAll(list => giveUp(list, Date.now()))
    if (connection !== 'connected') return
    // What began before the server knew this line was told to nobody.
    void loadDialogs()
    const {open, messages} = store.getState()
    // Nor do later messages tell that some are missing before them. So the other dialogs are read anew when they are
    // opened, and keep only what still has to be sent.
    for (const key of Object.keys(messages)) {
      if (!open || key !== keyOfDialog(open)) change(key, list => list.filter(({sending}) => sending))
    }
    // A dialog may have been opened before there was a line for its receipt. The only one is open from the start.
    if (open && (interrupted || !profile.only)) show(open)
    interrupted = false
  }

  /**
   * Logs in by what the host sent, unless that login still holds. Gives the server's answer; nothing where none was
   * needed, or where a newer launch has come meanwhile.
   */
  async function launch(by: Launch): Promise<Answer | undefined> {
    me.set({deviceInfo: by.deviceInfo ?? '', selfPhone: by.userPhone ?? '', ...(by.env !== undefined && {env: String(by.env)})})
    const isSameUser = Boolean(by.token) && by.token === launched.token && by.channelNo === launched.channelNo
    const {connection} = store.getState()
    const holds = isSameUser && by.companyId === launched.companyId && connection !== 'none'
    // While a line is being opened, nobody knows yet whether the server still takes the old token.
    if (holds && connection === 'connected') {
      void loadDialogs()
      return undefined
    }

    socket.end()
    if (!isSameUser) forgetUser()
    const mine = (login += 1)
    newestList = {}
    const reply = await calls.login(by)
    if (mine !== login) return undefined
    if (!reply.done) {
      // Without a network nothing speaks against the login there is. One that has ended leaves nobody.
      if (holds && reply.lost) socket.start()
      else if (isSameUser) forgetUser()
      store.setState({list: reply.lost ? 'lost' : 'known'})
      return reply
    }
    launched = by
    me.set({...profile.userOf(reply.data), channelNo: by.channelNo ?? ''})
    if (left?.by === whose()) store.setState(left.unsent)
    left = undefined
    socket.start()
    void loadDialogs()
    return reply
  }

  /** Before the next login, which may fail: nothing of the former user may show then. */
  function forgetUser(): void {
    const {drafts, messages} = store.getState()
    const unsent = Object.entries(messages).map(([key, list]) => [key, list.filter(({sending}) => sending?.at === 0)])
    if (whose()) left = {by: whose(), unsent: {drafts, messages: Object.fromEntries(unsent)}}
    launched = {}
    rooms = []
    interrupted = false
    histories.forEach(history => history.reset())
    histories.clear()
    store.setState(empty)
    me.set({...nobody, deviceInfo: me.deviceInfo, selfPhone: me.selfPhone})
    bus.$emit(forgotten)
  }

  let newestList = {}
  async function loadDialogs(): Promise<void> {
    if (!calls.dialogs) return
    const mine = (newestList = {})
    const {dialogs: held, list} = store.getState()
    if (list === 'lost') store.setState({list: 'waiting'})
    const reply = await calls.dialogs(me)
    if (mine !== newestList) return
    store.setState({list: reply.done ? 'known' : 'lost'})
    if (!reply.done) return profile.toast(reply.message)
    const rows: ImSessionRecord[] = readRecords(reply.data)
    // What has begun since the server made its list stays.
    const begun = newIn(store.getState().dialogs, [...held, ...rows], keyOfDialog)
    const listed = new Set(rows.map(keyOfDialog))
    // A customer who came back while the line was lost has a new session, in which he is answered.
    const renewed = (open: ImSessionRecord) =>
      rows.find(row => keyOfDialog(row) === keyOfDialog(open) && Number(row.sid) > Number(open.sid))
    store.setState(({handedOn, open}) => ({
      dialogs: seen([...begun, ...rows]),
      handedOn: handedOn.filter(key => !listed.has(key)),
      open: (open && renewed(open)) ?? open,
    }))
  }

  /** Nothing is unread in the dialog on screen. */
  function seen(dialogs: ImSessionRecord[]): ImSessionRecord[] {
    const {open} = store.getState()
    const key = open && keyOfDialog(open)
    return dialogs.map(row => (keyOfDialog(row) === key ? {...row, unreadCount: 0} : row))
  }

  const newHistory = createPager<number, Answer<ImMessageRecord[]>>
  const histories = new Map<string, ReturnType<typeof newHistory>>()

  /** A dialog's history, page by page. */
  function historyOf(dialog: ImSessionRecord) {
    const key = keyOfDialog(dialog)
    const known = histories.get(key)
    if (known) return known
    const history = newHistory({
      load: lastId => calls.history({dialog, me, lastId: lastId ?? undefined}),
      take({done, lost, message, data}, lastId) {
        if (!done) {
          profile.toast(lost ? '网络错误,请稍后重试!' : message)
          return undefined
        }
        const page = readRecords(data).map(messageOf)
        change(key, list => (lastId === null ? joinNewest : addOlder)(list, page))
        const next = oldestId(store.getState().messages[key] ?? [])
        return {next, ended: page.length < profile.fullPage || next === undefined}
      },
    })
    histories.set(key, history)
    return history
  }

  const canSend = (dialog: ImSessionRecord): boolean => isOurs(keyOfDialog(dialog)) && socket.isUp()

  /** Says why nothing could go out. */
  const explain = (dialog: ImSessionRecord): void => profile.toast(isOurs(keyOfDialog(dialog)) ? profile.noLine : '会话已转交')

  /** A dialog with its present session: its partner may have come back since it was opened. */
  function asItIs(dialog: ImSessionRecord): ImSessionRecord {
    const {open, dialogs} = store.getState()
    return [open, ...dialogs].find(row => row && keyOfDialog(row) === keyOfDialog(dialog)) ?? dialog
  }

  /** Sends a message that is shown already. */
  function post(key: string, flowId: string, by: Pick<Sending, 'frame' | 'again'>): void {
    const at = by.frame && isOurs(key) && socket.send(by.frame()) ? Date.now() : 0
    change(key, list => amend(list, {flowId, sending: {...by, at}}))
    if (at) setTimeout(() => change(key, list => giveUp(list, at)), profile.heartbeat)
  }

  /**
   * Shows a message that goes out by `send`, once its file has been uploaded; until then `show` tells how far it is.
   * After somebody else's login all of them do nothing.
   */
  function prepare(kind: FrameKind, dialog: ImSessionRecord, content: object, given?: Given) {
    const key = keyOfDialog(dialog)
    const mine = whose()
    const {flowId, createTime} = frame(kind, dialog, given).body
    const filled = (by: object): ImFrame =>
      frame(kind, asItIs(dialog), {...given, flowId, createTime, updateTime: createTime, body: JSON.stringify(by)})
    const update = (by: object, sending: Sending) => {
      if (mine === whose()) change(key, list => receive(list, {...filled(by).body, sending}))
    }
    update(content, {})
    return {
      show: (now: object) => update(now, {}),
      /** `now` is what shows until it is sent `again` */
      fail: (again: () => void, now = content) => update(now, {at: 0, again}),
      send(final = content, again?: () => void): void {
        if (mine === whose()) post(key, flowId, {frame: () => filled(final), again})
      },
    }
  }

  /** The screens that draw a dialog, the one in sight last: a further page of the host covers the one before. */
  let rooms: {screen: object; dialog: ImSessionRecord}[] = []
  const roomsBeside = (screen: object) => rooms.filter(room => room.screen !== screen)

  /** The user sees a dialog. */
  function show(open: ImSessionRecord): void {
    store.setState({open})
    store.setState(({dialogs}) => ({dialogs: seen(dialogs)}))
    chat.order('receipt', open)
    void historyOf(open).first()
  }

  function enter(dialog: ImSessionRecord, screen: object = dialog): void {
    rooms = [...roomsBeside(screen), {screen, dialog}]
    show(dialog)
  }

  const recalls = createLock()

  const pages = new Set<object>()
  let inFront = true
  let watched = false
  function look(): void {
    const before = watched
    watched = inFront && pages.size > 0
    socket.watch(watched)
    // What came while nobody looked is seen now.
    const {open} = store.getState()
    if (watched && !before && open) chat.order('receipt', open)
  }
  onFront(now => {
    inFront = now
    look()
  })

  return {
    ...chat,
    me,
    /** whether something can go out; a lost line is opened again at once */
    isUp: socket.isUp,
    canSend,
    explain,
    /** the client for what only one chat asks */
    http,
    launch,
    historyOf,
    prepare,
    enter,

    /** The user turns away from a dialog. The only one stays, with whoever serves there. */
    leave(dialog: ImSessionRecord, screen: object = dialog): void {
      rooms = roomsBeside(screen)
      const {open, messages, dialogs} = store.getState()
      const key = keyOfDialog(dialog)
      const below = rooms.at(-1)?.dialog
      if (profile.only || !open || keyOfDialog(open) !== key || (below && keyOfDialog(below) === key)) return
      // The row's label spoke of a card that has been seen, unless nothing came after it.
      const isPast = (row: ImSessionRecord) => keyOfDialog(row) === key && row.type !== messages[key]?.[0]?.type
      store.setState({open: undefined, dialogs: dialogs.map(row => (isPast(row) ? {...row, type: 0} : row))})
      if (below) show(asItIs(below))
    },

    /**
     * Sends a message at once. False when it can't go out: then it isn't shown and stays where it was written. Where it
     * doesn't arrive, it is offered to be sent `again`.
     */
    say(kind: FrameKind, dialog: ImSessionRecord, content: object, given?: Given, again?: () => void): boolean {
      if (!canSend(dialog)) return false
      prepare(kind, dialog, content, given).send(content, again)
      return true
    },

    /** Sends once more what didn't arrive, and once for two quick taps. */
    repeat(dialog: ImSessionRecord, {flowId}: ImMessageRecord): void {
      const key = keyOfDialog(dialog)
      const sending = store.getState().messages[key]?.find(held => held.flowId === flowId)?.sending
      if (sending?.at !== 0) return
      if (!canSend(dialog)) explain(dialog)
      else if (sending.again) sending.again()
      else post(key, flowId, sending)
    },

    draft: (dialog: ImSessionRecord, text: string): void =>
      store.setState(({drafts}) => ({drafts: {...drafts, [keyOfDialog(dialog)]: text}})),

    /** Puts a recalled text behind what is typed by now. */
    writeAnew: (dialog: ImSessionRecord, text: string): void =>
      store.setState(({drafts: {[keyOfDialog(dialog)]: typed = '', ...others}}) => ({
        drafts: {...others, [keyOfDialog(dialog)]: typed + text},
      })),

    /** Takes an own message back, or says why it stays. */
    recall: (dialog: ImSessionRecord, {flowId, type}: ImMessageRecord): Promise<void> =>
      recalls.run(flowId, async () => {
        const reply = await calls.recall({mid: flowId})
        if (!reply.done) return profile.toast(reply.message)
        const body = JSON.stringify({content: '你撤回了一条消息'})
        const isText = type === ImMessageType.NORMAL_MESSAGE
        change(keyOfDialog(dialog), list =>
          amend(list, {flowId, type: ImMessageType.WITHDRAWAL_MESSAGE, id: '', ftype: profile.ftype, body, isText}))
      }),

    /** Stores a file that the user sends. Nothing comes where it wasn't taken. */
    async upload(file: {path: string; name: string}, onProgress: (loaded: number, total: number) => void) {
      const {done, data} = await calls.permission()
      return done ? storeFile(data, file, undefined, onProgress) : undefined
    },

    contentOf: calls.content,

    /** Puts a line into a dialog that only this phone knows. */
    note: (dialog: ImSessionRecord, type: number, content: object = {}): void =>
      change(keyOfDialog(dialog), list => receive(list, {flowId: uniqueId(), type, ftype: 1, body: JSON.stringify(content)})),

    /** Forgets what a dialog shows, but nothing that still has to be sent; its history can be asked for again. */
    clear(dialog: ImSessionRecord): void {
      historyOf(dialog).reset()
      change(keyOfDialog(dialog), list => list.filter(({sending}) => sending))
    },

    /** A page is there, until the result is called. */
    attend(): () => void {
      const page = {}
      pages.add(page)
      look()
      return () => {
        pages.delete(page)
        look()
      }
    },
  }
}

export type ChatEngine = ReturnType<typeof createChat>
