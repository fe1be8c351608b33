import type {Talk} from '../records'
import {TalkStore} from '../TalkStore'
import {createFeed} from './feed'

const mockSend = jest.fn()
jest.mock('../../http/send', () => ({send: (request: object) => mockSend(request)}))

jest.useFakeTimers()

test('a post without an id is left out, counts for paging and prunes nothing', async () => {
  TalkStore.addPosts([{id: 110} as Talk])
  const page = [{id: 120}, null, ...Array.from({length: 18}, (_, at) => ({id: 109 - at}))]
  mockSend.mockResolvedValue({status: 200, body: {code: 10200, data: page, timestamp: 1}})
  const feed = createFeed()
  feed.open()
  await jest.advanceTimersByTimeAsync(0)
  expect(feed.pager.store.getState()).toMatchObject({state: 'ready', ended: false})
  expect([120, 110, 109].map(id => TalkStore.get(id)?.id)).toEqual([120, 110, 109])
})

test('a feed that opens on a second page leaves the first one its posts', async () => {
  const posts = Array.from({length: 40}, (_, at) => ({id: 240 - at}))
  mockSend.mockResolvedValue({status: 200, body: {code: 10200, data: posts.slice(0, 20), timestamp: 1}})
  createFeed().open()
  TalkStore.addPosts(posts as Talk[])
  createFeed().open()
  await jest.advanceTimersByTimeAsync(0)
  expect(TalkStore.get(201)).toBeDefined()
})
