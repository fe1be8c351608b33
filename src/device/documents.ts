import BlobUtil from 'react-native-blob-util'

type Document = {
  url: string
  fileName: string
  /** the MIME type by which the phone finds a viewer */
  type: string
}

/** Shows a document in the phone's own viewer for its type. Rejects where it can't be loaded or nothing opens it. */
export async function openDocument({url, fileName, type}: Document): Promise<void> {
  const path = url.startsWith('file://') ? decodeURIComponent(url.slice('file://'.length)) : await loaded(url, fileName)
  await BlobUtil.android.actionViewIntent(path, type)
}

async function loaded(url: string, fileName: string): Promise<string> {
  const file = await BlobUtil.config({fileCache: true, appendExt: /\.(\w+)$/.exec(fileName)?.[1]}).fetch('GET', url)
  const {status} = file.info()
  if (status < 400) return file.path()
  file.flush()
  throw new Error(`the server answered ${status}`)
}
