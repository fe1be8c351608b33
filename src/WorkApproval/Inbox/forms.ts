import {serverDay} from '../../http/serverTime'
import {formatTime, monthsBefore} from '../../text/times'
import type {ApprovalFilterResult, ListKind, ApprovalSearchForm, ApprovalSortResult} from '../records'
import {ApprovalSessionStore} from '../session'

/* What a list asks for, as plain functions from one state to the next. */

/** Who asks is known when it is sent: what is asked for can be chosen before somebody is logged in. */
type Form = Omit<ApprovalSearchForm, 'sysUserId' | 'userId'>

export type Asked = {
  form: Form
  /** what the drawers handed back last, to open them again as they were left */
  filter?: ApprovalFilterResult
  sort?: ApprovalSortResult
  /** the filter was set to end on that very day, and goes on to end today */
  endsToday?: boolean
}

/** A change of what is asked for. */
export type Change =
  | {kind: 'filter'; filter: ApprovalFilterResult}
  | {kind: 'sort'; sort: ApprovalSortResult}
  | {kind: 'keyword'; keyWord: string | null}
  | {kind: 'unread'; only: boolean}

const newestByApproval = 3

const day = (months: number): string => formatTime(monthsBefore(months), 'yyyy-mm-dd')

const plain = {
  businessKey: '',
  departName: '',
  modelId: '',
  orderType: 1,
  page: 1,
  size: 10,
  positionName: '',
  type: 0,
  flowType: 0,
  processType: 0,
  dealType: -1,
  pocType: 0,
}

/** The form of one of the inbox's lists: half a year, but one month of those that the user has handled. */
export function inboxForm(kind: ListKind): Form {
  const alreadyStartTime = day(1)
  return {
    ...plain,
    keyWord: null,
    startTime: kind === 'handled' ? alreadyStartTime : day(6),
    endTime: serverDay(),
    alreadyStartTime,
  }
}

/** The form of a list that is a page of its own: the last year. */
export const yearForm = (): Form => ({
  ...plain,
  keyWord: null,
  startTime: day(12),
  endTime: serverDay(),
})

/** The days with which the filter opens: the last three months. */
export const filterDays = () => ({startTime: day(3), endTime: serverDay()})

/** The days that a list covers by now, where it was opened or filtered yesterday; `fresh` is its form without a filter. */
export function daysNow({filter, endsToday}: Asked, {startTime, endTime, alreadyStartTime}: Form): Partial<Form> {
  if (filter) return endsToday ? {endTime} : {}
  return {startTime, endTime, ...(alreadyStartTime && {alreadyStartTime})}
}

const unreadOnly = (only: boolean): Partial<Form> => ({showUnread: only, dealType: only ? 0 : -1})

/** What a drawer, the search page or a switch changes. */
export function changed(kind: ListKind, {form, ...asked}: Asked, change: Change): Asked {
  switch (change.kind) {
    case 'filter': {
      const {filter} = change
      const {flowType} = filter
      // These two lists are asked for the process's state under a name of their own.
      const further = {...(kind === 'copied' && {pocType: flowType}), ...(kind === 'submitted' && {type: flowType})}
      return {...asked, form: {...form, ...filter, ...further}, filter, endsToday: filter.endTime === serverDay()}
    }
    case 'sort':
      return {...asked, form: {...form, ...change.sort}, sort: change.sort}
    case 'keyword':
      return {...asked, form: {...form, keyWord: change.keyWord}}
    case 'unread':
      return {...asked, form: {...form, ...unreadOnly(change.only)}}
  }
}

/** The switch for unread approvals stays as the user set it, whatever else is cleared. */
const keptSwitch = ({form: {showUnread}}: Asked): Partial<Form> => (showUnread === undefined ? {} : unreadOnly(showUnread))

/** An inbox list without its filter, which takes the keyword with it. The order stays. */
export function inboxWithoutFilter(kind: ListKind, asked: Asked): Asked {
  const {sort} = asked
  return {form: {...inboxForm(kind), ...keptSwitch(asked), ...(sort && {orderType: sort.orderType})}, sort}
}

/** An inbox list without its keyword, which takes filter and order with it. */
export const inboxWithoutKeyword = (kind: ListKind, asked: Asked): Asked => ({
  form: {...inboxForm(kind), ...keptSwitch(asked)},
  sort: asked.sort,
})

/** A page's list without its filter: keyword and order stay. */
export function yearWithoutFilter(_kind: ListKind, asked: Asked): Asked {
  const {keyWord, orderType} = asked.form
  return {form: {...asked.form, ...yearForm(), keyWord, orderType, ...keptSwitch(asked)}, sort: asked.sort}
}

/** A page's list without its keyword: everything else stays. */
export const yearWithoutKeyword = (_kind: ListKind, asked: Asked): Asked => ({
  ...asked,
  form: {...asked.form, keyWord: ''},
})

/** What is sent for a page. Until the user sorts them, handled approvals come in the order of their approval. */
export function requestOf(kind: ListKind, {form, sort}: Asked, page: number): ApprovalSearchForm {
  const {userId, staffId} = ApprovalSessionStore.userInfo
  const order = kind === 'handled' && !sort?.orderType && {orderType: newestByApproval}
  return {...form, sysUserId: userId, userId: staffId, page, ...order}
}

export const isDefaultMonth = ({startTime, alreadyStartTime}: Form): boolean => startTime === alreadyStartTime
