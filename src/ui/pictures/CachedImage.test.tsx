import {Image} from 'react-native'
import {act, create, type ReactTestRenderer} from 'react-test-renderer'
import {createMediaMap} from '../../device/mediaMap'
import {CachedImage} from './CachedImage'

jest.mock('../../device/files', () => ({download: () => Promise.reject(new Error('no room'))}))
jest.useFakeTimers()

test('once a server has answered, a device without room for a copy draws the picture from the network', async () => {
  const uri = 'https://a.example.com/p.jpg'
  const media = createMediaMap({key: 'fileList', prefix: 'circle_', wait: 5000})
  let page!: ReactTestRenderer
  await act(async () => {
    page = create(<CachedImage source={{uri}} media={media} emptyPicture={{uri: 'empty'}} failedPicture={{uri: 'failed'}} />)
  })
  const picture = () => page.root.findByType(Image).props
  const wait = (time: number) => act(() => jest.advanceTimersByTimeAsync(time))
  await wait(100)
  expect(picture().source).toEqual({uri: 'failed'})
  media.lineIsBack()
  await wait(1000)
  await wait(100)
  expect(picture().source).toEqual({uri})
  await act(async () => picture().onError())
  expect(picture().source).toEqual({uri: 'failed'})
  await act(async () => page.unmount())
})
