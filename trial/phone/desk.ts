import {$, element} from './dom.ts'

/* Beside the phone: what the app asked of the host and of the servers, and what may happen to it meanwhile. */

const note = (kind: 'host' | 'server', title: string, details: unknown, short = JSON.stringify(details)): void => {
  const head = element('summary', {}, element('b', {className: kind, textContent: title}), ` ${short}`)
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
    const trouble = status === 200 ? '' : status ? ` (${status})` : ' (no answer)'
    note('server', `${method} ${path}${trouble}`, {query, body}, JSON.stringify(body ?? query))
  }
  setTimeout(() => void noteRequests(from + asked.length), 1000)
}

const post = (path: string, body: object): Promise<Response> =>
  fetch(path, {method: 'POST', headers: {'content-type': 'application/json'}, body: JSON.stringify(body)})

const acts: Record<string, () => unknown> = {
  'A colleague posts': () => post('/trial/act', {does: 'post', content: '刚刚开完评审会，下周一开始二期开发！'}),
  'No answer, once': () => post('/trial/trouble', {path: '/', drop: true}),
  'Slow answers': () => post('/trial/trouble', {path: '/', delay: 3000, times: 5}),
  async 'Start afresh'() {
    await post('/trial/reset', {})
    localStorage.clear()
    location.reload()
  },
}

export async function drawDesk(): Promise<void> {
  $('#acts').append(...Object.entries(acts).map(([textContent, onclick]) => element('button', {textContent, onclick})))
  const before = await fetch('/trial/requests').then(reply => reply.json() as Promise<Asked[]>)
  void noteRequests(before.length)
}

/** Names the page that is open, with the address that opens it at once. */
export function nameOpenPage(name: string | undefined): void {
  const address = `/?open=${name ?? 'circle'}`
  $('#address').replaceChildren(
    name ? `Open now: ${name}. Its address: ` : 'Tap an icon, or begin with a page: ',
    element('a', {href: address, textContent: address}),
  )
}

/** Buttons for those screens of the page on top that no control leads to. */
export function drawScreens(names: string[], show: (name: string) => void): void {
  $('#screens').replaceChildren(...names.map(name => element('button', {textContent: name, onclick: () => show(name)})))
  $('#screens').parentElement!.hidden = names.length === 0
}
