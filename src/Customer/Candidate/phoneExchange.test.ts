import {DeviceEventEmitter, NativeModules} from 'react-native'
import {candidateChat} from './candidateChat'
import {answers, exchange} from './phoneExchange'

const [agree, refuse] = answers
const request = (flowId: string) => ({flowId, type: 10060, id: 5, body: '{"customerPhone":138}'})
const CustomerHrmModule = {exchangePhone: jest.fn()}
const say = jest.spyOn(candidateChat, 'say').mockReturnValue(true)
const canSend = jest.spyOn(candidateChat, 'canSend').mockReturnValue(true)

const hostSays = async (code: number) => {
  DeviceEventEmitter.emit('CutomerEventCallRN', {code})
  await jest.advanceTimersByTimeAsync(0)
}

beforeEach(() => {
  jest.useFakeTimers()
  jest.clearAllMocks()
  Object.assign(NativeModules, {CustomerHrmModule})
})

it('tells the recruiter whom the candidate has answered, however long the host takes', async () => {
  void exchange({sid: 1, serverOpenId: 'a'}, request('one'), agree)
  void exchange({sid: 2, serverOpenId: 'b'}, request('two'), agree)
  expect(CustomerHrmModule.exchangePhone.mock.calls).toEqual([['a', 1]])
  await jest.advanceTimersByTimeAsync(60_000)
  await hostSays(200)
  expect(say.mock.calls).toEqual([
    ['phone', {sid: 1, serverOpenId: 'a'}, expect.objectContaining({customerPhone: '138', id: 5}), {isAgree: 3}],
  ])
})

it.each([
  ['agrees', agree, '139'],
  ['refuses', refuse, ''],
])('a candidate who %s gives his number away only then', async (_, answer, clientPhone) => {
  candidateChat.me.set({selfPhone: '139'})
  void exchange({sid: 1, serverOpenId: 'a'}, request('one'), answer)
  await hostSays(200)
  expect(say.mock.calls[0]?.[2]).toMatchObject({clientPhone, content: answer.content})
})

it('can be tried again when the host never answers', async () => {
  void exchange({sid: 1, serverOpenId: 'a'}, request('one'), agree)
  await jest.advanceTimersByTimeAsync(60_000)
  void exchange({sid: 1, serverOpenId: 'a'}, request('one'), agree)
  await hostSays(200)
  await jest.advanceTimersByTimeAsync(2000)
  expect(say).toHaveBeenCalledTimes(1)
})

it('takes a late answer to one request for no answer to the next', async () => {
  void exchange({sid: 1, serverOpenId: 'a'}, request('one'), agree)
  await jest.advanceTimersByTimeAsync(16_000)
  void exchange({sid: 2, serverOpenId: 'b'}, request('two'), agree)
  await hostSays(200)
  await hostSays(500)
  await jest.advanceTimersByTimeAsync(2000)
  expect(say).not.toHaveBeenCalled()
})

it('exchanges nothing of which the recruiter couldn’t be told', async () => {
  canSend.mockReturnValueOnce(false)
  await exchange({sid: 1, serverOpenId: 'a'}, request('one'), agree)
  expect(CustomerHrmModule.exchangePhone).not.toHaveBeenCalled()
})
