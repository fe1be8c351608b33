import {recordOf, textOf} from '../text/json'
import {envelopeOf, noNetwork, SUCCESS, type ApiEnvelope} from './envelope'
import {send, type Request} from './send'

type Settings = {
  /** read at every request, so that a login holds for the next one */
  host: () => string
  token: () => string
  /** in ms */
  timeout: number
  /** the codes that callers deal with; without them all */
  accepts?: number[]
  /** called when a request leaves; the result tells the user why it brought nothing */
  toast: () => (text: string) => void
}

/** In place of an answer: what the user has been told. */
export type Told = {told: string}

const goodStatuses = [200, 201, 204]
const empty = 204

/** Some refusals say why, but carry no code. */
const messageIn = (body: unknown): string | undefined => textOf(recordOf(body).message) || undefined

/**
 * A client that shows every failure itself. A request resolves with the server's envelope, or with what it has told
 * the user, and never rejects: callers end their step without a further word.
 */
export function createToastingHttp({host, token, timeout, accepts, toast}: Settings) {
  async function run(request: Pick<Request, 'method' | 'path' | 'query' | 'body'>): Promise<ApiEnvelope | Told> {
    const headers = {Authorization: `Bearer ${token()}`}
    const tell = toast()
    const failed = (told = ''): Told => {
      tell(told || 'Error')
      return {told}
    }
    const reply = await send({...request, baseURL: host(), timeout, headers}).catch(() => undefined)
    if (!reply || reply.status < 200 || reply.status >= 500) return failed(noNetwork)
    const envelope = reply.status === empty ? {code: SUCCESS, data: undefined} : envelopeOf(reply.body)
    const good = envelope && goodStatuses.includes(reply.status) && (!accepts || accepts.includes(envelope.code))
    return good ? envelope : failed(envelope?.message ?? messageIn(reply.body))
  }

  type Operation = <Data = unknown>(path: string, payload?: unknown) => Promise<ApiEnvelope<Data> | Told | undefined>
  return {
    get: ((path, query) => run({method: 'GET', path, query: query as object})) as Operation,
    post: ((path, body = {}) => run({method: 'POST', path, body})) as Operation,
  }
}
