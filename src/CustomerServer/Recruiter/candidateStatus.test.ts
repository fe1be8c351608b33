import {DeviceEventEmitter, NativeModules} from 'react-native'
import {askForStatus, markCandidate, useCandidates} from './candidateStatus'

const CustomerHrmModule = {getSelectStatus: jest.fn(), CustomerHrmSwitchTags: jest.fn()}
const CommModule = {show: jest.fn()}
const wait = (ms: number) => jest.advanceTimersByTimeAsync(ms)
const answer = async (tag: number, seekerId: number | string = `s${tag}`) => {
  DeviceEventEmitter.emit('CustomerHrmGetSelectStatus', {tag, seekerId})
  await wait(0)
}

beforeEach(() => {
  jest.useFakeTimers()
  jest.clearAllMocks()
  Object.assign(NativeModules, {CustomerHrmModule, CommModule})
  useCandidates.setState({}, true)
})

it('gives each answer to the candidate who was asked about, also after one was lost', async () => {
  askForStatus({fid: 'a'})
  askForStatus({fid: 'b'})
  await wait(10_000)
  await answer(4)
  await wait(2000)
  expect(useCandidates.getState()).toMatchObject({a: {isAsked: false}, b: {status: {tag: 4, seekerId: 's4'}}})
  expect(useCandidates.getState().a?.status).toBeUndefined()
})

it('marks once until the host has answered, by the id that it gave', async () => {
  askForStatus({fid: 'a'})
  await answer(0, 7)
  const status = useCandidates.getState().a!.status!
  void markCandidate({fid: 'a'}, status, 1001)
  void markCandidate({fid: 'a'}, status, 1001)
  expect(CustomerHrmModule.CustomerHrmSwitchTags.mock.calls).toEqual([[7, 1001]])
  // The host has lost the question, and the user tries again.
  await wait(10_000)
  expect(CommModule.show.mock.calls).toEqual([['操作失败']])
  void markCandidate({fid: 'a'}, status, 1001)
  expect(CustomerHrmModule.CustomerHrmSwitchTags).toHaveBeenCalledTimes(2)
  await answer(0)
  await wait(2000)
})

it('takes what the host tells by itself for the candidate whom it names', async () => {
  askForStatus({fid: 'a'})
  await answer(1)
  askForStatus({fid: 'b'})
  await answer(4, 's1')
  expect(useCandidates.getState()).toMatchObject({a: {status: {tag: 4}}, b: {isAsked: true}})
  await answer(2)
  expect(useCandidates.getState()).toMatchObject({a: {status: {tag: 4}}, b: {status: {tag: 2}, isAsked: false}})
})
