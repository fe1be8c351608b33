import {peopleIn} from '../../people/person'
import type {ApprovalMember} from '../records'
import {ApprovalSessionStore} from '../session'
import {pickedAssignees, withApprovers} from './approvers'
import {graphWithApprovers, nodesWithoutPeople} from './graph'
import type {NodeProperties} from './records'

/** Everybody whom a lookup may name: each answers with who they are for it. */
const mockAsked: string[] = []
let mockFound: object[] | undefined
jest.mock('../http', () => ({
  ApprovalHttp: {
    get: async (path: string, query: object) => {
      const call = path.split('/').slice(-2).join('/')
      mockAsked.push(`${call} ${JSON.stringify(query)}`)
      if (!mockFound) return undefined
      return {code: 10200, data: /page/i.test(call) ? {data: mockFound} : mockFound}
    },
  },
}))

const member = {departmentId: 'd', virtualOrgId: 'v', memberId: 'm0', staffId: 's0', memberName: '陈晓'} as ApprovalMember
const groups = [{groupId: 'g'}, {groupId: 'other'}]

beforeEach(() => {
  mockAsked.length = 0
  mockFound = [{id: 's2', staffId: 's2', memberId: 'm2', userId: 'u2', userName: '王芳', avatar: ''}]
  ApprovalSessionStore.set({userInfo: {...ApprovalSessionStore.userInfo, staffId: 's0', companyId: 'c', platformOpenId: 'o'}})
})

const resolve = async (properties: NodeProperties, as?: ApprovalMember) =>
  (await withApprovers([{nodeId: 'A', type: 'approver', name: 'A', properties}], as))[0]!

test.each<[string, NodeProperties, string, ApprovalMember | undefined]>([
  ['parent_level', {nodeEndLevel: 2}, 'getLeaders/v1_1 {"staffId":"s0","level":2}', undefined],
  ['level_dept', {groups}, 'yqSysStaffInfo/page {"pageNum":1,"pageSize":20,"departmentId":"g"}', undefined],
  ['level_post', {groups}, 'yqSysStaffInfo/pageByDeptType {"pageNum":1,"pageSize":20,"positionId":"g","compId":"c"}', undefined],
  [
    'level_role',
    {groups},
    'staff/pageByRoleIdAndDeptType {"pageNum":1,"pageSize":20,"roleId":"g"}\nyqSysStaffInfo/gets {"ids":"s2"}',
    undefined,
  ],
  [
    'level_dept_leader',
    {},
    'admOrgMemberInfo/findLeadByOpenId {"openId":"o","virtualOrgId":"v","departmentId":"d","depth":1}',
    member,
  ],
  [
    'level_continue_mutil',
    {nodeEndLevel: 3},
    'admOrgMemberInfo/findLeadByOpenId {"openId":"o","virtualOrgId":"v","departmentId":"d","depth":3}',
    member,
  ],
  [
    'level_continue_mutil',
    {nodeEndLevel: -1},
    'admOrgMemberInfo/findLeadByOpenId {"openId":"o","virtualOrgId":"v","departmentId":"d"}',
    member,
  ],
  ['level_dept', {groups}, 'admOrgMemberInfo/findMemberInfoByDepartmentId {"departmentId":"g"}', member],
  ['level_post', {groups}, 'admOrgMemberInfo/findMemberInfoByPositionId {"positionId":"g"}', member],
])('%s %j asks for %s', async (groupType, rule, asked, as) => {
  const {properties} = await resolve({...rule, groupType}, as)
  expect(mockAsked.join('\n')).toBe(asked)
  expect(properties).toMatchObject({
    approvals: [{assignee: 's2', assigneeUserName: '王芳'}],
    groupType: as ? groupType : 'level_menber',
  })
})

test.each([
  ['finds nobody', []],
  ['fails', undefined],
])('where a lookup %s a company’s node is marked; in an organisation the node keeps its people', async (_, found) => {
  mockFound = found
  const approvals = [{assignee: 'old', assigneeUserId: '', assigneeUserName: '', avatar: ''}]
  expect(await resolve({groupType: 'parent_level', approvals})).toMatchObject({error: true, properties: {approvals: []}})
  expect(await resolve({groupType: 'level_dept_leader', approvals}, member)).toMatchObject({properties: {approvals}})
})

test('who holds a position twice decides once', async () => {
  mockFound = [...mockFound!, ...mockFound!]
  const {properties} = await resolve({groupType: 'level_post', groups}, member)
  expect(properties?.approvals).toHaveLength(1)
})

test.each([
  ['level_dept', 'g'],
  ['level_dept_of_apply', 'd'],
])('candidates of %s come from department %s', async (childGroupType, departmentId) => {
  const {properties} = await resolve({groupType: 'level_apply_select', childGroupType, groups}, member)
  expect(mockAsked).toEqual([`admOrgMemberInfo/findMemberInfoByDepartmentId {"departmentId":"${departmentId}"}`])
  expect(properties?.selectApprovals).toMatchObject([{assigneeMemberId: 'm2'}])
})

test('a person who was picked before keeps the ids they had', () => {
  const had = {assignee: 's1', assigneeMemberId: 'm1', assigneeOpenStaffId: 'os1', assigneeUserName: '李雷'}
  const people = peopleIn('member', [had, {memberId: 'm2', staffId: 's2', staffOpenId: 'os2', userId: 'u2', memberName: '王芳'}])
  expect(pickedAssignees(people, true)).toMatchObject([
    had,
    {
      memberId: 'm2',
      assignee: 'os2',
      assigneeMemberId: 'm2',
      assigneeStaffId: 's2',
      assigneeOpenUserId: 'u2',
      assigneeUserName: '王芳',
    },
  ])
})

test('a graph’s rules become tasks that hang between their neighbours', async () => {
  const node = (activityId: string, activityType: string, assigneeType = '') => ({
    activityId,
    activityType,
    activityName: '',
    assignees: [],
    modelNodeConfig: {assigneeType, nodeEndLevel: 0},
  })
  const graph = [
    node('S', 'StartEvent'),
    node('L', 'ParallelGateway', 'parent_level'),
    {...node('E', 'EndEvent'), modelNodeConfig: null},
  ]
  const [, leaders, end] = await graphWithApprovers(graph)
  const [task] = leaders!.assignees!
  expect(mockAsked[0]).toBe('getLeaders/v1_1 {"staffId":"s0","level":1}')
  expect(leaders).toMatchObject({
    activityName: '1人上级会签',
    processDesText: '需所有审批人同意',
    targetRefList: [task!.activityId],
  })
  expect(task).toMatchObject({assignee: 's2', sourceRefList: ['L'], targetRefList: ['E']})
  expect(end!.sourceRefList).toEqual([task!.activityId])

  mockAsked.length = 0
  await graphWithApprovers([{...node('D', 'UserTask', 'level_dept'), assigneeGroups: [{assigneeGroupId: 'g'}]}])
  expect(mockAsked[0]).toBe('yqSysStaffInfo/pageByDeptType {"pageNum":1,"pageSize":20,"departmentId":"g"}')

  mockFound = []
  expect(nodesWithoutPeople((await graphWithApprovers(graph)).slice(1))).toEqual([1])
})
