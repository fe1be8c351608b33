import type {Person} from '../../people/person'
import {numberOf, recordsOf, textOf, wordOf} from '../../text/json'
import {cycleOf, type Cycle, type Id, type ReportUserInfo, type Template} from '../records'

/** Who owes a team which report, and when. Days and hours are kept as the user reads them. */
export type Rule = {
  id?: Id
  ruleId?: Id
  /** its title in the company's rule base */
  ruleName?: string
  /** taken from the rule base as it is */
  isRuleBase?: boolean
  submitPeriodicValue?: string
  templateName: string
  commitCycle: Cycle
  templateId: Id
  /** the days when it is due, such as "周一,周三" or "次周一" */
  commitDate: string
  commitDates?: string[]
  isAcrossCommit: number
  festivalUncommit: number
  acrossDate: string
  acrossCommitDate: string
  startDate: string
  endDate: string
  createUser?: string
  createUserName?: string
  createUserImg?: string
  commitRemind?: number
  remindTime: string
  remindContent: string
  /** who needn't submit */
  commiters: Exempt[]
}

/** Servers leave out what a rule doesn't set, or say null. */
export const rulesIn = (list: unknown): Rule[] =>
  (recordsOf(list) as Rule[]).map(rule => ({
    ...rule,
    ruleName: textOf(rule.ruleName),
    templateName: textOf(rule.templateName),
    commitCycle: cycleOf(rule.commitCycle) ?? rule.commitCycle,
    commitDate: textOf(rule.commitDate),
    isAcrossCommit: numberOf(rule.isAcrossCommit),
    festivalUncommit: numberOf(rule.festivalUncommit),
    startDate: textOf(rule.startDate),
    endDate: textOf(rule.endDate),
    acrossDate: textOf(rule.acrossDate),
    acrossCommitDate: textOf(rule.acrossCommitDate),
    remindTime: textOf(rule.remindTime),
    remindContent: textOf(rule.remindContent),
    commiters: exemptIn(rule.commiters),
  }))

export type Exempt = {
  copierUserId: string
  copierUserName: string
  copierUserPost: string
  copierUserImg: string
  item?: unknown
}

const exemptIn = (list: unknown): Exempt[] =>
  recordsOf(list).map(person => ({
    ...person,
    copierUserId: wordOf(person.copierUserId),
    copierUserName: textOf(person.copierUserName),
    copierUserPost: textOf(person.copierUserPost),
    copierUserImg: textOf(person.copierUserImg),
  }))

const upTo = (last: number, text: (n: number) => string, first = 1): string[] =>
  Array.from({length: last - first + 1}, (_, at) => text(first + at))

const weekdays = '一二三四五六日'.split('').map(day => `周${day}`)
const workdays = weekdays.slice(0, 5).join(',')
const hours = upTo(24, hour => `${hour}点`, 0)
export const noReminder = '不提醒'

const daysOfMonth = (today: Date): string[] => {
  const last = new Date(today.getFullYear(), today.getMonth() + 1, 0).getDate()
  return [...upTo(last, day => `本月${day}${day < 25 ? '日' : '号'}`, 20), ...upTo(10, day => `次月${day}号`)]
}

export const isDaily = ({commitCycle}: Rule): boolean => commitCycle === 1
const crossesDays = (rule: Rule): boolean => isDaily(rule) && rule.isAcrossCommit === 1
export const daysOf = (text: string): string[] => text.split(',').filter(Boolean)

export type Setting = {
  label: string
  choices: (rule: Rule, today: Date) => string[]
  /** otherwise one is chosen */
  many?: (rule: Rule) => boolean
  shown?: (rule: Rule) => boolean
}

/** What is chosen from a list, by the field that keeps it. */
export const settings = {
  commitDate: {
    label: '提交日期',
    many: isDaily,
    choices: ({commitCycle}, today) =>
      commitCycle === 1
        ? weekdays
        : commitCycle === 2
          ? [...weekdays.slice(4), ...weekdays.slice(0, 4).map(day => `次${day}`)]
          : daysOfMonth(today),
  },
  startDate: {label: '提交开始时间', choices: () => hours, shown: isDaily},
  endDate: {label: '提交截止时间', choices: () => hours},
  acrossDate: {label: '选择需跨天日期', choices: rule => daysOf(rule.commitDate), many: () => true, shown: crossesDays},
  acrossCommitDate: {
    label: '跨天提交天数',
    choices: () => '一二三四五六七'.split('').map(days => `跨${days}天`),
    shown: crossesDays,
  },
  remindTime: {label: '提醒时间', choices: () => [noReminder, ...upTo(6, hour => `前${hour}小时`)]},
} satisfies Partial<Record<keyof Rule, Setting>>

export type SettingName = keyof typeof settings

type TemplateChoice = Pick<Template, 'templateId' | 'templateName' | 'commitCycle'>

/** A new rule; what was chosen for another template is begun anew, but for the deadline and who is exempt. */
export const newRule = ({templateId, templateName, commitCycle}: TemplateChoice, before?: Rule): Rule => ({
  templateId,
  templateName,
  commitCycle,
  commitDate: commitCycle === 1 ? workdays : '',
  startDate: '9点',
  endDate: before?.endDate ?? '24点',
  festivalUncommit: 0,
  isAcrossCommit: 0,
  acrossDate: '',
  acrossCommitDate: '',
  remindTime: before ? noReminder : '',
  remindContent: '',
  commiters: before?.commiters ?? [],
})

/** A rule with other fields. A report can only be late for a day on which one is due. */
export function changed(rule: Rule, fields: Partial<Rule>): Rule {
  const next = {...rule, ...fields}
  const due = daysOf(next.commitDate)
  const acrossDate = daysOf(next.acrossDate).filter(day => due.includes(day))
  return {...next, acrossDate: acrossDate.join(',')}
}

export function faultOf(rule: Rule): string | undefined {
  if (!isDaily(rule) && !rule.commitDate) return '请选择提交日期'
  if (isDaily(rule) && !rule.startDate) return '请选择开始时间'
  return rule.endDate ? undefined : '请选择截止时间'
}

/** The rule as an editor hands it on: always a new one, which takes the place of the one for its template. */
export const finished = (rule: Rule, {userId, userName, avatar}: ReportUserInfo): Rule => ({
  submitPeriodicValue: rule.templateName,
  templateName: rule.templateName,
  commitCycle: rule.commitCycle,
  templateId: rule.templateId,
  commitDate: rule.commitDate,
  commitDates: daysOf(rule.commitDate),
  isAcrossCommit: rule.isAcrossCommit ? 1 : 0,
  festivalUncommit: rule.festivalUncommit ? 1 : 0,
  acrossDate: rule.acrossDate,
  acrossCommitDate: rule.acrossCommitDate,
  startDate: isDaily(rule) ? rule.startDate : '',
  endDate: rule.endDate,
  createUser: userId,
  createUserName: userName,
  createUserImg: avatar,
  commitRemind: rule.remindTime && rule.remindTime !== noReminder ? 1 : 0,
  remindTime: rule.remindTime,
  remindContent: rule.remindContent,
  commiters: rule.commiters,
})

/** Those whom the list didn't offer, such as the user, stay as they are. */
export function exempt(rule: Rule, offered: readonly Person[], ticked: readonly Person[]) {
  const asked = new Set(offered.map(({userId}) => userId))
  const others = rule.commiters.filter(({copierUserId}) => !asked.has(copierUserId))
  const chosen = ticked.map(({userId, name, position, avatar, record}) => ({
    copierUserId: userId,
    copierUserName: name,
    copierUserPost: position,
    copierUserImg: avatar,
    item: record,
  }))
  return {...rule, commiters: [...others, ...chosen]}
}

export const cycleWords = {1: '日', 2: '周', 3: '月'}

/** What every card says of a rule, each line with the number of its icon. */
export function summaryOf(rule: Rule): {icon: 2 | 3 | 4 | 5; label: string; value: string}[] {
  const {commitCycle, commitDate, startDate, endDate, festivalUncommit, isAcrossCommit} = rule
  const time = startDate ? `${commitDate},每日${startDate}-${endDate}` : `${commitDate},截止时间${endDate}`
  return [
    {icon: 2, label: '提交周期', value: cycleWords[commitCycle] ?? ''},
    {icon: 3, label: '提交时间', value: time},
    {icon: 4, label: '是否节假日不提交', value: festivalUncommit ? '是' : '否'},
    ...(isAcrossCommit === 1
      ? [
          {icon: 4 as const, label: '可跨天提交', value: rule.acrossDate},
          {icon: 5 as const, label: '可跨天数', value: rule.acrossCommitDate},
        ]
      : []),
  ]
}
