import BlobUtil from 'react-native-blob-util'

export type LocalFile = {uri: string; name: string; type: string}

/** So long may a file take, in ms. The phone itself waits for ever on a dead line, and loads only a few files at a time. */
const patience = 120_000

/** Loads a file into the app's document directory; gives its local address, or rejects. */
export async function download(address: string, name: string): Promise<string> {
  const path = `${BlobUtil.fs.dirs.DocumentDir}/${name}`
  const loading = BlobUtil.config({path}).fetch('GET', address)
  const timer = setTimeout(() => loading.cancel(), patience)
  try {
    const {status} = (await loading).info()
    if (status !== 200) throw new Error(`status ${status}`)
    return `file://${path}`
  } catch (error) {
    // A part of it may be there.
    await BlobUtil.fs.unlink(path).catch(() => undefined)
    throw error
  } finally {
    clearTimeout(timer)
  }
}

/** A local file as the part of a form. */
export const filePart = async (file: LocalFile): Promise<Blob> => file as unknown as Blob

/**
 * The address of a file that the host gave by its path, or by an address. "#" and "?" would end either, and in a path "%"
 * would begin a letter's number.
 */
export function localAddress(given: string): string {
  if (given.startsWith('/')) return `file://${given.replace(/[%#?]/g, encodeURIComponent)}`
  return given.startsWith('file:') ? given.replace(/[#?]/g, encodeURIComponent) : given
}
