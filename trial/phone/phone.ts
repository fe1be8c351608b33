import type {TrialHost} from '../../src/device/host.web.ts'
import {bridge} from './bridge.ts'
import {components, launchableBy, type Extras, type Launchable, type Session} from './components.ts'
import {closeTopViewer, closeViewers} from './viewers.ts'

/* The phone: opens the packages' components as its pages, and plays the host for them. */

type Call = {module: string; method: string; args: unknown[]}
type Open = Parameters<TrialHost['offers']>[1]

/** A package in its own script context. */
type Package = {
  frame: HTMLIFrameElement
  ready: Promise<Open>
  offered: (open: Open) => void
  tell?: (event: string, payload: string | undefined) => void
  heard: Map<string, number>
}

type Page = {name: string; package: Package; element: HTMLElement; close: () => void}

const $ = <Found extends HTMLElement>(selector: string): Found => document.querySelector<Found>(selector)!
const address = new URLSearchParams(location.search)
const statusBarHeight = 24
const keyboardHeight = 260

/** What each open page lets the phone show, the newest page last. */
const screens: {names: string[]; open: (name: string, parameters?: object) => void}[] = []

const packages = new Map<string, Package>()
const calls: Call[] = []
let pages: Page[] = []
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
  frame.addEventListener('load', () => watchKeyboard(frame))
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
      log(call)
      bridge[module]?.[method]?.({closePage, emit, setBadge}, ...call.args)
    },
    listen(listener) {
      own.tell = listener
    },
    heard(event, listeners) {
      own.heard.set(event, listeners)
      if (event === waiting?.event) setTimeout(sendWaiting)
    },
    offers(_names, open) {
      own.offered(open)
    },
    screens(names, open) {
      const offer = {names, open}
      screens.push(offer)
      drawScreens()
      return () => {
        screens.splice(screens.indexOf(offer), 1)
        drawScreens()
      }
    },
    statusBarHeight,
    fontScale: Number(address.get('fontScale') ?? 1),
  }
}

/** The launch event that a new page is still to get. */
let waiting: {event: string; payload: object} | undefined

/** Sends the launch event as soon as somebody hears it: before that it would be lost. */
function sendWaiting(): void {
  const {event, payload} = waiting ?? {event: '', payload: {}}
  if (![...packages.values()].some(({heard}) => (heard.get(event) ?? 0) > 0)) return
  waiting = undefined
  session = payload
  emit(event, payload)
}

/** Opens a component as the host does: with its launch properties, and then its launch event. */
async function open(name: string, extras: Extras = {}, inPackage?: string): Promise<void> {
  const component = launchableBy(name, inPackage)
  if (!component) throw new Error(`no package has a component ${name}`)
  const {user, ...own} = extras
  const [run, known] = await Promise.all([
    packageOf(component.package).ready,
    fetch(`/trial/session?user=${encodeURIComponent(user ?? '')}`).then(reply => reply.json() as Promise<Session>),
  ])
  waiting = {event: component.event, payload: component.payload(known, own)}
  launch(component, run, known, own)
  setTimeout(sendWaiting)
}

function launch(component: Launchable, run: Open, known: Session, extras: Extras): void {
  const own = packageOf(component.package)
  const frame = own.frame.contentDocument!
  const element = frame.createElement('div')
  element.className = 'page'
  frame.body.append(element)
  const close = run(component.name, element, component.properties?.(known, extras) ?? {})
  pages = [...pages, {name: component.name, package: own, element, close}]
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
}

function closePage(): void {
  const top = pages.at(-1)
  if (!top) return
  hideKeyboard()
  pages = pages.slice(0, -1)
  showTop()
  // The page's own code has asked for this and must come to its end first.
  setTimeout(() => {
    top.close()
    top.element.remove()
  })
}

function emit(event: string, payload?: unknown): void {
  const json = payload === undefined ? undefined : JSON.stringify(payload)
  for (const {tell} of packages.values()) tell?.(event, json)
}

function back(): void {
  if (closeTopViewer()) return
  if (!$('#keyboard').hidden) return hideKeyboard()
  pages.at(-1)?.package.tell?.('hardwareBackPress', undefined)
}

// The keyboard: a browser has none of its own, so the phone shows one while a text field has the focus.

const focused = (): HTMLElement | undefined => {
  const active = pages.at(-1)?.package.frame.contentDocument?.activeElement as HTMLElement | null | undefined
  return active?.matches('input, textarea, [contenteditable]') ? active : undefined
}

function watchKeyboard(frame: HTMLIFrameElement): void {
  const follow = () =>
    setTimeout(() => {
      const shown = focused() !== undefined
      if (shown === !$('#keyboard').hidden) return
      $('#keyboard').hidden = !shown
      const {innerHeight} = frame.contentWindow!
      emit('trialKeyboard', shown ? {height: keyboardHeight, top: innerHeight - keyboardHeight} : {height: 0, top: innerHeight})
    }, 20)
  frame.contentDocument!.addEventListener('focusin', follow)
  frame.contentDocument!.addEventListener('focusout', follow)
}

const hideKeyboard = (): void => focused()?.blur()

function drawKeyboard(): void {
  const rows = ['qwertyuiop', 'asdfghjkl', 'zxcvbnm']
  for (const row of rows) {
    const line = document.createElement('div')
    for (const letter of row) line.append(Object.assign(document.createElement('button'), {textContent: letter}))
    $('#keyboard').append(line)
  }
  const last = document.createElement('div')
  const space = Object.assign(document.createElement('button'), {className: 'wide', textContent: '空格'})
  const hide = Object.assign(document.createElement('button'), {className: 'hide', textContent: '收起', onclick: hideKeyboard})
  last.append(space, hide)
  $('#keyboard').append(last)
  $('#keyboard').addEventListener('mousedown', event => event.preventDefault())
}

// The home screen and the desk beside the phone.

const tiles = ['#3770eb', '#1fb893', '#ff9d2e', '#7b5ce6', '#f2784b', '#2f9fd0', '#d957b6']
const badges = new Map<string, HTMLElement>()

function drawHome(): void {
  Object.entries(components).forEach(([heading, list], group) => {
    const apps = Object.assign(document.createElement('div'), {className: 'apps'})
    for (const {name, label, package: inPackage} of list) {
      const app = Object.assign(document.createElement('button'), {className: 'app', title: name})
      app.style.setProperty('--tile', tiles[group % tiles.length]!)
      const badge = Object.assign(document.createElement('b'), {hidden: true})
      badges.set(name, badge)
      app.append(Object.assign(document.createElement('span'), {textContent: label[0]}), label, badge)
      app.onclick = () => void open(name, {}, inPackage)
      apps.append(app)
    }
    $('#home').append(Object.assign(document.createElement('h2'), {textContent: heading}), apps)
  })
}

function setBadge(component: string, count: number): void {
  const badge = badges.get(component)
  if (badge) Object.assign(badge, {textContent: count > 99 ? '99+' : String(count), hidden: !count})
}

function log({module, method, args}: Call): void {
  const line = document.createElement('li')
  const name = Object.assign(document.createElement('b'), {textContent: `${module}.${method}`})
  line.append(name, `(${args.map(argument => JSON.stringify(argument)).join(', ')})`)
  $('#log').prepend(line)
}

/** Opens a screen of the page on top, also one that no control leads to. */
const show = (name: string, parameters?: object): void => screens.at(-1)?.open(name, parameters)

function drawScreens(): void {
  const names = screens.at(-1)?.names ?? []
  const buttons = names.map(name =>
    Object.assign(document.createElement('button'), {textContent: name, onclick: () => show(name)}))
  $('#screens').replaceChildren(...buttons)
}

const post = (path: string, body: object): Promise<Response> =>
  fetch(path, {method: 'POST', headers: {'content-type': 'application/json'}, body: JSON.stringify(body)})

function drawDesk(): void {
  const acts: Record<string, () => unknown> = {
    同事发说说: () => post('/trial/act', {does: 'post', content: '刚刚开完评审会，下周一开始二期开发！'}),
    断网一次: () => post('/trial/trouble', {path: '/', drop: true}),
    服务器变慢: () => post('/trial/trouble', {path: '/', delay: 3000, times: 5}),
    重新开始: async () => {
      await post('/trial/reset', {})
      localStorage.clear()
      location.reload()
    },
  }
  for (const [label, run] of Object.entries(acts)) {
    $('#acts').append(Object.assign(document.createElement('button'), {textContent: label, onclick: run}))
  }
}

const tick = (): void => {
  $('#clock').textContent = new Date().toTimeString().slice(0, 5)
}

/** Closes everything, as if the phone had just been switched on. */
function home(): void {
  closeViewers()
  while (pages.length > 0) closePage()
}

const trial = {
  host,
  open,
  show,
  emit,
  back,
  home,
  calls,
  get session() {
    return session
  },
}
Object.assign(window, {trial})
export type Trial = typeof trial

document.body.classList.toggle('plain', address.has('plain'))
for (const size of ['width', 'height']) {
  if (address.has(size)) $('#screen').style.setProperty(`--${size}`, `${Number(address.get(size))}px`)
}
drawHome()
drawDesk()
drawKeyboard()
tick()
setInterval(tick, 10_000)
$('#back').onclick = back

const own = ['open', 'package', 'plain', 'width', 'height', 'fontScale']
const wanted = address.get('open')
packageOf(launchableBy(wanted ?? 'circle')?.package ?? 'main')
if (wanted) {
  const extras = [...address].filter(([name]) => !own.includes(name))
  const value = (text: string) => (/^-?\d{1,15}$/.test(text) ? Number(text) : text)
  void open(wanted, Object.fromEntries(extras.map(([name, text]) => [name, value(text)])), address.get('package') ?? undefined)
}
