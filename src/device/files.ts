import BlobUtil from 'react-native-blob-util'

export type LocalFile = {uri: string; name: string; type: string}

/** Loads a file into the app's document directory; gives its local address, or rejects. */
export async function download(address: string, name: string): Promise<string> {
  const path = `${BlobUtil.fs.dirs.DocumentDir}/${name}`
  const reply = await BlobUtil.config({path}).fetch('GET', address)
  if (reply.info().status === 200) return `file://${path}`
  await BlobUtil.fs.unlink(path).catch(() => undefined)
  throw new Error(`status ${reply.info().status}`)
}

/** A local file as the part of a form. */
export const filePart = async (file: LocalFile): Promise<Blob> => file as unknown as Blob

/** The address of a file that the host gave by its path. "#" and "?" would end it, and "%" begins a letter's number. */
export const localAddress = (path: string): string =>
  path.startsWith('/') ? `file://${path.replace(/[%#?]/g, encodeURIComponent)}` : path
