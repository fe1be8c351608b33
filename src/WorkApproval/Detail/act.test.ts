import {peopleIn} from '../../people/person'
import {overlays} from '../../ui/overlays/overlays'
import {act} from './act'
import type {Action, Engine, Told} from './engine'
import type {Walker} from './wayBack'

type Reply = {done: boolean; lost?: boolean}
let reply: (reply: Reply) => void
const answer = (done: boolean) => reply({done})
let flow: string[] | undefined
const engine = {
  name: 'newer',
  act: jest.fn(() => new Promise<Reply>(resolve => (reply = resolve))),
  async read(_: string, tell: (news: Partial<Told>) => void) {
    if (!flow) throw new Error('no network')
    tell({timeline: {state: 4, stops: [{rows: flow.map(name => ({who: {id: '', name}}))}]} as Told['timeline']})
    tell({signs: false})
  },
}

const steps: string[] = []
const walker = new Proxy({} as Walker, {get: (_, step) => () => steps.push(String(step))})

let here: boolean
const people = peopleIn('staff', [{id: 's2', userName: '王二'}])
const refuse = () => run('refuse')
const run = (action: Action) => act(deed(action))
const deed = (action: Action): Parameters<typeof act>[0] => ({
  action,
  engine: engine as unknown as Engine,
  task: {processId: 'p1', taskId: 't1', orgId: ''},
  given: {reason: '不行', files: [], people},
  approvers: ['王二', '李三'],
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

test.each([
  ['have been added', ['王二', '李三', '王二'], true, 1],
  ['haven’t been added', ['王二', '李三'], true, 2],
  ['can’t be looked for', undefined, false, 1],
])('after a lost answer approvers who %s are asked as often as wanted', async (_, now, taken, times) => {
  flow = ['王二', '李三']
  const first = run('addAfter')
  reply({done: false, lost: true})
  expect(await first).toBe(false)
  const second = run('addAfter')
  // The server was still at work on the first one.
  await jest.advanceTimersByTimeAsync(1000)
  flow = now
  await jest.advanceTimersByTimeAsync(1000)
  answer(true)
  await jest.advanceTimersByTimeAsync(1500)
  expect([await second, engine.act.mock.calls.length]).toEqual([taken, times])
})

test('where the page didn’t know the flow, somebody who stood in it before doesn’t pass for added', async () => {
  flow = ['王二', '李三']
  const unknown = () => act({...deed('addAfter'), task: {processId: 'p2', taskId: 't2', orgId: ''}, approvers: undefined})
  const first = unknown()
  await jest.advanceTimersByTimeAsync(1)
  reply({done: false, lost: true})
  await first
  void unknown()
  await jest.advanceTimersByTimeAsync(2000)
  expect(engine.act).toHaveBeenCalledTimes(2)
  answer(true)
})
