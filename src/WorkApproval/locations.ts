import {parseJson, recordsOf, textOf} from '../text/json'

/** A place in a form is a text with its address and, from other programs, its coordinates. */
export const locationOf = (address: string): string => JSON.stringify([{address, lng: '', lat: ''}])

/** Older forms hold the bare address. */
export function addressOf(place: string): string {
  const list = parseJson(place)
  const [first] = recordsOf(list)
  return first ? textOf(first.address) : Array.isArray(list) ? '' : place
}
