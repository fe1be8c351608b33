import BlobUtil from 'react-native-blob-util'
import {download, localAddress} from './files'

test.each([
  ['/photos/team #1.jpg', 'file:///photos/team %231.jpg'],
  ['/photos/50%25?.jpg', 'file:///photos/50%2525%3F.jpg'],
  ['file:///photos/50%25 #1.jpg', 'file:///photos/50%25 %231.jpg'],
  ['content://media/7', 'content://media/7'],
])('the file %s is found at %s', (path, address) => expect(localAddress(path)).toBe(address))

test('of a file that a dead line holds up nothing stays, and nobody waits for it for ever', async () => {
  jest.useFakeTimers()
  const {promise, reject} = Promise.withResolvers<never>()
  const fetch = () => Object.assign(promise, {cancel: () => reject(new Error('canceled'))})
  jest.spyOn(BlobUtil, 'config').mockReturnValue({fetch} as never)
  const unlink = jest.spyOn(BlobUtil.fs, 'unlink')
  const loaded = expect(download('https://a.example.com/p.jpg', 'p.jpg')).rejects.toThrow('canceled')
  jest.runAllTimers()
  await loaded
  expect(unlink).toHaveBeenCalledWith('/files/p.jpg')
})
