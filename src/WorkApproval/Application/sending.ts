import type {Fault} from '../../form/state'
import type {Answer} from '../../http/envelope'
import {serverTime} from '../../http/serverTime'
import {chinaDate} from '../../text/times'
import {firstApprovals} from '../Inbox/approvalList'
import {yearForm} from '../Inbox/forms'
import {approvalBegun} from '../session'
import type {Purpose} from './requests'

/** How many approvals the user has started on a template since then. Nothing where that can't be told. */
async function startedSince(templateId: string, since: number): Promise<number | undefined> {
  const {done, data} = await firstApprovals('submitted', yearForm())
  if (!done) return undefined
  return data.records.filter(row => row.templateId === templateId && chinaDate(row.startTime).getTime() >= since).length
}

/** From when on a form looks for its approval in the list, and how many had been sent by then. */
type Since = {time: number; attempts: number}

/** An approval that was sent. */
type Attempt = {
  templateId: string
  isMine: () => boolean
  since: Since
  /** what was filled in */
  sent: string
  /** nothing while it is on its way */
  arrived?: boolean
  /** the server may still work on it, though nobody waits for its answer any more */
  isWorkedOn?: boolean
}

/** Those of all forms, oldest first. */
const attempts: Attempt[] = []

/** From when on a server is slow, and how long it may work on, in ms. A line that is dead fails sooner. */
const slow = 5000
const worksOn = 10_000
/** between two looks for what it works on, in ms */
const pause = 2000

const after = (ms: number): Promise<void> => new Promise(resolve => setTimeout(resolve, ms))

/** Sees to it that a form goes out once, and tells whether it has to be kept when it is left. */
export function createSending(templateId: string, filledIn: () => string) {
  const isMine = approvalBegun()
  const underWay = attempts.find(one => one.templateId === templateId && one.arrived === undefined)
  // One that is still on its way may get into the list before or after now. It is counted from before it was sent.
  const since = underWay?.since ?? {time: serverTime(), attempts: attempts.length}
  let busy = false
  let last: Promise<Fault> = Promise.resolve(undefined)
  /** the last one got no answer, or the way or a file before it */
  let isLost = false
  /** the last approval that got no answer */
  let unanswered: Attempt | undefined
  /** it was left, and has to be offered again */
  let isOffered = false

  const isChanged = (): boolean => filledIn() !== unanswered?.sent

  /** Whether the approval without an answer is there. The same template may have been sent from another page, too. */
  async function hasArrived(): Promise<boolean | undefined> {
    if (!unanswered) return false
    if (unanswered.arrived) return true
    const started = await startedSince(templateId, since.time)
    if (started === undefined) return undefined
    const others = attempts.slice(since.attempts).filter(one => one.arrived && one.templateId === templateId && one.isMine())
    unanswered.arrived = started > others.length
    return unanswered.arrived
  }

  return {
    isMine,

    /** One at a time, and none after one that went well: its screen still takes taps while it closes. */
    once: (task: () => Promise<Fault>) => async (): Promise<Fault> => {
      if (busy) return ''
      busy = true
      last = task()
      const fault = await last
      busy = fault === undefined
      isLost = fault === ''
      return fault
    },

    /**
     * The user leaves, or another login takes the form from him. Resolves with why it has to be kept, or with nothing.
     * What is offered again stays so until he has `seen` it.
     */
    async leave(seen: boolean): Promise<Fault> {
      const isKept = isLost || !isMine() || (!seen && isOffered)
      const fault = busy ? await last : isKept ? '' : undefined
      isOffered = fault !== undefined
      isLost = false
      return fault
    },

    /**
     * An approval whose answer was lost is looked for before it is sent again, or kept as a draft, which would invite to
     * send it once more.
     */
    async send(purpose: Purpose, ask: () => Promise<Answer>): Promise<Fault> {
      const sent = filledIn()
      let arrived = await hasArrived()
      // A slow server may be about to list it.
      while (arrived === false && unanswered?.isWorkedOn) {
        await after(pause)
        arrived = await hasArrived()
      }
      // Whoever has logged in meanwhile applies for nothing, nor does the same user in another company.
      if (arrived === undefined || !isMine()) return ''
      if (arrived) return isChanged() ? '修改前的申请已提交，请在“我提交的”中查看' : undefined
      const attempt: Attempt = {templateId, isMine, since, sent}
      if (purpose === 'approval') attempts.push(attempt)
      const begun = Date.now()
      const {done, lost, message} = await ask()
      attempt.arrived = done
      if (lost && purpose === 'approval') unanswered = attempt
      attempt.isWorkedOn = lost && Date.now() - begun > slow
      if (attempt.isWorkedOn) void after(worksOn).then(() => (attempt.isWorkedOn = false))
      return done ? undefined : message
    },

    /** Whether it has been sent as it stands there, though no answer said so. */
    isSent: async (): Promise<boolean> => !isChanged() && (await hasArrived()) === true,
  }
}
