import {isRecord, textOf} from '../text/json'

/** What every server answers. */
export type ApiEnvelope<Data = unknown> = {
  code: number
  message?: string
  data: Data
  /** server time in ms, where a call gives it */
  timestamp?: number
  /** a total beside the data, where a call gives it */
  count?: number
}

export const SUCCESS = 10200

export const noNetwork = '网络连接失败,请退出重试'

/** How a call ended. */
export type Answer<Data = unknown> = Omit<ApiEnvelope, 'data'> & {
  /** Where it wasn't done, the user should hear it. It is empty where the client has told him already. */
  message: string
  /** no answer has reached the caller */
  lost?: boolean
  /** what the client has told the user of it */
  told?: string
} & ({done: true; data: Data} | {done: false; data: Data | undefined})

/** The server has said why not, as the client has told the user. For callers such an answer is `lost`, too. */
export const isRefused = ({told}: Answer): boolean => Boolean(told) && told !== noNetwork

/** How something ended that the user has asked for, and what is said of it. */
export type Outcome = Pick<Answer, 'done' | 'message'>

/** Why there is nothing to show, in words for the user. Beside them stands a way to try again, so nobody has to leave. */
export class Failure extends Error {
  /** what a message should still say of it: nothing where the client has told the user */
  readonly unsaid: string
  constructor({done, told, message}: Partial<Answer> = {}) {
    // A good answer that holds nothing may say that all went well.
    super((told || (!done && message) || '加载失败').replace(/[,，]请\S*[重再]试[。！!]?$/, ''))
    this.unsaid = told ? '' : this.message
  }
}

/** For whoever can do nothing without the data: rejects where it didn't come. */
export async function granted<Data>(asked: Promise<Answer<Data>>): Promise<Answer<Data> & {done: true}> {
  const answer = await asked
  if (!answer.done) throw new Failure(answer)
  return answer
}

/** What an answer holds. Some services wrap their lists twice. */
export const contentIn = ({data}: Answer): unknown => (isRecord(data) && 'data' in data ? data.data : data)

/** An answer's envelope, if it has one. Screens show its message, which may therefore be nothing but a text. */
export const envelopeOf = (body: unknown): ApiEnvelope<any> | undefined =>
  isRecord(body) && 'code' in body ? {...(body as ApiEnvelope), message: textOf(body.message) || undefined} : undefined
