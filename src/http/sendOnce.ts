import {within} from '../tasks/within'
import type {Answer} from './envelope'

/** How long the first attempt may still take, in ms, before a second one is made. */
const patience = 5000

/** How long a server may still be at work on something whose sender's line has broken, in ms. */
const worksOn = 2000

/** Ends when what was sent can be found, if it has arrived. Who looks for it sooner would take it for lost. */
export async function listed(sending: Promise<{lost?: boolean}>): Promise<void> {
  const answer = await sending.catch(() => undefined)
  if (answer?.lost) await new Promise(resolve => setTimeout(resolve, worksOn))
}

/** What was sent -> when it can be looked for, and the newest id of its kind that was known before. Nobody has heard yet how it ended. */
const unanswered = new Map<string | object, {end: Promise<void>; newest: number}>()

type Sending<Made, Reply> = {
  /** the newest id of its kind that is known */
  newest: number
  /** rejects only before anything has left, such as where a picture couldn't be stored */
  send: () => Promise<Answer<Reply>>
  /** the newest of its kind that the server has */
  look: () => Promise<Answer<{rows: Made[]}>>
  isIt: (made: Made) => boolean
}

/**
 * Sends what must not stand there twice. Where an answer is lost the server may have made it all the same: before it is
 * sent again it is looked for. `what` names the sender, the place and the text, or is the very draft, where the same text
 * may be meant once more.
 */
export async function sendOnce<Made extends {id: number | string}, Reply>(
  what: string | object,
  {newest, send, look, isIt}: Sending<Made, Reply>,
): Promise<Answer<Made | Reply | undefined>> {
  const before = unanswered.get(what)
  if (before) {
    // Whoever didn't wait for it may send it again while it is still on its way, or on a line that is dead.
    await within(patience, before.end).catch(() => undefined)
    const there = await look()
    const made = there.data?.rows.find(one => Number(one.id) > before.newest && isIt(one))
    if (made) unanswered.delete(what)
    if (made || !there.done) return {...there, data: made}
  }
  const sending = send()
  unanswered.set(what, {end: listed(sending), newest: before?.newest ?? newest})
  const reply = await sending.catch((error: unknown) => {
    if (!before) unanswered.delete(what)
    throw error
  })
  if (!reply.lost) unanswered.delete(what)
  return reply
}

/** An answer for `look`, where the rows have to be read out of what came. */
export async function rowsIn<Data, Row>(
  asked: Promise<Answer<Data>>,
  read: (data: Data) => Row[],
): Promise<Answer<{rows: Row[]}>> {
  const answer = await asked
  return {...answer, data: {rows: answer.done ? read(answer.data) : []}}
}
