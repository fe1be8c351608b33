import {untilDrawn} from '../../tasks/untilDrawn'
import type {ApprovalFilterResult} from '../records'
import {createApprovalList} from './approvalList'
import {yearForm, yearWithoutFilter, yearWithoutKeyword} from './forms'

const mockRecords = [
  {processInstanceId: '1', partContents: '[["金额","5"]]'},
  {processInstanceId: 2, applyPeople: 7, partContents: [['金额', 5], null, ['日期', {}]]},
  {taskId: 'without an id'},
  null,
]
type Request = {body: {endTime: string; page: number}}
const mockPage = async ({body: {page}}: Request): Promise<object> => {
  const data = {records: page === 1 ? mockRecords : [], total: 14}
  return {status: 200, body: {code: 10200, data}}
}
const mockSend = jest.fn(mockPage)
jest.mock('../../http/send', () => ({send: (request: never) => mockSend(request)}))

const rules = {fresh: yearForm, withoutFilter: yearWithoutFilter, withoutKeyword: yearWithoutKeyword}
const lose = () => mockSend.mockRejectedValueOnce(new Error('no network'))

// A list goes on until its last rows are drawn.
afterAll(untilDrawn)

test.each([
  ['a lost pull keeps the rows and their next page', undefined, 2, [1, 1, 2]],
  [
    'a lost first page of another question leaves no rows',
    {kind: 'sort', sort: {orderType: 5, sortOrd: 1, sortType: 0}},
    0,
    [1, 1],
  ],
] as const)('%s', async (_, change, count, pages) => {
  mockSend.mockClear()
  const list = createApprovalList({kind: 'submitted', rules})
  await list.pager.first()
  lose()
  if (change) list.apply(change, {empties: false})
  else void list.pager.pull()
  await new Promise(resolve => setTimeout(resolve))
  expect(list.now().rows).toHaveLength(count)
  if (count > 0) await list.pager.more()
  expect(mockSend.mock.calls.map(([{body}]) => body.page)).toEqual(pages)
})

test('asked for anew a list stays as long as it is, unless the user pulls it', async () => {
  const ids = Array.from({length: 25}, (_, at) => ({processInstanceId: `p${at}`, taskId: `t${at}`}))
  const pages = async ({body: {page}}: {body: {page: number}}) => {
    const records = ids.slice(page * 10 - 10, page * 10)
    return {status: 200, body: {code: 10200, data: {records, total: ids.length}}}
  }
  mockSend.mockClear().mockImplementation(pages)
  const list = createApprovalList({kind: 'pending', rules})
  for (const ask of [list.pager.first, list.pager.more, list.pager.more]) await ask()
  list.remove('t20')
  ids.splice(20, 1)
  await list.pager.first()
  expect([list.now().rows.length, list.pager.store.getState().ended]).toEqual([24, true])
  await list.pager.pull()
  await list.pager.more()
  expect(list.now().rows.map(({taskId}) => taskId)).toEqual(ids.slice(0, 20).map(({taskId}) => taskId))
  expect(mockSend.mock.calls.map(([{body}]) => body.page)).toEqual([1, 2, 3, 1, 2, 3, 1, 2])
  mockSend.mockImplementation(mockPage)
})

test('neither what somebody else decides about nor a page of new ones takes an approval out of the list', async () => {
  const ids = Array.from({length: 25}, (_, at) => ({processInstanceId: `p${at}`}))
  mockSend.mockImplementation(async ({body: {page}}) => {
    const records = ids.slice(page * 10 - 10, page * 10)
    return {status: 200, body: {code: 10200, data: {records, total: ids.length}}}
  })
  const list = createApprovalList({kind: 'pending', rules})
  await list.pager.first()
  ids.splice(3, 1)
  for (const _ of ['second page', 'third page']) await list.pager.more()
  const shown = () => list.now().rows.map(row => row.processInstanceId)
  const all = ids.map(row => row.processInstanceId)
  expect(shown()).toEqual(all)
  await list.pager.pull()
  ids.unshift(...Array.from({length: 10}, (_, at) => ({processInstanceId: `n${at}`})))
  for (const _ of ['second and third page', 'fourth page']) await list.pager.more()
  expect(shown()).toEqual(all)
  mockSend.mockImplementation(mockPage)
})

test.each([
  ['the same approvals', [1, 2, 3], false],
  ['a new one after them', [1, 2, 3, 4], false],
  ['all but the last one', [1, 2], true],
  ['all but the first one', [2, 3], true],
  ['a new one before them', [4, 1, 2, 3], true],
])('taps are held back where other rows come under the finger: %s', async (_, ids, held) => {
  const answer = (all: number[]) => async () => ({
    status: 200,
    body: {code: 10200, data: {records: all.map(processInstanceId => ({processInstanceId})), total: all.length}},
  })
  const list = createApprovalList({kind: 'pending', rules})
  for (const all of [[1, 2, 3], ids]) {
    mockSend.mockImplementationOnce(answer(all))
    await list.pager.first()
  }
  expect(list.now().moves).toBe(held)
})

test.each([
  ['list', undefined],
  ['filtered list', {endTime: '2026-08-30'} as ApprovalFilterResult],
])('a %s that stayed open overnight ends today, and its further pages end with the first one', async (_, filter) => {
  jest.useFakeTimers({now: new Date('2026-08-30T23:50'), doNotFake: ['setTimeout', 'nextTick', 'setImmediate', 'queueMicrotask']})
  mockSend.mockClear()
  const list = createApprovalList({kind: 'submitted', rules})
  if (filter) list.apply({kind: 'filter', filter}, {empties: false})
  await list.pager.first()
  jest.setSystemTime(new Date('2026-08-31T00:10'))
  await list.pager.more()
  await list.pager.first()
  jest.useRealTimers()
  expect(mockSend.mock.calls.map(([{body}]) => body.endTime)).toEqual(['2026-08-30', '2026-08-30', '2026-08-31'])
})

test('what can’t be read in an approval is empty, and only one without an id is left out', async () => {
  const list = createApprovalList({kind: 'submitted', rules})
  await list.pager.first()
  expect(list.now().rows.map(({processInstanceId, partContents}) => [processInstanceId, partContents])).toEqual([
    ['1', []],
    [
      '2',
      [
        ['金额', '5'],
        ['日期', ''],
      ],
    ],
  ])
  expect(list.pager.store.getState()).toMatchObject({state: 'ready', more: true})
})
