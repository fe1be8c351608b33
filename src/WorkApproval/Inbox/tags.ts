import {briefName} from '../../text/names'
import {colours} from '../../ui/colours'
import type {ApprovalListRecord, ListKind} from '../records'

const red = colours.alert
const grey = colours.tips
const teal = colours.done
const blue = colours.main
const orange = colours.pending

export type Tag = {text: string; colour: string}

/** State of a task -> its tag. 7 is told apart by the list: agreed for the approver, an added approver for others. */
const taskStates: Record<string, [text: string, colour: string]> = {
  1: ['已撤销', red],
  2: ['已拒绝', red],
  3: ['已转交', teal],
  4: ['已驳回', grey],
  5: ['已同意', blue],
  6: ['已加签', teal],
  7: ['已加签', teal],
  11: ['已撤回', grey],
}

const processStates: Record<string, [text: string, colour: string]> = {
  1: ['已撤销', red],
  2: ['已拒绝', red],
  3: ['已完成', blue],
}

export const hasEnded = (flowState: number | string): boolean => String(flowState) in processStates

/** The states at the right of a row's title. */
export function tagsOf(kind: ListKind, {processState2, flowState}: ApprovalListRecord): Tag[] {
  if (kind === 'pending') return [{text: '审批中', colour: orange}]
  const task = kind === 'handled' && String(processState2) === '7' ? taskStates[5] : taskStates[String(processState2)]
  const process = processStates[String(flowState)] ?? ['审批中', orange]
  const tags = [task, kind === 'handled' ? undefined : process].filter(state => state !== undefined)
  // Among copied approvals a repealed one counts as done with.
  const repealed = (text: string, colour: string) => (kind === 'copied' && text === '已撤销' ? grey : colour)
  return tags.map(([text, colour]) => ({text, colour: repealed(text, colour)}))
}

/** What became of a handled approval: in grey who is asked, in blue how it stands. */
export function progressOf({flowState, runUsers}: ApprovalListRecord): {waitsFor?: string; state: string} | undefined {
  const ended = {1: ' 已撤销', 2: '审批拒绝', 3: '审批通过'}[String(flowState)]
  if (ended) return {state: ended}
  if (String(flowState) !== '4' || !runUsers?.length) return undefined
  return {waitsFor: `${briefName(runUsers[0] ?? '')}等${runUsers.length}人`, state: ' 审批中'}
}
