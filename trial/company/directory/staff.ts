import type {Company} from '../company.ts'
import {Refusal, type Calls} from '../service.ts'
import {companies} from './companies.ts'
import {branch, departments} from './departments.ts'
import type {Person} from './people.ts'

/** A colleague, as the directory tells of them. */
export const staffOf = (person: Person, origin: string) => ({
  id: person.staffId,
  userId: person.userId,
  userName: person.userName,
  avatar: person.avatar && origin + person.avatar,
  compId: person.blocId,
  compName: companies.find(({blocId}) => blocId === person.blocId)?.name,
  departmentName: person.department,
  positionName: person.position,
  phoneNumber: person.phone,
})

const isIn =
  (compId = '') =>
  ({blocId}: Person): boolean =>
    blocId === compId

/** Everybody in a department and in those below it, or in a whole company. */
function everyone({people}: Company, compId = '', departmentId = ''): Person[] {
  const ids = branch(departments[compId] ?? [], departmentId)
  return people.filter(isIn(compId)).filter(person => !departmentId || ids.has(person.departmentId))
}

export const matching =
  (text: string) =>
  ({userName, phone}: Person): boolean =>
    text !== '' && (userName.includes(text) || phone.includes(text))

/** One page of people, in the frame that all these calls share. */
const page = (found: Person[], size: unknown, origin: string) => ({
  data: found.slice(0, Number(size) || 20).map(person => staffOf(person, origin)),
  total: found.length,
})

/** With whom a person deals most: those who were hired with them. */
export function frequentOf({people}: Company, user: Person): Person[] {
  const at = people.indexOf(user)
  return people.filter((person, other) => person !== user && Math.abs(other - at) < 12).slice(0, 9)
}

export const staff: Calls = {
  'GET /user/yqSysUserInfo/getCompEssentials_v2': ({user}) =>
    [...companies]
      .sort((one, other) => Number(other.blocId === user.blocId) - Number(one.blocId === user.blocId))
      .map(({blocId, name}) => ({id: blocId, name})),
  'GET /workflow/frequentContacts/my-frequents': ({company, user}) =>
    frequentOf(company, user).map(({staffId, userId, userName}) => ({id: staffId, userId, userName})),

  /** Approvals ask by staff ids, reports by user ids. */
  'GET /user/yqSysStaffInfo/gets': ({company, query, origin}) => {
    const ids = new Set(query.ids?.split(','))
    return company.people.filter(({staffId, userId}) => ids.has(staffId) || ids.has(userId)).map(one => staffOf(one, origin))
  },
  'GET /platform-user-center/yqSysStaffInfo/getByUserIdAndCompId': ({company, query, origin}) => {
    const person = company.people.find(({userId}) => userId === query.userId)
    return person && staffOf(person, origin)
  },

  'GET /user/yqSysDepartmentInfo/getBy/v2': ({company, query: {compId = '', parentId = ''}}) => {
    const all = departments[compId]
    if (!all) throw new Refusal(10404, '企业不存在')
    return all
      .filter(department => department.parentId === parentId)
      .map(({id, name}) => ({id, departName: name, total: everyone(company, compId, id).length}))
  },
  'GET /user/yqSysStaffInfo/pageNotInclude/v1_1': ({company, query, origin}) => {
    const own = company.people.filter(isIn(query.compId)).filter(one => one.departmentId === (query.departmentId ?? ''))
    return page(own, query.pageSize, origin)
  },
  'GET /user/yqSysStaffInfo/page': ({company, query, origin}) =>
    page(everyone(company, query.compId, query.departmentId), query.pageSize, origin),
  'GET /user/es/staffSearch/imSearch_v2': ({company, query, origin}) =>
    page(company.people.filter(matching(query.keyword ?? '')), query.pageSize, origin),
}
