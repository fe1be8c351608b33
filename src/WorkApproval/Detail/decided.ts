import type {Answer} from '../../http/envelope'
import {settled} from '../../http/settled'
import {firstApprovals} from '../Inbox/approvalList'
import {inboxForm} from '../Inbox/forms'
import type {Action} from './engine'

/** A decision -> in which state its task then stands among those that the user has handled. */
const states: Partial<Record<Action, string[]>> = {agree: ['5', '7'], refuse: ['2']}

/**
 * How an action has ended. Where a decision gets no answer, what the user has handled last tells whether it was taken:
 * whoever hears of a failure alone tries again, and another approval may stand there by then.
 */
export async function decided(action: Action, taskId: string, asked: Promise<Answer>): Promise<Answer> {
  const ended = states[action]
  if (!ended) return asked
  return settled(asked, async () => {
    const {data} = await firstApprovals('handled', inboxForm('pending'))
    return Boolean(data?.records.some(task => task.taskId === taskId && ended.includes(String(task.processState2))))
  })
}
