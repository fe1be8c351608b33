import {createLists} from './lists'

const mockSend = jest.fn()
jest.mock('../../http/send', () => ({send: (request: object) => mockSend(request)}))

test('favourites go on behind the oldest post, wherever it stands among them', async () => {
  const page = Array.from({length: 20}, (_, at) => ({id: at < 19 ? at + 1 : 50, favoriteTime: 100 - at}))
  mockSend.mockResolvedValue({status: 200, body: {code: 10200, data: page}})
  const {pager} = createLists('u1').liked
  await pager.first()
  await pager.more()
  expect(mockSend.mock.calls.map(([{body}]) => body.startId)).toEqual([null, 1])
})
