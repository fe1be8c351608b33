import {DeviceEventEmitter} from 'react-native'
import {launchChannel, pageLaunches} from './launch'

test('a launch that comes before the page listens is kept for it, once', () => {
  const channel = launchChannel<number>('One')
  const heard: string[] = []
  channel.expect()
  DeviceEventEmitter.emit('One', 1)
  const close = channel.listen(launch => heard.push(`first ${launch}`))
  DeviceEventEmitter.emit('One', 2)

  // Of two pages only the newer one hears, and the older one again when that is gone.
  channel.expect()
  const closeSecond = channel.listen(launch => heard.push(`second ${launch}`))
  DeviceEventEmitter.emit('One', 3)
  closeSecond()
  DeviceEventEmitter.emit('One', 4)
  close()
  expect(heard).toEqual(['first 1', 'first 2', 'second 3', 'first 4'])
})

test('a page’s frame hears a launch before its first screen does', () => {
  const heard: string[] = []
  const {deliver, toFrame, toScreen} = pageLaunches<number>()
  toFrame(launch => heard.push(`frame ${launch}`))
  deliver(1)
  toScreen(launch => heard.push(`screen ${launch}`))
  deliver(2)
  expect(heard).toEqual(['frame 1', 'screen 1', 'frame 2', 'screen 2'])
})
