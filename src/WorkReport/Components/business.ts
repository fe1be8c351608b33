import type {Answer} from '../../http/envelope'
import {numberOf, recordOf, recordsOf, textOf, wordOf} from '../../text/json'
import type {Span} from '../periods'
import type {Cycle, Id, ReportUserInfo} from '../records'

export type Figure = {count: string; name: string}
type Figures = {actions: Figure[]; additions: Figure[]}

/** What a field shows of the user's business in a period, with and without subordinates, or why it shows nothing. */
export type Business = {
  withTeam?: Figures
  alone?: Figures
  actionsPage: string
  additionsPage: string
  refusal?: string
}

export const businessQuery = (businessId: Id, {openId, companyId}: ReportUserInfo, span: Span | undefined) => ({
  businessId,
  openId,
  companyId,
  queryCrm: JSON.stringify(span ?? {}),
})

const figuresIn = (list: unknown): Figure[] =>
  recordsOf(list).map(({count, name}) => ({count: wordOf(count) || '0', name: textOf(name)}))

/** Reads a good answer, or a refusal other than 10500, which is only told and changes nothing. */
export function businessIn({done, message, data}: Pick<Answer, 'done' | 'message' | 'data'>): Business {
  const {workAutoList, crmBehaviorCallbackApp, crmAddCallbackApp} = recordOf(data)
  const setOf = (flag: number): Figures | undefined => {
    const set = recordsOf(workAutoList)
      .filter(({includeSubFlag}) => numberOf(includeSubFlag) === flag)
      .at(-1)
    return set && {actions: figuresIn(set.workItemActionList), additions: figuresIn(set.workItemNewList)}
  }
  return {
    withTeam: setOf(1),
    alone: setOf(0),
    actionsPage: textOf(crmBehaviorCallbackApp),
    additionsPage: textOf(crmAddCallbackApp),
    ...(!done && {refusal: message}),
  }
}

const times = {1: '今日', 2: '本周', 3: '本月', '': ''}

/** The business service's own page about a list of figures. */
export function businessPage(
  list: 'actions' | 'additions',
  {actionsPage, additionsPage}: Business,
  {
    token,
    span,
    cycle,
    withTeam,
    userName,
  }: {
    token: string
    span: Span | undefined
    cycle: Cycle | ''
    withTeam: boolean
    userName: string
  },
): {title: string; url: string} {
  const parameters = {token, plat: 'crmgzhbForApp', ...span, include: withTeam ? 1 : 0}
  const query = Object.entries(parameters)
    .map(([name, value]) => `${name}=${value}&`)
    .join('')
  const [page, title] = list === 'actions' ? [actionsPage, '行为'] : [additionsPage, '新增']
  return {title: userName + times[cycle] + title, url: `${page}?${query}`}
}
