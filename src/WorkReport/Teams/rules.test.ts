import {peopleIn} from '../../people/person'
import {ReportSessionStore} from '../session'
import {changed, exempt, faultOf, finished, newRule, rulesIn, settings, summaryOf, type Rule} from './rules'

const template = {daily: 1, weekly: 2, monthly: 3} as const
const ruleFor = (cycle: keyof typeof template, more: Partial<Rule> = {}): Rule => ({
  ...newRule({templateId: 't', templateName: '汇报', commitCycle: template[cycle]}),
  ...more,
})

test.each<[string, Rule, Partial<Rule> | string, string[]]>([
  [
    'a new daily rule',
    ruleFor('daily'),
    {commitDate: '周一,周二,周三,周四,周五', startDate: '9点', endDate: '24点', commitRemind: 0, remindTime: ''},
    ['日', '周一,周二,周三,周四,周五,每日9点-24点', '否'],
  ],
  [
    'late reports, a reminder and free holidays',
    ruleFor('daily', {
      commitDate: '周一',
      festivalUncommit: 1,
      isAcrossCommit: 1,
      acrossDate: '周一',
      acrossCommitDate: '跨二天',
      remindTime: '前1小时',
    }),
    {commitDates: ['周一'], commitRemind: 1, festivalUncommit: 1, isAcrossCommit: 1},
    ['日', '周一,每日9点-24点', '是', '周一', '跨二天'],
  ],
  [
    'a week',
    ruleFor('weekly', {id: 5, commitDate: '次周一'}),
    {commitDates: ['次周一'], startDate: '', submitPeriodicValue: '汇报'},
    ['周', '次周一,截止时间24点', '否'],
  ],
  ['a month', ruleFor('monthly', {commitDate: '本月25号'}), {startDate: ''}, ['月', '本月25号,截止时间24点', '否']],
  ['a week without a day', ruleFor('weekly'), '请选择提交日期', []],
])('%s', (_, rule, sent, words) => {
  if (typeof sent === 'string') return expect(faultOf(rule)).toBe(sent)
  const rest = finished(rule, ReportSessionStore.userInfo)
  expect(rest).toMatchObject(sent)
  expect(rest).not.toHaveProperty('id')
  expect(summaryOf(rest).map(({value}) => value)).toEqual(words)
})

test.each([
  ['2024-02-10', 20, '本月29号'],
  ['2023-02-10', 19, '本月28号'],
  ['2024-12-31', 22, '本月31号'],
])('the days of a month, seen on %s', (today, count, last) => {
  const days = settings.commitDate.choices(ruleFor('monthly'), new Date(`${today}T12:00`))
  expect(days).toHaveLength(count)
  expect([days[0], days[4], days[5], days.at(-11)]).toEqual(['本月20日', '本月24日', '本月25号', last])
})

test('a day on which nothing is due any more has no late reports either', () => {
  const before = ruleFor('daily', {acrossDate: '周一,周三'})
  expect(changed(before, {commitDate: '周一,周六'}).acrossDate).toBe('周一')
})

test('where nobody can be read nobody is exempt', () => {
  const rules = rulesIn([{commiters: 'nobody'}, {commiters: [null, {copierUserId: 7}]}])
  const names = {copierUserName: '', copierUserPost: '', copierUserImg: ''}
  expect(rules.map(({commiters}) => commiters)).toEqual([[], [{copierUserId: '7', ...names}]])
})

test('whoever was exempt and isn’t in the list stays exempt', () => {
  const people = peopleIn(
    'teamMember',
    ['lin', 'wu'].map(id => ({id, userDetail: {id, userName: id}})),
  )
  const before = ruleFor('daily', {
    commiters: ['me', 'lin'].map(id => ({copierUserId: id, copierUserName: id, copierUserPost: '', copierUserImg: ''})),
  })
  expect(exempt(before, people, people.slice(1)).commiters.map(({copierUserId}) => copierUserId)).toEqual(['me', 'wu'])
})
