import {overlays} from '../../ui/overlays/overlays'
import {act} from './act'
import type {Engine} from './engine'
import type {Walker} from './wayBack'

let answer: (taken: boolean) => void
const engine = {name: 'newer', act: jest.fn(() => new Promise<boolean>(resolve => (answer = resolve)))}

const steps: string[] = []
const walker = new Proxy({} as Walker, {get: (_, step) => () => steps.push(String(step))})

let here: boolean
const refuse = () =>
  act({
    action: 'refuse',
    engine: engine as unknown as Engine,
    task: {processId: 'p1', taskId: 't1', orgId: ''},
    given: {reason: '不行', files: [], people: []},
    from: 1,
    hasNext: true,
    source: 'WorkApproval',
    isHere: () => here,
    walker,
  })

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(overlays, 'toast').mockImplementation()
  jest.clearAllMocks()
  steps.length = 0
  here = true
})
afterEach(() => jest.useRealTimers())

test('an action is sent once, and not again while its success is on show', async () => {
  void refuse()
  void refuse()
  answer(true)
  await jest.advanceTimersByTimeAsync(1499)
  void refuse()
  expect([engine.act.mock.calls.length, steps]).toEqual([1, []])
  await jest.advanceTimersByTimeAsync(1)
  expect(steps).toEqual(['back', 'showNext', 'tellList'])
})

test('whoever left meanwhile stays where they are, and the form knows that it was taken', async () => {
  const taken = refuse()
  answer(true)
  here = false
  await jest.advanceTimersByTimeAsync(1500)
  expect([await taken, steps]).toEqual([true, ['refreshHost', 'tellList', 'showAgain']])
})

test('a refusal by the server keeps everything, and it can be tried again', async () => {
  void refuse()
  answer(false)
  await jest.advanceTimersByTimeAsync(1500)
  void refuse()
  expect([engine.act.mock.calls.length, steps]).toEqual([2, []])
  answer(false)
})
