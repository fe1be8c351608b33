import type {Company} from './company.ts'
import type {Person} from './directory/people.ts'

/** What a server call is asked with. */
export type Asked = {
  company: Company
  /** whose token the request carries */
  user: Person
  query: Record<string, string>
  body: any
  /** parts of the path that begin with ":" in the table */
  path: Record<string, string>
  /** the trial's own address */
  origin: string
}

/** Thrown by a handler that refuses. */
export class Refusal extends Error {
  code: number
  constructor(code: number, message: string) {
    super(message)
    this.code = code
  }
}

export type Handler = (asked: Asked) => unknown

/** "METHOD /path" -> what it answers as the envelope's `data`, or a whole `Reply`. */
export type Calls = Record<string, Handler>

/** What a person does while somebody else looks on. What it gives goes back to whoever asked for it. */
export type Act = (company: Company, person: Person, details: any) => object | void

/** One folder's share of the company's servers. */
export type Service = {
  calls: Calls
  /** answered without a token */
  openCalls?: Calls
  acts?: Record<string, Act>
}

/** What a service keeps of a company, made when it is first asked for. */
export function stateOf<State>(make: (company: Company) => State): (company: Company) => State {
  const kept = new WeakMap<Company, State>()
  return company => {
    const state = kept.get(company) ?? make(company)
    kept.set(company, state)
    return state
  }
}

/** For answers with more in the envelope than `data`. */
export class Reply {
  envelope: object
  constructor(envelope: object) {
    this.envelope = envelope
  }
}

export const LOGIN_LOST = 41001
export const GONE = 31001
