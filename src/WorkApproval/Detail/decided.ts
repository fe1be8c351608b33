import {SUCCESS, type Answer} from '../../http/envelope'
import {settled} from '../../http/settled'
import {overlays} from '../../ui/overlays/overlays'
import {firstApprovals} from '../Inbox/approvalList'
import {inboxForm} from '../Inbox/forms'
import type {ApprovalListRecord, ListKind} from '../records'
import type {Action, Task} from './engine'

type Ids = Pick<Task, 'processId' | 'taskId'>

/** The list that tells, and the row that it then has. */
type Proof = [list: ListKind, fits: (row: ApprovalListRecord, ids: Ids) => boolean]

const handledAs = (...states: string[]): Proof => [
  'handled',
  (row, {taskId}) => row.taskId === taskId && states.includes(String(row.processState2)),
]

const REPEALED = '1'

/** A decision -> how the user's own lists tell that it was taken. */
const proofs: Partial<Record<Action, Proof>> = {
  agree: handledAs('5', '7'),
  refuse: handledAs('2'),
  recall: ['pending', (row, {taskId}) => row.taskId === taskId],
  repeal: ['submitted', (row, {processId}) => row.processInstanceId === processId && String(row.flowState) === REPEALED],
}

/**
 * How an action has ended. Where a decision gets no answer, the user's newest approvals tell whether it was taken: whoever
 * hears of a failure alone tries again, and another approval may stand there by then.
 */
export async function decided(action: Action, ids: Ids, asked: Promise<Answer>): Promise<Answer> {
  const answer = await settled(asked, async () => {
    const proof = proofs[action]
    if (!proof) return false
    const [list, fits] = proof
    const {data} = await firstApprovals(list, {...inboxForm('pending'), size: 50})
    return Boolean(data?.records.some(row => fits(row, ids)))
  })
  // The client has told why, unless it took the code for a good one.
  if (!answer.done && answer.code !== SUCCESS && answer.message) overlays.toast(answer.message)
  return answer
}
