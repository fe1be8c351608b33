import type {Answer} from './envelope'

/** What was sent -> the newest id of its kind that was known then. Nobody has heard yet how that ended. */
const unanswered = new Map<string, number>()

type Sending<Made, Reply> = {
  /** the newest id of its kind that is known */
  newest: number
  send: () => Promise<Answer<Reply>>
  /** the newest of its kind that the server has */
  look: () => Promise<Answer<{rows: Made[]}>>
  isIt: (made: Made) => boolean
}

/**
 * Sends what must not stand there twice. Where an answer is lost the server may have made it all the same: before it is
 * sent again it is looked for. `what` names the sender, the place and the text.
 */
export async function sendOnce<Made extends {id: number | string}, Reply>(
  what: string,
  {newest, send, look, isIt}: Sending<Made, Reply>,
): Promise<Answer<Made | Reply | undefined>> {
  const after = unanswered.get(what)
  if (after !== undefined) {
    const there = await look()
    const made = there.data?.rows.find(one => Number(one.id) > after && isIt(one))
    if (made) unanswered.delete(what)
    if (made || !there.done) return {...there, data: made}
  }
  unanswered.set(what, after ?? newest)
  const reply = await send()
  if (!reply.lost) unanswered.delete(what)
  return reply
}
