import {uniqueId} from '../text/random'
import {newIn} from '../ui/pager'
import {ImMessageType, type ImMessageRecord} from './records'

/* The messages of one dialog, newest first. */

type List = ImMessageRecord[]

/** A message as a server gave it. Its own notices may come without the mark by which copies are known. */
export const messageOf = (foreign: ImMessageRecord): ImMessageRecord =>
  foreign.flowId ? foreign : {...foreign, flowId: foreign.id ? `id ${foreign.id}` : uniqueId()}

/** Some fields of a message, known by its `flowId`. */
type Change = Partial<ImMessageRecord> & {flowId: string}

/** The very same list where no message passes `test`, so that nothing is drawn anew. */
const changed = (
  list: List,
  test: (held: ImMessageRecord) => unknown,
  to: (held: ImMessageRecord) => ImMessageRecord,
): List => (list.some(test) ? list.map(held => (test(held) ? to(held) : held)) : list)

function mended(held: ImMessageRecord, change: Change): ImMessageRecord {
  const next = {...held, ...change, markread: held.markread || change.markread}
  if (!change.id) return next
  delete next.sending
  // An own picture stays the phone's file. Loaded anew from the server, it would blink.
  return change.type === ImMessageType.PICTURE_MESSAGE ? {...next, body: held.body} : next
}

/** Changes a message that is there. */
export const amend = (list: List, change: Change): List =>
  changed(list, ({flowId}) => flowId === change.flowId, held => mended(held, change))

/** Takes a new message, or a further copy of one that is there. */
export const receive = (list: List, message: ImMessageRecord): List =>
  list.some(({flowId}) => flowId === message.flowId) ? amend(list, message) : [message, ...list]

/** The other side has read one message, or all that have arrived. */
export const markRead = (list: List, id?: number | ''): List =>
  changed(list, held => held.id && !held.markread && (!id || held.id === id), held => ({...held, markread: 1}))

const offeredAgain = (held: ImMessageRecord): ImMessageRecord => ({...held, sending: {...held.sending, at: 0}})

/** What left at `time` or before, and has no copy from the server yet, didn't arrive. */
export const giveUp = (list: List, time: number): List =>
  changed(list, ({sending}) => sending?.at && sending.at <= time, offeredAgain)

/** The server doesn't take a message. */
export const refuse = (list: List, refused: string): List =>
  changed(list, ({flowId, sending}) => sending?.at && flowId === refused, offeredAgain)

/** The message before which the next older page ends. */
export const oldestId = (list: List): number | undefined =>
  list.findLast(({id, type}) => id && String(type).startsWith('100'))?.id || undefined

/** Puts an older page of history below. The server gives its pages oldest first. */
export function addOlder(list: List, page: List): List {
  // What seemed unsent may turn up here. It then stands where the server has it.
  const arrived = new Set(page.map(({flowId}) => flowId))
  const held = list.filter(({id, flowId}) => id || !arrived.has(flowId))
  return [...page.reduce(amend, held), ...newIn(page, held, ({flowId}) => flowId).reverse()]
}

/**
 * Joins the newest page of history. The server's order counts; what only this phone knows stays above its older
 * neighbour, or is the newest where it has none.
 */
export function joinNewest(list: List, page: List): List {
  const first = page[0]
  if (!first) return list
  // If the page doesn't reach what is held, messages are missing between them. The older part is then dropped, to
  // be asked for again, except for what still has to be sent.
  const reaches = list.some(({flowId}) => flowId === first.flowId)
  const end = reaches ? -1 : list.findIndex(({id}) => id && id < Number(first.id))
  const kept = end < 0 ? list : list.filter(({sending}, index) => index < end || sending)

  let place = Number.MAX_SAFE_INTEGER
  return [...page.reduce(receive, kept)]
    .reverse()
    .map(message => ({message, place: (place = message.id || place)}))
    .sort((one, other) => one.place - other.place)
    .map(({message}) => message)
    .reverse()
}
