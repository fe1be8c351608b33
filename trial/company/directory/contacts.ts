import type {Calls} from '../service.ts'
import {companies} from './companies.ts'
import {branch, departments} from './departments.ts'
import {frequentOf, matching, staffOf} from './staff.ts'

/** Those with whom a user can chat, as the chats' services tell of them. */
export const contacts: Calls = {
  'POST /im-control/getUserInfoByCompId': ({query}) => ({
    companys: companies
      .filter(({blocId, openId}) => [blocId, openId, ''].includes(query.companyOpenId ?? ''))
      .map(({blocId, name}) => ({compId: blocId, compName: name, compLogo: ''})),
  }),
  'GET /kavo-im/session/latestUser': ({company, user}) =>
    frequentOf(company, user).map(({userId, userName}) => ({toId: userId, toName: userName})),
  'POST /kavo-im/friend/getMyFriend': ({company, user}) =>
    company.people
      .filter(({blocId}, at) => blocId !== user.blocId && at % 3 === 0)
      .map(({userId, userName}) => ({userId: user.userId, friendUid: userId, friendName: userName})),
  'POST /user/yqSysStaffInfo/getListByDepartmentIds/v2': ({company, body, origin}) => {
    const all = Object.values(departments).flat()
    const ids = new Set(body.departmentIds.flatMap((id: string) => [...branch(all, id)]))
    return company.people.filter(({departmentId}) => ids.has(departmentId)).map(person => staffOf(person, origin))
  },
  'GET /platform-user-center/es/staffSearch/imSearch_v5': ({company, query, origin}) => ({
    data: company.people.filter(matching(query.keyword ?? '')).map(person => staffOf(person, origin)),
  }),
}
