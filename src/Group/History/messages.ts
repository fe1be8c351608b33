import {isWebPage} from '../../text/addresses'
import {isRecord, numberOf, parseJson, recordOf, recordsOf, textOf, wordOf} from '../../text/json'
import {sizeInUnit} from '../../text/sizes'
import {formatTime, mondayOf} from '../../text/times'

/** A message that was found, with something in every field, whatever the servers or the host left out. */
export type Message = {
  msid: string
  toId: string
  senderId: string
  sender: string
  kind: number
  /** when it was sent, by which lists are continued */
  sentAt: number
  /** the time that result rows show */
  shownAt: number
  text: string
  /** what a picture, film or file is; empty where that can't be read or opened */
  file: {url: string; name: string; size: number}
}

/** Other addresses reach into the phone. Some pictures stand in the message itself. */
const mayOpen = (url: string): boolean => isWebPage(url) || url.startsWith('data:image/')

function fileIn(body: unknown): Message['file'] {
  const {url, filename, filesize} = recordOf(isRecord(body) ? body : parseJson(body))
  return {url: mayOpen(textOf(url)) ? textOf(url) : '', name: textOf(filename), size: numberOf(filesize)}
}

export const messagesIn = (list: unknown): Message[] =>
  recordsOf(list).map(record => ({
    msid: wordOf(record.msid),
    toId: wordOf(record.toId),
    senderId: wordOf(record.fid),
    sender: wordOf(record.fname),
    kind: numberOf(record.subType),
    sentAt: numberOf(record.createTime),
    shownAt: numberOf(record.updateTime || record.createTime),
    text: textOf(record.body),
    file: fileIn(record.body),
  }))

/** Tells messages in a list apart, also where an id is missing. */
export const keyOf = ({msid, sentAt, text}: Message): string => msid || `${sentAt} ${text}`

const lines: Record<number, string> = {
  2: '[图片]',
  3: '[文件]',
  4: '[合并消息]',
  5: '[视频]',
  6: '[视频]',
  7: '[回复]',
  8: '[语音]',
  10: '[名片]',
  11: '[位置]',
  14: '[群公告]',
}

/** What a result row says of a message. */
export const lineOf = ({kind, text}: Message): string => (kind === 1 ? text : (lines[kind] ?? ''))

/** How large a message's file is, "1.50M". */
export function sizeOf({file}: Message): string {
  const {size, unit} = sizeInUnit(file.size)
  return size.toFixed(2) + unit
}

const weekOf = (time: number): number => mondayOf(new Date(time)).getTime()

const titleOf = (time: number, now: number): string =>
  weekOf(time) === weekOf(now) ? '本周' : `${formatTime(time, 'yyyy-mm').replace('-', '年')}月`

export type MediaRow = {title: string} | {media: readonly Message[]}

/** Pictures or films four to a row, under this week and the months before. */
export function mediaRows(messages: readonly Message[], now = Date.now()): MediaRow[] {
  const rows: MediaRow[] = []
  let title = ''
  let row: Message[] = []
  for (const message of messages) {
    // One without a time stands with those around it.
    const next = message.sentAt || !title ? titleOf(message.sentAt || now, now) : title
    if (next !== title) rows.push({title: next})
    if (next !== title || row.length === 4) {
      row = []
      rows.push({media: row})
    }
    row.push(message)
    title = next
  }
  return rows
}
