import {isRecord} from '../text/json'
import {SUCCESS, type Answer, type ApiEnvelope} from './envelope'

type Path<Input> = string | ((input: Input) => string)

/** One server call: how it is sent, where to, and what of its argument travels as query or body. */
export type Call<Operation extends string, Input, Data> = {
  send: Operation
  path: Path<Input>
  payload: (input: Input) => unknown
  /** makes of the reply's `data` what the callers get; without it they get what came */
  reads?: (data: unknown) => Data
  /** which answers say that it was done; without it those with the code 10200 */
  good?: (reply: ApiEnvelope) => boolean
}

const hasSucceeded = ({code}: ApiEnvelope): boolean => code === SUCCESS

/** The argument travels as it is. */
export const whole = (input: unknown): unknown => input
/** For calls whose argument is all in their path. */
export const nothing = (): undefined => undefined

/** An entry of a table. Whoever names the type of an answer gives the reader that makes it so. */
type Entry<Operation extends string> = {
  <Input = void>(path: Path<Input>, payload?: (input: Input) => unknown): Call<Operation, Input, unknown>
  <Input, Data>(
    path: Path<Input>,
    payload: (input: Input) => unknown,
    reads: (data: unknown) => Data,
  ): Call<Operation, Input, Data>
}

/** Makes the entries of a table that are sent by one operation of a client. */
const sentBy =
  <Operation extends string>(send: Operation): Entry<Operation> =>
  <Input, Data>(
    path: Path<Input>,
    payload: (input: Input) => unknown = whole,
    reads?: (data: unknown) => Data,
  ): Call<Operation, Input, Data> => ({send, path, payload, reads})

export const get = sentBy('get')
export const post = sentBy('post')
export const postForm = sentBy('postForm')
export const getJsonByToken = sentBy('getJsonByToken')
export const getFormByToken = sentBy('getFormByToken')
export const postJsonByToken = sentBy('postJsonByToken')
export const postFormByToken = sentBy('postFormByToken')
export const putJsonByToken = sentBy('putJsonByToken')
export const putFormByToken = sentBy('putFormByToken')
export const deleteFormByToken = sentBy('deleteFormByToken')

/** A call that is done with whatever is answered. */
export const anyAnswer = <Input, Data, Operation extends string>(call: Call<Operation, Input, Data>): typeof call => ({
  ...call,
  good: () => true,
})

/** What such a call tells counts, whatever its code says: `{...get('/x'), ...tellsAnyhow}`. */
export const tellsAnyhow = {good: (reply: ApiEnvelope) => hasSucceeded(reply) || isRecord(reply.data)}

type Table = Record<string, Call<string, any, any>>

/** A client that tells the user why something failed resolves with that. */
type Client<Operation extends string> = Record<
  Operation,
  (path: string, payload?: unknown) => Promise<ApiEnvelope<any> | {told: string} | undefined>
>

export type Api<Calls extends Table> = {
  [Name in keyof Calls]: NonNullable<Calls[Name]> extends Call<string, infer Input, infer Data>
    ? (input: Input) => Promise<Answer<Data>>
    : never
}

const unanswered = (message: string): Answer => ({done: false, lost: true, code: 0, message, data: undefined})

/**
 * The functions of a table of calls, sent by `client`. They never reject: an answer says itself whether it is a good
 * one. `unsaid` is what the user hears where nobody answers, or refuses without a word.
 */
export function api<Calls extends Table>(
  client: Client<Calls[keyof Calls]['send']>,
  calls: Calls,
  unsaid = '网络错误',
): Api<Calls> {
  const functions = Object.entries(calls).map(([name, {send, path, payload, reads = whole, good = hasSucceeded}]) => [
    name,
    async (input: unknown): Promise<Answer> => {
      const to = typeof path === 'string' ? path : path(input)
      try {
        const reply = await client[send as Calls[keyof Calls]['send']](to, payload(input))
        if (!reply || 'told' in reply) return {...unanswered(''), ...reply}
        const done = good(reply)
        return {...reply, done, message: reply.message || (done ? '' : unsaid), data: reads(reply.data)}
      } catch {
        return unanswered(unsaid)
      }
    },
  ])
  return Object.fromEntries(functions)
}
