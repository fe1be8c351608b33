import type {Talk} from '../records'
import {createLists} from './lists'

const mockSend = jest.fn()
jest.mock('../../http/send', () => ({send: (request: object) => mockSend(request)}))

jest.useFakeTimers()

test('favourites go on behind the oldest post that came, wherever it stands among them', async () => {
  const page = Array.from({length: 20}, (_, at) => ({id: at < 19 ? at + 11 : 50, favoriteTime: 100 - at}))
  mockSend.mockResolvedValue({status: 200, body: {code: 10200, data: page}})
  const {pager, star} = createLists('u1').liked
  await pager.first()
  // What gets a star now may be older than favourites that are still to come.
  star({id: 1} as Talk, true)
  for (const _ of ['second', 'third']) {
    void pager.more()
    await jest.advanceTimersByTimeAsync(3000)
  }
  expect(mockSend.mock.calls.slice(0, 3).map(([{body}]) => body.startId)).toEqual([null, 11, 11])
})

test('a star that is given before the favourites have come stays among them', async () => {
  const page = (data: object[]) => ({status: 200, body: {code: 10200, data}})
  mockSend.mockResolvedValueOnce(page([])).mockResolvedValue(page([{id: 1, favoriteTime: 5}]))
  const {pager, star, store} = createLists('u1').liked
  void pager.first()
  star({id: 1} as Talk, true)
  await jest.advanceTimersByTimeAsync(0)
  expect(store.getState().posts.map(({id}) => id)).toEqual([1])
})
