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

/** The code of a call that nobody answered. */
export const LOST = 0

/**
 * How a call ended. Where it wasn't done, `message` is what the user should hear; it is empty where the client has told
 * it already.
 */
export type Answer<Data = unknown> = {code: number; message: string; timestamp?: number; count?: number} & (
  | {done: true; data: Data}
  | {done: false; data: Data | undefined}
)

/** How something ended that the user has asked for, and what the server says of it. */
export type Outcome = {done: boolean; message: string}

const refused = '请求失败'

export function outcomeOf({code, message = ''}: ApiEnvelope): Outcome {
  const done = code === SUCCESS
  return {done, message: message || (done ? '' : refused)}
}

/** The same for a request that may get no answer. */
export const resultOf = (reply: Promise<ApiEnvelope>): Promise<Outcome> =>
  reply.then(outcomeOf, () => ({done: false, message: refused}))

/** For whoever has to show what the server says: rejects where it refused, or didn't answer, with what users are told. */
export async function granted<Data>(reply: Promise<ApiEnvelope<Data> | undefined>): Promise<ApiEnvelope<Data>> {
  const answer = await reply.catch(() => undefined)
  if (!answer || !('done' in answer ? answer.done : answer.code === SUCCESS)) throw new Error(answer?.message || refused)
  return answer
}

/** What an answer holds. Some services wrap their lists twice. */
export const contentIn = ({data}: ApiEnvelope): unknown => (isRecord(data) && 'data' in data ? data.data : data)

/** An answer's envelope, if it has one. Screens show its message, which may therefore be nothing but a text. */
export const envelopeOf = (body: unknown): ApiEnvelope<any> | undefined =>
  isRecord(body) && 'code' in body ? {...(body as ApiEnvelope), message: textOf(body.message) || undefined} : undefined
