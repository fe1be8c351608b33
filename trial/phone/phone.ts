import type {Navigator, TrialHost} from '../../src/device/host.web.ts'
import {canBeText, nameInAddress, placesAtStart, type Place, type Screen} from './address.ts'
import {bridge} from './bridge.ts'
import {launchableBy, type Extras, type Launchable, type Session} from './components.ts'
import {drawDesk, drawPlayed, drawScreens, nameOpenPage, noteCall, type Call} from './desk.ts'
import {$, icon} from './dom.ts'
import {drawHome, setBadge} from './home.ts'
import {createKeyboard} from './keyboard.ts'
import {closeTopViewer, closeViewers, onCover} from './viewers.ts'
import {turnWheels} from './wheels.ts'

/* The phone: opens the packages' components as its pages, and plays the host for them. */

type Open = Parameters<TrialHost['offers']>[1]

/** A package in its own script context. */
type Package = {
  frame: HTMLIFrameElement
  ready: Promise<Open>
  offered: (open: Open) => void
  tell?: (event: string, payload: string | undefined) => void
  heard: Map<string, number>
}

type Page = {place: Place; package: Package; element: HTMLElement; close: () => void; navigator?: Navigator}

const address = new URLSearchParams(location.search)
const plain = address.has('plain')
const statusBarHeight = 24

const packages = new Map<string, Package>()
const calls: Call[] = []
let pages: Page[] = []
/** Pages that are still to be opened again after a reload. */
let toCome = placesAtStart
let session: object | undefined

function packageOf(name: string): Package {
  const known = packages.get(name)
  if (known) return known
  const frame = document.createElement('iframe')
  frame.name = name
  frame.src = `/frame/${name}`
  let offered!: (open: Open) => void
  const ready = new Promise<Open>(resolve => (offered = resolve))
  const made: Package = {frame, ready, offered, heard: new Map()}
  packages.set(name, made)
  $('#frames').append(frame)
  frame.addEventListener('load', () => {
    keyboard.watch(frame)
    turnWheels(frame)
  })
  return made
}

/** The object that a package finds in its frame, before its first line runs. */
function host(name: string): TrialHost {
  const own = packageOf(name)
  return {
    call(module, method, args) {
      // As over a bridge: nothing is shared between the two sides.
      const call: Call = {module, method, args: JSON.parse(JSON.stringify(args))}
      calls.push(call)
      if (!plain) noteCall(call)
      return bridge[module]?.[method]?.({closePage, emit, setBadge, home, open: openBeside, act, refuses}, ...call.args)
    },
    listen(listener) {
      own.tell = listener
    },
    heard(event, listeners) {
      own.heard.set(event, listeners)
      setTimeout(sendWaiting)
    },
    offers(_names, open) {
      own.offered(open)
    },
    navigates,
    statusBarHeight,
    fontScale: Number(address.get('fontScale') ?? 1),
  }
}

type Launch = {to: Package; event: string; payload: object}

/** The launch events that new pages are still to get. */
let waiting: Launch[] = []

/** Sends the launch events as soon as somebody hears them: before that they would be lost. */
function sendWaiting(): void {
  const isHeard = ({to, event}: Launch) => Boolean(to.heard.get(event))
  const heard = waiting.filter(isHeard)
  waiting = waiting.filter(launch => !isHeard(launch))
  for (const {to, event, payload} of heard) {
    session = payload
    nameOpenPage(pages.at(-1)?.place.open, userName())
    to.tell?.(event, JSON.stringify(payload))
  }
}

/** Opens a component as the host does: with its launch properties, and then its launch event. */
const open = (name: string, extras: Extras = {}, inPackage?: string): Promise<void> =>
  openPlace({open: name, package: inPackage === launchableBy(name)?.package ? undefined : inPackage, extras, screens: []})

async function openPlace(place: Place): Promise<void> {
  const component = launchableBy(place.open, place.package)
  if (!component) throw new Error(`no package has a component ${place.open}`)
  const {user, ...own} = place.extras
  const started = showStarting(component)
  const [run, known] = await Promise.all([
    packageOf(component.package).ready,
    fetch(`/trial/session?user=${encodeURIComponent(user ?? '')}`).then(reply => reply.json() as Promise<Session>),
  ])
  started()
  waiting.push({to: packageOf(component.package), event: component.event, payload: component.payload(known, own)})
  launch(place, component, run, known, own)
  sendWaiting()
}

/** Opens another component for whoever uses the phone. */
const openBeside = (component: string, details: object = {}): void =>
  void open(component, {...details, user: (session as {userInfo?: {userId?: string}} | undefined)?.userInfo?.userId})

/** A package that is still being built or loaded takes a while; the phone says so. */
function showStarting({label, icon: name}: Launchable): () => void {
  $('#starting').replaceChildren(icon(name), label)
  $('#starting').hidden = false
  return () => ($('#starting').hidden = true)
}

function failed(name: string): void {
  $('#starting').textContent =
    `The package ${name} could not be loaded. The terminal says why. Reload this page once it is mended.`
  $('#starting').hidden = false
}

function launch(place: Place, component: Launchable, run: Open, known: Session, extras: Extras): void {
  const own = packageOf(component.package)
  const frame = own.frame.contentDocument!
  const element = frame.createElement('div')
  element.className = 'page'
  frame.body.append(element)
  const close = run(component.name, element, component.properties?.(known, extras) ?? {})
  pages = [...pages, {place, package: own, element, close}]
  toCome = toCome.filter(other => other !== place)
  showTop()
}

/** Covered pages stay alive, but can be neither seen nor reached. */
function showTop(): void {
  const top = pages.at(-1)
  for (const page of pages) {
    page.element.inert = page !== top
    page.element.style.visibility = page === top ? 'visible' : 'hidden'
  }
  for (const {frame} of packages.values()) frame.classList.toggle('shown', frame === top?.package.frame)
  $('#home').inert = top !== undefined
  namePlaces()
  if (plain) return
  nameOpenPage(top?.place.open, userName())
  drawPlayed(top?.place.open, userName)
  drawScreens((top && launchableBy(top.place.open)?.apart) ?? [], show)
}

const namePlaces = (): void => nameInAddress([...pages.map(({place}) => place), ...toCome])

const pushed = ([name, params]: Screen) => ({type: 'PUSH', payload: {name, params}})

/** A page can change its screens from now on. */
function navigates(element: Element, navigator: Navigator): void {
  const page = pages.find(other => other.element === element)
  if (!page) return
  // Another user's page begins anew.
  if (!page.navigator) page.place.screens.forEach(screen => navigator.dispatch(pushed(screen)))
  page.navigator = navigator
  const follow = () => {
    const [, ...above] = navigator.getRootState()?.routes ?? []
    let screens = above.map(({name, params}): Screen => [name, params])
    while (!canBeText(screens)) screens = screens.slice(0, -1)
    page.place = {...page.place, screens}
    namePlaces()
  }
  follow()
  navigator.addListener('state', follow)
}

/** Whom the page on top was opened for. */
function userName(): string {
  const {userName: name, userInfo} = (session ?? {}) as {userName?: string; userInfo?: {userName?: string}}
  return userInfo?.userName ?? name ?? ''
}

const closing = new Set<Page>()

/** Closes the page on top. A page may ask by several modules at once, and is still one page. */
function closePage(): void {
  const top = pages.at(-1)
  if (!top || closing.has(top)) return
  closing.add(top)
  // The page's own code has asked for this and must come to its end first.
  setTimeout(() => close(top))
}

function close(page: Page): void {
  if (!pages.includes(page)) return
  if (page === pages.at(-1)) keyboard.hide()
  pages = pages.filter(other => other !== page)
  closing.delete(page)
  showTop()
  page.close()
  page.element.remove()
}

/** Closes everything, as if the phone had just been switched on. */
function home(): void {
  closeViewers()
  $('#starting').hidden = true
  for (const page of [...pages].reverse()) close(page)
}

function emit(event: string, payload?: unknown): void {
  const json = payload === undefined ? undefined : JSON.stringify(payload)
  for (const {tell} of packages.values()) tell?.(event, json)
}

function back(): void {
  if (closeTopViewer()) return
  if (keyboard.shown()) keyboard.hide()
  else pages.at(-1)?.package.tell?.('hardwareBackPress', undefined)
}

/** The user does something outside the app. */
async function act(does: string, details: object = {}): Promise<unknown> {
  const {userId, userInfo} = (session ?? {}) as {userId?: string; userInfo?: {userId: string}}
  const as = userId ?? userInfo?.userId
  const body = JSON.stringify({...details, as, does})
  const reply = await fetch('/trial/act', {method: 'POST', headers: {'content-type': 'application/json'}, body})
  return reply.json()
}

/** Methods that the phone is to refuse, once for each time they stand here. */
let refused: string[] = []

const refuse = (...methods: string[]): void => void (refused = [...refused, ...methods])

function refuses(method: string): boolean {
  const at = refused.indexOf(method)
  refused = refused.filter((_, place) => place !== at)
  return at >= 0
}

const keyboard = createKeyboard({
  field() {
    const active = pages.at(-1)?.package.frame.contentDocument?.activeElement as HTMLElement | null | undefined
    return active?.matches('input, textarea, [contenteditable]') ? active : undefined
  },
  changed: place => emit('trialKeyboard', place),
})

let frontSince = -Infinity
onCover(covered => {
  frontSince = performance.now()
  emit('trialFront', !covered)
})

/** Opens a screen of the page on top, also one that no control leads to. */
const show = (name: string, parameters?: object): void => pages.at(-1)?.navigator?.dispatch(pushed([name, parameters]))

const trial = {
  host,
  failed,
  open,
  show,
  emit,
  back,
  home,
  refuse,
  calls,
  /** how long ago a page of the host has come or gone, in ms */
  frontFor: (): number => performance.now() - frontSince,
  get session() {
    return session
  },
}
Object.assign(window, {trial})
export type Trial = typeof trial

/** A small window shows the whole phone, only smaller. */
function fit(): void {
  const height = $('#phone').offsetHeight + 32
  $('main').style.setProperty('zoom', String(Math.min(1, innerHeight / height)))
}

document.body.classList.toggle('plain', plain)
for (const size of ['width', 'height']) {
  if (address.has(size)) $('#screen').style.setProperty(`--${size}`, `${Number(address.get(size))}px`)
}
nameOpenPage(undefined)
drawHome(component => void open(component.name, {}, component.package))
$('#back').onclick = back
$('#homeKey').onclick = home
if (!plain) {
  void drawDesk()
  fit()
  addEventListener('resize', fit)
}

packageOf(launchableBy(placesAtStart.at(-1)?.open ?? 'circle')?.package ?? 'main')
for (const place of placesAtStart) await openPlace(place)
