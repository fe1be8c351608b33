import {envelopeOf, type ApiEnvelope} from './envelope'
import {send, type Request} from './send'

type Settings = {
  /** read at every request, so that a login holds for the next one */
  host: () => string
  token: () => string
  /** in ms */
  timeout: number
  /** the codes that callers deal with; without them all */
  accepts?: number[]
  /** tells the user why a request brought nothing */
  toast: (text: string) => void
}

const goodStatuses = [200, 201, 204]
const noAnswer = '网络连接失败,请退出重试'

/**
 * A client that shows every failure itself. A request resolves with the server's envelope, or with nothing, and
 * never rejects: callers end their step without a further word.
 */
export function createToastingHttp({host, token, timeout, accepts, toast}: Settings) {
  async function run(request: Pick<Request, 'method' | 'path' | 'query' | 'body'>): Promise<ApiEnvelope | undefined> {
    const headers = {Authorization: `Bearer ${token()}`}
    const reply = await send({...request, baseURL: host(), timeout, headers}).catch(() => undefined)
    if (!reply || reply.status < 200 || reply.status >= 500) return failed(noAnswer)
    const envelope = envelopeOf(reply.body)
    const good = envelope && goodStatuses.includes(reply.status) && (!accepts || accepts.includes(envelope.code))
    return good ? envelope : failed(envelope?.message ?? 'Error')
  }

  function failed(text: string): undefined {
    toast(text)
    return undefined
  }

  type Operation = <Data = unknown>(path: string, payload?: unknown) => Promise<ApiEnvelope<Data> | undefined>
  return {
    get: ((path, query) => run({method: 'GET', path, query: query as object})) as Operation,
    post: ((path, body = {}) => run({method: 'POST', path, body})) as Operation,
  }
}
