import {numberOf, wordOf} from '../text/json'
import {contentOf} from './content'
import {ImMessageType, type ImMessageRecord, type ImSessionRecord} from './records'

/* The rows of the list of dialogs. `row` is always one of `rows`. */

type Rows = ImSessionRecord[]

export const waitedTooLong = 2
export const silent = 4
const labelled: number[] = [ImMessageType.RECOMMEND_TALENTS, ImMessageType.RESUME_RECOMMEND]

/** A dialog's row after a message; `unread` when it is one that the user hasn't seen. */
export function rowAfter(
  row: ImSessionRecord,
  {body, type, ftype, createTime}: ImMessageRecord,
  {unread, texts}: {unread: boolean; texts: string[]},
): ImSessionRecord {
  const content = contentOf({body})
  const text = texts.map(name => wordOf(content[name])).find(Boolean)
  return {
    ...row,
    content: text || row.content,
    msgTime: createTime,
    ftype,
    // The agent's answer ends the waiting, the customer's word the silence. Taking one back is neither.
    state: type !== ImMessageType.WITHDRAWAL_MESSAGE && row.state === (ftype ? waitedTooLong : silent) ? 1 : row.state,
    ...(unread && {unreadCount: numberOf(row.unreadCount) + 1}),
    ...(unread && labelled.includes(type) && {type}),
  }
}

export const without = (rows: Rows, row: ImSessionRecord): Rows => rows.filter(other => other !== row)

export const replaced = (rows: Rows, row: ImSessionRecord, next: ImSessionRecord): Rows =>
  rows.map(other => (other === row ? next : other))

/** Puts a further row on top, below those that are pinned there. */
export const withOnTop = (rows: Rows, next: ImSessionRecord, pinned: (row: ImSessionRecord) => boolean): Rows => [
  ...rows.filter(pinned),
  next,
  ...rows.filter(row => !pinned(row)),
]

/** A dialog whose customer has fallen silent stands first among the silent ones. */
export function silenced(rows: Rows, row: ImSessionRecord): Rows {
  const others = without(rows, row)
  const first = others.findIndex(({state}) => state === silent)
  const place = first < 0 ? others.length : first
  return [...others.slice(0, place), {...row, state: silent}, ...others.slice(place)]
}
