import type {Request} from '../../http/send'
import {decided} from './decided'
import type {Action} from './engine'

let mockRow: object
const mockAsked: string[] = []
jest.mock('../../http/send', () => ({
  async send({path}: Request) {
    mockAsked.push(path.split('/').at(-1)!)
    return {status: 200, body: {code: 10200, data: {records: [{processInstanceId: 'p0', taskId: 't0'}, mockRow]}}}
  },
}))

const lost = {done: false, lost: true, code: 0, message: '', data: undefined} as const
const row = {processInstanceId: 'p1', taskId: 't1'}

test.each<[Action, string, taken: object, not: object]>([
  ['agree', 'queryApprovedListByMobileV2', {processState2: 5}, {processState2: 2}],
  ['refuse', 'queryApprovedListByMobileV2', {processState2: '2'}, {processState2: 5}],
  ['recall', 'getAllCurrentUserTaskListV2', {}, {taskId: 't2'}],
  ['repeal', 'selectProcessInstanceV2', {flowState: 1, taskId: 't2'}, {flowState: 4}],
])('whether a lost “%s” was taken is told by %s', async (action, list, taken, not) => {
  const outcomes = []
  for (const fields of [taken, not]) {
    mockRow = {...row, ...fields}
    outcomes.push((await decided(action, {processId: 'p1', taskId: 't1'}, Promise.resolve(lost))).done)
  }
  expect([outcomes, mockAsked.splice(0)]).toEqual([
    [true, false],
    [list, list],
  ])
})
