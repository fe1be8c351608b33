import {DeviceEventEmitter, NativeModules} from 'react-native'
import {askForStatus, markCandidate, useStatuses} from './candidateStatus'

const answer = (tag: number) => DeviceEventEmitter.emit('CustomerHrmGetSelectStatus', {tag, seekerId: `s${tag}`})
const CustomerHrmModule = {getSelectStatus: jest.fn(), CustomerHrmSwitchTags: jest.fn()}

beforeEach(() => {
  jest.useFakeTimers()
  jest.clearAllMocks()
  Object.assign(NativeModules, {CustomerHrmModule})
  useStatuses.setState({}, true)
})

it('gives each answer to the candidate who was asked about', () => {
  askForStatus({sid: 1, fid: 'a'})
  askForStatus({sid: 2, fid: 'b'})
  answer(1)
  answer(4)
  expect(useStatuses.getState()).toMatchObject({1: {tag: 1}, 2: {tag: 4}})
})

it('marks once until the host has answered', () => {
  askForStatus({sid: 1, fid: 'a'})
  answer(0)
  const status = useStatuses.getState()[1]!
  markCandidate({sid: 1}, status, 1001)
  markCandidate({sid: 1}, status, 1001)
  expect(CustomerHrmModule.CustomerHrmSwitchTags.mock.calls).toEqual([['s0', 1001]])
  // The host has lost the question, and the user tries again.
  jest.advanceTimersByTime(11_000)
  markCandidate({sid: 1}, status, 1001)
  expect(CustomerHrmModule.CustomerHrmSwitchTags).toHaveBeenCalledTimes(2)
  answer(0)
})

it('gives nobody an answer that belongs to a question without one', () => {
  askForStatus({sid: 1, fid: 'a'})
  jest.advanceTimersByTime(11_000)
  askForStatus({sid: 2, fid: 'b'})
  answer(3)
  expect(useStatuses.getState()).toMatchObject({2: {tag: 3}})
  expect(useStatuses.getState()[1]).toBeUndefined()
})
