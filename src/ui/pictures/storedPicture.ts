import {storageHost} from '../../../deployment'

/** A picture's address for a width in pixels. Only our own storage makes pictures smaller; others stay as they are. */
export const inWidth = (address: string, width: number): string =>
  address.includes(storageHost) && !address.includes('?') ? `${address}?x-oss-process=image/resize,w_${width},limit_0` : address

/** Our storage makes a picture of a video's first frame, turned upright. */
export const firstFrameOf = (video: string): string => `${video}?x-oss-process=video/snapshot,t_0,f_jpg,w_0,h_0,m_fast,ar_auto`

/** The address of a square that a picture fits into, also where the address has other wishes already. */
export function inSquare(address: string, side: number): string {
  if (address === '' || address.startsWith('data:')) return address
  const wish = `/resize,h_${side},w_${side}`
  return address.includes('?x-oss-process=image/') ? address + wish : `${address}?x-oss-process=image${wish}`
}
