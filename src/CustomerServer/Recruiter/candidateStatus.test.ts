import {DeviceEventEmitter, NativeModules} from 'react-native'
import {askForStatus, markCandidate, useStatuses} from './candidateStatus'

const CustomerHrmModule = {getSelectStatus: jest.fn(), CustomerHrmSwitchTags: jest.fn()}
const wait = (ms: number) => jest.advanceTimersByTimeAsync(ms)
const answer = async (tag: number, seekerId = `s${tag}`) => {
  DeviceEventEmitter.emit('CustomerHrmGetSelectStatus', {tag, seekerId})
  await wait(0)
}

beforeEach(() => {
  jest.useFakeTimers()
  jest.clearAllMocks()
  Object.assign(NativeModules, {CustomerHrmModule})
  useStatuses.setState({}, true)
})

it('gives each answer to the candidate who was asked about, also after one was lost', async () => {
  askForStatus({sid: 1, fid: 'a'})
  askForStatus({sid: 2, fid: 'b'})
  await wait(10_000)
  await answer(4)
  await wait(2000)
  expect(useStatuses.getState()).toMatchObject({2: {tag: 4, seekerId: 's4'}})
  expect(useStatuses.getState()[1]).toBeUndefined()
})

it('marks once until the host has answered', async () => {
  askForStatus({sid: 1, fid: 'a'})
  await answer(0)
  const status = useStatuses.getState()[1]!
  markCandidate({sid: 1}, status, 1001)
  markCandidate({sid: 1}, status, 1001)
  expect(CustomerHrmModule.CustomerHrmSwitchTags.mock.calls).toEqual([['s0', 1001]])
  // The host has lost the question, and the user tries again.
  await wait(10_000)
  markCandidate({sid: 1}, status, 1001)
  expect(CustomerHrmModule.CustomerHrmSwitchTags).toHaveBeenCalledTimes(2)
  await answer(0)
  await wait(2000)
})

it('takes what the host tells by itself for the candidate whom it names', async () => {
  askForStatus({sid: 1, fid: 'a'})
  await answer(1)
  askForStatus({sid: 2, fid: 'b'})
  await answer(4, 's1')
  expect(useStatuses.getState()).toMatchObject({1: {tag: 4}})
  expect(useStatuses.getState()[2]).toBeUndefined()
  await answer(2)
  expect(useStatuses.getState()).toMatchObject({1: {tag: 4}, 2: {tag: 2}})
})
