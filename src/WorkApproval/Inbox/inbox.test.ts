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
