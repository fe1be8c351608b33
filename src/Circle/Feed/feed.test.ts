import type {Comment, Talk} from '../records'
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

test('deleted posts go, also from between two pages and from behind the last one', async () => {
  const posts = Array.from({length: 30}, (_, at) => ({id: 430 - at}) as Talk)
  const [between, last] = [posts[20], posts[29]]
  TalkStore.nullObjTalkData()
  TalkStore.addPosts(posts)
  mockSend.mockImplementation(async ({body}) => {
    const older = posts.filter(post => post !== between && post !== last && post.id < (body.startId ?? Infinity))
    return {status: 200, body: {code: 10200, data: older.slice(0, 20)}}
  })
  const {pager} = createFeed()
  await pager.pull()
  void pager.more()
  await jest.advanceTimersByTimeAsync(2000)
  expect(posts.filter(({id}) => !TalkStore.get(id))).toEqual([between, last])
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

test('a page that is older than what the user did meanwhile undoes none of it', async () => {
  const post = (id: number) => ({id, likeCount: 0, likeBool: false, commentList: []}) as unknown as Talk
  TalkStore.nullObjTalkData()
  TalkStore.addPosts([post(300), post(299), post(298)])
  let answer!: (reply: object) => void
  mockSend.mockReturnValue(new Promise(resolve => (answer = resolve)))
  const feed = createFeed()
  void feed.pager.pull()
  TalkStore.like(300, true)
  TalkStore.updateComment(299, [{id: 1} as Comment])
  TalkStore.addTalkData(post(301))
  answer({status: 200, body: {code: 10200, data: [300, 299, 297].map(post), timestamp: 1}})
  await jest.advanceTimersByTimeAsync(0)
  expect(TalkStore.get(300)).toMatchObject({likeBool: true, likeCount: 1})
  expect(TalkStore.get(299)?.commentList).toHaveLength(1)
  expect([301, 298, 297].map(id => TalkStore.get(id)?.id)).toEqual([301, undefined, 297])
})

test('a pull keeps the posts on show unless some between are missing, and the feed goes on behind them', async () => {
  const asked: (number | null)[] = []
  let works = true
  let end = 1000
  mockSend.mockImplementation(async ({path, body}) => {
    if (!path.includes('getList')) return {status: 200, body: {code: 10200, data: 0}}
    asked.push(body.startId)
    if (!works) throw new Error('no network')
    const newest = (body.startId ?? end) - 1
    return {status: 200, body: {code: 10200, data: Array.from({length: 20}, (_, at) => ({id: newest - at}))}}
  })
  const {open, pager, reached} = createFeed()
  const reachEnd = async () => {
    void pager.more()
    await jest.advanceTimersByTimeAsync(2000)
  }
  open()
  await jest.advanceTimersByTimeAsync(0)
  await reachEnd()
  await reachEnd()
  await pager.pull()
  await reachEnd()
  works = false
  await pager.pull()
  works = true
  await reachEnd()
  expect(asked).toEqual([null, 980, 960, null, 980, 960, 940, null, 920])
  end = 1010
  await pager.pull()
  expect(reached.getState().to).toBe(900)
  end = 1050
  await pager.pull()
  expect(reached.getState().to).toBe(1030)
})
