import type {Person} from '../../people/person'
import {recordsOf} from '../../text/json'
import {uniqueId} from '../../text/random'
import {ApprovalSessionStore} from '../session'
import {colleagues, graphRules} from './approvers'

/** A node of an older model: gateways and tasks that name those before and after them. */
export type GraphNode = {
  activityId: string
  activityType: string
  activityName: string
  assignee?: string | null
  /** the tasks of a gateway */
  assignees?: GraphNode[] | null
  assigneeGroups?: {assigneeGroupId: string; targetRefList?: string[]; sourceRefList?: string[]}[] | null
  targetRefList?: string[] | null
  sourceRefList?: string[] | null
  modelNodeConfig?: {assigneeType?: string; nodeEndLevel?: number} | null
  processDesText?: string
  avatar?: string
  nodes?: {nodes: GraphNode[]}[] | null
}

/** A node with the one after it and the first one of its first branch. */
type Place = {node: GraphNode; next?: GraphNode; branch?: GraphNode}

const placesOf = (list: GraphNode[]): Place[] =>
  list.flatMap((node, at) => [
    {node, next: list[at + 1], branch: node.nodes?.[0]?.nodes[0]},
    ...(node.nodes ?? []).flatMap(({nodes}) => placesOf(nodes)),
  ])

const newId = (at: number): string => `wk-${uniqueId().replaceAll('-', '')}${at}`
const ids = (nodes: GraphNode[]): string[] => nodes.map(({activityId}) => activityId)
const isLeaders = (rule = ''): boolean => rule === 'parent_level' || rule === 'level_continue_mutil'
const inGroups = ['level_dept', 'level_role', 'level_post']

function nameByPeople(node: GraphNode, whose = '人'): void {
  const all = node.activityType === 'ParallelGateway'
  node.activityName = `${node.assignees?.length ?? 0}${whose}${all ? '会签' : '或签'}`
}

const blankTask = {
  modelKey: null,
  gatewayId: null,
  assigneeGroupId: null,
  assignees: [],
  assigneeGroups: [],
  nodesCondition: [],
  parentNodes: [],
}

const settledRule = {assigneeType: 'level_menber', isAssigneeEmpty: false, isManual: false, nodeEndLevel: 0}
const leaderTask = {
  ...blankTask,
  subProcess: [],
  taskComment: '',
  taskAttachments: null,
  isPass: false,
  singleGateway: null,
  modelNodeConfig: settledRule,
}
const memberTask = {assignees: [], assigneeGroups: [], parentNodes: [], modelNodeConfig: null}

const taskFor = ({name, staffId, avatar}: Person, at: number, isLeader: boolean): GraphNode => {
  const task = {activityId: newId(at), activityType: 'UserTask', activityName: name, assignee: staffId}
  return isLeader ? {...leaderTask, ...task} : {...memberTask, ...task, avatar}
}

/** Hangs tasks between a node and whatever follows it. */
function hang({node, next, branch}: Place, tasks: GraphNode[]): void {
  const follower = branch ?? next
  for (const task of tasks) {
    task.sourceRefList = [node.activityId]
    task.targetRefList = follower ? [follower.activityId] : []
  }
  node.assignees = tasks
  node.targetRefList = ids(tasks)
  if (branch) {
    const others = (branch.sourceRefList ?? []).filter(id => id !== node.activityId)
    branch.sourceRefList = [...others, ...ids(tasks)]
  }
  if (next) next.sourceRefList = branch ? [branch.activityId] : ids(tasks)
}

/** The applicant's own node, and those whose people are fixed. */
function settle({node, next}: Place, at: number): void {
  const config = node.modelNodeConfig
  if (config?.assigneeType === 'level_me') {
    const {staffId, userName, avatar} = ApprovalSessionStore.userInfo
    const task = {activityId: newId(at), activityType: 'UserTask', activityName: userName, assignee: staffId, avatar}
    const links = {targetRefList: node.targetRefList, sourceRefList: [node.activityId], modelNodeConfig: null}
    Object.assign(node, {activityType: 'ParallelGateway', assignee: '', assignees: [{...task, ...links}]})
    node.targetRefList = [task.activityId]
    if (next) next.sourceRefList = [task.activityId]
    config.assigneeType = 'level_menber'
  }
  if (config?.assigneeType === 'level_menber') nameByPeople(node)
}

/** Where branches exist, the tasks of a gateway meet again before the next node. */
function join(list: GraphNode[]): GraphNode[] {
  let rank = 0
  return list.flatMap((node, at) => {
    const next = list[at + 1]
    if (!next || node.activityType !== 'ParallelGateway' || !node.assignees?.length) return [node]
    const hasPeople = next.assignees?.length || next.assignee
    if (!hasPeople && !['ExclusiveGateway', 'EndEvent'].includes(next.activityType)) return [node]
    const gateway: GraphNode = {
      ...blankTask,
      activityId: newId(rank++),
      activityType: 'ParallelGateway',
      activityName: '会签',
      assignee: '',
      modelNodeConfig: null,
      targetRefList: [next.activityId],
      sourceRefList: ids(node.assignees),
    }
    for (const task of node.assignees) task.targetRefList = [gateway.activityId]
    next.sourceRefList = [gateway.activityId]
    return [node, gateway]
  })
}

const modeTexts: Record<string, string> = {ParallelGateway: '需所有审批人同意', ExclusiveGateway: '以下成员一人审批即可'}

/** Turns the rules of a graph into tasks. The graph that came stays as it is. */
export async function graphWithApprovers(model: unknown): Promise<GraphNode[]> {
  const list = JSON.parse(JSON.stringify(recordsOf(model))) as GraphNode[]
  const places = placesOf(list).filter(({node}) => !['StartEvent', 'EndEvent'].includes(node.activityType))

  const asked = places.map(async ({node: {activityId, modelNodeConfig, assigneeGroups}, next}) => {
    const rule = modelNodeConfig?.assigneeType ?? ''
    const lookup = graphRules[rule]!
    if (isLeaders(rule) && next && !activityId.includes('ga-')) {
      return (await lookup({nodeEndLevel: modelNodeConfig?.nodeEndLevel || 1})) ?? []
    }
    if (!inGroups.includes(rule)) return undefined
    const groups = assigneeGroups ?? []
    const found = await Promise.all(groups.map(async ({assigneeGroupId: groupId}) => lookup({groups: [{groupId}]})))
    return found.flatMap(people => people ?? [])
  })

  places.forEach(settle)
  const joined = list.some(({nodes}) => nodes?.length) ? join(list) : list
  const answers = await Promise.all(asked)
  places.forEach((place, at) => {
    const people = answers[at]
    const config = place.node.modelNodeConfig
    if (!people || !config) return
    const isLeader = isLeaders(config.assigneeType)
    hang(
      place,
      people.map((person, rank) => taskFor(person, rank, isLeader)),
    )
    config.assigneeType = 'level_menber'
    if (!isLeader) place.node.assigneeGroups = []
    nameByPeople(place.node, isLeader ? '人上级' : '人')
  })

  const tasks = joined.flatMap(({assignees}) => assignees ?? [])
  const known = await colleagues(tasks.map(({assignee}) => assignee ?? ''))
  for (const task of tasks) task.avatar = known.get(task.assignee ?? '')?.avatar ?? task.avatar
  for (const node of joined) node.processDesText = modeTexts[node.activityType] ?? ''
  return joined
}

/** Places, counted from 1, of nodes at which nobody would decide. */
export const nodesWithoutPeople = (graph: GraphNode[] = []): number[] =>
  graph.flatMap(({modelNodeConfig, activityType, assignee, assignees}, at) => {
    const isEmpty = activityType === 'UserTask' ? !assignee : assignees?.length === 0
    return modelNodeConfig && isEmpty ? [at + 1] : []
  })
