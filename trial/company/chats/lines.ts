import type {Company} from '../company.ts'
import type {Person} from '../directory/people.ts'
import {timeText} from '../times.ts'
import {
  chatsOf,
  idOf,
  nameOf,
  rowOf,
  talkBy,
  withAddresses,
  type Line,
  type Message,
  type Side,
  type Socket,
  type Talk,
} from './talks.ts'

type Frame = {header?: {token?: string}; body: {type: number; [more: string]: any}}

export const write = (line: Line, body: object, code = 10200, errorMsg = ''): void =>
  line.socket.send(withAddresses(JSON.stringify({code, errorMsg, body}), line.origin))

const linesOf = (company: Company, person: Person | undefined, side: Side, kind: Talk['kind']): Line[] =>
  [...chatsOf(company).lines].filter(line => line.person === person && line.side === side && line.kind === kind)

/** Tells somebody something, on whichever phone he is. */
export function tell(company: Company, talk: Talk, side: Side, body: object): void {
  for (const line of linesOf(company, talk[side], side, talk.kind)) write(line, body)
}

export function tellPerson(company: Company, person: Person, body: object): void {
  for (const line of linesOf(company, person, 'serving', 'service')) write(line, body)
}

/** Both sides get every message; by its `flowId` the sender knows it as their own. */
export function deliver(company: Company, talk: Talk, message: Message): void {
  talk.messages.push(message)
  talk.hiddenFrom.delete(message.ftype === 0 ? 'serving' : 'asking')
  tell(company, talk, 'serving', message)
  tell(company, talk, 'asking', message)
}

/** An agent gets a conversation, with all that was said before. */
export function assign(company: Company, talk: Talk): void {
  for (const line of linesOf(company, talk.serving, 'serving', talk.kind)) {
    write(line, {...rowOf(talk, line.origin), type: 20001, createTime: timeText(Date.now())})
  }
}

export function end(company: Company, talk: Talk): void {
  talk.state = 'ended'
  const about = {type: 20006, sid: talk.sid, sno: talk.sno, channelNo: talk.channelNo, toId: talk.asking.openId, ftype: 1}
  tell(company, talk, 'serving', about)
  tell(company, talk, 'asking', about)
}

export function markRead(company: Company, talk: Talk, reader: Side, id?: number): void {
  for (const message of talk.messages) {
    if ((message.ftype === 0) !== (reader === 'asking') && (!id || message.id === id)) message.markread = 1
  }
  const person = talk[reader]
  if (!person) return
  const fid = idOf(person, reader)
  tell(company, talk, reader === 'asking' ? 'serving' : 'asking', {type: 20002, fid, sid: talk.sid, id: id || 0})
}

export type Given = {company: Company; line: Line; person: Person; body: Frame['body']; talk: () => Talk}

/** Frame type -> what the server does with it. A text refuses it. */
export type Answers = Record<number, (given: Given) => string | undefined | void>

/** Passes a message on to both. */
export const relay = ({company, person, body, talk}: Given): string | undefined => {
  const to = talk()
  if (to.state === 'ended') return '会话已结束'
  deliver(company, to, {
    ...(body as unknown as Message),
    ...nameOf(person),
    id: company.nextId(),
    sid: to.sid,
    sno: to.sno,
    markread: 0,
  })
  return undefined
}

/** Frames that only one of the chats sends. */
export const furtherAnswers: Answers = {}

const answers: Answers = {
  9002: ({line}) => write(line, {type: 9002}),
  10001: relay,
  10002: relay,
  10003: relay,
  10006: relay,
  10008: relay,
  20002: ({company, line, talk, body}) => markRead(company, talk(), line.side, body.id),
  20004({company, line, body, talk}) {
    const to = talk()
    const {serverId, groupId} = body.body
    const next = serverId
      ? company.people.find(({userId}) => userId === `u${serverId}`)
      : company.people.find(person => person !== to.serving && person.department === to.serving?.department)
    if (!next) return '客服不在线'
    write(line, {type: 20004, sid: to.sid, toId: to.asking.openId, channelNo: to.channelNo, ftype: 1})
    Object.assign(to, {serving: next, groupId, transferred: true})
    assign(company, to)
    return undefined
  },
  20005({company, line, talk}) {
    const to = talk()
    write(line, {type: 20005, appraiseStatus: to.rated, sid: to.sid})
    if (!to.rated)
      tell(company, to, 'asking', {type: 20005, sid: to.sid, sno: to.sno, ftype: 1, flowId: `trial-${company.nextId()}`})
  },
  20006: ({company, talk}) => end(company, talk()),
}

/** Whose token it is. A second phone of the same user ends the first one's connection. */
function logIn(company: Company, line: Line, {header, body}: Frame): boolean {
  const person = company.tokens.get(header?.token ?? '')
  if (!person) return false
  line.side = body.userType === 2 ? 'serving' : 'asking'
  for (const other of linesOf(company, person, line.side, line.kind)) {
    write(other, {type: 30004})
    other.socket.close()
  }
  line.person = person
  return true
}

/** A phone has connected to the chat server. */
export function connect(company: Company, socket: Socket, kind: Talk['kind'], origin: string): void {
  const chats = chatsOf(company)
  if (Date.now() < chats.closedUntil) return socket.close()
  const line: Line = {socket, origin, side: 'asking', kind}
  chats.lines.add(line)
  socket.on('close', () => chats.lines.delete(line))
  socket.on('message', data => {
    const frame = JSON.parse(String(data)) as Frame
    const {body} = frame
    if (body.type === 9001) {
      if (logIn(company, line, frame)) write(line, {type: 9001, hasValidSession: hasOpen(company, line)})
      else write(line, {type: 9001}, 41001, '登录已失效，请重新登录')
      return
    }
    const {person} = line
    if (!person) return socket.close()
    const partner = line.side === 'serving' ? body.toId : undefined
    const talk = () =>
      talkBy(
        company,
        one =>
          one.kind === kind &&
          one[line.side] === person &&
          (body.sid ? one.sid === body.sid : (!partner || one.asking.openId === partner) && one.channelNo === body.channelNo),
      )
    try {
      const refusal = (furtherAnswers[body.type] ?? answers[body.type])?.({company, line, person, body, talk})
      if (refusal) write(line, {type: body.type, flowId: body.flowId}, 10400, refusal)
    } catch (error) {
      // Whoever comes for the first time has read everything in a conversation that doesn't exist yet.
      if (body.type !== 20002) write(line, {type: body.type, flowId: body.flowId}, 10404, (error as Error).message)
    }
  })
}

const hasOpen = (company: Company, {person, side, kind}: Line): boolean =>
  chatsOf(company).talks.some(talk => talk.kind === kind && talk[side] === person && talk.state !== 'ended')

/** The company's end of all lines breaks. Until `ms` have passed no new one can be opened. */
export function cutLines(company: Company, ms: number): void {
  const chats = chatsOf(company)
  chats.closedUntil = Date.now() + ms
  for (const {socket} of chats.lines) socket.terminate()
}
