import {createApprovalList} from './approvalList'
import {yearForm, yearWithoutFilter, yearWithoutKeyword} from './forms'

const mockRecords = [
  {processInstanceId: '1', partContents: '[["金额","5"]]'},
  {processInstanceId: 2, applyPeople: 7, partContents: [['金额', 5], null, ['日期', {}]]},
  {taskId: 'without an id'},
  null,
]
jest.mock('../../http/send', () => ({
  send: async () => ({status: 200, body: {code: 10200, data: {records: mockRecords, total: 4}}}),
}))

test('what can’t be read in an approval is empty, and only one without an id is left out', async () => {
  const rules = {fresh: yearForm, withoutFilter: yearWithoutFilter, withoutKeyword: yearWithoutKeyword}
  const list = createApprovalList({kind: 4, rules})
  await list.pager.first()
  expect(list.now().rows.map(({processInstanceId, partContents}) => [processInstanceId, partContents])).toEqual([
    ['1', []],
    ['2', [['金额', '5'], ['日期', '']]],
  ])
  expect(list.pager.store.getState()).toMatchObject({state: 'ready', more: true})
})
