import {AppEvents} from '../../hostpage/appEvents'
import {peopleIn} from '../../people/person'
import {ReportHttp} from '../http'
import {ReportSessionStore} from '../session'
import {newRule} from './rules'
import {createTeamPage} from './teamPage'
import {
  bodyOf,
  newTeam,
  roleIn,
  shortName,
  type Team,
  teamOf,
  typedName,
  withAdministrators,
  without,
  withPeople,
  withQuickRules,
  withRules,
  teamsIn,
} from './teams'

jest.mock('../http', () => ({ReportHttp: {get: jest.fn(), post: jest.fn()}}))

const me = {...ReportSessionStore.userInfo, userId: 'me', userName: '我', companyId: 'mine'}
const member = (id: string, more: object = {}) => ({
  id: `m ${id}`,
  userId: 'who asks',
  memberUserName: id,
  manager: 0,
  avatar: '',
  compId: 'theirs',
  userDetail: {id, userName: id, positionName: '销售', avatar: 'now.png'},
  ...more,
})
const rule = (templateId: string, id: number) => ({...newRule({templateId, templateName: '日报', commitCycle: 1}), id})
const record = {
  id: 9,
  name: '华东',
  compId: 'theirs',
  defaultTeam: 1,
  syncIm: 1,
  reportTeamMembers: [
    member('lin', {isAdmin: 1, manager: 1}),
    member('me', {manager: 1}),
    member('gone', {userDetail: null}),
    member('wu', {id: null}),
  ],
  taskList: [rule('daily', 1)],
}
const team = teamOf(record)
const named = (...names: string[]) => team.members.filter(({name}) => names.includes(name))
const staff = (...ids: string[]) =>
  peopleIn(
    'reportStaff',
    ids.map(id => ({userId: id, userName: id, compId: 'new', isAdmin: 1})),
  )

const kept = {
  id: 9,
  compId: 'theirs',
  leaderUserId: 'lin',
  leaderUserName: 'lin',
  reportType: '1',
  defaultTeam: 1,
  syncIm: 1,
  taskList: [],
  taskToRuleBaseList: [],
}

test.each<[string, (team: Team) => Team, members: string]>([
  ['a new name', now => ({...now, name: '华南'}), 'lin* me* gone wu'],
  [
    'a choice from the directory, which lacks one',
    now => withPeople(now, now.members, staff('wu', 'me', 'xu')),
    'lin* me* gone wu xu?',
  ],
  ['a choice made before one came', now => withPeople(now, named('lin', 'wu'), staff('xu')), 'lin* me* gone xu?'],
  ['people taken out', now => without(now, named('wu', 'lin')), 'lin* me* gone'],
  ['administrators', now => withAdministrators(now, named('me'), named('wu')), 'lin* me gone wu*'],
  ['administrators chosen before one became it', now => withAdministrators(now, [], named('wu')), 'lin* me* gone wu*'],
])('%s leaves the rest of a team as it was', (_, change, members) => {
  const body = bodyOf(change(team), team, me)
  expect(body).toMatchObject(kept)
  const marks = {0: '', 1: '*'} as Record<number, string>
  expect(body.reportTeamMembers.map(one => one.memberUserName + (marks[one.manager!] ?? '?')).join(' ')).toBe(members)
  expect(body.reportTeamMembers[1]).toMatchObject({avatar: '', compId: 'theirs', memberPosition: '销售'})
})

test('a team whose id is missing leaves the others in their list', () => {
  expect(teamsIn([{name: '华东'}, {id: 2, name: '华南'}, {id: null}])).toMatchObject([{id: 2, name: '华南'}])
})

test('a name has room for ten signs; letters that may become one don’t count yet', () => {
  expect(typedName('华东大区重点客户项目二组')).toBe('华东大区重点客户项目')
  expect(typedName("华东大区重点客户项mu'zu")).toBe("华东大区重点客户项mu'zu")
  const given = '华东大区重点客户项目二组'
  expect([shortName(given), shortName(given, given)]).toEqual(['华东大区重点客户项目', given])
})

test('a quick rule takes the place of the one for its template, as a copy', () => {
  const fromBase = {...rule('weekly', 51), ruleId: 7, isRuleBase: true}
  const {taskList} = bodyOf(withQuickRules(team, [rule('daily', 50), fromBase]), team, me)
  expect(taskList.map(({templateId, id}) => [templateId, id])).toEqual([
    ['daily', undefined],
    ['weekly', undefined],
  ])
})

test('rules are changed and deleted among those that came meanwhile', () => {
  const [daily, weekly] = [rule('daily', 1), rule('weekly', 2)]
  const now = {...team, rules: [daily, weekly, rule('monthly', 3)]}
  const {rules} = withRules(now, [daily, weekly], [{...daily, endDate: '20点'}])
  expect(rules.map(({templateId, endDate}) => [templateId, endDate])).toEqual([
    ['daily', '20点'],
    ['monthly', '24点'],
  ])
})

test('who makes a team leads it', () => {
  expect(bodyOf(withPeople({...newTeam, name: '新'}, [], staff('wu')), undefined, me)).toEqual({
    name: '新',
    compId: 'mine',
    leaderUserId: 'me',
    leaderUserName: '我',
    reportTeamMembers: [{memberUserId: 'wu', memberUserName: 'wu', compId: 'new'}],
    reportType: '',
    defaultTeam: 0,
    syncIm: 0,
    taskList: [],
    taskToRuleBaseList: [],
  })
})

test('a change after a failed reload keeps the one before it', async () => {
  let held: any = record
  const down = jest.fn(() => false)
  jest.mocked(ReportHttp.post).mockImplementation(async (path, body: any) => {
    if (path.endsWith('getDetail')) return down() ? undefined : {code: 10200, data: held}
    held = {...held, name: body.name, syncIm: body.syncIm}
    return {code: 10200, data: null as any}
  })
  const page = createTeamPage(9)
  await page.load()
  down.mockReturnValueOnce(false).mockReturnValueOnce(true)
  await page.change(now => ({...now, name: '华南'}))
  await page.change(now => ({...now, syncsChat: false}))
  expect(held).toMatchObject({name: '华南', syncIm: 0})
})

test('a change shows at once, and goes again where the server refuses it', async () => {
  const refused = {code: 1, message: '团队名称重复', data: null as any}
  jest.mocked(ReportHttp.post).mockImplementation(async path => (path.endsWith('update') ? refused : {code: 10200, data: record}))
  const page = createTeamPage(9)
  const name = () => page.store.getState().team?.name
  await page.load()
  const changing = page.change(now => ({...now, name: '华南'}))
  expect(name()).toBe('华南')
  expect(await changing).toMatchObject({done: false, message: '团队名称重复'})
  expect(name()).toBe('华东')
})

test('whoever opens a team again doesn’t wait for an answer that was lost, and never gets an older one', async () => {
  let arrives = (_reply: any): void => undefined
  const answer = (name: string): any => ({code: 10200, data: {...record, name}})
  jest
    .mocked(ReportHttp.post)
    .mockReturnValueOnce(new Promise(resolve => (arrives = resolve)))
    .mockResolvedValue(answer('new'))
  const page = createTeamPage(9)
  const first = page.load()
  await page.load()
  arrives(answer('old'))
  await first
  expect(page.store.getState().team?.name).toBe('new')
})

test('lists hear of a team that can’t be read any more', async () => {
  const heard = jest.fn()
  const stop = AppEvents.$on('EventAddTeamType', heard)
  jest.mocked(ReportHttp.post).mockResolvedValueOnce({told: '网络连接失败'}).mockResolvedValueOnce({code: 10404, data: null})
  const page = createTeamPage(9)
  await page.load()
  expect(heard).not.toHaveBeenCalled()
  await page.load()
  expect(heard).toHaveBeenCalledTimes(1)
  stop()
})

test('a change that waits for the server isn’t made by whoever logs in meanwhile', async () => {
  ReportSessionStore.set({userInfo: me})
  jest.mocked(ReportHttp.post).mockClear().mockResolvedValue({code: 10200, data: record})
  const page = createTeamPage(9)
  const changing = page.change(now => ({...now, name: '华南'}))
  ReportSessionStore.set({userInfo: {...me, userId: 'other'}})
  await changing
  expect(jest.mocked(ReportHttp.post).mock.calls.map(([path]) => path.split('/').at(-1))).toEqual(['getDetail'])
})

test('a team’s last rule goes on the server too, where a save without rules changes none', async () => {
  const data: any = {...record, taskList: [{...rule('daily', 1), ruleId: 7}]}
  jest.mocked(ReportHttp.post).mockClear().mockResolvedValue({code: 10200, data})
  const page = createTeamPage(9)
  await page.load()
  await page.removeRule(page.store.getState().team!.rules[0]!)
  await page.change(now => ({...now, rules: []}))
  const calls = jest.mocked(ReportHttp.post).mock.calls.filter(([path]) => path.endsWith('deleteTask'))
  expect(calls.map(([, body]) => body)).toMatchObject([{id: 1}])
})

test('each change is made on what the one before it has left, and a refused one on nothing', async () => {
  ReportSessionStore.set({userInfo: me})
  let held: any = {...record, isAdmin: 1}
  let code = 10200
  jest.mocked(ReportHttp.post).mockImplementation(async (path, body: any) => {
    if (path.endsWith('getDetail')) return {code: 10200, data: held}
    if (path.endsWith('transferMyTeam')) held = {...held, isAdmin: 0}
    if (path.endsWith('update') && code === 10200) {
      const names = body.reportTeamMembers.map((one: any) => one.memberUserName)
      const reportTeamMembers = held.reportTeamMembers.filter((one: any) => names.includes(one.memberUserName))
      held = {...held, name: body.name, reportTeamMembers}
    }
    return {code, message: '', data: null as any}
  })
  const page = createTeamPage(9)
  await page.load()
  held = {...held, syncIm: 0}
  await Promise.all([page.change(now => ({...now, name: '华南'})), page.change(now => without(now, named('wu')))])
  expect(jest.mocked(ReportHttp.post).mock.calls.findLast(([path]) => path.endsWith('update'))?.[1]).toMatchObject({syncIm: 0})
  code = 1
  await page.change(now => ({...now, name: ''}))
  const {team: now} = page.store.getState()
  expect([now!.name, now!.members.length, roleIn(now!, me)]).toEqual(['华南', 3, 'leader'])
  code = 10200
  await page.handOver(named('lin')[0]!)
  // The question was whether to dissolve it, and he can only leave by now.
  expect(await page.end(true)).toMatchObject({done: false, message: '团队负责人已变更'})
  await page.end(false)
  expect(jest.mocked(ReportHttp.post).mock.calls.at(-1)).toEqual([
    '/report-manager-service/report/team/leaveOutTeam',
    {type: 1, userId: 'me', teamId: 9},
  ])
})
