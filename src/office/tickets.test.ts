import {createTicketPages} from './tickets'

test.each([
  ['u1', 'page?once'],
  ['u2', undefined],
])('a page that u1 has asked for opens to %s as %s', async (userId, opened) => {
  const session = {env: '2', userInfo: {userId: 'u1', companyId: 'c1'}}
  const post = jest.fn().mockResolvedValue({code: 10200, data: {ticket: 'once'}})
  const {withTicket} = createTicketPages({
    client: {get: jest.fn(), post},
    session,
    clientIdIn: () => 'app',
    address: (page, ticket) => `${page}?${ticket}`,
  })
  const opening = withTicket('page')
  session.userInfo = {userId, companyId: 'c1'}
  expect(await opening).toBe(opened)
})
