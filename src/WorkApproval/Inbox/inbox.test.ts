import {untilDrawn} from '../../tasks/untilDrawn'
import {createInbox} from './inbox'

type Asked = {path: string; answer: (data: unknown) => void}
const mockAsked: Asked[] = []
jest.mock('../../http/send', () => ({
  send: ({path}: {path: string}) =>
    new Promise(resolve => mockAsked.push({path, answer: data => resolve({status: 200, body: {code: 10200, data}})})),
}))

const asked = (path: string) => mockAsked.filter(request => request.path.includes(path))
const settle = () => new Promise(resolve => setTimeout(resolve))

beforeEach(() => void mockAsked.splice(0))
// A list goes on until its last rows are drawn.
afterAll(untilDrawn)

test('counts that were asked for under an earlier login don’t show', async () => {
  const inbox = createInbox({notices: true, onDefaultMonth: () => undefined})
  inbox.open()
  inbox.open()
  const [former, latest] = asked('notice/count')
  latest!.answer([{msgType: 3, count: 1}])
  former!.answer([{msgType: 3, count: 9}])
  await settle()
  expect(inbox.store.getState().copyToMyTotal).toBe(1)
})

test('after a decision the number on the tab waits for no list, and an earlier count doesn’t come back', async () => {
  const inbox = createInbox({notices: false, onDefaultMonth: () => undefined})
  inbox.open()
  inbox.refreshList()
  inbox.refreshList()
  const [before, after] = asked('TaskCount')
  after!.answer(22)
  before!.answer(23)
  await settle()
  expect(inbox.store.getState().waitApprovalTotal).toBe(22)
})

test('whoever turns to the waiting approvals sees what has come since, and stays there though nothing has', async () => {
  const inbox = createInbox({notices: false, onDefaultMonth: () => undefined})
  const answer = async (records: object[]) => {
    asked('TaskListV2').at(-1)!.answer({records, total: records.length})
    await settle()
  }
  inbox.open()
  await answer([])
  expect(inbox.store.getState().listType).toBe('handled')
  inbox.show('pending')
  await answer([])
  expect(inbox.store.getState().listType).toBe('pending')
  inbox.show('handled')
  inbox.show('pending')
  await answer([{processInstanceId: 'p1', taskId: 't1'}])
  expect(inbox.lists.pending.now().rows).toHaveLength(1)
  inbox.refreshList()
  await answer([])
  expect(inbox.store.getState().listType).toBe('handled')
})
