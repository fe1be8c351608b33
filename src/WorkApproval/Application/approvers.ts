import {contentIn, type Answer} from '../../http/envelope'
import {completeFrom, peopleIn, type Person, type PersonKind} from '../../people/person'
import {staffByIds} from '../../people/services'
import {unique} from '../../text/checks'
import {overlays} from '../../ui/overlays/overlays'
import {ApprovalApi} from '../api'
import type {ApprovalMember} from '../records'
import {ApprovalSessionStore} from '../session'
import {decides, type Flow} from './flow'
import type {ApprovalAssignee, FlowNode, NodeProperties} from './records'

/** The people that a server names, which may be nobody; nothing where it gave no answer. */
type Found = Promise<Person[] | undefined>
/** Who a node's rule means. Without a promise, the rule can't be asked for, and the node keeps its people. */
type Lookup = (rule: NodeProperties, member?: ApprovalMember) => Found | undefined

async function peopleOf(kind: PersonKind, asked: Promise<Answer>): Found {
  const answer = await asked
  return answer.lost ? undefined : peopleIn(kind, answer.done ? contentIn(answer) : [])
}

const me = () => ApprovalSessionStore.userInfo
const inGroup =
  (ask: (group: string) => Found): Lookup =>
  ({groups}) => {
    const group = groups?.[0]?.groupId
    return group ? ask(group) : undefined
  }

const firstPage = {pageNum: 1, pageSize: 20}
const leaders: Lookup = ({nodeEndLevel: level}) => peopleOf('staff', ApprovalApi.getLeadersV1_1({staffId: me().staffId, level}))

const companyRules: Record<string, Lookup> = {
  parent_level: leaders,
  level_continue_mutil: leaders,
  level_dept: inGroup(departmentId => peopleOf('staff', ApprovalApi.getYqSysStaffInfo({...firstPage, departmentId}))),
  level_post: inGroup(positionId =>
    peopleOf('staff', ApprovalApi.pageByDeptType({...firstPage, positionId, compId: me().companyId})),
  ),
  // That service knows names. Photographs and users are the directory's.
  level_role: inGroup(async roleId => {
    const people = await peopleOf('staff', ApprovalApi.pageByRoleIdAndDeptType({...firstPage, roleId}))
    return people && withDetails(people)
  }),
  level_me: async () => peopleIn('staff', [me()]),
}

/** The older models' departments are known to another service. */
export const graphRules: Record<string, Lookup> = {
  ...companyRules,
  level_dept: inGroup(departmentId => peopleOf('staff', ApprovalApi.pageByDeptType({...firstPage, departmentId}))),
}

const membersOf = (departmentId: string): Found => peopleOf('member', ApprovalApi.findMemberInfoByDepartmentId({departmentId}))

function leadersOfMember(depth: number | undefined, {virtualOrgId, departmentId}: Partial<ApprovalMember> = {}): Found {
  const asked = {openId: me().platformOpenId, virtualOrgId, departmentId, depth}
  return peopleOf('member', ApprovalApi.findLeadByOpenId(asked))
}

const organisationRules: Record<string, Lookup> = {
  level_me: async (_, member) => peopleIn('member', [member]),
  level_dept_leader: (_, member) => leadersOfMember(1, member),
  level_continue_mutil: ({nodeEndLevel: level = 0}, member) => leadersOfMember(level > 0 ? level : undefined, member),
  level_dept: inGroup(membersOf),
  level_post: inGroup(async positionId => {
    const people = await peopleOf('member', ApprovalApi.findMemberInfoByPositionId({positionId}))
    return people && unique(people, 'memberId')
  }),
}

/** Rules whose answer changes with the department in which the applicant asks. */
const byDepartment = ['level_me', 'level_dept_leader', 'level_continue_mutil']
const picksColleagues = ({groupType, childGroupType}: NodeProperties) =>
  groupType === 'level_apply_select' && childGroupType === 'level_dept_of_apply'

export const dependsOnDepartment = ({type, properties}: FlowNode): boolean =>
  type === 'start' || byDepartment.includes(properties?.groupType ?? '') || (!!properties && picksColleagues(properties))

const staffAssignee = ({staffId, userId, name, avatar}: Person): ApprovalAssignee => ({
  assignee: staffId,
  assigneeUserName: name,
  avatar,
  assigneeUserId: userId,
})

const memberAssignee = (person: Person): ApprovalAssignee => ({
  ...staffAssignee(person),
  assigneeMemberId: person.memberId,
  assigneeOpenStaffId: person.staffOpenId,
  assigneeOpenUserId: person.openId,
  assigneeStaffId: person.staffId,
  departmentName: person.department,
  phoneNumber: person.phone,
})

/** Colleagues by their staff ids. */
export async function colleagues(ids: readonly (string | undefined)[]): Promise<Map<string, Person>> {
  const asked = [...new Set(ids.flatMap(id => id || []))]
  const people = asked.length > 0 ? await peopleOf('staff', staffByIds(ApprovalApi, asked)) : []
  return new Map(people?.map(person => [person.staffId, person]))
}

export async function withDetails(people: readonly Person[]): Promise<Person[]> {
  const known = await colleagues(people.map(({staffId}) => staffId))
  return people.map(completeFrom([...known.values()]))
}

/** People whom the applicant has picked for a node, with all that the picker knows. They keep the ids they had. */
export const pickedAssignees = (people: readonly Person[], isOrganisation: boolean): ApprovalAssignee[] =>
  people.map(person => {
    const {record, staffOpenId, staffId, openId, userId} = person
    const entry = isOrganisation
      ? {...memberAssignee(person), assignee: staffOpenId || staffId, assigneeOpenUserId: openId || userId}
      : staffAssignee(person)
    const had = Object.entries(entry).map(([name, value]) => [name, record[name] || value])
    return {...record, ...Object.fromEntries(had)} as ApprovalAssignee
  })

/** The people among whom the applicant picks. */
async function withCandidates(node: FlowNode, rule: NodeProperties, member?: ApprovalMember): Promise<FlowNode> {
  if (rule.childGroupType === 'level_all') {
    return {...node, properties: {...rule, selectApprovals: [], onSelectPerson: ''}}
  }
  const group = picksColleagues(rule) ? member?.departmentId : rule.groups?.[0]?.groupId
  if (!group && rule.childGroupType === 'level_dept') overlays.toast('获取部门成员列表失败')
  const people = group ? await membersOf(group) : undefined
  if (people?.length) return {...node, properties: {...rule, selectApprovals: people.map(memberAssignee)}}
  const held = rule.selectApprovals ?? []
  const known = await colleagues(held.map(({assigneeOpenStaffId}) => assigneeOpenStaffId))
  const selectApprovals = held.map(one => {
    const person = known.get(one.assigneeOpenStaffId ?? '')
    return person ? {...one, departmentName: person.department, phoneNumber: person.phone} : one
  })
  const open = group && !people ? {asks: rule.groupType} : {}
  return {...node, ...open, properties: {...rule, selectApprovals}}
}

const withPeople = (node: FlowNode, approvals: ApprovalAssignee[] | null | undefined): FlowNode =>
  approvals ? {...node, properties: {...node.properties, approvals}} : node

async function resolved({asks, ...node}: FlowNode, member?: ApprovalMember): Promise<FlowNode> {
  const {properties} = node
  if (!properties || node.type === 'end') return node
  if (node.type === 'start') return withPeople(node, member && peopleIn('member', [member]).map(memberAssignee))
  if (properties.groupType === 'level_apply_select') return withCandidates(node, properties, member)

  const rule = asks ?? properties.groupType ?? ''
  const asked = (member ? organisationRules : companyRules)[rule]?.(properties, member)
  if (!asked) return node
  const people = await asked
  const open = people ? {} : {asks: rule}
  // An organisation's rules stay, because they are asked again for another department.
  if (member) return {...withPeople(node, people?.length ? people.map(memberAssignee) : undefined), ...open}
  const approvals = (people ?? []).map(staffAssignee)
  const error = approvals.length > 0 ? undefined : true
  return {...node, ...open, error, properties: {...properties, groupType: 'level_menber', approvals}}
}

const isBare = ({avatar}: ApprovalAssignee): boolean => !avatar

/**
 * Puts people into the nodes of a flow by their rules. `member` is the applicant in a virtual organisation.
 * Fixed people, whom models name by little more than an id, are asked for at the same time.
 */
export async function withApprovers(flow: Flow, member?: ApprovalMember): Promise<Flow> {
  const bare = flow.filter(decides).flatMap(({properties}) => properties?.approvals?.filter(isBare) ?? [])
  const [nodes, known] = await Promise.all([
    Promise.all(flow.map(node => resolved(node, member))),
    colleagues(bare.map(({assignee}) => assignee)),
  ])
  const complete = (one: ApprovalAssignee): ApprovalAssignee => {
    const person = isBare(one) && known.get(one.assignee)
    return person ? {...one, ...staffAssignee(person), assigneeUserId: person.userId || person.staffId} : one
  }
  return nodes.map(node => withPeople(node, node.properties?.approvals?.map(complete)))
}

/** Another department has other leaders and colleagues. Nobody of the old one stays while they are asked for. */
export const withoutDepartment = (flow: Flow): Flow =>
  flow.map(node => {
    if (!dependsOnDepartment(node) || !node.properties) return node
    const {groupType = ''} = node.properties
    const candidates = picksColleagues(node.properties) && {selectApprovals: []}
    return {...node, asks: groupType, properties: {...node.properties, ...candidates, approvals: []}}
  })
