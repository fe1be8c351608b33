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

/** Something that the applicant did to a node. It holds in each new flow, as far as its nodes are there. */
export type Edit = {node: FlowNode} & (
  | {does: 'add'; behind?: readonly string[]}
  | {does: 'change'; to: NodeChange}
  | {does: 'pick'; approvals: ApprovalAssignee[]}
  | {does: 'remove'}
)

/**
 * Puts a node in before another one, or at the end. In a new flow it stands at the end too, or behind the last of those
 * that it followed here and that are still there.
 */
export function insertion(flow: Flow, before: string | undefined, {name, mode, approvals}: NodeChange): Edit {
  const place = flow.findIndex(({nodeId}) => nodeId === before)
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
  return {does: 'add', node, behind: place < 0 ? undefined : flow.slice(0, place).map(({nodeId}) => nodeId)}
}

const changed = (node: FlowNode, {name, mode, approvals}: NodeChange): FlowNode => ({
  ...node,
  name: name || '审批',
  type: 'approver',
  asks: undefined,
  error: undefined,
  properties: {...node.properties, ...modes[mode], approvals},
})

export function edited(flow: Flow, edit: Edit): Flow {
  const {nodeId} = edit.node
  switch (edit.does) {
    case 'add': {
      const {node, behind} = edit
      const last = behind ? flow.findLast(one => behind.includes(one.nodeId)) : flow.at(-1)
      return flow.flatMap(one => (one === last ? [one, node] : [one]))
    }
    case 'change':
      return flow.map(node => (node.nodeId === nodeId ? changed(node, edit.to) : node))
    case 'pick':
      return flow.map(node =>
        node.nodeId === nodeId ? {...node, properties: {...node.properties, approvals: edit.approvals}} : node,
      )
    case 'remove':
      return flow.filter(node => node.nodeId !== nodeId)
  }
}
