import axios from 'axios'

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
  /** for uploads, in ms: how long none of its bytes may move */
  patience?: number
  onProgress?: (loaded: number, total: number) => void
}

export type Reply = {status: number; body: unknown}

const keptFor = 10_000
const kept = new Map<string, Promise<Reply>>()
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

/**
 * Sends one request. Resolves with every reply, whatever its status; rejects only where there is none
 * (no network, no answer in time).
 */
async function sendNow({path, query, body, patience, onProgress, ...request}: Request): Promise<Reply> {
  const stop = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const moved = () => {
    clearTimeout(timer)
    if (patience) timer = setTimeout(() => stop.abort(), patience)
  }
  moved()
  const sending = axios.request({
    ...request,
    // No server goes by cookies. Looking for one, a browser would draw the page before the request leaves.
    xsrfCookieName: '',
    signal: stop.signal,
    url: path,
    params: query,
    data: body,
    // Where the body is undefined, the header that names its kind doesn't go out.
    ...(request.method === 'GET' && {transformRequest: () => null}),
    validateStatus: () => true,
    onUploadProgress:
      patience || onProgress
        ? ({loaded, total}) => {
            moved()
            onProgress?.(loaded, total ?? loaded)
          }
        : undefined,
  })
  const reply = await sending.finally(() => clearTimeout(timer))
  return {status: reply.status, body: reply.data}
}
