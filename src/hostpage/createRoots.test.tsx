import {useNavigation} from '@react-navigation/native'
import {useEffect} from 'react'
import {DeviceEventEmitter} from 'react-native'
import {act, create, type ReactTestRenderer} from 'react-test-renderer'
import {frontPage} from '../ui/pages'
import {createRoots} from './createRoots'
import {createLogin} from './login'

type Routes = {First: {id: string}; Second: undefined}

function First() {
  const navigation = useNavigation<any>()
  useEffect(() => navigation.navigate('Second'), [navigation])
  return null
}

test('a page whose parameters come late goes back a screen before it closes', async () => {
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
  await act(async () => DeviceEventEmitter.emit('Late', {id: '7'}))
  await act(async () => frontPage()?.back())
  expect(close).not.toHaveBeenCalled()
  await act(async () => frontPage()?.back())
  expect(close).toHaveBeenCalledTimes(1)
  await act(async () => page?.unmount())
})
