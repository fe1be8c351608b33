import {isRecord, parseJson} from '../text/json'
import {setServerTime} from './serverTime'

export type Request = {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE'
  baseURL?: string
  path: string
  query?: object
  body?: unknown
  headers?: Record<string, string>
  responseType?: 'json' | 'blob'
  /** in ms; without it a request waits as long as it takes */
  timeout?: number
  /** for uploads, in ms: how long nothing may move */
  patience?: number
  onProgress?: (loaded: number, total: number) => void
}

export type Reply = {status: number; body: unknown}

const keptFor = 10_000
/** What was asked ahead -> its answer, for whoever asks the same. */
const kept = new Map<string, Promise<Reply>>()
/** What is sent right now is asked ahead. */
let ahead = false

/**
 * Sends what a page that isn't drawn yet will ask for. Whoever then sends exactly the same, for the same user to the
 * same server, gets this answer, once. `ask` must send at once, without waiting for anything.
 */
export function askAhead(ask: () => unknown): void {
  ahead = true
  try {
    ask()
  } finally {
    ahead = false
  }
}

function keep(question: string, reply: Promise<Reply>): void {
  const forget = () => kept.get(question) === reply && kept.delete(question)
  kept.set(question, reply)
  reply.catch(forget)
  setTimeout(forget, keptFor)
}

export function send(request: Request): Promise<Reply> {
  if (ahead) {
    keep(JSON.stringify(request), sendNow(request))
    // Nobody waits for this answer yet, so nobody may judge it.
    return new Promise(() => undefined)
  }
  if (kept.size === 0) return sendNow(request)
  const question = JSON.stringify(request)
  const reply = kept.get(question)
  kept.delete(question)
  return reply ?? sendNow(request)
}

const isAddress = /^([a-z][a-z\d+.-]*:)?\/\//i

/** Each value under its name; those of a list under the same one. What isn't there isn't sent. */
const encoded = (values: object): string =>
  Object.entries(values)
    .flatMap(([name, value]) => (Array.isArray(value) ? value.map(one => [`${name}[]`, one]) : [[name, value]]))
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value)}`)
    .join('&')

function addressOf({baseURL, path, query = {}}: Request): string {
  const address = !baseURL || isAddress.test(path) ? path : `${baseURL.replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}`
  const asked = encoded(query)
  return asked ? address + (address.includes('?') ? '&' : '?') + asked : address
}

const typeHeader = 'Content-Type'

/** Start the clocks of all uploads anew: a phone sends a few files at a time, and the others wait for their turn. */
const clocks = new Set<() => void>()

/**
 * Sends one request, within this call: a library would have a phone think before the first one leaves. Resolves with
 * every reply, whatever its status; rejects only where there is none (no network, no answer in time).
 */
const sendNow = (request: Request): Promise<Reply> =>
  new Promise((resolve, reject) => {
    const {method, body, headers = {}, responseType, timeout = 0, patience, onProgress} = request
    const line = new XMLHttpRequest()
    let timer: ReturnType<typeof setTimeout> | undefined
    const startClock = () => {
      clearTimeout(timer)
      timer = setTimeout(() => line.abort(), patience)
    }
    const ended = (reply?: Reply) => {
      clocks.delete(startClock)
      clearTimeout(timer)
      if (reply) resolve(reply)
      else reject(new Error(`${request.path}: no answer`))
    }
    line.open(method, addressOf(request))
    line.timeout = timeout
    // The headers say who asks. A phone would add what its web pages keep, which may be somebody else's login.
    line.withCredentials = false
    if (responseType === 'blob') line.responseType = responseType
    line.onload = () => {
      const told = responseType === 'blob' ? undefined : parseJson(line.responseText)
      // A network's own login page may answer in a server's place.
      if (isRecord(told)) setServerTime(line.getResponseHeader('Date'))
      ended({status: line.status, body: told ?? (responseType === 'blob' ? line.response : line.responseText)})
    }
    line.onerror = line.ontimeout = line.onabort = () => ended()
    if (patience || onProgress) {
      line.upload.onprogress = ({loaded, total, lengthComputable}) => {
        for (const start of clocks) start()
        onProgress?.(loaded, lengthComputable ? total : loaded)
      }
    }

    const isForm = body instanceof FormData
    const isText = body !== undefined && !isForm
    const {[typeHeader]: named, ...others} = headers
    const type = isText ? (named ?? 'application/json') : method === 'GET' ? named : undefined
    const sent = {Accept: 'application/json, text/plain, */*', ...others, ...(type && {[typeHeader]: type})}
    for (const [name, value] of Object.entries(sent)) line.setRequestHeader(name, value)
    if (patience) {
      clocks.add(startClock)
      startClock()
    }
    if (isText) line.send(type!.includes('urlencoded') ? encoded(body as object) : JSON.stringify(body))
    else line.send(body)
  })
