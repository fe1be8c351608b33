import type {ApprovalFilterResult} from '../records'
import {filterText} from './FilterChip'
import {
  changed,
  filterDays,
  inboxForm,
  inboxWithoutFilter,
  inboxWithoutKeyword,
  requestOf,
  yearForm,
  yearWithoutFilter,
  type Asked,
} from './forms'
import {progressOf, tagsOf} from './tags'

jest.useFakeTimers({now: new Date('2026-08-31T12:00:00')})

const filter: ApprovalFilterResult = {
  startTime: '2026-01-01',
  endTime: '2026-02-01',
  departName: '财务部',
  positionName: '',
  businessKey: 'k',
  businessName: '差旅',
  type: 5,
  typeName: '已同意',
  flowType: 3,
  businessLineStatusCard: 1,
  approvalStatusCard: 5,
  progressStatusCard: 3,
}
const sort = {orderType: 5, sortOrd: 1, sortType: 0}
const sorted = {kind: 'sort', sort} as const
const filtered = {kind: 'filter', filter} as const

test('windows begin on the same day of an earlier month', () => {
  expect([inboxForm('pending').startTime, inboxForm('handled').startTime, yearForm().startTime]).toEqual([
    '2026-03-03',
    '2026-07-31',
    '2025-08-31',
  ])
})

test('west of China a list ends with its day, also where somebody filters it', () => {
  jest.spyOn(Date.prototype, 'getDate').mockReturnValue(30)
  const ends = [inboxForm('pending'), yearForm(), filterDays()].map(({endTime}) => endTime)
  jest.restoreAllMocks()
  expect(ends).toEqual(['2026-08-31', '2026-08-31', '2026-08-31'])
})

test('a filter keeps the order and a keyword keeps both', () => {
  let asked = changed('copied', {form: inboxForm('copied')}, sorted)
  asked = changed('copied', asked, filtered)
  asked = changed('copied', asked, {kind: 'keyword', keyWord: null})
  expect(asked).toMatchObject({sort, filter, form: {orderType: 5, flowType: 3, pocType: 3, type: 5, keyWord: null}})
})

test.each([
  ['filter', inboxWithoutFilter, 5],
  ['keyword', inboxWithoutKeyword, 1],
])('without its %s an inbox list begins anew, but for unread ones alone', (_, without, orderType) => {
  const before = {...changed('copied', {form: inboxForm('copied')}, {kind: 'unread', only: true}), sort, filter}
  const {form, filter: left} = without('copied', before)
  expect(left).toBeUndefined()
  expect(form).toMatchObject({orderType, keyWord: null, flowType: 0, pocType: 0, dealType: 0, showUnread: true})
})

test('without its filter a page’s list keeps keyword and order', () => {
  const keyword = {kind: 'keyword', keyWord: '差旅'} as const
  const asked = [sorted, filtered, keyword].reduce<Asked>((now, change) => changed('submitted', now, change), {form: yearForm()})
  expect(yearWithoutFilter('submitted', asked).form).toMatchObject({keyWord: '差旅', orderType: 5, type: 0, businessKey: ''})
})

test('handled approvals come in the order of their approval until they are sorted', () => {
  expect(requestOf('handled', {form: inboxForm('handled')}, 1).orderType).toBe(3)
  expect(requestOf('handled', changed('handled', {form: inboxForm('handled')}, sorted), 1).orderType).toBe(5)
  expect(requestOf('pending', {form: inboxForm('pending')}, 4)).toMatchObject({orderType: 1, page: 4})
})

test.each([
  ['pending', '筛选条件：时间：2026-01-01 至 2026-02-01，财务部，差旅'],
  ['handled', '筛选条件：时间：2026-01-01 至 2026-02-01，财务部，差旅，已同意，已完成'],
  ['copied', '筛选条件：时间：2026-01-01 至 2026-02-01，财务部，差旅，已完成'],
] as const)('list %s says what it is filtered by', (kind, text) => expect(filterText(kind, filter)).toBe(text))

test('what a filter leaves open has no place in its text', () => {
  const open = {...filter, departName: '', positionName: '', businessKey: ''}
  expect(filterText('submitted', open)).toBe('筛选条件：时间：2026-01-01 至 2026-02-01，已完成')
})

const record = (fields: object) => fields as Parameters<typeof tagsOf>[1]

test.each([
  ['pending', 0, 4, ['审批中']],
  ['handled', '7', 3, ['已同意']],
  ['copied', 7, 3, ['已加签', '已完成']],
  ['submitted', 9, 4, ['审批中']],
] as const)('in list %s task state %p and process state %p are %p', (kind, processState2, flowState, texts) =>
  expect(tagsOf(kind, record({processState2, flowState})).map(({text}) => text)).toEqual(texts),
)

test.each([
  ['4', ['李佳宁', '张伟', '周雅琴'], '李佳宁等3人 审批中'],
  ['4', [], ''],
  ['2', [], '审批拒绝'],
])('a handled approval in state %s says how it stands', (flowState, runUsers, text) => {
  const progress = progressOf(record({flowState, runUsers}))
  expect((progress?.waitsFor ?? '') + (progress?.state ?? '')).toBe(text)
})
