import {issueTicket, issueToken} from '../company.ts'
import {Refusal, type Calls} from '../service.ts'
import {companies} from './companies.ts'
import type {Person} from './people.ts'

export const users: Calls = {
  'POST /user/yqSysUserInfo/getNewUsernamesByIds': ({company, body, origin}) =>
    company.people
      .filter(person => body.includes(person.userId))
      .map(({userId, userName, avatar}) => ({id: userId, user_name: userName, avatar: avatar && origin + avatar})),

  'GET /platform-user-center/yqSysUserInfo/getStaffCompInfoV2': ({company, query, origin}) => {
    const person = company.people.find(one => one.userId === query.userId)
    if (!person) throw new Refusal(10404, '用户不存在')
    const {userName, avatar, department, position} = person
    return {userName, avatar: avatar && origin + avatar, companys: [{departName: department, positionName: position}]}
  },
}

/** Answered without a token: this is where tokens come from. */
export const tickets: Calls = {
  'POST /oauth2-yq/component/api_create_ticket_token': ({company, body, origin}) => {
    const person = company.tickets.get(body.ticket)
    if (!person) throw new Refusal(10401, '登录凭证已失效')
    company.tickets.delete(body.ticket)
    return {
      ...company.purposes.get(body.ticket),
      access_token: issueToken(company, person),
      userInfo: userInfoOf(person, origin),
      companyOpenId: companies.find(({blocId}) => blocId === person.blocId)?.openId,
    }
  },
}

export const redirects: Calls = {
  'POST /oauth2-yq/api_create_ticket_redirect_token': ({company, user}) => ({ticket: issueTicket(company, user)}),
}

/** The record that host and ticket login hand over. */
export function userInfoOf(person: Person, origin: string) {
  return {
    userId: person.userId,
    userName: person.userName,
    staffId: person.staffId,
    companyId: person.blocId,
    companyOpenId: companies.find(({blocId}) => blocId === person.blocId)?.openId ?? '',
    avatar: person.avatar && origin + person.avatar,
    platformOpenId: person.openId,
    openId: person.openId,
    departmentName: person.department,
    positionName: person.position,
    openCompId: '',
    phone: person.phone,
  }
}
