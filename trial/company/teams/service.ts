/*
 * Answers the calls with which the app lists, creates, changes, leaves and dissolves teams and
 * handles their report rules. Handlers take the array that `teamsOf` keeps for the company and
 * change it in place, so the next call or page sees the result. Those that work on one team mostly
 * get it through `teamFor`, which throws a `Refusal` before anything is altered. Reading calls
 * return plain data, while changes answer through `told` with a message and no data. The calls are
 * finally merged with those for writing reports, figures and notices into one service.
 */
import {personBy, type Person} from '../directory/people.ts'
import {Refusal, Reply, type Act, type Calls, type Service} from '../service.ts'
import {pages} from './pages.ts'
import {detailOf, leads, rowOf, runs, teamFor, teamsOf, type Rule, type Team} from './teams.ts'
import {infoOf, templates} from './templates.ts'
import {business, notices, writing} from './writing.ts'

/** What the screens show of something done stands in the answer. */
const told = (message: string) => new Reply({code: 10200, message, data: null})

/**
 * A member as the app sends it; `manager` 1 makes an admin of them.
 */
type Member = {memberUserId?: string; manager?: number}

/** Members are replaced whole; the leader stays and keeps the lead. */
function setMembers(team: Team, members: Member[]): void {
  // Entries whose id the directory doesn't know are dropped without an error.
  const known = members.filter(({memberUserId = ''}) => personBy(memberUserId))
  const ids = known.map(({memberUserId}) => memberUserId!)
  // The set removes duplicates and keeps first places. With leader A, the ids B, C, B become A, B,
  // C, whereas B, A stays as it is.
  team.members = [...new Set(ids.includes(team.leader) ? ids : [team.leader, ...ids])]
  // Admins are rebuilt too, so somebody sent without `manager` 1 loses that right.
  team.admins = known.filter(({manager}) => manager === 1).map(({memberUserId}) => memberUserId!)
}

/** Two empty lists change nothing; otherwise these are the team's rules, one for a template. */
function setRules(team: Team, lists: (Rule[] | undefined)[], nextId: () => number): void {
  const rules = lists.flatMap(list => list ?? [])
  if (rules.length === 0) return
  // For a repeated template the later rule wins, so one from the second list replaces one from the
  // first. The key is made text so that 7 and "7" count as the same template.
  const byTemplate = new Map(rules.map(rule => [String(rule.templateId), rule]))
  // A rule that already has an id keeps it; only new ones draw a number.
  team.rules = [...byTemplate.values()].map(rule => ({...rule, id: rule.id ?? nextId()}))
}

/**
 * Gives the trimmed name, and refuses one that is missing or only blanks.
 */
const nameIn = ({name = ''}: {name?: string}): string => {
  if (!name.trim()) throw new Refusal(10400, '团队名称不能为空')
  return name.trim()
}

/**
 * The two lists of teams complement each other: `list` gives those the user leads,
 * `getUserInTeamIsManager` those they belong to without leading, whether or not they are an admin
 * there.
 */
const calls: Calls = {
  'GET /report-manager-service/report/templateGroup/queryAllTemplateV2': () => ({templateList: templates.map(infoOf)}),

  'POST /varnel-report/team/list': ({company, user}) =>
    teamsOf(company)
      .filter(team => leads(team, user))
      .map(team => rowOf(team, user)),
  'GET /varnel-report/team/getUserInTeamIsManager': ({company, user}) =>
    teamsOf(company)
      .filter(team => team.members.includes(user.userId) && !leads(team, user))
      .map(team => rowOf(team, user)),
  'POST /varnel-report/team/getDetail': ({company, user, body, origin}) =>
    detailOf(teamFor(teamsOf(company), body.id, user), user, origin),

  'POST /varnel-report/team/add'({company, user, body}) {
    const {compId, defaultTeam, syncIm, reportTeamMembers, taskList, taskToRuleBaseList} = body
    const team: Team = {
      id: company.nextId(),
      name: nameIn(body),
      compId,
      leader: user.userId,
      admins: [],
      members: [],
      defaultTeam,
      syncIm,
      rules: [],
    }
    // Needs `leader` to be set already, as it adds the creator when the list leaves them out. The
    // team is pushed only after this and the rules, so a refused name leaves no half-made team
    // behind.
    setMembers(team, reportTeamMembers)
    setRules(team, [taskList, taskToRuleBaseList], company.nextId)
    teamsOf(company).push(team)
    return told('创建成功')
  },
  'POST /varnel-report/team/update'({company, user, body}) {
    const team = teamFor(teamsOf(company), body.id, user, runs)
    // Comes first because it may throw, and then the team is still unchanged.
    team.name = nameIn(body)
    team.syncIm = body.syncIm
    setMembers(team, body.reportTeamMembers)
    setRules(team, [body.taskList, body.taskToRuleBaseList], company.nextId)
    return told('修改成功')
  },
  'POST /varnel-report/team/dissolutionMyTeam'({company, user, body}) {
    const all = teamsOf(company)
    // `teamFor` throws when there is no such team, so `indexOf` can't give -1 here, with which
    // `splice` would remove the last team. The kept array itself must shrink, as a filtered copy
    // would be lost.
    all.splice(all.indexOf(teamFor(all, body.teamId, user, leads)), 1)
    return told('解散成功')
  },
  'POST /report-manager-service/report/team/leaveOutTeam'({company, user, body}) {
    // The leader is refused, and has to transfer or dissolve the team instead.
    const team = teamFor(teamsOf(company), body.teamId, user, (one, person) => !leads(one, person))
    team.members = team.members.filter(id => id !== user.userId)
    team.admins = team.admins.filter(id => id !== user.userId)
    return told('退出成功')
  },
  'POST /varnel-report/team/transferMyTeam'({company, user, body}) {
    const team = teamFor(teamsOf(company), body.teamId, user, leads)
    // The new leader must already be a member, since `teamFor` turns away anybody who isn't, even
    // a leader. The old one stays in the team.
    if (!team.members.includes(body.newOwnerUserId)) throw new Refusal(10400, '该成员已不在团队内')
    team.leader = body.newOwnerUserId
    return told('转让成功')
  },

  'GET /report-manager-service/yqReportTask/queryAllTaskByUser': ({company, user}) => ({
    data: teamsOf(company)
      .filter(team => runs(team, user))
      .flatMap(({rules}) => rules),
  }),
  'POST /report-manager-service/yqReportTask/deleteTask'({company, user, body}) {
    const team = teamsOf(company).find(({rules}) => rules.some(({id}) => id === body.id))
    // An unknown rule and a missing right get the same answer.
    if (!team || !runs(team, user)) throw new Refusal(10403, '汇报规则不存在')
    team.rules = team.rules.filter(({id}) => id !== body.id)
    return told('删除成功')
  },
  'GET /varnel-report/reportRuleBase/queryAll': ({query}) => ({
    list: ruleBase.filter(({commitCycle}) => commitCycle === Number(query.commitCycle)),
  }),
}

/**
 * Spread first into the daily rules below, so their own values win: rule 902 turns
 * `isAcrossCommit` from 0 to 1.
 */
const daily = {commitCycle: 1, startDate: '9点', festivalUncommit: 1, isAcrossCommit: 0}

/** Ready-made rules, by cycle. */
const ruleBase = [
  {...daily, ruleId: 901, ruleName: '工作日当天提交', commitDate: '周一,周二,周三,周四,周五', endDate: '22点'},
  {
    ...daily,
    ruleId: 902,
    ruleName: '可次日补交',
    commitDate: '周一,周三,周五',
    endDate: '18点',
    isAcrossCommit: 1,
    acrossDate: '周一,周三',
    acrossCommitDate: '跨一天',
  },
  {ruleId: 903, ruleName: '每周五提交', commitCycle: 2, commitDate: '周五', startDate: '', endDate: '18点'},
  {ruleId: 904, ruleName: '下周一中午前', commitCycle: 2, commitDate: '次周一', startDate: '', endDate: '12点'},
  {ruleId: 905, ruleName: '次月五号前', commitCycle: 3, commitDate: '次月5号', startDate: '', endDate: '18点'},
].map(rule => ({acrossDate: '', acrossCommitDate: '', remindTime: '', remindContent: '', commiters: [], ...rule}))

/** Somebody else changes a team of theirs. */
const changeTeam: Act = (company, person: Person, {id, ...more}) =>
  void Object.assign(teamFor(teamsOf(company), id, person, runs), more)

/**
 * `changeTeam` assigns the given fields as they stand, without `setMembers` or `setRules`, so a
 * list handed to it must be complete.
 */
export const teams: Service = {calls: {...calls, ...writing, ...business, ...notices}, acts: {changeTeam}, pages}
