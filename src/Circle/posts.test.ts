import {commentInList} from './posts'
import type {Talk} from './records'
import {TalkStore} from './TalkStore'

const mockSend = jest.fn()
jest.mock('../http/send', () => ({send: (request: object) => mockSend(request)}))

const done = (data?: unknown) => ({status: 200, body: {code: 10200, data}})

test('a post that is read late after one comment keeps the next one', async () => {
  const readings: ((rows: object[]) => void)[] = []
  mockSend.mockImplementation(async ({path}: {path: string}) => {
    if (path.includes('getById')) return done({id: 1, commenCount: 2})
    if (path.includes('comment/add')) return done()
    return new Promise(resolve => readings.push(rows => resolve(done(rows))))
  })
  TalkStore.addPosts([{id: 1, commenCount: 0} as Talk])
  const answered = () => new Promise(resolve => setTimeout(resolve))
  for (const text of ['马上到', '已经到了']) {
    await commentInList(1, text, text)
    await answered()
  }
  const [first, second] = [
    {id: 7, content: '马上到'},
    {id: 9, content: '已经到了'},
  ]
  readings[1]!([second, first])
  await answered()
  readings[0]!([first])
  await answered()
  expect(TalkStore.get(1)?.commentList).toMatchObject([second, first])
})

test('two comments that are on their way at once are two, also until the post is read again', async () => {
  mockSend.mockImplementation(async ({path}: {path: string}) => (path.includes('comment/add') ? done() : new Promise(() => {})))
  TalkStore.addPosts([{id: 2, commenCount: 0} as Talk])
  await Promise.all(['第一句', '第二句'].map(text => commentInList(2, text, text)))
  expect(TalkStore.get(2)?.commentList?.map(({id}) => id)).toEqual([2, 1])
})
