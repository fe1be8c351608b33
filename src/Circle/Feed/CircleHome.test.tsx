import {DeviceEventEmitter, NativeModules} from 'react-native'
import {act, create, type ReactTestRenderer} from 'react-test-renderer'
import {circle} from '../routes'
import {CircleSession} from '../session'

jest.mock('../../http/send', () => ({send: () => new Promise(() => undefined), askAhead: () => undefined}))

test('a lost login closes the page that had it, and not one that waits for the next', async () => {
  const back = jest.fn()
  NativeModules.CircleModule = {back}
  CircleSession.set({isLost: true})
  const {Component} = circle()
  let page: ReactTestRenderer | undefined
  await act(async () => {
    page = create(<Component rootTag={1} />)
  })
  await act(async () => DeviceEventEmitter.emit('CircleInitParams', {token: 't', userId: 'u'}))
  expect(back).not.toHaveBeenCalled()
  await act(async () => CircleSession.set({isLost: true}))
  expect(back).toHaveBeenCalledTimes(1)
  await act(async () => page?.unmount())
})
