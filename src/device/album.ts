import BlobUtil from 'react-native-blob-util'

/** Puts a picture from the network into the phone's album. Rejects where that fails. */
export async function savePicture(address: string): Promise<void> {
  const file = await BlobUtil.config({fileCache: true}).fetch('GET', address)
  try {
    const {status, headers} = file.info()
    if (status !== 200) throw new Error(`status ${status}`)
    const type = headers['Content-Type'] ?? headers['content-type'] ?? 'image/jpeg'
    const name = `${Date.now()}.${type.split('/').pop()}`
    await BlobUtil.MediaCollection.copyToMediaStore({name, parentFolder: '', mimeType: type}, 'Image', file.path())
  } finally {
    file.flush()
  }
}
