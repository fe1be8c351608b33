import {createMediaMap} from './mediaMap'
import {forget, store, stored} from './storage'

const mockDownload = jest.fn(async (_address: string, name: string) => `file:///files/${name}`)
jest.mock('./files', () => ({download: (address: string, name: string) => mockDownload(address, name)}))
jest.useFakeTimers()

const picture = 'https://a.example.com/p.jpg?x-oss-process=image/resize,h_220'
let media: ReturnType<typeof createMediaMap>
beforeEach(() => {
  forget('fileList')
  mockDownload.mockClear()
  media = createMediaMap({key: 'fileList', prefix: 'circle_', wait: 5000})
})

test('an address is loaded once, also when two ask at once or one later', async () => {
  const [one, other] = await Promise.all([media.fetch(picture), media.fetch(picture)])
  expect(one).toBe(other)
  expect(one).toMatch(/^file:\/\/\/files\/circle_\d+\.jpg$/)
  expect(await media.fetch(picture)).toBe(one)
  expect(mockDownload).toHaveBeenCalledTimes(1)
})

test('a burst of downloads is one write, after its last one', async () => {
  for (const number of [1, 2, 3]) {
    await media.fetch(`https://a.example.com/${number}.png`)
    jest.advanceTimersByTime(1000)
  }
  expect(stored('fileList')).toEqual({})
  jest.advanceTimersByTime(4000)
  expect(Object.keys(stored('fileList'))).toHaveLength(3)
})

test('what is forgotten doesn’t come back by a write that was still to come', async () => {
  await media.fetch(picture)
  media.forgetStored()
  jest.runAllTimers()
  expect(stored('fileList')).toEqual({})
})

test('a stored value that is no map is passed over', () => {
  store('fileList', [picture] as never)
  media.restore()
  expect(media.find('0')).toBeUndefined()
})
