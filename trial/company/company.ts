import {feeds, type Post} from './feed.ts'
import {people, type Person} from './people.ts'
import {processes, type Process} from './processes.ts'

export type StoredFile = {data: Buffer; type: string; width?: number; height?: number}

/** One company with all that changes in it. */
export type Company = {
  people: Person[]
  posts: Post[]
  introductions: Map<string, string>
  processes: Process[]
  /** "user id/kind of notice" -> how many are new */
  notices: Map<string, number>
  /** bearer token -> whose it is */
  tokens: Map<string, Person>
  /** one-time ticket -> whose it is */
  tickets: Map<string, Person>
  /** uploaded files, by name */
  files: Map<string, StoredFile>
  nextId: () => number
}

export function newCompany(): Company {
  let last = 100_000
  return {
    people,
    posts: feeds(Date.now()),
    introductions: new Map(people.slice(1).map(person => [person.userId, person.introduction])),
    processes: processes(Date.now()),
    notices: new Map([[`${people[0]!.userId}/1`, 2], [`${people[0]!.userId}/3`, 5]]),
    tokens: new Map(),
    tickets: new Map(),
    files: new Map(),
    nextId: () => (last += 1),
  }
}

const part = (value: object): string => Buffer.from(JSON.stringify(value)).toString('base64url')

/** A token of the form that the servers issue. */
export function issueToken(company: Company, person: Person): string {
  const token = `${part({alg: 'none'})}.${part({sub: person.userId, jti: company.nextId()})}.${part({trial: true})}`
  company.tokens.set(token, person)
  return token
}

export function issueTicket(company: Company, person: Person): string {
  const ticket = `ticket-${company.nextId()}-${person.userId}`
  company.tickets.set(ticket, person)
  return ticket
}
