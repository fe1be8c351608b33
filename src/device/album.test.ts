import BlobUtil from 'react-native-blob-util'
import {savePicture} from './album'

test('the album gets a picture as one, whatever type the storage gives it', async () => {
  const headers = {'Content-Type': 'multipart/form-data'}
  const file = {info: () => ({status: 200, headers}), path: () => '/cache/1', flush: () => {}}
  jest.spyOn(BlobUtil, 'config').mockReturnValue({fetch: async () => file} as never)
  const copyToMediaStore = jest.fn()
  Object.assign(BlobUtil, {MediaCollection: {copyToMediaStore}})
  await savePicture('https://a.example.com/site/plan.JPG')
  const picture = {name: expect.stringMatching(/\.jpg$/), parentFolder: '', mimeType: 'image/jpeg'}
  expect(copyToMediaStore).toHaveBeenCalledWith(picture, 'Image', '/cache/1')
})
