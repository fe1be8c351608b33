import {envelopeOf, type ApiEnvelope} from './envelope'
import {send, type Request} from './send'

/** What a caller may set itself. Its headers give way to those of the operation. */
type HttpOptions = Pick<Request, 'baseURL' | 'headers' | 'responseType'>

type TokenHttpSettings = {
  /** where requests go, and where PUT requests go; read at every request */
  baseURL: () => string
  putBaseURL?: () => string
  /** the bearer token, read at every request */
  token: () => string
  /** what some servers expect beside it */
  besideToken?: Record<string, string>
  path?: (path: string) => string
  /** sees every envelope before the caller does, with the token that was sent for it */
  onReply?: (reply: ApiEnvelope, sent: string) => void
}

type Operation = <Data = unknown>(path: string, payload?: unknown, options?: HttpOptions) => Promise<ApiEnvelope<Data>>

/** How long a request waits for its answer, in ms. */
const patience = 30_000

const jsonHeader = {'Content-Type': 'application/json; charset=UTF-8'}
// The servers know this header by its name without a hyphen. It leaves the real content type as it is.
const formHeader = {ContentType: 'application/x-www-form-urlencoded; charset=UTF-8'}
const formEncoded = {'Content-Type': 'application/x-www-form-urlencoded'}

/**
 * The client of the services that know a user by a bearer token. An operation resolves with the reply's
 * envelope, whatever its code, and rejects where there is no answer or its status is outside 200 to 299.
 */
export function createTokenHttp({baseURL, putBaseURL = baseURL, token, besideToken, path: rewrite, onReply}: TokenHttpSettings) {
  async function run(request: Request, options: HttpOptions): Promise<unknown> {
    const {status, body} = await send({...request, ...options})
    if (status < 200 || status > 299) throw new Error(`${request.path}: status ${status}`)
    return body
  }

  function operation(
    method: Request['method'],
    {headers: own = {}, byToken = true}: {headers?: Record<string, string>; byToken?: boolean} = {},
  ): Operation {
    const headers = byToken ? {...own, ...besideToken} : own
    return async <Data>(path: string, payload?: unknown, options: HttpOptions = {}) => {
      const inQuery = method === 'GET' || method === 'DELETE'
      const request: Request = {
        method,
        baseURL: method === 'PUT' ? putBaseURL() : baseURL(),
        path: rewrite ? rewrite(path) : path,
        timeout: patience,
        ...(inQuery ? {query: payload as object} : {body: payload}),
      }
      const sent = token()
      const bearer: Record<string, string> = byToken ? {Authorization: `Bearer ${sent}`} : {}
      const reply = envelopeOf(await run(request, {...options, headers: {...options.headers, ...headers, ...bearer}}))
      if (!reply) throw new Error(`${path}: unreadable answer`)
      onReply?.(reply, sent)
      return reply as ApiEnvelope<Data>
    }
  }

  return {
    get: operation('GET', {byToken: false}),
    post: operation('POST', {byToken: false}),
    put: operation('PUT', {byToken: false}),
    del: operation('DELETE', {byToken: false}),
    postForm: operation('POST', {byToken: false, headers: {...formHeader, ...formEncoded}}),
    postFormByToken: operation('POST', {headers: formHeader}),
    postJsonByToken: operation('POST', {headers: jsonHeader}),
    getJsonByToken: operation('GET', {headers: jsonHeader}),
    getFormByToken: operation('GET', {headers: formHeader}),
    putJsonByToken: operation('PUT', {headers: jsonHeader}),
    putFormByToken: operation('PUT', {headers: {...formHeader, ...formEncoded}}),
    deleteFormByToken: operation('DELETE', {headers: formHeader}),

    /** A file, as binary data. */
    async getFileFormByToken(path: string, query?: object, options: HttpOptions = {}): Promise<unknown> {
      const headers = {...options.headers, ...formHeader, Authorization: `Bearer ${token()}`}
      return run(
        {method: 'GET', baseURL: baseURL(), path: rewrite ? rewrite(path) : path, query},
        {responseType: 'blob', ...options, headers},
      )
    },
  }
}
