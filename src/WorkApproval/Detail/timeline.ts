import {filesIn} from '../../files/records'
import {isRecord, recordOf, recordsOf, textOf, wordOf} from '../../text/json'
import {readTime} from '../../text/times'
import {ApprovalUtils} from '../ApprovalUtils'
import type {AttachmentRecord} from '../records'

/** Somebody by their staff id, under which their photograph is found. */
export type Who = {id: string; name: string}

/** The way of an approval from its applicant to its end, whichever engine tells of it. */
export type Timeline = {
  stops: Stop[]
  /** the state of the whole process */
  state: number
}

export type Stop = {
  /** the person with whom it begins; all other stops have a title */
  applicant?: Who
  title: string
  mark: 'passed' | 'refused' | 'open'
  /** how it stands with all approvers of the stop; empty where the marks say enough */
  word: string
  /** when it began, or how many have to agree */
  note: string
  repeal?: {time: string; reason: string; files: AttachmentRecord[]}
  rows: Row[]
}

/** What one person did. Whoever got the task from somebody else has a row below theirs. */
export type Row = {
  who: Who
  /** of the person's task; nothing is said for -1 */
  state: number
  /** to whom the task went on */
  to?: string
  /** the task came from the row above */
  moved: boolean
  time: string
  said: {caption: string; text: string}[]
  files: AttachmentRecord[]
  signature: string
}

/** Who has decided, decides or will decide, by name. */
export const approversIn = ({stops}: Timeline): string[] => stops.flatMap(({rows}) => rows.map(({who}) => who.name))

type Foreign = Record<string, unknown>

const REPEALED = 1
const TRANSFERRED = 3
const ADDED = 6
const ADDED_AFTER = 7

const timeOf = (value: unknown): string => readTime(value, 'dd.mm hh:mm')
const stateOf = (value: unknown): number => (wordOf(value) === '' ? -1 : Number(value))

const hopOf = (entry: Foreign) => ({
  who: {id: wordOf(entry.assignee), name: textOf(entry.activityName) || textOf(entry.assigneeUserName)},
  state: stateOf(entry.processState),
  time: timeOf(entry.endTime),
  comment: textOf(entry.taskComment),
  files: filesIn(entry.taskAttachmentList),
  signature: textOf(entry.signatureImage) || textOf(entry.signImage),
})

const chainOf = (entry: Foreign): Foreign[] => recordsOf(entry.transferList ?? entry.assignees)

/** In which points the engines tell the same story differently. */
type Habits = {
  /** what somebody said stands with whoever got the task next, and the last words with whoever had it first */
  wordsMoveOn: boolean
  /** whose time stands beside a task that was handed on */
  transferTime: 'own' | 'next'
}

const newer: Habits = {wordsMoveOn: false, transferTime: 'next'}
const tree: Habits = {wordsMoveOn: true, transferTime: 'next'}
const graph: Habits = {wordsMoveOn: true, transferTime: 'own'}

const lineBreak = '&#10;'

function saidOf(state: number, comment: string, {wordsMoveOn}: Habits): Row['said'] {
  if (!comment) return []
  if (state !== ADDED && state !== ADDED_AFTER) return [{caption: ApprovalUtils.getApprovalText(state), text: comment}]
  if (!wordsMoveOn) return [{caption: '加签理由', text: comment.replaceAll(lineBreak, '')}]
  const [added = '', ...reason] = comment.split(lineBreak)
  const names = {caption: ApprovalUtils.getApprovalText(state), text: added}
  return reason.length > 0 ? [names, {caption: '加签理由', text: reason.join('\n')}] : [names]
}

function rowsOf(entry: Foreign, habits: Habits): Row[] {
  const hops = [entry, ...chainOf(entry)].map(hopOf)
  const [first, next] = hops as [ReturnType<typeof hopOf>, ReturnType<typeof hopOf>?]
  if (next) {
    first.state = TRANSFERRED
    if (habits.transferTime === 'next') first.time = next.time
  }
  const speakers = habits.wordsMoveOn ? [...hops.slice(1), first] : hops
  return hops.map(({who, state, time}, at) => {
    const {comment, files, signature} = speakers[at]!
    const to = state === TRANSFERRED ? hops[at + 1]?.who.name : undefined
    return {who, state, to, moved: at > 0, time, said: saidOf(state, comment, habits), files, signature}
  })
}

const repealOf = ({endTime, taskComment, taskAttachmentList}: Foreign): Stop['repeal'] => {
  const repeal = {time: timeOf(endTime), reason: textOf(taskComment), files: filesIn(taskAttachmentList)}
  return repeal.reason || repeal.files.length > 0 ? repeal : undefined
}

const startOf = (applicant: Who, note: string, repeal: Stop['repeal']): Stop => ({
  applicant,
  title: '',
  mark: 'passed',
  word: '发起',
  note,
  repeal,
  rows: [],
})

const propertiesOf = (node: Foreign): Foreign => recordOf(node.properties)
const approversOf = (node: Foreign): Foreign[] => recordsOf(propertiesOf(node).approvals)
/** Of all who have or had a task there. */
const statesOf = (node: Foreign): number[] =>
  approversOf(node).flatMap(entry => [entry, ...chainOf(entry)].map(one => stateOf(one.processState)))

const modes: Record<string, string> = {1: '依次审批', 2: '需所有审批人同意', 3: '以下人员一人审批即可'}

const marks: Record<string, Stop['mark']> = {已同意: 'passed', 已加签: 'passed', 已拒绝: 'refused'}

function wordOfNode(node: Foreign): string {
  const {pass, waiting, pending} = propertiesOf(node)
  if (statesOf(node).includes(ADDED)) return '已加签'
  if (pass === true) return '已同意'
  if (pass || (waiting && pending)) return '审批中'
  return waiting ? '待审批' : '已拒绝'
}

function treeStops(all: Foreign[], startTime: unknown, habits: Habits): Stop[] {
  const nodes = all.filter(({type, properties}) => type !== 'end' && isRecord(properties))
  const [first = {}] = nodes
  const repealed = stateOf(approversOf(first)[0]?.processState) === REPEALED
  const words = nodes.map(node => {
    const word = wordOfNode(node)
    return repealed && word !== '已加签' ? '已撤销' : word
  })
  const halt = words.findIndex((word, at) => at > 0 && ['已拒绝', '已撤销'].includes(word))
  return nodes.map((node, at) => {
    const word = words[at]!
    if (node.type === 'start') {
      const [applicant = {}] = approversOf(node)
      return startOf(hopOf(applicant).who, word === '已撤销' ? '' : timeOf(startTime), repealOf(applicant))
    }
    return {
      title: textOf(node.name),
      mark: marks[word] ?? 'open',
      word: word === '已拒绝' || (halt > 0 && at > halt) ? '' : word,
      note: word === '已撤销' ? '' : (modes[wordOf(propertiesOf(node).activateType)] ?? ''),
      rows: approversOf(node).flatMap(entry => rowsOf(entry, habits)),
    }
  })
}

const gateways: Record<string, string> = {
  ParallelGateway: '需所有审批人同意',
  ExclusiveGateway: '需以下人员一人审批即可',
}

function graphStop(node: Foreign): Stop {
  if (node.activityType === 'StartEvent') {
    const {startUserName} = recordOf(node.processVariables)
    const applicant = {id: wordOf(node.assignee), name: textOf(startUserName)}
    const repeal = repealOf(node)
    return startOf(applicant, repeal ? '' : timeOf(node.startTime), repeal)
  }
  const word = textOf(node.processGroupText)
  return {
    title: textOf(node.activityName),
    mark: node.isPass ? 'passed' : stateOf(node.processState) === 2 ? 'refused' : 'open',
    word: word === '已拒绝' ? '' : word,
    note: gateways[textOf(node.activityType)] ?? '',
    rows: recordsOf(node.assignees).flatMap(entry => rowsOf(entry, graph)),
  }
}

function chainFrom(root: unknown): Foreign[] {
  const nodes: Foreign[] = []
  for (let node = root; isRecord(node); node = node.childNode) nodes.push(node)
  return nodes
}

/** From the answer of the newer engine, which tells of an approval all at once. */
export const newerTimeline = ({treeModelNodeList, applyTime, processState}: Foreign): Timeline => ({
  stops: treeStops(recordsOf(treeModelNodeList), applyTime, newer),
  state: stateOf(processState),
})

const WAITING = 8

/** From the answer of the older engine, whose models are trees or graphs; and whether the step at hand is signed. */
export function olderTimeline(flow: Foreign): Timeline & {signs: boolean} {
  const state = stateOf(flow.processState)
  if (Number(flow.custModelType) === 1) {
    const nodes = chainFrom(flow.bpmnModelNode)
    const waiting = nodes.findLast(node => statesOf(node).includes(WAITING))
    const signs = Boolean(waiting && propertiesOf(waiting).isManual)
    return {stops: treeStops(nodes, flow.startTime, tree), state, signs}
  }
  const nodes = recordsOf(flow.modelNodes).filter(
    ({activityType, assignees}) => activityType === 'StartEvent' || recordsOf(assignees).length > 0,
  )
  const waiting = nodes.findLast(({isWaiting, activityType}) => isWaiting && activityType !== 'StartEvent')
  const signs = Boolean(recordOf(waiting?.modelNodeConfig).isManual)
  return {stops: nodes.map(graphStop), state, signs}
}
