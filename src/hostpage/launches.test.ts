import {DeviceEventEmitter} from 'react-native'
import {hearLaunches} from './launches'
import {createLogin} from './login'

test('a launch reaches the page that was opened for it, and a later one the newest page', () => {
  const heard: string[] = []
  const open = (name: string) => hearLaunches('One', ({number}) => heard.push(`${name} ${String(number)}`))
  const send = (number: number) => DeviceEventEmitter.emit('One', {number})
  open('a')
  send(1)
  open('b')
  const closeC = open('c')
  for (const odd of [undefined, null, 'text', 7, []]) DeviceEventEmitter.emit('One', odd)
  send(2)
  send(3)
  send(4)
  closeC()
  send(5)
  expect(heard).toEqual(['a 1', 'b 2', 'c 3', 'c 4', 'b 5'])
})

test.each([
  ['a while ago', 11_000],
  ['before the phone’s clock was set back', -3_600_000],
])('a page whose event never came, opened %s, doesn’t take the next page’s', (when, passes) => {
  jest.useFakeTimers()
  const heard: string[] = []
  const open = (name: string) => hearLaunches(when, () => heard.push(name))
  open('a')
  jest.setSystemTime(Date.now() + passes)
  open('b')
  DeviceEventEmitter.emit(when, {})
  jest.useRealTimers()
  expect(heard).toEqual(['b'])
})

test.each([
  ['the newer one answers last', ['old', 'new'], 'new', [true, true]],
  ['the newer one answers first', ['new', 'old'], 'new', [true, true]],
  ['the newer one fails last', ['old', 'none'], 'old', [true, false]],
  ['the newer one fails first', ['none', 'old'], 'old', [true, false]],
])('of two logins, where %s', async (_, order, user, results) => {
  let session = ''
  const answers: Record<string, (user?: string) => void> = {}
  const {login} = createLogin<string, string>({
    trade: ticket => new Promise(resolve => (answers[ticket] = resolve)),
    enter: who => (session = who),
    user: () => session,
    company: () => '',
  })
  const second = order.find(name => name !== 'old')!
  const both = Promise.all([login('old'), login(second)])
  for (const name of order) {
    answers[name]!(name === 'none' ? undefined : name)
    await Promise.resolve()
  }
  expect([await both, session]).toEqual([results, user])
})

test('a launch that brings nobody goes by whoever is being logged in', async () => {
  const {login} = createLogin<string, string>({
    trade: ticket => (ticket ? Promise.resolve(ticket) : undefined),
    enter: () => undefined,
    user: () => '',
    company: () => '',
  })
  expect(login('')).toBe(false)
  void login('once')
  expect(await login('')).toBe(true)
})
