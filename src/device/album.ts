import BlobUtil from 'react-native-blob-util'
import {extensionOf} from '../text/names'

/** Puts a picture from the network into the phone's album. Rejects where that fails. */
export async function savePicture(address: string): Promise<void> {
  const file = await BlobUtil.config({fileCache: true}).fetch('GET', address)
  try {
    const {status} = file.info()
    if (status !== 200) throw new Error(`status ${status}`)
    // The album takes pictures alone, and the storage may answer with the type of the form that brought this one.
    const ending = extensionOf(address).toLowerCase() || 'jpg'
    const picture = {name: `${Date.now()}.${ending}`, parentFolder: '', mimeType: `image/${ending.replace('jpg', 'jpeg')}`}
    await BlobUtil.MediaCollection.copyToMediaStore(picture, 'Image', file.path())
  } finally {
    file.flush()
  }
}
