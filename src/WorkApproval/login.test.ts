import {approvalHosts} from '../../deployment'
import {approvalLogins, detailLogins, readLaunch} from './login'
import {ApprovalSessionStore} from './session'

const mockSend = jest.fn()
jest.mock('../http/send', () => ({send: (request: object) => mockSend(request)}))

const now = () => [ApprovalSessionStore.host, ApprovalSessionStore.token, ApprovalSessionStore.SafeAreaH?.statusBar]

test('a ticket is traded at its own server, and open pages keep theirs until somebody is logged in', async () => {
  await approvalLogins.login(readLaunch({env: '1', token: 'old', statusBar: 24}))
  mockSend.mockImplementation(async ({baseURL}) => {
    expect([baseURL, ...now()]).toEqual([approvalHosts[2], approvalHosts[1], 'old', 24])
    return {status: 200, body: {code: 10200, data: {access_token: 'new', companyOpenId: 'open'}}}
  })
  expect(await approvalLogins.login(readLaunch({env: '2', ticket: 'once', statusBar: 30}))).toBe(true)
  expect([...now(), ApprovalSessionStore.userInfo.openCompId]).toEqual([approvalHosts[2], 'new', 30, 'open'])
})

test('a ticket is traded once, unless that failed, and an approval’s page needs none where somebody is logged in', async () => {
  const again = readLaunch({env: '2', ticket: 'again'})
  mockSend.mockReset().mockResolvedValueOnce({status: 200, body: {code: 1}})
  mockSend.mockResolvedValue({status: 200, body: {code: 10200, data: {access_token: 'again'}}})
  const results = [await approvalLogins.login(again), await approvalLogins.login(again), await approvalLogins.login(again)]
  expect([results, mockSend.mock.calls.length]).toEqual([[expect.any(Error), true, true], 2])
  expect([detailLogins.login(readLaunch({})), approvalLogins.login(readLaunch({}))]).toEqual([true, false])
})

test('a token alone changes nothing for whoever is logged in', () => {
  const tokens = [{token: 'mine', userInfo: {userId: 'u1'}}, {token: 'whose'}, {token: 'hers', userInfo: {userId: 'u2'}}].map(
    sent => {
      expect(approvalLogins.login(readLaunch(sent))).toBe(true)
      return [ApprovalSessionStore.token, ApprovalSessionStore.userInfo.userId]
    },
  )
  expect(tokens).toEqual([
    ['mine', 'u1'],
    ['mine', 'u1'],
    ['hers', 'u2'],
  ])
})
