import {call} from '../device/host'
import type {EventBus} from '../hostpage/EventBus'
import {SUCCESS} from '../http/envelope'
import {recordOf, wordOf} from '../text/json'
import {uniqueId} from '../text/random'
import type {Core, Profile} from './core'
import type {DialogList} from './dialogList'
import {replaced, rowAfter, silenced, waitedTooLong, without, withOnTop} from './dialogs'
import {amend, markRead, messageOf, receive, refuse} from './messages'
import type {Outbox} from './outbox'
import {
  ImMessageType as Type,
  isMessage,
  readRecord,
  results,
  type FrameBody,
  type ImFrame,
  type ImSessionRecord,
} from './records'
import type {Line} from './socket'
import type {Talks} from './talks'

/* What incoming frames set off. A profile adds rows to these and replaces some. */

/** By a frame's type, step by step. */
export type Reactions = Partial<Record<number, Reaction[]>>
export type Reaction = (chat: Chat, body: FrameBody) => void

/** All in which the four chats differ. */
export type FullProfile = Profile & {reactions: Reactions}

/** A chat with its parts, as reactions use them. */
export type Chat = Core & {
  profile: FullProfile
  /** tells every frame by its type, after the reactions */
  bus: EventBus
  line: Line
  talks: Talks
  list: DialogList
  outbox: Outbox
}

/** Takes a frame as the server sent it. */
export function hear(chat: Chat, foreign: ImFrame): void {
  const {profile, bus, talks} = chat
  const frame = {...foreign, errorMsg: wordOf(foreign.errorMsg), body: readRecord(recordOf(foreign.body))}
  const {code, errorMsg, body} = frame
  if (code === SUCCESS) {
    const {type} = body
    const events = isMessage(type) ? [Type.NEW_MESSAGE, type] : [type]
    events.flatMap(event => profile.reactions[event] ?? []).forEach(react => react(chat, body))
    bus.$emit(String(type), frame)
  } else if (profile.eventCodes.includes(Number(code))) bus.$emit(String(code), frame)
  else {
    if (foreign.errorMsg) (profile.complain ?? profile.toast)(errorMsg || '操作失败')
    talks.changeAll(list => refuse(list, body.flowId))
  }
}

const isOpen = ({profile, store}: Chat, body: FrameBody): boolean => {
  const {open} = store.getState()
  return open !== undefined && profile.keyOfDialog(open) === profile.keyOfMessage(body)
}

export const keep: Reaction = ({profile, talks}, body) =>
  talks.change(profile.keyOfMessage(body), list => receive(list, messageOf(body)))

/** Every notice is a line of its own, also when the server repeats it. */
export const keepAsNotice: Reaction = (chat, body) => keep(chat, {...body, flowId: uniqueId()})

const recall: Reaction = ({profile, talks}, body) => talks.change(profile.keyOfMessage(body), list => amend(list, body))

/** What the user hasn't said himself. Recommended talents, and how that went, come to a recruiter in his own name. */
const isNews = ({profile}: Chat, {type, ftype}: FrameBody): boolean =>
  ftype !== profile.ftype || (ftype === 1 && [Type.RECOMMEND_TALENTS, ...results].includes(type))

/** Tells the other side that its message was seen. */
export const confirm: Reaction = (chat, body) => {
  const {open} = chat.store.getState()
  if (open && chat.talks.isRead(open) && isOpen(chat, body) && isNews(chat, body)) {
    chat.outbox.deeds.order('receipt', open, {id: body.id})
  }
}

/** A receipt names its session, but not always the channel. */
const showRead: Reaction = ({profile, me, store, talks}, body) => {
  const {open, dialogs} = store.getState()
  const dialog = [open, ...dialogs].find(row => row && row.sid === body.sid)
  if (dialog && body.fid !== me.userId) talks.change(profile.keyOfDialog(dialog), list => markRead(list, body.id))
}

/** Changes the rows where one of them is the dialog that the frame is about. Warnings name it as a row does. */
const changeRow =
  (
    to: (rows: ImSessionRecord[], row: ImSessionRecord, chat: Chat, body: FrameBody) => ImSessionRecord[],
    named: 'keyOfMessage' | 'keyOfDialog' = 'keyOfMessage',
  ): Reaction =>
  (chat, body) => {
    const {profile, store} = chat
    const {dialogs} = store.getState()
    const key = profile[named](body)
    const row = dialogs.find(other => profile.keyOfDialog(other) === key)
    if (!row) return
    chat.list.moved(key)
    store.setState({dialogs: to(dialogs, row, chat, body)})
  }

const renewRow = changeRow((rows, row, chat, body) => {
  const {profile, store, talks} = chat
  const {reorder, messages} = store.getState()
  const isRepeated = messages[profile.keyOfMessage(body)]?.some(
    ({flowId, type, id}) => id && flowId === body.flowId && type === body.type,
  )
  const unread = !isRepeated && isNews(chat, body) && !talks.isRead(row)
  const next = rowAfter(row, body, {unread, texts: profile.rowTexts})
  return reorder ? withOnTop(without(rows, row), next, profile.isPinned) : replaced(rows, row, next)
})

/** Comes before `keep`, to tell what is new from what the server repeats. */
export const showInRow: Reaction = (chat, body) => {
  const {profile, store, list} = chat
  const isListed = store.getState().dialogs.some(row => profile.keyOfDialog(row) === profile.keyOfMessage(body))
  // The server lists a dialog again that the user had taken out, once the other side goes on writing.
  if (isListed) renewRow(chat, body)
  else if (isNews(chat, body)) void list.load()
}

/** A dialog began, or was handed to this user. */
const addRow: Reaction = ({profile, store, list, on}, body) => {
  const {dialogs, open, handedOn} = store.getState()
  const row = profile.rowOf(body)
  const isSame = (other: ImSessionRecord) => profile.keyOfDialog(other) === profile.keyOfDialog(row)
  const held = dialogs.find(isSame)
  store.setState({
    dialogs: held ? replaced(dialogs, held, profile.rowOf(body, held)) : withOnTop(dialogs, row, profile.isPinned),
    // A customer who comes back has a new session, and whoever still looks at the last one answers in it.
    open: open && isSame(open) ? profile.rowOf(body, open) : open,
    handedOn: handedOn.filter(key => key !== profile.keyOfDialog(row)),
  })
  list.moved(profile.keyOfDialog(row))
  on.partnerBack(row)
}

/** A customer who has come back has a new session, which the end of his last one leaves alone. */
const unlessBack =
  (...steps: Reaction[]): Reaction =>
  (chat, body) => {
    const {profile, store} = chat
    const isBack = (row: ImSessionRecord) =>
      profile.keyOfDialog(row) === profile.keyOfMessage(body) && Number(row.sid) > Number(body.sid)
    if (!body.sid || !store.getState().dialogs.some(isBack)) steps.forEach(step => step(chat, body))
  }

/** Also where the row isn't known yet: a list that is on its way may have it. */
const leaveList: Reaction = (chat, body) => {
  chat.list.moved(chat.profile.keyOfMessage(body))
  changeRow(without)(chat, body)
}

const handOn: Reaction = ({profile, store}, body) =>
  store.setState(({handedOn}) => ({handedOn: [...handedOn, profile.keyOfMessage(body)]}))

const say =
  (text: string | ((body: FrameBody) => string)): Reaction =>
  ({profile}, body) =>
    profile.toast(typeof text === 'string' ? text : text(body))

const loggedInElsewhere: Reaction = ({profile, line, store}) => {
  line.end()
  store.setState({isTakenOver: true})
  const [module, text] = profile.elsewhere
  call(module, 'show', text)
}

export const each = (types: number[], ...steps: Reaction[]): Reactions => Object.fromEntries(types.map(type => [type, steps]))

/** The messages that stand in a dialog. */
export const keptMessages: number[] = [
  Type.NORMAL_MESSAGE,
  Type.PICTURE_MESSAGE,
  Type.DOCUMENT_MESSAGE,
  Type.CARD_MESSAGE,
  Type.VIDEO_MESSAGE,
  Type.RECOMMEND_TALENTS,
  Type.RESUME_RECOMMEND,
  Type.EXCHANGE_PHONE,
  ...results,
]

export const commonReactions: Reactions = {
  [Type.NEW_MESSAGE]: [confirm, showInRow],
  ...each(keptMessages, keep),
  [Type.WITHDRAWAL_MESSAGE]: [recall],
  [Type.OPEN_WINDOW]: [showRead],
  [Type.PERSONNEL_RECEPTION]: [addRow],
  [Type.LOGIN_INOTHER]: [loggedInElsewhere],
}

/** For those who serve. */
export const agentReactions: Reactions = {
  ...commonReactions,
  [Type.SYSTEM_TIP]: [showInRow, keep],
  [Type.SESSION_SETTING_TIMEOUT_MESSAGE]: [
    changeRow((rows, row) => replaced(rows, row, {...row, state: waitedTooLong}), 'keyOfDialog'),
  ],
  [Type.SESSION_SETTING_SILENCE_MESSAGE]: [changeRow(silenced, 'keyOfDialog')],
  [Type.SURRENDER_SESSION]: [say('转交成功'), unlessBack(leaveList, handOn)],
  [Type.END_SESSION]: [unlessBack(leaveList), say('会话结束成功')],
  [Type.INVITE_APPRAISE]: [say(({appraiseStatus}) => (appraiseStatus ? '该会话已评价' : '邀请成功'))],
}
