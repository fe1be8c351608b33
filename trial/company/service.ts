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

/** A page of a web service, as HTML. Whoever brings a good ticket is logged in by it, once. */
export type WebPage = (asked: Omit<Asked, 'user' | 'body'> & {user?: Person}) => string

/** One folder's share of the company's servers. */
export type Service = {
  calls: Calls
  /** answered without a token */
  openCalls?: Calls
  acts?: Record<string, Act>
  /** path -> page */
  pages?: Record<string, WebPage>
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

const escape = (text: string): string => text.replace(/[&<>"]/g, sign => `&#${sign.charCodeAt(0)};`)

/** A button in a web page that sends the app a text. */
export const telling = (caption: string, text: string): string =>
  `<button onclick="tell(this.dataset.text)" data-text="${escape(text)}">${escape(caption)}</button>`

/** The looks that the web services share; `lines` are HTML. */
export const webPage = (title: string, lines: string[]): string => `<!doctype html><html lang="zh"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><style>body{font:16px/1.6 sans-serif;margin:0;padding:20px;color:#353739}
h2{font-size:20px}button{margin:4px 8px 4px 0;padding:8px 18px;border:0;border-radius:8px;background:#3770eb;color:#fff;font-size:15px}
td{padding:8px 16px 8px 0;border-bottom:1px solid #e6e8eb}small{color:#7f848b}</style><script>
const tell = text => (window.ReactNativeWebView ?? {postMessage: told => parent.postMessage(told, '*')}).postMessage(text)</script>
<h2>${escape(title)}</h2>${lines.join('')}</html>`
