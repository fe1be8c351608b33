import type {Person} from '../people/person'
import {businessKey} from './operator'

/*
 * People who were picked, as the engines want to be told of them. In a virtual organisation somebody is known as its
 * member, elsewhere as one of the company's staff.
 */

export const informed = ({userId, staffId, memberId, openId, name}: Person, orgId: string) =>
  orgId
    ? {ccUserName: name, ccOpenUserId: openId, ccMemberId: memberId}
    : {ccUserId: userId, ccUserName: name, ccStaffId: staffId}

export const approver = ({userId, staffId, memberId, openId, name}: Person, orgId: string) =>
  orgId
    ? {assigneeUserName: name, assigneeOpenUserId: openId, assigneeMemberId: memberId}
    : {assignee: staffId, assigneeUserName: name, assigneeUserId: userId}

export const successor = (person: Person, orgId: string) => ({
  userId: person.userId,
  staffId: orgId ? person.staffOpenId : person.staffId,
  compId: person.companyId || '0',
  userName: person.name,
  businessKey,
  memberId: person.memberId,
  openUserId: person.openId,
})

/** The older engine takes people as a text. */
export const asText = (people: readonly Person[]): string =>
  JSON.stringify(people.map(({staffId, name}) => ({userName: name, userId: staffId})))
