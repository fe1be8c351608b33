import {uniqueId} from '../text/random'
import {ImMessageType as Type, type ImMessageRecord} from './records'

/*
 * The messages of one dialog, newest first: an unbroken stretch of what the server has, in its order, and among them
 * what only this phone knows.
 */

type List = ImMessageRecord[]

/** A message as a server gave it. Its own notices may come without the mark by which copies are known. */
export const messageOf = (foreign: ImMessageRecord): ImMessageRecord =>
  foreign.flowId ? foreign : {...foreign, flowId: foreign.id ? `id ${foreign.id}` : uniqueId()}

/** Some fields of a message, known by its `flowId`. */
type Change = Partial<ImMessageRecord> & {flowId: string}

/** The very same list where no message passes `test`, so that nothing is drawn anew. */
const changed = (list: List, test: (held: ImMessageRecord) => unknown, to: (held: ImMessageRecord) => ImMessageRecord): List =>
  list.some(test) ? list.map(held => (test(held) ? to(held) : held)) : list

function mended(held: ImMessageRecord, change: Change): ImMessageRecord {
  // No late copy brings back what was recalled.
  if (held.type === Type.WITHDRAWAL_MESSAGE && change.type !== held.type) return held
  const {markread, appraise} = held
  const next = {...held, ...change, markread: markread || change.markread, appraise: appraise || change.appraise}
  if (!change.id) return next
  delete next.sending
  // What was sent again may be there twice. It stands where it was said last.
  next.id = Math.max(change.id, held.id || 0)
  // An own picture stays the phone's file. Loaded anew from the server, it would blink.
  return change.type === Type.PICTURE_MESSAGE ? {...next, body: held.body} : next
}

/** Puts a message where the server has it among the others, and as near to the `wished` place as that allows. */
function put(list: List, message: ImMessageRecord, wished: number): List {
  const {id} = message
  const newer = id ? list.findLastIndex(held => held.id && held.id > id) : -1
  const older = id ? list.findIndex(held => held.id && held.id < id) : -1
  const place = Math.max(newer + 1, Math.min(wished, older < 0 ? list.length : older))
  return [...list.slice(0, place), message, ...list.slice(place)]
}

/** Changes a message that is there. */
export function amend(list: List, change: Change): List {
  const place = list.findIndex(({flowId}) => flowId === change.flowId)
  const held = list[place]
  return held
    ? put(
        list.filter(other => other !== held),
        mended(held, change),
        place,
      )
    : list
}

const has = (list: List, {flowId}: Change): boolean => list.some(held => held.flowId === flowId)

/** Takes a new message, or a further copy of one that is there. */
export const receive = (list: List, message: ImMessageRecord): List =>
  has(list, message) ? amend(list, message) : put(list, message, 0)

/** The other side has read one message, or all that have arrived. */
export const markRead = (list: List, id?: number): List =>
  changed(
    list,
    held => held.id && !held.markread && (!id || held.id === id),
    held => ({...held, markread: 1}),
  )

const offeredAgain = (held: ImMessageRecord): ImMessageRecord => ({...held, sending: {...held.sending, at: 0}})

/** What left at `time` or before, and has no copy from the server yet, didn't arrive. */
export const giveUp = (list: List, time: number): List =>
  changed(list, ({sending}) => sending?.at && sending.at <= time, offeredAgain)

/** The server doesn't take a message. */
export const refuse = (list: List, refused: string): List =>
  changed(list, ({flowId, sending}) => sending?.at && flowId === refused, offeredAgain)

/** What people have said counts for paging, and not the server's own notices. */
const isNumbered = ({id, type}: ImMessageRecord): boolean => Boolean(id) && String(type).startsWith('100')
export const newestId = (list: List): number => list.find(isNumbered)?.id || 0
const oldestId = (list: List): number => list.findLast(isNumbered)?.id || 0

/**
 * Between which two of the server's messages none is missing, by their numbers. `to` is Infinity as long as whatever is
 * said is heard.
 */
export type Stretch = {from: number; to: number}

/** Leaves out what belongs before the stretch, such as a copy of something that was said long ago. */
export const within = (list: List, {from}: Stretch): List =>
  oldestId(list) < from ? list.filter(({id}) => !id || id >= from) : list

/** What only this phone knows stays above its older neighbour, or above the page where it has none. */
function takeOld(list: List, message: ImMessageRecord): List {
  if (has(list, message)) return amend(list, message)
  const isOldest = !list.some(({id}) => id && message.id && id < message.id)
  return put(list, message, isOldest ? list.length : 0)
}

/**
 * Joins a page of history, which the server gives oldest first: the newest one, or the one before the stretch. Where it
 * doesn't reach back to the stretch, messages are missing in between. The older part is then dropped, to be asked for
 * again, except for what still has to be sent.
 */
export function join(list: List, page: List, {from, to}: Stretch): [List, Stretch] {
  const first = page.find(isNumbered)?.id ?? from
  const gap = first > to ? list.findIndex(({id}) => id && id < first) : -1
  const kept = gap < 0 ? list : [...list.slice(gap).filter(({sending}) => sending), ...list.slice(0, gap)]
  const joined = page.reduceRight(takeOld, kept)
  return [joined, {from: Math.min(first, oldestId(joined)), to: Infinity}]
}
