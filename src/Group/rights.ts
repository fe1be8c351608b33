import {joinModes, types, type Group, type Member} from './group'

export type Role = 'owner' | 'admin' | 'member'

/** Deed -> who may do it -> to whom. The list is empty where it is done to nobody. */
export const deeds = {
  rename: {owner: [], admin: []},
  changePicture: {owner: [], admin: []},
  /** silence everybody, say how others join, see who the administrators are */
  manage: {owner: [], admin: []},
  writeNotices: {owner: [], admin: []},
  invite: {owner: [], admin: [], member: []},
  remove: {owner: ['admin', 'member'], admin: ['member']},
  appoint: {owner: ['member']},
  dismiss: {owner: ['admin']},
  handOver: {owner: ['admin', 'member']},
  leave: {admin: [], member: []},
  dissolve: {owner: []},
} satisfies Record<string, Partial<Record<Role, Role[]>>>

export type Deed = keyof typeof deeds

const isEverybodys = ({groupType}: Group): boolean => groupType === types.everybody
/** Nobody is invited or removed there, nor where the server tells of no members. */
const isFixed = (group: Group): boolean => isEverybodys(group) || group.groupMemberList.length === 0

/** In which groups nobody may do it. */
const closed: Partial<Record<Deed, (group: Group) => boolean>> = {
  invite: group => isFixed(group) || group.joinMode === joinModes.closed,
  remove: isFixed,
  leave: isEverybodys,
  dissolve: isEverybodys,
}

export const mostAdmins = 10

/** The part of somebody who is in the group, whose members may not all be listed. */
export const roleOf = ({owner, adminList}: Group, userId: string): Role =>
  userId === owner ? 'owner' : adminList.some(admin => admin.userId === userId) ? 'admin' : 'member'

const targetsOf = (role: Role, deed: Deed): Role[] | undefined => (deeds[deed] as Partial<Record<Role, Role[]>>)[role]

/** A page that shows one notice knows the user's role, but not the group. */
export const may = (role: Role, deed: Deed, group?: Group): boolean =>
  targetsOf(role, deed) !== undefined && !(group && closed[deed]?.(group))

/** To whom the user may do it, in the group's order. */
export function whom(group: Group, userId: string, deed: Deed): readonly Member[] {
  const role = roleOf(group, userId)
  if (!may(role, deed, group)) return []
  return group.groupMemberList.filter(member => targetsOf(role, deed)?.includes(roleOf(group, member.userId)))
}
