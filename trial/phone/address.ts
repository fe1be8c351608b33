import type {Extras} from './components.ts'

/*
 * The address names the page on top, with what it was opened with, and after "#" the screens that lie on its first one.
 * So a copied address leads there, and so does a reload, as after a change of the code. The pages below are kept beside
 * the address, for the reload alone.
 */

export type Screen = [name: string, parameters?: object]

/** A page as it can be opened once more. */
export type Place = {open: string; package?: string; extras: Extras; screens: Screen[]}

const query = [...new URLSearchParams(location.search)]
const isOfPhone = ([name]: [string, string]) => ['plain', 'width', 'height', 'fontScale'].includes(name)

/** What the address says of the phone itself, whatever is open. */
const ofPhone = query.filter(isOfPhone)

const valueOf = (text: string) => (/^-?\d{1,15}$/.test(text) ? Number(text) : text)

function placeInAddress(): Place[] {
  const {open, package: inPackage, ...extras} = Object.fromEntries(query.filter(entry => !isOfPhone(entry)))
  const screens = [...new URLSearchParams(location.hash.slice(1))]
  const place = {
    package: inPackage,
    extras: Object.fromEntries(Object.entries(extras).map(([name, text]) => [name, valueOf(text)])),
    screens: screens.map(([name, text]): Screen => (text ? [name, JSON.parse(text)] : [name])),
  }
  return open ? [{open, ...place}] : []
}

/** The pages that the phone begins with, the top one last. */
export const placesAtStart: Place[] = history.state ? JSON.parse(history.state) : placeInAddress()

/** Functions can't be written down. */
export const canBeText = (value: unknown): boolean =>
  typeof value === 'object' && value ? Object.values(value).every(canBeText) : typeof value !== 'function'

let named = JSON.stringify(placesAtStart)

const textOf = (entries: string[][]) => String(new URLSearchParams(entries)).replace(/=(?=&|$)/g, '')

/** Names the pages that are open now, the top one last. */
export function nameInAddress(places: Place[]): void {
  const state = JSON.stringify(places)
  if (state === named) return
  named = state
  const address = new URL('/', location.href)
  const {open, package: inPackage, extras, screens = []} = places.at(-1) ?? {}
  const about = Object.entries({open, package: inPackage, ...extras}).filter(([, value]) => value != null)
  address.search = textOf([...ofPhone, ...about.map(([name, value]) => [name, String(value)])])
  address.hash = textOf(screens.map(([name, given]) => [name, given ? JSON.stringify(given) : '']))
  history.pushState(state, '', address)
}

// The browser's own back and forward lead from one such address to another.
addEventListener('popstate', () => location.reload())
