import {storeFile} from '../http/upload'
import type {ChatState, Core} from './core'
import {frameOf, type FrameKind} from './frames'
import {amend, giveUp, receive} from './messages'
import type {ImFrame, ImMessageRecord, ImSessionRecord} from './records'
import type {Line} from './socket'
import type {Talks} from './talks'

type Given = Record<string, unknown>
type Sending = NonNullable<ImMessageRecord['sending']>
type To = (list: ImMessageRecord[]) => ImMessageRecord[]
/** What somebody has written, as far as the server doesn't have it, and to whom it doesn't go any more. */
type Unsent = Pick<ChatState, 'drafts' | 'messages' | 'handedOn'>

const files: Partial<Record<FrameKind, string>> = {picture: '图片', video: '视频', document: '文件'}

/**
 * What the user says. It stands in its dialog at once, and is offered to be sent again where it doesn't arrive. When
 * he is logged out it is kept for him, and what he was still uploading goes on.
 */
export function createOutbox({profile, store, me, calls}: Core, {change}: Talks, {send, isUp}: Line) {
  const {keyOfDialog} = profile
  const frame = (kind: FrameKind, dialog: ImSessionRecord, given?: Given): ImFrame => frameOf(kind, {profile, me, dialog}, given)
  /** Who writes. Nobody while a login is under way. */
  const writer = () => me.userId && `${me.userId} ${me.channelNo}`
  const absent = new Map<string, Unsent>()

  function changeOf(by: string, key: string, to: To): void {
    const kept = absent.get(by)
    if (by === writer()) change(key, to)
    else if (kept) absent.set(by, {...kept, messages: {...kept.messages, [key]: to(kept.messages[key] ?? [])}})
  }

  const isOurs = (key: string): boolean => !store.getState().handedOn.includes(key)
  const canSend = (dialog: ImSessionRecord): boolean => isOurs(keyOfDialog(dialog)) && isUp()

  /** Says why nothing could go out. */
  const explain = (dialog: ImSessionRecord): void => profile.toast(isOurs(keyOfDialog(dialog)) ? profile.noLine : '会话已转交')

  /** A dialog with its present session: its partner may have come back since it was opened. */
  function asItIs(dialog: ImSessionRecord): ImSessionRecord {
    const {open, dialogs} = store.getState()
    return [open, ...dialogs].find(row => row && keyOfDialog(row) === keyOfDialog(dialog)) ?? dialog
  }

  /** Sends a message that is shown already. */
  function post(by: string, key: string, flowId: string, sending: Pick<Sending, 'frame' | 'again'>): void {
    const goes = by === writer() && sending.frame && isOurs(key) && send(sending.frame())
    const at = goes ? Date.now() : 0
    changeOf(by, key, list => amend(list, {flowId, sending: {...sending, at}}))
    if (goes) setTimeout(() => changeOf(by, key, list => giveUp(list, at)), profile.heartbeat)
  }

  /**
   * Shows a message that goes out by `send`, once its file has been uploaded; until then `show` tells how far it is.
   */
  function prepare(kind: FrameKind, dialog: ImSessionRecord, content: object, given?: Given) {
    const key = keyOfDialog(dialog)
    const by = writer()
    const {flowId, createTime} = frame(kind, dialog, given).body
    const filled = (now: object): ImFrame =>
      frame(kind, asItIs(dialog), {...given, flowId, createTime, updateTime: createTime, body: JSON.stringify(now)})
    const update = (now: object, sending: Sending) =>
      changeOf(by, key, list => amend(list, {flowId, body: JSON.stringify(now), sending}))
    changeOf(by, key, list => receive(list, {...filled(content).body, sending: {}}))
    return {
      show: (now: object) => update(now, {}),
      /** `now` is what shows until it is sent `again` */
      fail: (again: () => void, now = content) => update(now, {at: 0, again}),
      send(final = content, again?: () => void): void {
        post(by, key, flowId, {frame: () => filled(final), again})
        // His dialog has left the list, so nobody would see that it didn't go out.
        if (by === writer() && !isOurs(key)) profile.toast(`会话已转交，${files[kind] ?? '消息'}未发送`)
      },
    }
  }

  const deeds = {
    asItIs,
    canSend,
    explain,
    prepare,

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
      else post(writer(), key, flowId, sending)
    },

    /** Sends what isn't a message. False when it can't go out. */
    order: (kind: FrameKind, dialog: ImSessionRecord, given?: Given): boolean =>
      isOurs(keyOfDialog(dialog)) && send(frame(kind, dialog, given)),

    /** Stores a file that the user sends. Nothing comes where it wasn't taken. */
    async upload(file: {path: string; name: string}, onProgress: (loaded: number, total: number) => void) {
      const {done, data} = await calls.permission()
      return done && data ? storeFile(data, file, undefined, onProgress) : undefined
    },

    draft: (dialog: ImSessionRecord, text: string): void =>
      store.setState(({drafts}) => ({drafts: {...drafts, [keyOfDialog(dialog)]: text}})),

    /** Puts a recalled text behind what is typed by now. */
    writeAnew: (dialog: ImSessionRecord, text: string): void =>
      store.setState(({drafts: {[keyOfDialog(dialog)]: typed = '', ...others}}) => ({
        drafts: {...others, [keyOfDialog(dialog)]: typed + text},
      })),
  }

  return {
    /** what screens can do */
    deeds,

    /** The user is logged out. */
    putAway(): void {
      const {drafts, messages, handedOn} = store.getState()
      const unsent = Object.entries(messages).map(([key, list]) => [key, list.filter(({sending}) => sending)])
      if (writer()) absent.set(writer(), {drafts, handedOn, messages: Object.fromEntries(unsent)})
    },

    /** He is back. */
    bringBack(): void {
      const held = absent.get(writer())
      absent.delete(writer())
      if (!held) return
      // He may have gone on writing while he was being logged in. Whoever types just then still has all of it in the field.
      const drafts = Object.entries(store.getState().drafts).map(([key, text]) => {
        const before = held.drafts[key] ?? ''
        return [key, text.startsWith(before) ? text : before + text]
      })
      store.setState({...held, drafts: {...held.drafts, ...Object.fromEntries(drafts)}})
    },
  }
}

export type Outbox = ReturnType<typeof createOutbox>
