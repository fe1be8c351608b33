import {reportHosts} from '../../deployment'
import {channelLogins, homeLogins, readLaunch, reportLogins, reportTickets} from './login'
import {ReportSessionStore} from './session'

const mockSend = jest.fn()
jest.mock('../http/send', () => ({send: (request: object) => mockSend(request)}))

const userInfo = {userId: 'u1', companyId: 'c1'}
const now = () => {
  const {
    host,
    token,
    userInfo: {userId},
    channel,
  } = ReportSessionStore
  return [host, token, userId, channel]
}

test('a feed is launched by a user, by a channel, or not at all', () => {
  const login = (logins: typeof homeLogins, sent: object) => logins.login(readLaunch({...sent}))
  expect(login(homeLogins, {channel: 1})).toBe(false)
  expect(login(homeLogins, {env: '1', token: 'a'})).toBe(false)
  expect(login(homeLogins, {env: '1', token: 'a', userInfo, channel: '1'})).toBe(true)
  expect(now()).toEqual([reportHosts[1], 'a', 'u1', '1'])
  expect(login(reportLogins, {env: '1', token: 'a', userInfo})).toBe(true)
  expect(ReportSessionStore.userInfo.companyOpenId).toBe('c1')
  expect(login(homeLogins, {})).toBe(false)
  expect(now()[3]).toBe('1')
  expect(login(channelLogins, {channel: 2})).toBe(true)
  expect(login(channelLogins, {env: '2', token: 'b'})).toBe(true)
  expect(now()).toEqual([reportHosts[2], 'b', 'u1', ''])
})

test('a report’s page goes by its ticket, whose environment stands beside the report, and otherwise by who is logged in', async () => {
  expect(reportLogins.login(readLaunch({}))).toBe(true)
  mockSend.mockResolvedValueOnce({status: 200, body: {code: 1}})
  const launch = readLaunch({ticket: 'once', reportDetail: {env: '4'}})
  const before = now()
  expect([await reportLogins.login(launch), now()]).toEqual([expect.any(Error), before])
  const data = {access_token: 'c', userInfo: {userId: 'u2'}, companyOpenId: 'o'}
  mockSend.mockResolvedValueOnce({status: 200, body: {code: 10200, data}})
  expect(await reportLogins.login(launch)).toBe(true)
  expect(now()).toEqual([reportHosts[4], 'c', 'u2', ''])
  expect(ReportSessionStore.userInfo.companyOpenId).toBe('o')
})

test('of two pages that are opened by tickets one after the other, each has its own, also where the host says it once more', async () => {
  mockSend.mockReset().mockImplementation(async ({body}) => ({
    status: 200,
    body: {code: 10200, data: {access_token: 'd', userInfo: {userId: 'u2'}, id: `report of ${body.ticket}`}},
  }))
  const tickets = ['first', 'second']
  await Promise.all(tickets.map(ticket => reportTickets.trade('', ticket)))
  await reportTickets.trade('', 'first')
  expect(mockSend).toHaveBeenCalledTimes(2)
  expect(tickets.map(ticket => reportTickets.told(ticket).id)).toEqual(['report of first', 'report of second'])
})
