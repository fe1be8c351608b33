import {isRecord, recordsOf, textOf, wordOf} from '../text/json'
import type {Entry} from './choice'

type Foreign = Record<string, unknown>

/**
 * By which names the services call what we know of somebody. The first one that is filled counts: who is named as the
 * other side of a chat or friendship may stand beside the user who asks.
 */
const fields = {
  userId: ['toId', 'friendUid', 'userId', 'assigneeUserId', 'ccUserId', 'copierId', 'memberUserId'],
  staffId: ['staffId', 'assigneeStaffId', 'assignee', 'ccStaffId', 'ccOpenStaffId'],
  memberId: ['memberId', 'assigneeMemberId', 'ccMemberId'],
  staffOpenId: ['staffOpenId', 'assigneeOpenStaffId'],
  openId: ['openId', 'assigneeOpenUserId', 'ccOpenUserId'],
  companyId: ['compId'],
  name: ['toName', 'friendName', 'memberName', 'userName', 'username', 'assigneeUserName', 'ccUserName', 'memberUserName'],
  avatar: ['avatar'],
  phone: ['phoneNumber', 'phone'],
  department: ['departmentName'],
  position: ['positionName', 'memberPosition'],
}

type Field = keyof typeof fields

/** Somebody, whichever service told of them. What it didn't tell is an empty text. */
export type Person = Entry &
  Record<Field, string> & {
    /** what the service said, for fields that one screen alone reads */
    record: Foreign
  }

type Reading = {
  /** the ids by which people are told apart; one that agrees is enough */
  sameBy: Field[]
  /** further names, which mean something else in other services */
  own?: Partial<Record<Field, string[]>>
}

const readings = {
  staff: {sameBy: ['staffId'], own: {staffId: ['id']}},
  member: {sameBy: ['memberId', 'staffId', 'staffOpenId']},
  reportStaff: {sameBy: ['userId'], own: {staffId: ['id'], userId: ['ccStaffId'], name: ['copierName']}},
  teamMember: {sameBy: ['memberId'], own: {memberId: ['id']}},
  chatUser: {sameBy: ['userId']},
} satisfies Record<string, Reading>

export type PersonKind = keyof typeof readings

const firstOf = (record: Foreign, names: string[] = []): string => {
  const name = names.find(field => wordOf(record[field]))
  return name ? wordOf(record[name]) : ''
}

/** Members of a team carry their user beside them. */
const userOf = ({userDetail}: Foreign): Foreign =>
  isRecord(userDetail) ? {...userDetail, userId: userDetail.userId || userDetail.id} : {}

function keysOf(kind: PersonKind, ids: Record<Field, string>): string[] {
  const {sameBy}: Reading = readings[kind]
  return sameBy.filter(id => ids[id]).map(id => `${id} ${ids[id]}`)
}

function personOf(kind: PersonKind, record: Foreign): Person {
  const {own = {}}: Reading = readings[kind]
  const user = userOf(record)
  const read = {} as Record<Field, string>
  for (const field of Object.keys(fields) as Field[]) {
    read[field] = firstOf(record, fields[field]) || firstOf(user, fields[field]) || firstOf(record, own[field])
  }
  return {...read, record, keys: keysOf(kind, read)}
}

/** The people in a foreign list. Who has no id can't be chosen, and is left out. */
export const peopleIn = (kind: PersonKind, list: unknown): Person[] =>
  recordsOf(list)
    .map(record => personOf(kind, record))
    .filter(({keys}) => keys.length > 0)

/** People who come from another screen, told apart as this one does. */
export const knownAs = (kind: PersonKind, people: readonly Person[]): Person[] =>
  people.map(person => ({...person, keys: keysOf(kind, person)})).filter(({keys}) => keys.length > 0)

const isFilled = (value: unknown): boolean => value !== '' && value !== null && value !== undefined

const fill = <Known extends object>(known: Known, more: Known): Known => ({
  ...more,
  ...Object.fromEntries(Object.entries(known).filter(([, value]) => isFilled(value))),
})

/** Adds to somebody what a later answer knows of them. The ids they had stay; of their record the newer one counts. */
export function completeFrom(answer: readonly Person[]): (person: Person) => Person {
  const told = new Map(answer.flatMap(person => person.keys.map(key => [key, person])))
  return person => {
    const more = person.keys.map(key => told.get(key)).find(Boolean)
    return more ? {...fill(person, more), record: fill(more.record, person.record)} : person
  }
}

const namesOf = (record: Foreign): string[] =>
  [record, userOf(record)].flatMap(from => fields.name.map(field => textOf(from[field])))

/**
 * Those in a list whose name or phone number is `text`, or has it as a part. A number is then looked for among
 * phone numbers alone. Without a text it is all of them.
 */
export function findPeople(people: readonly Person[], text: string, way: 'whole' | 'part'): readonly Person[] {
  if (text === '') return people
  if (way === 'whole') return people.filter(({phone, record}) => [phone, ...namesOf(record)].includes(text))
  const part = text.trim()
  const isNumber = !Number.isNaN(Number(part))
  return people.filter(({phone, record}) =>
    isNumber ? phone !== '' && phone.includes(part) : namesOf(record).some(name => name.includes(part)),
  )
}
