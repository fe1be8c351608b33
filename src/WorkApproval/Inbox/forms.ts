import {formatTime, monthsBefore} from '../../text/times'
import type {
  ApprovalFilterResult,
  ApprovalListType,
  ApprovalSearchForm,
  ApprovalSortResult,
} from '../records'
import {ApprovalSessionStore} from '../session'

/* What a list asks for, as plain functions from one state to the next. */

export type Asked = {
  form: ApprovalSearchForm
  /** what the drawers handed back last, to open them again as they were left */
  filter?: ApprovalFilterResult
  sort?: ApprovalSortResult
}

/** A change of what is asked for. Which one it is shows in its keys. */
export type Change = Partial<ApprovalSearchForm>

const APPROVED = 2
const COPIED = 3
const SUBMITTED = 4
const newestByApproval = 3

const day = (months: number): string => formatTime(monthsBefore(months), 'yyyy-mm-dd')

/** The ids of the session's user: each call knows the user by another one. */
export const ownIds = (): Pick<ApprovalSearchForm, 'sysUserId' | 'userId'> => {
  const {userId, staffId} = ApprovalSessionStore.userInfo
  return {sysUserId: userId, userId: staffId}
}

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
export function inboxForm(kind: ApprovalListType): ApprovalSearchForm {
  const alreadyStartTime = day(1)
  return {
    ...plain,
    ...ownIds(),
    keyWord: null,
    startTime: kind === APPROVED ? alreadyStartTime : day(6),
    endTime: day(0),
    alreadyStartTime,
  }
}

/** The form of a list that is a page of its own: the last year. */
export const yearForm = (): ApprovalSearchForm => ({
  ...plain,
  ...ownIds(),
  keyWord: null,
  startTime: day(12),
  endTime: day(0),
})

/** The days that a list covers until somebody filters it. */
export const windowOf = ({startTime, endTime, alreadyStartTime}: ApprovalSearchForm): Partial<ApprovalSearchForm> => ({
  startTime,
  endTime,
  ...(alreadyStartTime && {alreadyStartTime}),
})

/** What a drawer, the search page or a switch adds to the form. */
export function changed(kind: ApprovalListType, asked: Asked, change: Change): Asked {
  const isFilter = 'startTime' in change
  const isSort = !isFilter && !('keyWord' in change) && 'orderType' in change
  const flow = 'flowType' in change ? (change.flowType ?? 0) : undefined
  return {
    form: {
      ...asked.form,
      ...change,
      ...(kind === COPIED && flow !== undefined && {pocType: flow}),
      ...(kind === SUBMITTED && flow !== undefined && {type: flow}),
    },
    filter: isFilter ? (change as ApprovalFilterResult) : asked.filter,
    sort: isSort ? (change as ApprovalSortResult) : asked.sort,
  }
}

/** The switch for unread approvals stays as the user set it, whatever else is cleared. */
const unreadOnly = ({form: {showUnread}}: Asked): Change =>
  showUnread === undefined ? {} : {showUnread, dealType: showUnread ? 0 : -1}

/** An inbox list without its filter, which takes the keyword with it. The order stays. */
export function inboxWithoutFilter(kind: ApprovalListType, asked: Asked): Asked {
  const {sort} = asked
  return {form: {...inboxForm(kind), ...unreadOnly(asked), ...(sort && {orderType: sort.orderType})}, sort}
}

/** An inbox list without its keyword, which takes filter and order with it. */
export const inboxWithoutKeyword = (kind: ApprovalListType, asked: Asked): Asked => ({
  form: {...inboxForm(kind), ...unreadOnly(asked)},
  sort: asked.sort,
})

/** A page's list without its filter: keyword and order stay. */
export function yearWithoutFilter(_kind: ApprovalListType, asked: Asked): Asked {
  const {keyWord, orderType} = asked.form
  return {form: {...asked.form, ...yearForm(), keyWord, orderType, ...unreadOnly(asked)}, sort: asked.sort}
}

/** A page's list without its keyword: everything else stays. */
export const yearWithoutKeyword = (_kind: ApprovalListType, asked: Asked): Asked => ({
  ...asked,
  form: {...asked.form, keyWord: ''},
})

/** What is sent for a page. Until the user sorts them, handled approvals come in the order of their approval. */
export function requestOf(kind: ApprovalListType, {form, sort}: Asked, page: number): ApprovalSearchForm {
  return {...form, page, ...(kind === APPROVED && !sort?.orderType && {orderType: newestByApproval})}
}

export const isDefaultMonth = ({startTime, alreadyStartTime}: ApprovalSearchForm): boolean =>
  startTime === alreadyStartTime
