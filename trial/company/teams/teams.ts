/*
 * Holds each company's teams and decides who may do what with them. The sample teams are made on
 * the first request for a company, and from then on callers share and alter that same array.
 * `teamFor` looks a team up and checks membership and rights, for which callers pass `leads`,
 * `runs` or a test of their own. `rowOf` and `detailOf` then turn a team into what the app
 * receives, as seen by the person asking.
 */
import {companies} from '../directory/companies.ts'
import {personBy, type Person} from '../directory/people.ts'
import {Refusal, stateOf} from '../service.ts'
import {templates} from './templates.ts'

/**
 * Only the typed fields matter to the code here; the others travel along unchanged. `id` may be
 * absent in a rule that the app sends, until `setRules` numbers it.
 */
export type Rule = Record<string, unknown> & {id?: number; templateId: string; commitCycle: number}

export type Team = {
  id: number
  name: string
  compId: string
  leader: string
  /**
   * User ids of those who may change the team besides its leader, but not dissolve it or hand it
   * over.
   */
  admins: string[]
  /** user ids, in the order in which they came */
  members: string[]
  defaultTeam: number
  syncIm: number
  rules: Rule[]
}

/**
 * Fills in a whole rule from its template. `more` is spread last and so overrides the defaults:
 * rule 501 of the first team ends at 20点, not 24点.
 */
const rule = (id: number, templateId: string, more: object): Rule => {
  // The template must exist, or making the teams throws.
  const {name, cycle} = templates.find(one => one.id === templateId)!
  return {
    id,
    templateId,
    templateName: name,
    submitPeriodicValue: name,
    commitCycle: cycle,
    startDate: cycle === 1 ? '9点' : '',
    endDate: '24点',
    festivalUncommit: 0,
    isAcrossCommit: 0,
    acrossDate: '',
    acrossCommitDate: '',
    remindTime: '',
    remindContent: '',
    commitRemind: 0,
    commiters: [],
    ...more,
  }
}

const workdays = '周一,周二,周三,周四,周五'

export const teamsOf = stateOf(({people}): Team[] => {
  // `to` is exclusive: `ids(0, 9)` gives the first nine people.
  const ids = (from: number, to: number): string[] => people.slice(from, to).map(({userId}) => userId)
  const compId = companies[0].blocId
  // Needs at least three people in the directory. The first of them leads one team, is an admin of
  // the next and a plain member of the last, so each standing can be tried with one login.
  const [me, lin, wang] = ids(0, 3) as [string, string, string]
  return [
    {
      id: 301,
      name: '华东项目组',
      compId,
      leader: me,
      admins: [lin],
      members: ids(0, 9),
      defaultTeam: 0,
      syncIm: 0,
      rules: [
        rule(501, 't1', {commitDate: workdays, endDate: '20点', remindTime: '前1小时', commitRemind: 1}),
        rule(502, 't2', {commitDate: '周五', endDate: '18点'}),
      ],
    },
    {
      id: 302,
      name: '产品周会',
      compId,
      leader: lin,
      admins: [me],
      members: ids(0, 6),
      defaultTeam: 0,
      syncIm: 1,
      // Those from the rule base are numbered on their own.
      rules: [rule(501, 't2', {ruleId: 904, commitDate: '次周一', endDate: '12点'})],
    },
    {
      id: 303,
      name: '新员工成长营',
      compId,
      leader: wang,
      admins: [lin],
      members: [me, ...ids(1, 26)],
      defaultTeam: 1,
      syncIm: 0,
      rules: [rule(504, 't3', {commitDate: '次月5号'})],
    },
  ]
})

export const leads = (team: Team, {userId}: Person): boolean => team.leader === userId
/**
 * A leader has these rights without being listed among the admins.
 */
export const runs = (team: Team, person: Person): boolean => leads(team, person) || team.admins.includes(person.userId)

/** A team for somebody who belongs to it, and who may do this there. */
export function teamFor(
  teams: Team[],
  id: unknown,
  person: Person,
  may: (team: Team, person: Person) => boolean = () => true,
): Team {
  // Compared as text, so 301 and "301" both find the team.
  const team = teams.find(one => String(one.id) === String(id))
  // Outsiders get the same answer as for a team that doesn't exist; only members reach the check
  // of rights below.
  if (!team || !team.members.includes(person.userId)) throw new Refusal(10404, '您不在该团队')
  if (!may(team, person)) throw new Refusal(10403, '您没有权限修改该团队')
  return team
}

/** As lists show it. */
export const rowOf = (team: Team, person: Person) => ({
  id: team.id,
  teamId: team.id,
  name: team.name,
  leaderUserName: personBy(team.leader)?.userName,
  countUser: team.members.length,
  manager: team.admins.includes(person.userId) ? 1 : 0,
  isAdmin: leads(team, person) ? 1 : 0,
})

/**
 * `manager` and `isAdmin` describe the person asking at the top level, but each member in turn
 * inside `reportTeamMembers`.
 */
export const detailOf = (team: Team, person: Person, origin: string) => ({
  ...rowOf(team, person),
  compId: team.compId,
  leaderUserId: team.leader,
  defaultTeam: team.defaultTeam,
  syncIm: team.syncIm,
  imTeamName: team.syncIm ? `${team.name}群` : '',
  taskList: team.rules,
  reportTeamMembers: team.members.map(userId => {
    // A member whom the directory doesn't know still gets a row, with the user id as name and the
    // rest empty.
    const {
      userName = userId,
      position: positionName = '',
      phone: phoneNumber = '',
      avatar = '',
      blocId = '',
    } = personBy(userId) ?? {}
    // Avatars are kept as paths, so the origin goes in front, but an empty one stays empty rather
    // than becoming a bare origin.
    const photo = avatar && origin + avatar
    return {
      id: `${team.id}-${userId}`,
      memberUserName: userName,
      phone: phoneNumber,
      avatar: photo,
      compId: blocId,
      manager: team.admins.includes(userId) ? 1 : 0,
      isAdmin: team.leader === userId ? 1 : 0,
      userDetail: {id: userId, userName, positionName, phoneNumber, avatar: photo},
    }
  }),
})
