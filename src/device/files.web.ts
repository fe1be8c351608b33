import {Image} from 'react-native'
import type * as Phone from './files'

/** A browser keeps copies by itself, under the same address. */
export const download: typeof Phone.download = async address => {
  await Image.prefetch(address)
  return address
}

export const filePart: typeof Phone.filePart = async ({uri, name, type}) =>
  new File([await (await fetch(uri)).blob()], name, {type})

export const localAddress: typeof Phone.localAddress = path => path
