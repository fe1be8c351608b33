import {knownAs, peopleIn, type Person} from '../../people/person'
import {idOf, isRecord, numberOf, recordOf, recordsOf, textOf} from '../../text/json'
import {colours} from '../../ui/colours'
import type {Id, ReportUserInfo} from '../records'
import {rulesIn, type Rule} from './rules'

export type TeamRecord = {
  id?: Id
  name: string
  compId?: string
  leaderUserId?: string
  leaderUserName?: string
  defaultTeam?: number
  syncIm?: number
  imTeamName?: string
  /** 1 when the user leads it */
  isAdmin?: number
  /** how many belong to it */
  countUser?: number
  reportTeamMembers?: unknown
  taskList?: Rule[] | null
}

/** `manages` is open for those who have yet to be asked about. */
export type Member = Person & {leads: boolean; manages?: boolean}

/** `savedId` is the rule that the server holds in this one's place, and by which it is deleted there. */
export type TeamRule = Rule & {savedId?: Id}

/** A team as its pages change it. What they don't change goes back as it came. */
export type Team = {
  record: TeamRecord
  name: string
  syncsChat: boolean
  members: readonly Member[]
  rules: readonly TeamRule[]
}

export type TeamBody = {
  id?: Id
  name: string
  compId: string
  leaderUserId: string
  leaderUserName: string
  reportTeamMembers: {
    manager?: number
    avatar?: string
    compId?: string
    memberPosition?: string
    memberUserId?: string
    memberUserName?: string | null
  }[]
  reportType: '1' | ''
  defaultTeam: number
  syncIm: 0 | 1
  taskList: Rule[]
  taskToRuleBaseList: Rule[]
}

const teamIn = (record: Record<string, unknown>): TeamRecord => ({
  ...record,
  name: textOf(record.name),
  leaderUserName: textOf(record.leaderUserName),
  isAdmin: numberOf(record.isAdmin),
  syncIm: numberOf(record.syncIm),
  imTeamName: textOf(record.imTeamName),
  countUser: numberOf(record.countUser),
})

/** The teams of a list. Without its id nobody could open one. */
export const teamsIn = (list: unknown): TeamRecord[] =>
  recordsOf(list)
    .filter(({id}) => idOf(id) !== '')
    .map(teamIn)

/** Nothing where the server knows no such team. */
export const readTeam = (data: unknown): TeamRecord | undefined => (isRecord(data) ? teamIn(data) : undefined)

/** A member whose own id is missing is known by the user's: left out, he would go with the next save. */
const membersIn = (list: unknown): Member[] =>
  peopleIn(
    'teamMember',
    recordsOf(list).map(record => {
      const {id: userId} = recordOf(record.userDetail)
      return {...record, userId, id: idOf(record.id) || userId}
    }),
  ).map(person => ({
    ...person,
    leads: numberOf(person.record.isAdmin) === 1,
    manages: person.record.manager === undefined ? undefined : numberOf(person.record.manager) === 1,
  }))

const longestName = 10

/** A name of the length that it may have. A longer one that was given elsewhere, `before`, can stay as it is. */
export const shortName = (name: string, before = ''): string =>
  name === before ? name : Array.from(name).slice(0, longestName).join('')

/**
 * What a name's field takes while somebody types. Letters may still become a sign, so they count only when the field is
 * left; `maxLength` would count them at once.
 */
export const typedName = (name: string): string =>
  Array.from(name.replace(/[a-z']/gi, '')).length > longestName ? shortName(name) : name

export const newTeam: Team = {record: {name: ''}, name: '', syncsChat: false, members: [], rules: []}

export const teamOf = (record: TeamRecord): Team => ({
  record,
  name: textOf(record.name),
  syncsChat: record.syncIm === 1,
  members: membersIn(record.reportTeamMembers),
  rules: rulesIn(record.taskList).map(rule => ({...rule, savedId: rule.ruleId ? undefined : rule.id})),
})

export type Role = 'leader' | 'administrator' | 'member'

export function roleIn({record, members}: Team, {userId}: ReportUserInfo): Role {
  if (record.isAdmin === 1) return 'leader'
  return members.some(member => member.userId === userId && member.manages) ? 'administrator' : 'member'
}

/*
 * Others may change a team while somebody chooses. So what was chosen is compared with what stood there `before`, and
 * only the difference is done to the team.
 */

const missingIn = <Some>(others: readonly Some[], idOf: (one: Some) => unknown) => {
  const ids = new Set(others.map(idOf))
  return (one: Some): boolean => !ids.has(idOf(one))
}
const userOf = ({userId}: Person): string => userId
/** A save may give members new ids of their own. */
const memberOf = ({userId, memberId}: Person): string => userId || memberId

/** After the directory's list. Members whom it can't name stay, and so does the leader. */
export function withPeople(team: Team, before: readonly Person[], chosen: readonly Person[]): Team {
  const gone = before.filter(missingIn(chosen, userOf))
  const stay = team.members.filter(member => member.leads || !member.userId || missingIn(gone, userOf)(member))
  const added = chosen.filter(missingIn([...before, ...team.members], userOf))
  // They get ids of their own with the next save. Of some contacts nothing but the user is known.
  const members = knownAs(
    'teamMember',
    added.map(person => ({...person, memberId: person.userId})),
  )
  return {...team, members: [...stay, ...members.map(member => ({...member, leads: false}))]}
}

/** Those who run the team besides its leader. */
export const administratorsOf = ({members}: Team): readonly Member[] => members.filter(({manages, leads}) => manages && !leads)

/** What stands over the picture of whoever runs the team. */
export const badgeOf = ({leads, manages}: Member): [text: string, colour: string] | undefined =>
  leads ? ['团长', colours.main] : manages ? ['管理', colours.manager] : undefined

export function without(team: Team, gone: readonly Person[]): Team {
  const stays = missingIn(gone, memberOf)
  return {...team, members: team.members.filter(member => member.leads || stays(member))}
}

/** The leader can't be ticked, so the leader's own mark stays. */
export function withAdministrators(team: Team, before: readonly Person[], chosen: readonly Person[]): Team {
  const [wasNone, isNone] = [missingIn(before, memberOf), missingIn(chosen, memberOf)]
  const marked = (member: Member): Member => {
    const hasChanged = wasNone(member) !== isNone(member)
    return member.leads ? member : {...member, manages: hasChanged ? wasNone(member) : Boolean(member.manages)}
  }
  return {...team, members: team.members.map(marked)}
}

/** A team that was made from an older state of a form, as the form has it by now. */
export function asWritten(team: Team, form: Team): Team {
  const now = withPeople(team, team.members, form.members)
  const {members} = withAdministrators(now, administratorsOf(now), administratorsOf(form))
  return {...team, name: form.name, members, syncsChat: form.syncsChat, rules: form.rules}
}

const templateOf = ({templateId}: Rule): string => String(templateId)

/** A team has one rule for a template: a further one takes its place. */
export function withRule(rules: readonly TeamRule[], rule: Rule): readonly TeamRule[] {
  const replaced = rules.find(other => templateOf(other) === templateOf(rule))
  if (!replaced) return [...rules, rule]
  return rules.map(other => (other === replaced ? {...rule, savedId: replaced.savedId} : other))
}

export function withRules(team: Team, before: readonly TeamRule[], after: readonly TeamRule[]): Team {
  const gone = before.filter(missingIn(after, templateOf))
  const stay = team.rules.filter(missingIn(gone, templateOf))
  return {...team, rules: after.filter(rule => !before.includes(rule)).reduce(withRule, stay)}
}

/** The rules of other teams stay theirs, so their ids don't come along, nor that one was taken from the rule base. */
export const withQuickRules = (team: Team, ticked: readonly Rule[]): Team => ({
  ...team,
  rules: ticked.map(rule => ({...rule, id: undefined, ruleId: undefined, isRuleBase: undefined})).reduce(withRule, team.rules),
})

/** Without `before` it is a new team. Rules travel only when they have changed, and then all of them. */
export function bodyOf(team: Team, before: Team | undefined, me: ReportUserInfo): TeamBody {
  const {record, name, syncsChat, members} = team
  const leader = members.find(({leads}) => leads)
  const none = before ? '' : undefined
  const rules = team.rules === before?.rules ? [] : team.rules.map(rule => ({...rule, savedId: undefined}))
  return {
    ...(before && {id: record.id}),
    name,
    compId: record.compId || me.companyId,
    leaderUserId: leader?.userId || record.leaderUserId || me.userId,
    leaderUserName: leader?.name || record.leaderUserName || me.userName,
    reportTeamMembers: members.map(member => ({
      manager: member.manages === undefined ? undefined : Number(member.manages),
      avatar: textOf(member.record.avatar) || none,
      compId: member.companyId || undefined,
      memberPosition: member.position || none,
      memberUserId: member.userId || none,
      memberUserName: member.name || (before ? null : undefined),
    })),
    reportType: before ? '1' : '',
    defaultTeam: record.defaultTeam ?? 0,
    syncIm: syncsChat ? 1 : 0,
    taskList: rules.filter(({isRuleBase}) => !isRuleBase),
    taskToRuleBaseList: rules.filter(({isRuleBase}) => isRuleBase),
  }
}
