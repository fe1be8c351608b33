import {Refusal, type Calls} from '../service.ts'
import {branch, projectDepartments as departments} from './departments.ts'
import {people, type Person} from './people.ts'
import {matching} from './staff.ts'

/* An organisation that isn't a company: people of both companies work on one project, with places of its own. */

type Member = {person: Person; departmentId: string}

// Whoever writes approvals is a member, and so are some of the others.
const joined = [...people.slice(0, 20), ...people.slice(20).filter((_, at) => at % 9 === 0)]

export const members: Member[] = departments.flatMap(({id, staff}) =>
  joined.splice(0, staff).map(person => ({person, departmentId: id})),
)

export const membersIn = (departmentId: string): Member[] => members.filter(one => one.departmentId === departmentId)

export const memberOf = ({person, departmentId}: Member, origin: string) => {
  const department = departments.find(({id}) => id === departmentId)!
  return {
    memberId: person.memberId,
    memberName: person.userName,
    staffId: person.staffId,
    staffOpenId: person.staffOpenId,
    openId: person.openId,
    userId: person.userId,
    avatar: person.avatar && origin + person.avatar,
    phoneNumber: person.phone,
    departmentName: department.name,
    positionName: department.positions[people.indexOf(person) % department.positions.length],
  }
}

const below = (parent: string) =>
  departments
    .filter(({parentId}) => parentId === parent)
    .map(({id, name}) => ({
      id: id.slice(1),
      departmentId: id,
      departmentName: name,
      total: members.filter(member => branch(departments, id).has(member.departmentId)).length,
    }))

export const organisation: Calls = {
  'GET /platform-structure/open/flow/departmentInfo/findOrgByVirtualOrgId': ({query}) => {
    if (!query.virtualOrgId) throw new Refusal(10404, '组织不存在')
    return below('')
  },
  'GET /platform-structure/open/flow/departmentInfo/getTreeByDepartmentId': ({query}) => below(query.departmentId ?? ''),
  'GET /platform-structure/open/flow/admOrgMemberInfo/findMemberInfoByDepartmentId': ({query, origin}) =>
    membersIn(query.departmentId ?? '').map(member => memberOf(member, origin)),
  'GET /platform-structure/open/flow/admOrgMemberInfo/findMemberInfoByVirtualOrgId': ({query, origin}) => {
    const found = members.filter(({person}) => matching(query.keyword ?? '')(person))
    return {data: found.map(member => memberOf(member, origin)), total: found.length}
  },
}
