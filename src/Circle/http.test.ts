import {CircleHttp} from './http'
import {CircleSession} from './session'

jest.mock('../http/send', () => ({send: async () => ({status: 200, body: {code: 41001, message: '登录已失效'}})}))

test('a late answer to an earlier login leaves the next one alone', async () => {
  const ask = () => CircleHttp.getJsonByToken('/im-circle/circle/feed/getById')
  const asked = ask()
  CircleSession.set({token: 'next'})
  await asked
  expect(CircleSession.isLost).toBe(false)
  await ask()
  expect(CircleSession.isLost).toBe(true)
})
