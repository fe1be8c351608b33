import {named, type Group, type Member} from '../group'
import {GroupAvatarCache} from '../photographs'
import {roleOf} from '../rights'
import {initialOf} from './initials'

/** A letter's heading, or somebody with what stands behind the name. */
export type MemberRow = {letter: string} | {member: Member; label?: string}

const labels: Record<string, string> = {owner: '群主', admin: '管理员'}
const sections = ['owner', 'admin', ...'ABCDEFGHIJKLMNOPQRSTUVWXYZ#'.split('')]

/** Those whose name holds the word. */
export function findMembers(members: readonly Member[], word: string): readonly Member[] {
  const part = word.trim()
  return part ? members.filter(({userName}) => userName.includes(part)) : members
}

/** Somebody is ticked, or no longer. */
export const toggled = (chosen: readonly Member[], member: Member): readonly Member[] =>
  chosen.some(({userId}) => userId === member.userId) ? without(chosen, [member]) : [...chosen, member]

/** Those who are ticked and can still be: the others have gone, or have become what they were ticked for. */
export function stillIn(members: readonly Member[], ticked: readonly Member[]): readonly Member[] {
  const ids = new Set(members.map(({userId}) => userId))
  return ticked.filter(({userId}) => ids.has(userId))
}

export function without(members: readonly Member[], gone: readonly Member[]): readonly Member[] {
  const ids = new Set(gone.map(({userId}) => userId))
  return members.filter(({userId}) => !ids.has(userId))
}

/** Says where a member works if another one has the same name: nothing else may tell them apart. */
export function namesakesIn(members: readonly Member[]): (member: Member) => string | undefined {
  const known = new Set<string>()
  const shared = new Set<string>()
  for (const {userName} of members) (known.has(userName) ? shared : known).add(userName)
  return ({userName, departmentName, positionName}) =>
    (shared.has(userName) && [departmentName, positionName].filter(Boolean).join(' ')) || undefined
}

/**
 * Members under the letters of their names, and the place of each letter's row. With the group, its owner and
 * administrators come before them all.
 */
export function memberRows(members: readonly Member[], group?: Group) {
  const found = new Map<string, Member[]>(sections.map(section => [section, []]))
  for (const member of named(members)) {
    const role = group ? roleOf(group, member.userId) : 'member'
    found.get(role === 'member' ? initialOf(member.userName) : role)?.push(member)
  }

  const workplaceOf = namesakesIn(members)
  const rows: MemberRow[] = []
  const letters: [letter: string, row: number][] = []
  for (const [section, people] of found) {
    if (people.length === 0) continue
    const label = labels[section]
    if (!label) {
      letters.push([section, rows.length])
      rows.push({letter: section})
    }
    for (const member of people) rows.push({member, label: label ?? workplaceOf(member)})
  }
  return {rows, letters}
}

/** The height of a member's row and of a letter's, as the servers know them. */
const heights = {member: 59, letter: 27}

/** The servers take new administrators as the rows in which they stood in the list. */
export function asListRows(members: readonly Member[], chosen: readonly Member[]): object[] {
  const rows = new Map<string, object>()
  let offset = 0
  for (const row of memberRows(members).rows) {
    const height = 'letter' in row ? heights.letter : heights.member
    if ('member' in row) {
      const {userId, userName} = row.member
      rows.set(userId, {
        userId,
        toId: userId,
        avatar: GroupAvatarCache.get(userId)?.avatar ?? '',
        userName,
        nickName: userName.slice(-2),
        defaultSelected: false,
        selected: false,
        isTitle: false,
        title: '',
        height,
        offset,
        deskName: '',
      })
    }
    offset += height
  }
  return chosen.map(({userId}) => rows.get(userId)).filter(row => row !== undefined)
}
