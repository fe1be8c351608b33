import {CircleSession} from '../session'
import {publish} from './publish'

const mockAdd = jest.fn()
const mockUpload = jest.fn()
jest.mock('../api', () => ({
  ...jest.requireActual('../api'),
  CircleFeedApi: {addFeed: (fields: object) => mockAdd(fields)},
  CircleUploadApi: {uploadToAliYun: () => mockUpload()},
}))

test('a post doesn’t go out under a company that comes while its pictures are uploaded', async () => {
  mockUpload.mockImplementation(async () => {
    CircleSession.set({blocId: 'another'})
    return {data: {url: 'https://a.example.com/1.jpg'}}
  })
  const done = await publish(
    {talkContent: '大家好', pictures: [{url: '/photos/1.jpg'}], circleType: 0},
    () => undefined,
    new AbortController().signal,
  )
  expect([Object.keys(done!), mockAdd.mock.calls]).toEqual([['failure'], []])
})

test('a post that is stopped while its pictures are uploaded never goes out', async () => {
  const stop = new AbortController()
  let arrive: (reply: object) => void = () => undefined
  mockUpload.mockClear().mockImplementation(() => new Promise(resolve => (arrive = resolve)))
  const draft = {talkContent: '大家好', pictures: [{url: '/1.jpg'}, {url: '/2.jpg'}], circleType: 0}
  const done = publish(draft, () => undefined, stop.signal)
  stop.abort()
  expect(await done).toBeUndefined()
  arrive({data: {url: 'https://a.example.com/1.jpg'}})
  await new Promise(resolve => setTimeout(resolve))
  expect([mockUpload.mock.calls.length, mockAdd.mock.calls.length]).toEqual([1, 0])
})
