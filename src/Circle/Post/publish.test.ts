import type {Talk} from '../records'
import {CircleSession} from '../session'
import {TalkStore} from '../TalkStore'
import {publish} from './publish'

const mockAdd = jest.fn()
const mockUpload = jest.fn()
const mockOwn = jest.fn()
jest.mock('../api', () => ({
  ...jest.requireActual('../api'),
  CircleFeedApi: {addFeed: (fields: object) => mockAdd(fields), getUserTalkList: () => mockOwn()},
  CircleUploadApi: {uploadToAliYun: () => mockUpload()},
}))

test('a post doesn’t go out under a company that comes while its pictures are uploaded', async () => {
  mockUpload.mockImplementation(async () => {
    CircleSession.set({blocId: 'another'})
    return {data: {url: 'https://a.example.com/1.jpg'}}
  })
  const done = await publish(
    {talkContent: '大家好', pictures: [{url: '/photos/1.jpg'}], circleType: 0, known: {}},
    () => undefined,
    new AbortController().signal,
  )
  expect([Object.keys(done!), mockAdd.mock.calls]).toEqual([['failure'], []])
})

test('a post that is stopped while its pictures are uploaded never goes out', async () => {
  const stop = new AbortController()
  let arrive: (reply: object) => void = () => undefined
  mockUpload.mockClear().mockImplementation(() => new Promise(resolve => (arrive = resolve)))
  const draft = {talkContent: '大家好', pictures: [{url: '/1.jpg'}, {url: '/2.jpg'}], circleType: 0, known: {}}
  const done = publish(draft, () => undefined, stop.signal)
  stop.abort()
  expect(await done).toBeUndefined()
  arrive({data: {url: 'https://a.example.com/1.jpg'}})
  await new Promise(resolve => setTimeout(resolve))
  expect([mockUpload.mock.calls.length, mockAdd.mock.calls.length]).toEqual([1, 0])
})

test('a post whose answer was lost is there once, and can be written again by whoever has seen it', async () => {
  const send = (stop = new AbortController(), known = TalkStore.all()) =>
    publish({talkContent: '大家早上好', pictures: [], circleType: 0, known}, () => undefined, stop.signal)
  const post = {id: 8, content: '大家早上好', fileList: ''}
  mockOwn.mockResolvedValue({done: true, data: {rows: [post]}})
  mockAdd.mockReset().mockResolvedValueOnce({done: false, lost: true, message: '网络错误'})
  expect(await send()).toEqual({failure: '网络错误'})
  const stop = new AbortController()
  const stopped = send(stop)
  stop.abort()
  expect(await stopped).toBeUndefined()
  await new Promise(resolve => setTimeout(resolve))
  expect(await send()).toEqual({post})
  expect(mockAdd).toHaveBeenCalledTimes(1)

  const next = {...post, id: 9}
  mockAdd.mockResolvedValueOnce({done: true, data: next})
  expect(await send()).toEqual({post: next})

  mockAdd
    .mockResolvedValueOnce({done: false, lost: true, message: '网络错误'})
    .mockResolvedValueOnce({done: true, data: {...post, id: 11}})
  mockOwn.mockResolvedValue({done: true, data: {rows: [{...post, id: 10}]}})
  await send()
  TalkStore.addTalkData({...post, id: 10} as Talk)
  expect(await send()).toMatchObject({post: {id: 11}})

  // The feed that comes anew under the open composer shows it to nobody.
  const before = TalkStore.all()
  mockAdd.mockResolvedValueOnce({done: false, lost: true, message: '网络错误'})
  mockOwn.mockResolvedValue({done: true, data: {rows: [{...post, id: 12}]}})
  await send(undefined, before)
  TalkStore.addTalkData({...post, id: 12} as Talk)
  expect(await send(undefined, before)).toMatchObject({post: {id: 12}})
})

test('a picture that is changed after a lost answer goes out', async () => {
  const send = (url: string) =>
    publish({talkContent: '看这里', pictures: [{url}], circleType: 0, known: {}}, () => undefined, new AbortController().signal)
  const [first, second] = ['1.jpg', '2.jpg'].map((url, at) => ({
    id: 20 + at,
    content: '看这里',
    fileList: JSON.stringify([{url}]),
  }))
  const stored = {data: {}}
  mockUpload.mockReset().mockResolvedValueOnce(stored).mockResolvedValueOnce(undefined).mockResolvedValue(stored)
  mockOwn.mockResolvedValue({done: true, data: {rows: [first]}})
  mockAdd.mockResolvedValueOnce({done: false, lost: true, message: '网络错误'}).mockResolvedValueOnce({done: true, data: second})
  await send('/1.jpg')
  // The line is still dead.
  expect(await send('/2.jpg')).toEqual({failure: '网络错误'})
  expect(await send('/2.jpg')).toEqual({post: second})
})
