import {useNavigation, useRoute} from '@react-navigation/native'
import {useEffect} from 'react'
import {DeviceEventEmitter, Text} from 'react-native'
import {act, create, type ReactTestRenderer} from 'react-test-renderer'
import {Failure} from '../http/envelope'
import {useAnswer} from '../http/useAnswer'
import {frontPage, newPageId, openPage} from '../ui/overlays/pages'
import {createRoots} from './createRoots'
import {useLaunch, useLeave, useLogin} from './hooks'
import {createLogin, type LoggedIn} from './login'

type Routes = {First: {id: string}; Second: undefined}

function First() {
  const navigation = useNavigation<any>()
  useEffect(() => navigation.navigate('Second'), [navigation])
  return null
}

test('a page whose parameters come late can be left before, and then goes back a screen before it closes', async () => {
  const close = jest.fn()
  const {late} = createRoots<object, Routes, 'late'>(
    {
      screens: {First: () => First, Second: () => () => null},
      reads: sent => sent,
      logins: createLogin({trade: () => ({}), enter: () => undefined, user: () => '', company: () => ''}),
      close,
    },
    {late: {event: 'Late', first: 'First', params: ({id}) => ({id: String(id)})}},
  )
  const {Component} = late()
  let page: ReactTestRenderer | undefined
  await act(async () => {
    page = create(<Component rootTag={1} />)
  })
  const waiting = JSON.stringify(page?.toJSON())
  for (const part of ['加载中', '返回']) expect(waiting).toContain(part)
  await act(async () => DeviceEventEmitter.emit('Late', {id: '7'}))
  await act(async () => frontPage()?.back())
  expect(close).not.toHaveBeenCalled()
  await act(async () => frontPage()?.back())
  expect(close).toHaveBeenCalledTimes(1)
  await act(async () => page?.unmount())
})

test('a page that the host keeps shows nothing of its last launch, and begins anew with the next', async () => {
  jest.useFakeTimers()
  const Home = () => <Text>{useLaunch<{name: string}>().name}</Text>
  const {kept} = createRoots<object, {Home: undefined}, 'kept'>(
    {screens: {Home: () => Home}, reads: sent => sent, close: () => undefined, startsAnewFor: launch => launch},
    {kept: {event: 'Kept', first: 'Home'}},
  )
  const {Component} = kept()
  const close = openPage({id: newPageId(), back: () => undefined})
  const below = frontPage()
  let page: ReactTestRenderer | undefined
  await act(async () => {
    page = create(<Component rootTag={2} />)
  })
  const shown = () => JSON.stringify(page?.toJSON())
  const launch = (name: string) => act(async () => DeviceEventEmitter.emit('Kept', {name}))

  await launch('first')
  expect(shown()).toContain('first')
  await act(async () => frontPage()?.back())
  await act(async () => jest.advanceTimersByTimeAsync(200))
  expect(shown()).not.toContain('first')
  expect(frontPage()).toBe(below)
  await launch('second')
  expect(shown()).toContain('second')
  expect(frontPage()).not.toBe(below)
  close()
  await act(async () => page?.unmount())
  jest.useRealTimers()
})

test('what one user has begun doesn’t close the page under the next one', async () => {
  let user = ''
  const close = jest.fn()
  const leaves: (() => void)[] = []
  function First() {
    const leave = useLeave()
    useEffect(() => void leaves.push(leave), [leave])
    return null
  }
  const {page: open} = createRoots<{user: string}, {First: undefined}, 'page'>(
    {
      screens: {First: () => First},
      reads: sent => ({user: String(sent.user)}),
      logins: createLogin({trade: launch => launch.user, enter: who => (user = who), user: () => user, company: () => ''}),
      close,
    },
    {page: {event: 'Users', first: 'First'}},
  )
  const {Component} = open()
  let page: ReactTestRenderer | undefined
  await act(async () => {
    page = create(<Component rootTag={3} />)
  })
  await act(async () => DeviceEventEmitter.emit('Users', {user: 'a'}))
  const ofFormer = leaves.at(-1)!
  await act(async () => DeviceEventEmitter.emit('Users', {user: 'b'}))
  await act(async () => ofFormer())
  expect(close).not.toHaveBeenCalled()
  await act(async () => leaves.at(-1)!())
  expect(close).toHaveBeenCalledTimes(1)
  await act(async () => page?.unmount())
})

test('a page in use is opened for something else by a login that ends well, and asks only for that', async () => {
  jest.useFakeTimers()
  const begun: string[] = []
  let end = (_loggedIn: LoggedIn): void => undefined
  function First() {
    const {id} = useRoute().params as Routes['First']
    useLogin(() => void begun.push(id))
    return <Text>{`shows ${id}`}</Text>
  }
  const {page: open} = createRoots<object, Routes, 'page'>(
    {
      screens: {First: () => First, Second: () => () => null},
      reads: sent => sent,
      logins: {login: () => new Promise(resolve => (end = resolve)), onChange: () => () => undefined},
      close: () => undefined,
    },
    {page: {event: 'Again', first: 'First', params: ({id}) => ({id: String(id)})}},
  )
  const {Component} = open()
  let page: ReactTestRenderer | undefined
  await act(async () => {
    page = create(<Component rootTag={7} />)
  })
  for (const [id, ends, shows] of [
    ['1', true, 'shows 1'],
    ['2', new Failure({message: '登录凭证已失效'}), 'shows 1'],
    ['3', true, 'shows 3'],
  ] as const) {
    await act(async () => DeviceEventEmitter.emit('Again', {id}))
    await act(async () => end(ends))
    expect(JSON.stringify(page?.toJSON())).toContain(shows)
    expect(JSON.stringify(page?.toJSON()).includes('登录凭证已失效')).toBe(ends !== true)
  }
  expect(begun).toEqual(['1', '3'])
  await act(async () => page?.unmount())
  jest.useRealTimers()
})

test('pages may belong to two users: neither waits for what the other has asked for', async () => {
  const ask = jest.fn(() => new Promise<undefined>(() => undefined))
  const Home = () => String(useAnswer(['name'], ask).isFetching)
  const {own} = createRoots<object, {Home: undefined}, 'own'>(
    {screens: {Home: () => Home}, reads: sent => sent, close: () => undefined},
    {own: {event: 'Own', first: 'Home'}},
  )
  const {Component} = own()
  const pages: ReactTestRenderer[] = []
  for (const tag of [5, 6]) {
    await act(async () => void pages.push(create(<Component rootTag={tag} />)))
    await act(async () => DeviceEventEmitter.emit('Own', {}))
  }
  expect(ask).toHaveBeenCalledTimes(2)
  await act(async () => pages.forEach(page => page.unmount()))
})

test('a ticket in the launch properties isn’t used up where only the launch event counts', () => {
  const trade = jest.fn(() => ({}))
  const subApp = {
    screens: {First: () => First, Second: () => () => null},
    reads: (sent: object) => sent,
    logins: createLogin({trade, enter: () => undefined, user: () => '', company: () => ''}),
    close: () => undefined,
  }
  const {page} = createRoots<object, Routes, 'page'>(subApp, {page: {event: 'Opened', first: 'Second'}})
  page().asked?.(2, {ticket: 'once'})
  expect(trade).not.toHaveBeenCalled()
  DeviceEventEmitter.emit('Opened', {ticket: 'once'})
  expect(trade).toHaveBeenCalledTimes(1)
})
