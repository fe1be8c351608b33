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
  const done = await publish({talkContent: '大家好', pictures: [{url: '/photos/1.jpg'}], circleType: 0}, () => undefined)
  expect([Object.keys(done), mockAdd.mock.calls]).toEqual([['failure'], []])
})
