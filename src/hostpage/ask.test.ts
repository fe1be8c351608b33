import {DeviceEventEmitter} from 'react-native'
import {newPageId, openPage, touchPage} from '../ui/overlays/pages'
import {askHost, askUser} from './ask'

const wait = (ms: number) => jest.advanceTimersByTimeAsync(ms)

beforeEach(() => void jest.useFakeTimers())

/** What happens, in turn: a question by its name, an answer "=…", or a time to wait. */
type Course = (string | number)[]

test.each<[string, Course, Record<string, string | undefined>]>([
  ['is answered in turn', ['a', 'b', '=1', '=2'], {a: '1', b: '2'}],
  ['goes out when the one before it is done', ['a', 'b', '=1'], {a: '1'}],
  ['expires, and its late answer is nobody’s', ['a', 10_000, '=1', 'b', '=2'], {a: undefined, b: '2'}],
  ['isn’t answered by a late answer', ['a', 10_000, 'b', '=1', '=2'], {a: undefined, b: '2'}],
  ['is answered though the one before it never was', ['a', 'b', 10_000, '=2', 2000], {a: undefined, b: '2'}],
  ['gets nothing that comes unasked', ['=0', 'a', '=1'], {a: '1'}],
])('a question that the host answers by itself %s', async (name, course, expected) => {
  const answers: Record<string, string | undefined> = {}
  for (const step of course) {
    if (typeof step === 'number') await wait(step)
    else if (step.startsWith('=')) DeviceEventEmitter.emit(name, step.slice(1))
    else void askHost<string>(name, () => undefined).then(answer => (answers[step] = answer))
    await wait(0)
  }
  expect(answers).toEqual(expected)
})

test.each<[string, (page: {id: number; close: () => void}) => unknown, boolean]>([
  ['on show', () => undefined, true],
  ['covered by another one', () => openPage({id: newPageId(), back: () => undefined}), false],
  ['closed', ({close}) => close(), false],
  [
    'touched a second time at once',
    ({id}) =>
      wait(300)
        .then(() => touchPage(id))
        .then(() => wait(60_000)),
    true,
  ],
  [
    'touched again long ago',
    ({id}) =>
      wait(5000)
        .then(() => touchPage(id))
        .then(() => wait(60_000)),
    false,
  ],
])('what the user picks reaches a page that is %s: %#', async (name, happens, reaches) => {
  const id = newPageId()
  const close = openPage({id, back: () => undefined})
  const picked = askUser<string>(name, () => undefined)
  await happens({id, close})
  DeviceEventEmitter.emit(name, 'picture')
  expect(await picked).toBe(reaches ? 'picture' : undefined)
})
