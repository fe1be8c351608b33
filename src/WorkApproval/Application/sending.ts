import type {Fault} from '../../form/state'
import type {Answer} from '../../http/envelope'
import {serverTime} from '../../http/serverTime'
import {createQueue} from '../../tasks/queue'
import {chinaDate} from '../../text/times'
import {firstApprovals} from '../Inbox/approvalList'
import {yearForm} from '../Inbox/forms'
import {approvalBegun, ApprovalSessionStore} from '../session'
import type {Purpose} from './requests'

/*
 * An approval that got no answer may have arrived all the same. The user's own list tells: it then holds one more on the
 * template than are known to have arrived. Of two that couldn't be told. So one goes out after the other, the next only
 * once it is clear what has become of the last.
 */

/** How many approvals the user has started on a template since then. Nothing where that can't be told. */
async function startedSince(templateId: string, since: number): Promise<number | undefined> {
  const {done, data} = await firstApprovals('submitted', yearForm())
  if (!done) return undefined
  return data.records.filter(row => row.templateId === templateId && chinaDate(row.startTime).getTime() >= since).length
}

/** A moment at which nothing was unclear, and how many had arrived by then. */
type Start = {time: number; arrived: number}

/** An approval that has gone out. */
type Sent = {
  /** what was filled in */
  content: string
  /** since its form was opened, or before */
  since: Start
  hasArrived?: boolean
  /** the server may still work on it, though nobody waits for its answer any more */
  isWorkedOn?: boolean
}

/** From when on a server is slow, and how long it may then work on without an answer, in ms. A dead line fails sooner. */
const slow = 5000
const worksOn = 10_000
/** how long one that isn't slow may work on, and the time between two looks, in ms */
const pause = 2000

const after = (ms: number): Promise<void> => new Promise(resolve => setTimeout(resolve, ms))

/** Who looks at once may come before a server that has just got it, and would take it for lost. */
export const untilListed = (): Promise<void> => after(pause)

/** What a user sends on one template, from whichever form. */
function createOutbox(templateId: string) {
  const isMine = approvalBegun()
  let arrived = 0
  let start: Start = {time: 0, arrived}
  /** the last one, as long as no answer has come */
  let unclear: Sent | undefined

  function arrive(one: Sent): void {
    one.hasArrived = true
    arrived += 1
    unclear = undefined
  }

  /** Looks for the one without an answer. False where nobody can tell; another login's list can't. */
  async function look(): Promise<boolean> {
    if (!unclear) return true
    const {since, isWorkedOn} = unclear
    const started = isMine() ? await startedSince(templateId, since.time) : undefined
    if (started === undefined) return false
    if (started > arrived - since.arrived) arrive(unclear)
    else if (!isWorkedOn) unclear = undefined
    return true
  }

  return {
    isMine,
    inTurn: createQueue(),
    look,
    isUnclear: (one: Sent | undefined): boolean => one !== undefined && one === unclear,

    /** What is sent from now on is newer than the result. */
    start: (): Start => (unclear ? start : (start = {time: serverTime(), arrived})),

    /** Looks until a slow server has listed it, or has given up. */
    async lookLong(): Promise<boolean> {
      while (await look()) {
        if (!unclear) return true
        await after(pause)
      }
      return false
    },

    async send(one: Sent, ask: () => Promise<Answer>): Promise<Answer> {
      unclear = one
      const begun = Date.now()
      const answer = await ask()
      if (answer.done) arrive(one)
      else if (!answer.lost) unclear = undefined
      one.isWorkedOn = answer.lost
      void after(Date.now() - begun > slow ? worksOn : pause).then(() => (one.isWorkedOn = false))
      return answer
    },
  }
}

const outboxes = new Map<string, ReturnType<typeof createOutbox>>()

function outboxOf(templateId: string) {
  const {userId, companyId} = ApprovalSessionStore.userInfo
  const key = JSON.stringify([userId, companyId, templateId])
  const outbox = outboxes.get(key) ?? createOutbox(templateId)
  outboxes.set(key, outbox)
  return outbox
}

const faultIn = ({done, message}: Answer): Fault => (done ? undefined : message)

/** Sees to it that a form goes out once, and tells whether it has to be offered again when it is left. */
export function createSending(templateId: string, filledIn: () => string) {
  const outbox = outboxOf(templateId)
  const {isMine} = outbox
  const since = outbox.start()
  /** the last try to send the form or to keep it, since it was opened; none where its user knows why it was refused */
  let last: {purpose: Purpose; end: Promise<Fault>; state: 'under way' | 'done' | 'lost'} | undefined
  let sent: Sent | undefined
  const isUnclear = (): boolean => outbox.isUnclear(sent)
  /** What the user should know of an application that is there, though no answer said so. */
  const arrival = ({content}: Sent): string => `${filledIn() === content ? '' : '修改前的申请'}已提交，请在“我提交的”中查看`

  return {
    isMine,

    /** One at a time, and none after one that went well: its screen still takes taps while it closes. */
    once: (purpose: Purpose, task: () => Promise<Fault>) => async (): Promise<Fault> => {
      if (last && last.state !== 'lost') return ''
      const mine: typeof last = (last = {purpose, end: task(), state: 'under way'})
      const fault = await mine.end
      if (fault) last = undefined
      else mine.state = fault === undefined ? 'done' : 'lost'
      return fault
    },

    isBeingSent: (): boolean => last?.state === 'under way' && last.purpose === 'approval',

    /** The form is left, or `isTaken` from its user. Resolves with why it has to be offered again, or with nothing. */
    async leave(isTaken: boolean): Promise<Fault> {
      const fault = last ? await last.end : isTaken || isUnclear() ? '' : undefined
      last = undefined
      return fault
    },

    /** What has arrived without an answer isn't sent again, nor kept as a draft, which would invite to send it once more. */
    send(purpose: Purpose, ask: () => Promise<Answer>): Promise<Fault> {
      const content = filledIn()
      return outbox.inTurn(async () => {
        const isClear = await outbox.lookLong()
        // Whoever has logged in meanwhile applies for nothing, nor does the same user in another company.
        if (!isClear || !isMine()) return ''
        if (sent?.hasArrived) return filledIn() === sent.content ? undefined : arrival(sent)
        if (purpose === 'draft') return faultIn(await ask())
        sent = {content, since}
        return faultIn(await outbox.send(sent, ask))
      })
    },

    /** Looks for it where no answer came, and resolves with the word that it is there. */
    async arrived(): Promise<string | undefined> {
      // When its turn comes that may be clear, and the next one has just gone out.
      if (isUnclear()) await outbox.inTurn(async () => isUnclear() && outbox.look())
      return sent?.hasArrived ? arrival(sent) : undefined
    },
    /** Nobody can tell yet whether it is there. */
    isUnclear,
  }
}
