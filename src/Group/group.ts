import type {Person} from '../people/person'
import {numberOf, recordsOf, wordOf} from '../text/json'
import type {GroupPackage} from './packages'

export const types = {open: 1, everybody: 2, colleagues: 3, department: 4}
export const joinModes = {free: 1, approved: 2, question: 3, closed: 4}

/** Somebody in a group, as the servers tell and take it. */
export type Member = {userId: string; userName: string; phone?: string; positionName?: string; departmentName?: string}

export type Group = {
  /** the group's id; a group that is being made has none */
  teamId: string
  name: string
  owner: string
  /** address of its picture */
  headinfo: string
  memberNum: number
  /** nobody but the owner and the administrators may write */
  allBanned: number
  joinMode: number
  groupType: number
  /** its company's open id */
  companyId: string
  adminList: readonly Member[]
  groupMemberList: readonly Member[]
  /** asked of those who want to join; the server never tells them, and what was set on another day may be old */
  question?: string
  answer?: string
  /** what its settings say of the last notice, as it was known last */
  lastNotice?: string
}

export const memberOf = ({userId, name, phone, position, department, record}: Person): Member => ({
  userId,
  userName: name,
  phone: phone || wordOf(record.phoneNumber),
  positionName: position,
  departmentName: department,
})

/** Everybody once: whoever stood there twice would be drawn in one of the places only. */
function membersIn(list: unknown, {looksNamesUp}: GroupPackage): Member[] {
  const members = recordsOf(list).map(record => ({
    userId: wordOf(record.userId),
    userName: wordOf(record.userName) || (looksNamesUp ? wordOf(record.phone) : ''),
    phone: wordOf(record.phone),
    positionName: wordOf(record.positionName),
    departmentName: wordOf(record.departmentName),
  }))
  return [...new Map(members.map(member => [member.userId, member])).values()].filter(({userId}) => userId)
}

/** A group as the server told it, or as the device kept it. */
export function readGroup(record: Record<string, unknown>, settings: GroupPackage): Group {
  const groupMemberList = membersIn(record.groupMemberList, settings)
  return {
    teamId: wordOf(record.teamId),
    name: wordOf(record.name),
    owner: wordOf(record.owner),
    headinfo: wordOf(record.headinfo),
    memberNum: numberOf(record.memberNum) || groupMemberList.length,
    allBanned: numberOf(record.allBanned),
    joinMode: numberOf(record.joinMode),
    groupType: numberOf(record.groupType),
    companyId: wordOf(record.companyId),
    adminList: membersIn(record.adminList, settings),
    groupMemberList,
  }
}

/** Members whom a list can show. */
export const named = (members: readonly Member[]): readonly Member[] => members.filter(({userName}) => userName)

/** The server hides part of some names, or all of them. */
export const isHidden = ({userName, phone}: Member): boolean => !userName || userName === phone || userName.includes('****')

/** Puts the names in that are known of members and administrators. */
export function tellNames(group: Group, names: ReadonlyMap<string, string>): Group {
  const tell = (member: Member): Member => ({...member, userName: names.get(member.userId) || member.userName})
  return {...group, adminList: group.adminList.map(tell), groupMemberList: group.groupMemberList.map(tell)}
}
