import type {Fault} from '../../form/state'
import {isRefused, type Answer} from '../../http/envelope'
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

/** An approval that has gone out. Without an answer it is unclear, until it is found or the server has had its time. */
type Sent = {
  /** what was filled in */
  content: string
  state: 'unclear' | 'arrived' | 'lost'
}

/** The time between two looks, in ms, and the least that a server may still work on what got no answer. */
const pause = 2000

/** Whoever looks at once may come before the server has listed it. */
export const untilListed = (): Promise<void> => new Promise(resolve => setTimeout(resolve, pause))

/** What a user sends on one template, from whichever form. */
function createOutbox(templateId: string) {
  const isMine = approvalBegun()
  /** when a form was last opened while nothing was unclear, and how many are known to have arrived since */
  let since = 0
  let arrived = 0
  let last: Sent | undefined
  /** until when the server may still work on the last one */
  let worksUntil = 0

  const isClear = (): boolean => last?.state !== 'unclear'

  function settle(one: Sent, state: 'arrived' | 'lost'): void {
    one.state = state
    if (state === 'arrived') arrived += 1
  }

  /**
   * How many the user has started since. That may be days ago, and more than a list shows at first. Nothing where it can't
   * be told; another login's list can't.
   */
  async function started(): Promise<number | undefined> {
    const list = isMine() ? await firstApprovals('submitted', {...yearForm(), size: 50}) : undefined
    if (!list?.done) return undefined
    return list.data.records.filter(row => row.templateId === templateId && chinaDate(row.startTime).getTime() >= since).length
  }

  /** Looks for the last one, if it is unclear. False where nobody can tell. */
  async function look(): Promise<boolean> {
    if (!last || isClear()) return true
    // What the server took only after it was asked isn't in a list that comes late.
    const hadTime = performance.now() >= worksUntil
    const count = await started()
    if (count === undefined) return false
    if (count > arrived) settle(last, 'arrived')
    else if (hadTime) settle(last, 'lost')
    return true
  }

  return {
    isMine,
    inTurn: createQueue(),
    look,

    /** A form is opened. What it sends is newer than that. */
    open(): void {
      if (!isClear()) return
      since = serverTime()
      arrived = 0
    },

    /** Looks until it is clear what has become of the last one. False where nobody can tell. */
    async clear(): Promise<boolean> {
      while (await look()) {
        if (isClear()) return true
        await untilListed()
      }
      return false
    },

    async send(one: Sent, ask: () => Promise<Answer>): Promise<Answer> {
      last = one
      const begun = performance.now()
      const answer = await ask()
      // A broken line fails at once. Who has waited long has a slow server, which may need as long again.
      if (answer.lost && !isRefused(answer)) worksUntil = performance.now() + Math.max(pause, performance.now() - begun)
      else settle(one, answer.done ? 'arrived' : 'lost')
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

const faultIn = (answer: Answer): Fault => {
  if (answer.done) return undefined
  return isRefused(answer) ? answer.told : answer.message
}

/** Sees to it that a form goes out once, and tells whether it has to be offered again when it is left. */
export function createSending(templateId: string, filledIn: () => string) {
  const outbox = outboxOf(templateId)
  outbox.open()
  const {isMine} = outbox
  /** the last try to send the form or to keep it, since it was opened; none where its user knows why it was refused */
  let last: {purpose: Purpose; end: Promise<Fault>; state: 'under way' | 'done' | 'lost'} | undefined
  let sent: Sent | undefined
  const isUnclear = (): boolean => sent?.state === 'unclear'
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
        const isClear = await outbox.clear()
        // Whoever has logged in meanwhile applies for nothing, nor does the same user in another company.
        if (!isClear || !isMine()) return ''
        if (sent?.state === 'arrived') return filledIn() === sent.content ? undefined : arrival(sent)
        if (purpose === 'draft') return faultIn(await ask())
        sent = {content, state: 'unclear'}
        return faultIn(await outbox.send(sent, ask))
      })
    },

    /** Looks for it where no answer came, and resolves with the word that it is there. */
    async arrived(): Promise<string | undefined> {
      if (isUnclear()) await outbox.inTurn(outbox.look)
      return sent?.state === 'arrived' ? arrival(sent) : undefined
    },
    /** Nobody can tell yet whether it is there. */
    isUnclear,
  }
}
