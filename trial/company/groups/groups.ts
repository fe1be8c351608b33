import type {Company} from '../company.ts'
import {companies} from '../directory/companies.ts'
import {people, personBy, type Person} from '../directory/people.ts'
import {Refusal, stateOf} from '../service.ts'

export type Group = {
  id: string
  name: string
  /** 1 open to others, 2 everybody of a company, 3 colleagues, 4 a department */
  type: number
  owner: string
  admins: string[]
  /** in no order that means anything */
  members: string[]
  joinMode: number
  question?: string
  answer?: string
  allBanned: 0 | 1
  /** the company's open id */
  companyId: string
}

const own = companies[0].openId

const ids = (names: string): string[] => names.split(' ').map(name => personBy(name)!.userId)
const idsOf = (some: readonly Person[]): string[] => some.map(({userId}) => userId)

type Founding = Pick<Group, 'id' | 'name' | 'type' | 'members'> & Partial<Group> & {by: string; helpedBy?: string}

const found = ({by, helpedBy, ...group}: Founding): Group => ({
  joinMode: 1,
  allBanned: 0,
  companyId: own,
  owner: ids(by)[0]!,
  admins: helpedBy ? ids(helpedBy) : [],
  ...group,
})

const colleagues = people.filter(({blocId}) => blocId === companies[0].blocId)

const makeGroups = (): Group[] => [
  found({
    id: 'g1001',
    name: '春季新品发布组',
    type: 3,
    by: '陈志远',
    helpedBy: '林晓彤 王建国',
    members: idsOf([...people.slice(5, 27), ...people.slice(0, 5)]),
  }),
  found({
    id: 'g1002',
    name: '临江项目沟通群',
    type: 1,
    by: '林晓彤',
    helpedBy: '陈志远 叶知秋',
    members: idsOf([...people.slice(40, 52), ...people.slice(0, 6)]),
    joinMode: 3,
    question: '项目的英文名是什么？',
    answer: 'Riverside',
  }),
  found({
    id: 'g1003',
    name: '远山科技全员群',
    type: 2,
    by: '王建国',
    helpedBy: '李佳宁',
    members: idsOf(colleagues.slice(0, 500)),
  }),
  found({
    id: 'g1004',
    name: '研发中心',
    type: 4,
    by: '张伟',
    members: idsOf([people[4]!, people[0]!, ...colleagues.filter(({department}) => department === '前端组')]),
    joinMode: 4,
  }),
  found({id: 'g1005', name: '周末羽毛球', type: 1, by: '陈志远', members: ids('刘思雨 陈志远 赵明轩 周雅琴'), companyId: ''}),
  found({id: 'g1006', name: '校园招聘志愿者', type: 3, by: '陈志远', members: idsOf(colleagues.slice(0, 500))}),
]

export const groupsOf = stateOf(makeGroups)

export type Role = 'owner' | 'admin' | 'member'

export const roleOf = ({owner, admins, members}: Group, userId: string): Role | undefined =>
  userId === owner ? 'owner' : admins.includes(userId) ? 'admin' : members.includes(userId) ? 'member' : undefined

const everybody: Role[] = ['owner', 'admin', 'member']
export const leaders: Role[] = ['owner', 'admin']

/** The group, if the user may do there what only these roles may. */
export function groupFor(company: Company, id: unknown, user: Person, roles = everybody): Group {
  const group = groupsOf(company).find(one => one.id === id)
  if (!group) throw new Refusal(10404, '该群已解散')
  const role = roleOf(group, user.userId)
  if (!role) throw new Refusal(10403, '您已不在该群')
  if (!roles.includes(role)) throw new Refusal(10403, '您没有权限进行此操作')
  return group
}

const byId = new Map(people.map(person => [person.userId, person]))

export const nameOf = (userId: string): string => byId.get(userId)?.userName ?? ''

/** Some names reach the groups' server only in part, and one not at all. */
function toldName({userName}: Person, at: number): string {
  if (at === 14) return ''
  return at % 11 === 7 ? `${userName[0]}****` : userName
}

export function memberOf(userId: string): object {
  const person = byId.get(userId)!
  const {department, position, phone} = person
  return {
    userId,
    userName: toldName(person, people.indexOf(person)),
    phone,
    departmentName: department,
    positionName: position,
  }
}

export const recordOf = (group: Group): object => ({
  teamId: group.id,
  name: group.name,
  owner: group.owner,
  headinfo: '',
  memberNum: group.members.length,
  adminList: group.admins.map(memberOf),
  groupMemberList: group.members.map(memberOf),
  allBanned: group.allBanned,
  autoJoin: 0,
  joinMode: group.joinMode,
  groupType: group.type,
  newcomerShow: 0,
  companyId: group.companyId,
})
