import {approvalsOf, RUNNING, type Process} from '../approvals/processes.ts'
import type {Company} from '../company.ts'
import type {Person} from '../directory/people.ts'
import {Refusal, type Asked} from '../service.ts'
import type {Rule, Template} from './templates.ts'

/* The way of an application through its approvers: as the server proposes it, and as it comes back. */

const colleague = ({people}: Company, name: string): Person => people.find(({userName}) => userName === name)!

const asApprover = ({staffId, userId, userName}: Person) => ({
  assignee: staffId,
  assigneeUserId: userId,
  assigneeUserName: userName,
})

function nodeOf(company: Company, {id, name, mode = 2, properties: {people, ...properties}}: Rule) {
  const approvals = ((people as string[] | undefined) ?? []).map(one => asApprover(colleague(company, one)))
  return {
    nodeId: id,
    name,
    type: 'approver',
    properties: {activateType: mode, nodeEndLevel: 0, groups: [], ...properties, approvals},
  }
}

/** Each node names the one before it. */
const linked = <Node extends {nodeId: string}>(nodes: Node[]) =>
  nodes.map((node, at) => ({...node, prevId: nodes[at - 1]?.nodeId ?? null, childNode: null as object | null}))

export function wayOf(company: Company, {rules, isFree}: Template, values: Record<string, string>, hasEnd: boolean) {
  const end = (type: 'start' | 'end', name: string) => ({nodeId: type, name, type, properties: {approvals: []}})
  const nodes = rules.filter(({when}) => !when || when(values)).map(rule => nodeOf(company, rule))
  const own = isFree ? 1 : 0
  return linked([
    end('start', '开始'),
    ...nodes.map(node => ({...node, properties: {...node.properties, customFlow: own}})),
    ...(hasEnd ? [end('end', '结束')] : []),
  ])
}

/** The older engine's nodes hold one another. */
export const asTree = (nodes: ReturnType<typeof linked>): object | null =>
  nodes.reduceRight<object | null>((childNode, node) => ({...node, childNode}), null)

type SentNode = {
  nodeId: string
  prevId: string | null
  type: string
  name: string
  properties?: {activateType?: number; approvals?: Record<string, string>[]}
}

export type Application = {
  template: Template
  values: {fieldText: string; fieldType: string; fieldValue: unknown}[]
  files: object[]
  nodes: SentNode[]
  copied: Record<string, string>[]
}

/** Somebody in a list of people, whichever of their ids stands there. */
function personIn({people}: Company, record: Record<string, string>): Person {
  const ids = new Set(Object.values(record))
  const person = people.find(({staffId, staffOpenId, memberId, userId}) =>
    [staffId, staffOpenId, memberId, userId].some(id => ids.has(id)),
  )
  if (!person) throw new Refusal(10404, '审批人不存在')
  return person
}

/** A new approval begins. Its way has to be one chain with somebody on it. */
export function start({company, user}: Asked, {template, values, files, nodes, copied}: Application): Process {
  nodes.forEach(({prevId}, at) => {
    if (prevId !== (nodes[at - 1]?.nodeId ?? null)) throw new Refusal(10400, '流程不连续')
  })
  if (new Set(nodes.map(({nodeId}) => nodeId)).size < nodes.length) throw new Refusal(10400, '节点重复')
  const steps = nodes
    .filter(({type}) => type === 'approver')
    .flatMap(({nodeId, name, properties}) => {
      const node = {id: nodeId, name, mode: properties?.activateType ?? 2}
      return (properties?.approvals ?? []).map(record => ({
        taskId: `t${company.nextId()}`,
        node,
        approver: personIn(company, record),
        former: [],
        state: 0,
        comment: '',
        files: [],
      }))
    })
  if (steps.length === 0) throw new Refusal(10400, '流程没有审批人')
  const process: Process = {
    id: `p${company.nextId()}`,
    kind: template.icon,
    title: template.name,
    applicant: user,
    line: 0,
    bpmn: template.engine === 'newer',
    graph: false,
    orgId: template.orgId ?? null,
    needsSignature: false,
    state: RUNNING,
    startTime: Date.now(),
    endTime: null,
    steps,
    copies: copied.map(record => ({person: personIn(company, record), read: false, pinned: false})),
    contents: values
      .filter(
        ({fieldValue, fieldType}) => fieldValue && ['text', 'textarea', 'number', 'money', 'radio', 'select'].includes(fieldType),
      )
      .slice(0, 3)
      .map(({fieldText, fieldValue}) => [fieldText, String(fieldValue)]),
    hasPage: false,
    comments: [],
    favouriteOf: new Set(),
    form: {values, files},
  }
  approvalsOf(company).processes.push(process)
  return process
}
