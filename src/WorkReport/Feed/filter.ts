import {serverDay, serverTime} from '../../http/serverTime'
import type {Person} from '../../people/person'
import {chinaTime} from '../../text/times'
import type {Id} from '../records'

/** The two tabs of a feed: what others sent to the user, and what the user wrote. */
export type Tab = 'other' | 'mine'

/** What a tab is narrowed to. Only what was chosen stands in it; the texts are for the chip over the list. */
export type ReportFeedFilter = {
  templateId?: Id[]
  templateName?: string
  readState?: '1' | '2'
  readStateText?: string
  tagId?: Id[]
  tagName?: string
  emergency?: number
  emergencyText?: string
  dateJoinStart?: string
  dateJoinEnd?: string
  staffCheckedList?: readonly Person[]
  teamId?: Id
  teamName?: string
  /** who wrote them */
  reportUserIds?: string[]
  /** who got them */
  recipient?: string[]
}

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
  const {templateId, tagId, readState, teamId, emergency, dateJoinStart, dateJoinEnd, reportUserIds, recipient} = filter
  return {
    ...(templateId && {templateIds: templateId}),
    ...(tagId && {tagIds: tagId}),
    ...(readState && {readState}),
    ...(teamId && {teamId}),
    ...(emergency && {emergency}),
    ...(dateJoinStart && dateJoinEnd ? {dateJoinStart, dateJoinEnd} : lastDays()),
    ...(reportUserIds && {reportUserIds}),
    ...(recipient && {recipients: recipient}),
  }
}

/** A filter in words. */
export const chipText = (filter: ReportFeedFilter): string =>
  [
    filter.templateName,
    filter.teamName,
    filter.readStateText,
    filter.tagName,
    filter.emergencyText,
    filter.dateJoinStart && `${filter.dateJoinStart}-${filter.dateJoinEnd}`,
  ]
    .filter(Boolean)
    .join('+')
