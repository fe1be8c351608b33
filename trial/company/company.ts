import {people, type Person} from './directory/people.ts'

export type StoredFile = {data: Buffer; type: string; width?: number; height?: number}

/** One company. What a service keeps of it stands in the service's folder, made by `stateOf`. */
export type Company = {
  people: Person[]
  /** bearer token -> whose it is */
  tokens: Map<string, Person>
  /** one-time ticket -> whose it is */
  tickets: Map<string, Person>
  /** what a ticket tells beside its person, where it was made for one page */
  purposes: Map<string, object>
  /** uploaded files, by name */
  files: Map<string, StoredFile>
  nextId: () => number
}

export function newCompany(): Company {
  let last = 100_000
  return {
    people,
    tokens: new Map(),
    tickets: new Map(),
    purposes: new Map(),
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
