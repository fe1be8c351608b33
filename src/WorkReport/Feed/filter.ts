import {serverDay, serverTime} from '../../http/serverTime'
import type {Person} from '../../people/person'
import {chinaTime} from '../../text/times'
import type {Id} from '../records'
import {urgencies, type Urgency} from '../Writing/ReportImportantModal'

/** The two tabs of a feed: what others sent to the user, and what the user wrote. */
export type Tab = 'other' | 'mine'

/** What can be chosen, as the drawer and the chip over the list name it. */
export type Option<Code = Id> = {code: Code; name: string}

export const readStates: Option<'' | '1' | '2'>[] = [
  {name: '全部', code: ''},
  {name: '已读', code: '2'},
  {name: '未读', code: '1'},
]

/** What a tab is narrowed to. */
export type ReportFeedFilter = {
  templates: readonly Option[]
  tags: readonly Option[]
  readState?: '' | '1' | '2'
  emergency?: Urgency
  days: readonly [from?: string, to?: string]
  team?: {id: Id; name: string}
  /** who wrote the reports of others, or got the user's own */
  people: readonly Person[]
}

export const nothingChosen: ReportFeedFilter = {templates: [], tags: [], days: [], people: []}

const week = 7 * 86_400_000
/** A question that is asked ahead of its screen must read the same there. */
const holdsFor = 5000
let last = {at: 0, days: {dateJoinStart: '', dateJoinEnd: ''}}

/** The last seven days, as they are when a request leaves. */
function lastDays(): {dateJoinStart: string; dateJoinEnd: string} {
  const at = Date.now()
  if (at - last.at > holdsFor || at < last.at) {
    const days = {dateJoinStart: chinaTime(serverTime() - week), dateJoinEnd: `${serverDay()} 23:59:59`}
    last = {at, days}
  }
  return last.days
}

/** What a filter adds to the request of a tab. Without days of its own it means the last seven, as others' reports do. */
export function additionsOf(tab: Tab, filter: ReportFeedFilter | undefined): object {
  if (!filter) return tab === 'other' ? lastDays() : {}
  const {templates, tags, readState, emergency, days, team, people} = filter
  const [from, to] = days
  return {
    ...(templates.length > 0 && {templateIds: templates.map(({code}) => code)}),
    ...(tags.length > 0 && {tagIds: tags.map(({code}) => code)}),
    ...(readState && {readState}),
    ...(team && {teamId: team.id}),
    ...(emergency && {emergency}),
    ...(from ? {dateJoinStart: `${from} 00:00:00`, dateJoinEnd: `${to} 23:59:59`} : lastDays()),
    ...(people.length > 0 && {[tab === 'other' ? 'reportUserIds' : 'recipients']: people.map(({userId}) => userId)}),
  }
}

const namesOf = (chosen: readonly Option[]): string => chosen.map(({name}) => name).join('、')

/** A filter in words. */
export const chipText = ({templates, tags, readState, emergency, days: [from, to], team}: ReportFeedFilter): string =>
  [
    namesOf(templates),
    team?.name,
    readStates.find(({code}) => code === readState)?.name,
    namesOf(tags),
    emergency && urgencies[emergency].name,
    from && `${from} 00:00:00-${to} 23:59:59`,
  ]
    .filter(Boolean)
    .join('+')
