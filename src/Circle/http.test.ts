import {CircleHttp} from './http'
import {CircleSession} from './session'
import {TalkStore} from './TalkStore'

const mockCall = jest.fn()
jest.mock('../device/host', () => ({...jest.requireActual('../device/host'), call: (...args: unknown[]) => mockCall(...args)}))
jest.mock('../http/send', () => ({send: async () => ({status: 200, body: {code: 41001, message: '登录已失效'}})}))

const ask = () => CircleHttp.getJsonByToken('/im-circle/circle/feed/getById')

beforeEach(() => {
  mockCall.mockClear()
  TalkStore.keepOnDevice(true)
  CircleSession.set({token: 'now'})
})

test('a lost login closes the page once, however many requests hear of it', async () => {
  const replies = await Promise.all([ask(), ask(), ask()])
  expect(replies.map(reply => reply.code)).toEqual([41001, 41001, 41001])
  expect(mockCall.mock.calls).toEqual([['CircleModule', 'back']])
})

test('a late answer to an earlier login leaves the next one alone', async () => {
  const asked = ask()
  CircleSession.set({token: 'next'})
  await asked
  expect(mockCall).not.toHaveBeenCalled()
})
