import {DeviceEventEmitter} from 'react-native'
import {createPage} from './page'

test('a screen is asked once before it is left, and its answer counts while it is shown', async () => {
  let asked = 0
  let answer = (_may: boolean): void => undefined
  const mayLeave = () => {
    asked += 1
    return new Promise<boolean>(resolve => (answer = resolve))
  }
  const left: string[] = []
  const page = createPage({event: 'One', reads: sent => sent, close: way => left.push(way)}, {})
  const route = {key: 'first'}
  page.navigator({canGoBack: () => false, getCurrentRoute: () => route} as never)
  page.screens.set('first', {overlays: 0, mayLeave})
  const answers = async (may: boolean) => {
    answer(may)
    await new Promise(resolve => setTimeout(resolve))
  }
  page.back('key')
  page.back('control')
  expect(asked).toBe(1)
  await answers(false)
  expect(left).toEqual([])

  page.back('control')
  route.key = 'second'
  await answers(true)
  expect(left).toEqual([])

  route.key = 'first'
  page.back('swipe')
  await answers(true)
  expect([asked, left]).toEqual([3, ['swipe']])
})

test('a page whose work ends under another one closes when it is seen', () => {
  const left: string[] = []
  const open = (event: string) => createPage({event, reads: sent => sent, close: () => left.push(event)}, {})
  const [page, above] = [open('Below'), open('Above')]
  page.finish()
  expect(left).toEqual([])
  above.end()
  expect(left).toEqual(['Below'])
})

test('launch properties that come again as the event are one launch', () => {
  const page = createPage({event: 'Two', reads: sent => sent, close: () => undefined}, {token: 'a'})
  DeviceEventEmitter.emit('Two', {token: 'a'})
  expect(page.login.getState().turn).toBe(1)
  DeviceEventEmitter.emit('Two', {token: 'a'})
  expect(page.login.getState().turn).toBe(2)
})

test.each([
  ['whoever is logged in', {}, true, 1],
  ['nobody, where none is', {}, false, 0],
  ['nobody, where it needs parameters', {params: () => ({})}, true, 0],
])('a page that the host never says a word to goes by %s', (_, more, isHeld, turn) => {
  jest.useFakeTimers()
  const logins = {login: () => true, onChange: () => () => undefined, isHeld: () => isHeld}
  const page = createPage({event: 'Six', reads: sent => sent, logins, close: () => undefined, ...more}, {})
  jest.advanceTimersByTime(5000)
  expect(page.login.getState().turn).toBe(turn)
  page.end()
  jest.useRealTimers()
})

test('a session that was left and comes back is a launch of its own', () => {
  const page = createPage({event: 'Three', reads: sent => sent, close: () => undefined}, {token: 'a'})
  DeviceEventEmitter.emit('Three', {token: 'b'})
  DeviceEventEmitter.emit('Three', {token: 'a'})
  expect(page.login.getState()).toMatchObject({turn: 3, launch: {token: 'a'}})
})

test.each([
  ['its parameters', {params: ({report}: {report?: number}) => ({report})}],
  ['what it is for', {params: () => ({}), startsAnewFor: ({report}: {report?: number}) => report}],
])('a launch that comes again leaves the page as it is, where %s is the same', (_, more) => {
  const page = createPage({event: 'Seven', reads: (sent: object) => sent, close: () => undefined, ...more}, {})
  let top = 0
  const launch = (report: number) => {
    DeviceEventEmitter.emit('Seven', {report, top: (top += 1)})
    return page.login.getState()
  }
  expect(launch(1)).toMatchObject({turn: 1, fresh: 0})
  expect(launch(1)).toMatchObject({turn: 2, fresh: 0, launch: {top: 2}})
  expect(launch(2)).toMatchObject({turn: 3, fresh: 1})
  page.end()
})

/** `in2` and `no2` end the second login; another page has logged in another `user`, or the same one for another `company`. */
test.each([
  ['launch no1 again no2', 'failed 0'],
  ['launch no1 again no2 launch', 'waiting 0'],
  ['launch launch no2 in1', 'in 1'],
  ['launch launch in1 in2', 'in 2'],
  ['launch in1 launch company in2', 'in 2'],
  ['launch launch in2 company no1', 'in 2'],
  ['launch in1 user', 'in 2 fresh'],
  ['launch in1 launch user no2', 'in 2 fresh'],
])('%s: the page and its turns are “%s”', async (happens, leadsTo) => {
  const ends: ((loggedIn: boolean) => void)[] = []
  let tell = (_otherUser: boolean): void => undefined
  const logins = {
    login: () => new Promise<boolean>(resolve => ends.push(resolve)),
    onChange: (listener: typeof tell) => {
      tell = listener
      return () => undefined
    },
  }
  const page = createPage({event: happens, reads: sent => sent, logins, close: () => undefined}, {})
  for (const event of happens.split(' ')) {
    if (event === 'launch') DeviceEventEmitter.emit(happens, {})
    else if (event === 'again') page.logInAgain()
    else if (event === 'company' || event === 'user') tell(event === 'user')
    else ends[Number(event.slice(2)) - 1]!(event.startsWith('in'))
    await Promise.resolve()
  }
  const {state, turn, fresh} = page.login.getState()
  expect(`${state} ${turn}${fresh > 0 ? ' fresh' : ''}`).toBe(leadsTo)
})
