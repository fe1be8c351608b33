import {wordOf} from '../../text/json'
import {randomText} from '../../text/random'
import type {ApprovalAssignee, FlowNode, LinkedNode, NodeProperties} from './records'

/** Nodes in the order in which they decide, the applicant's first. The links between them are made when they go out. */
export type Flow = readonly FlowNode[]

/** How several people decide: the number that the servers know, and what the applicant reads. */
export const modes = {
  依次审批: {activateType: 1, processDesText: '需所有审批人依序同意'},
  会签: {activateType: 2, processDesText: '需所有审批人同意'},
  或签: {activateType: 3, processDesText: '以下成员一人审批即可'},
}

export type Mode = keyof typeof modes

export const modeOf = ({activateType}: NodeProperties): Mode | undefined =>
  (Object.keys(modes) as Mode[]).find(mode => modes[mode].activateType === activateType)

/** What the applicant says of a node that they put in or change. */
export type NodeChange = {name: string; mode: Mode; approvals: ApprovalAssignee[]}

export const decides = ({type}: FlowNode): boolean => type !== 'start' && type !== 'end'

export const isOpen = ({asks}: FlowNode): boolean => asks !== undefined

/** Somebody is missing whom a lookup or the applicant has yet to name. A rule may also name nobody, or offer nobody. */
export function lacksPeople(node: FlowNode): boolean {
  const {groupType, childGroupType, selectApprovals, approvals} = node.properties ?? {}
  if (groupType !== 'level_apply_select') return isOpen(node)
  const offersSomebody = childGroupType === 'level_all' || !!selectApprovals?.length
  return !approvals?.length && (offersSomebody || isOpen(node))
}

function unlinked(node: FlowNode & Partial<LinkedNode>): FlowNode {
  const {prevId: _, childNode: __, ...known} = node
  const free = {...known, name: wordOf(known.name)}
  const mode = free.properties && modeOf(free.properties)
  const processDesText = mode ? modes[mode].processDesText : ''
  return free.properties ? {...free, properties: {...free.properties, processDesText}} : free
}

export const flowOf = (nodes: readonly (FlowNode & Partial<LinkedNode>)[]): Flow => nodes.map(unlinked)

/** The older engine's tree has one branch: each node holds the next one. */
export function flowOfTree(root: LinkedNode | null | undefined): Flow {
  const nodes: LinkedNode[] = []
  for (let node = root; node; node = node.childNode) nodes.push(node)
  return flowOf(nodes)
}

/** A node as the servers know it. In a draft, whoever couldn't be looked up stands there by their rule. */
const known = ({asks, properties, ...node}: FlowNode): FlowNode => ({
  ...node,
  isLost: undefined,
  properties: asks && properties ? {...properties, groupType: asks} : properties,
})

export const linked = (flow: Flow): LinkedNode[] =>
  flow.map((node, at) => ({...known(node), prevId: flow[at - 1]?.nodeId ?? null, childNode: null}))

export const treeOf = (flow: Flow): LinkedNode | null =>
  linked(flow).reduceRight<LinkedNode | null>((childNode, node) => ({...node, childNode}), null)

function newId(flow: Flow): string {
  const id = `wk${randomText(5, '0123456789')}`
  return flow.some(({nodeId}) => nodeId === id) ? newId(flow) : id
}

/** Something that the applicant does to the flow. It is done again to each new one, as far as its nodes are there. */
export type Edit = (flow: Flow) => Flow

/**
 * Puts a node in before another one, or at the end. In a new flow it stands at the end too, or behind the last of those
 * that it followed here and that are still there.
 */
export function insertion(flow: Flow, before: string | undefined, {name, mode, approvals}: NodeChange): Edit {
  const place = flow.findIndex(({nodeId}) => nodeId === before)
  const followed = flow.slice(0, place).map(({nodeId}) => nodeId)
  const node: FlowNode = {
    name: name || '审批',
    type: 'approver',
    nodeId: newId(flow),
    customFlow: true,
    properties: {
      ...modes[mode],
      approvals,
      assigneeEmpty: false,
      isManual: false,
      nodeEndLevel: -1,
      groupType: 'level_menber',
      groups: [],
    },
  }
  return now => {
    const last = place < 0 ? now.at(-1) : now.findLast(({nodeId}) => followed.includes(nodeId))
    return now.flatMap(one => (one === last ? [one, node] : [one]))
  }
}

const changedNode = (flow: Flow, id: string, change: (node: FlowNode) => FlowNode): Flow =>
  flow.map(node => (node.nodeId === id ? change(node) : node))

export const changed = (flow: Flow, id: string, {name, mode, approvals}: NodeChange): Flow =>
  changedNode(flow, id, node => ({
    ...node,
    name: name || '审批',
    type: 'approver',
    asks: undefined,
    isLost: undefined,
    error: undefined,
    properties: {...node.properties, ...modes[mode], approvals},
  }))

/** The applicant has picked who decides. */
export const picked = (flow: Flow, id: string, approvals: ApprovalAssignee[]): Flow =>
  changedNode(flow, id, node => ({...node, properties: {...node.properties, approvals}}))

export const removed = (flow: Flow, id: string): Flow => flow.filter(({nodeId}) => nodeId !== id)
