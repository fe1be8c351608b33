import {$, element} from './dom.ts'

/* Beside the phone: what the app asked of the host and of the servers, and what may happen to it meanwhile. */

/** Only the last part of a long path tells one line from the next. */
function titleOf(kind: 'host' | 'server', title: string): Node[] {
  const at = Math.max(title.lastIndexOf('/'), title.lastIndexOf('.')) + 1
  return [element('span', {textContent: title.slice(0, at)}), element('b', {className: kind, textContent: title.slice(at)})]
}

const note = (kind: 'host' | 'server', title: string, details: unknown, short = JSON.stringify(details)): void => {
  const head = element('summary', {}, ...titleOf(kind, title), element('i', {textContent: short}))
  const text = element('pre', {textContent: JSON.stringify(details, undefined, 2)})
  $('#log').prepend(element('li', {}, element('details', {}, head, text)))
}

export type Call = {module: string; method: string; args: unknown[]}

export const noteCall = ({module, method, args}: Call): void =>
  note('host', `${module}.${method}`, args, args.map(argument => JSON.stringify(argument)).join(', '))

type Asked = {method: string; path: string; query: object; body: unknown; status: number}

/** Adds the requests that have reached the company since the last look. */
async function noteRequests(from: number): Promise<void> {
  const asked = await fetch(`/trial/requests?from=${from}`)
    .then(reply => reply.json() as Promise<Asked[]>)
    .catch(() => [])
  for (const {method, path, query, body, status} of asked) {
    if (path !== '/trial/act') countOne()
    const trouble = status === 200 ? '' : status ? ` (${status})` : ' (no answer)'
    note('server', `${method} ${path}${trouble}`, {query, body}, JSON.stringify(body ?? query))
  }
  setTimeout(() => void noteRequests(from + asked.length), 1000)
}

const post = (path: string, body: object): Promise<Response> =>
  fetch(path, {method: 'POST', headers: {'content-type': 'application/json'}, body: JSON.stringify(body)})

/** Which buttons' troubles the next answers will have, the next one first. */
let troubles: string[] = []

function expect(next: string[]): void {
  troubles = next
  for (const button of $('#acts').querySelectorAll('button')) {
    button.classList.toggle('inForce', troubles.includes(button.textContent))
  }
}

const countOne = (): void => expect(troubles.slice(1))

const [fails, slow] = ['Next answer fails', 'Next 5 answers take 3 s'] as const

function make(trouble: string, times: number, kind: object): Promise<Response> {
  expect([...troubles, ...Array<string>(times).fill(trouble)])
  return post('/trial/trouble', {path: '/', times, ...kind})
}

const acts: Record<string, () => unknown> = {
  'A colleague posts': () => post('/trial/act', {does: 'post', content: '刚刚开完评审会，下周一开始二期开发！'}),
  [fails]: () => make(fails, 1, {drop: true}),
  [slow]: () => make(slow, 5, {delay: 3000}),
  async 'Start afresh'() {
    await post('/trial/reset', {})
    localStorage.clear()
    location.reload()
  },
}

/** What others do with whoever has a chat open: button -> who does what. */
type Played = Record<string, (me: string) => {as?: string; does: string; [more: string]: unknown}>

const customer = '方圆'
const agent = '林晓彤'
const played: Record<string, Played> = {
  customerServer: {
    'A customer comes': () => ({as: customer, does: 'comeToService'}),
    writes: () => ({as: customer, does: 'ask', content: '请问什么时候发货？[疑问]'}),
    'sends a picture': () => ({as: customer, does: 'ask', kind: 'picture'}),
    'sends a film': () => ({as: customer, does: 'ask', kind: 'video'}),
    reads: () => ({as: customer, does: 'readAnswers'}),
    'takes it back': () => ({as: customer, does: 'takeBackQuestion'}),
    leaves: () => ({as: customer, does: 'leaveService'}),
  },
  customer: {
    'The robot receives': () => ({does: 'receive', by: 'robot'}),
    'an agent': () => ({does: 'receive', by: 'agent'}),
    'a queue': () => ({does: 'receive', by: 'queue'}),
    nobody: () => ({does: 'receive', by: 'nobody'}),
    'An agent takes over': me => ({as: agent, does: 'takeWaiting', customer: me}),
    answers: me => ({as: agent, does: 'answer', customer: me, content: '您好，正在为您查询。'}),
    'asks to be rated': me => ({as: agent, does: 'inviteRating', customer: me}),
  },
  customerServerHrm: {
    'Somebody applies': me => ({as: customer, does: 'deliverResume', recruiter: me}),
    writes: me => ({as: customer, does: 'writeInRecruiting', to: me, content: '您好，请问还在招聘吗？'}),
  },
  hrmApp: {
    'The recruiter writes': me => ({as: agent, does: 'writeInRecruiting', to: me, content: '明天下午方便面试吗？'}),
    'asks for the number': me => ({as: agent, does: 'askForNumber', candidate: me}),
    'tells the result': me => ({as: agent, does: 'tellResult', candidate: me}),
  },
}

/** Buttons for those who play with the page on top. */
export function drawPlayed(name: string | undefined, me: () => string): void {
  $('#played').replaceChildren(
    ...Object.entries(played[name ?? ''] ?? {}).map(([textContent, play]) =>
      element('button', {textContent, onclick: () => void post('/trial/act', play(me()))}),
    ),
  )
}

export async function drawDesk(): Promise<void> {
  $('#acts').append(...Object.entries(acts).map(([textContent, onclick]) => element('button', {textContent, onclick})))
  const before = await fetch('/trial/requests').then(reply => reply.json() as Promise<Asked[]>)
  void noteRequests(before.length)
}

let openPage: string | undefined

/** Names the page that is open and its user. */
export function nameOpenPage(name: string | undefined, user = ''): void {
  if (name && name !== openPage) $('#log').prepend(element('li', {className: 'page', textContent: name}))
  openPage = name
  const who = user && `You are ${user}. `
  $('#now').textContent = name ? `${who}Open now: ${name}.` : 'Tap an icon. The address keeps your place.'
}

/** Buttons for those screens of the page on top that no control leads to. */
export function drawScreens(names: string[], show: (name: string) => void): void {
  $('#screens').replaceChildren(...names.map(name => element('button', {textContent: name, onclick: () => show(name)})))
  $('#screens').parentElement!.hidden = names.length === 0
}
