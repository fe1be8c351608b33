import {storageHost} from '../../deployment'

/** A picture's address for a width in pixels. Only our own storage makes pictures smaller; others stay as they are. */
export const inWidth = (address: string, width: number): string =>
  address.includes(storageHost) && !address.includes('?') ? `${address}?x-oss-process=image/resize,w_${width},limit_0` : address
