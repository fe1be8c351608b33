import {initialOf} from '../text/initials'
import {named, type Group, type Member} from './group'
import {rankOf} from './rights'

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

/**
 * Members under the letters of their names, and the place of each letter's row. With the group, its owner and
 * administrators come before them all.
 */
export function memberRows(members: readonly Member[], group?: Group) {
  const found = new Map<string, Member[]>(sections.map(section => [section, []]))
  for (const member of named(members)) {
    const rank = group ? rankOf(group, member.userId) : 'member'
    found.get(rank === 'member' ? initialOf(member.userName) : rank)?.push(member)
  }

  const rows: MemberRow[] = []
  const letters: [letter: string, row: number][] = []
  for (const [section, people] of found) {
    if (people.length === 0) continue
    const label = labels[section]
    if (!label) {
      letters.push([section, rows.length])
      rows.push({letter: section})
    }
    for (const member of people) rows.push({member, label})
  }
  return {rows, letters}
}
