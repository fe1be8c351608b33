import type {Company} from '../company.ts'
import type {Person} from '../directory/people.ts'
import {seeded} from '../random.ts'
import {Refusal, stateOf} from '../service.ts'
import {timeText} from '../times.ts'

/** Who asks is a customer or a candidate; who serves an agent or a recruiter. */
export type Side = 'asking' | 'serving'

/** A message, as its sender wrote it; the rest is the server's. */
export type Message = {
  id: number
  sid: number
  sno: string
  flowId: string
  type: number
  ftype: number
  fid: string
  toId: string
  channelNo: string
  body: string
  createTime: string | number
  markread: number
  [more: string]: unknown
}

export type Job = {
  positionId: number
  positionName: string
  salaryStr: string
  provinceName: string
  positionType: 0 | 1
  comment: string
}

/** One conversation, from its first word to its end. The same two may have had others before. */
export type Talk = {
  sid: number
  sno: string
  kind: 'service' | 'recruiting'
  channelNo: string
  asking: Person
  /** nobody while a robot answers, or while the customer waits */
  serving?: Person
  groupId: number
  state: 'robot' | 'waiting' | 'open' | 'ended'
  startedAt: number
  /** somebody else has handed it on */
  transferred: boolean
  rated: boolean
  /** what a recruiter and a candidate talk about; the system's notices have none */
  job?: Job
  /** who has taken it out of his list, until the other one writes again */
  hiddenFrom: Set<Side>
  messages: Message[]
}

export const channels: Record<string, string> = {web: '官网', mall: '商城', app: '手机端'}

export const skillGroups = [
  {groupId: 11, groupName: '售后服务'},
  {groupId: 12, groupName: '订单咨询'},
  {groupId: 13, groupName: '技术支持'},
  {groupId: 14, groupName: '投诉建议'},
]

export type Reception = 'robot' | 'agent' | 'queue' | 'nobody'

export type Agent = {workStatus: number; receiveLimit: number; groupIds: number[]}

/** People are known by other ids on the two sides. */
export const idOf = (person: Person, side: Side): string => (side === 'asking' ? person.openId : person.userId)

export const messageTypes = {text: 10001, picture: 10002, document: 10003, recall: 10004, card: 10006, video: 10008}

const minute = 60_000

const talkOf: [question: string, answer: string][] = [
  ['你好，我昨天下的订单怎么还没发货？', '您好，正在为您查询，请稍等。'],
  ['收到的台灯灯罩裂了，可以换一个吗？', '非常抱歉，可以为您免费换货，麻烦拍一张照片。'],
  ['发票抬头写错了，能重新开吗？', '可以的，请把正确的抬头发给我。'],
  ['登录的时候总是提示验证码错误[委屈]', '请问您收到短信大概用了多久？'],
  ['会员积分什么时候到账？', '确认收货后 24 小时内到账。'],
  ['想改一下收货地址，来得及吗？', '还没有出库，来得及，请告诉我新地址。'],
  ['这款显示器支持壁挂吗？', '支持的，孔距是 100 毫米。'],
  ['退款已经五天了还没收到[疑问]', '银行到账一般需要 3 到 7 个工作日。'],
]

export const body = (content: string): string => JSON.stringify({content})

/** A message's content is JSON text inside JSON text. Addresses of the company's own files become whole ones. */
export const withAddresses = (text: string, origin: string): string =>
  text.replaceAll('\\"url\\":\\"/', `\\"url\\":\\"${origin}/`).replaceAll('"favatar":"/', `"favatar":"${origin}/`)

/** The server names who has written a message: several agents may have served one customer. */
export const nameOf = (sender?: Person) => ({fname: sender?.userName, favatar: sender?.avatar})

/** A message of somebody who takes part in a conversation. */
export function written(company: Company, talk: Talk, side: Side, more: Partial<Message>): Message {
  const [from, to] = side === 'asking' ? [talk.asking, talk.serving] : [talk.serving, talk.asking]
  const now = Date.now()
  return {
    id: company.nextId(),
    sid: talk.sid,
    sno: talk.sno,
    flowId: `trial-${company.nextId()}`,
    type: messageTypes.text,
    ftype: side === 'asking' ? 0 : 1,
    fid: from ? idOf(from, side) : '-99',
    ...nameOf(from),
    toId: to ? idOf(to, side === 'asking' ? 'serving' : 'asking') : '-99',
    channelNo: talk.channelNo,
    body: '',
    createTime: side === 'asking' ? now : timeText(now),
    updateTime: timeText(now),
    markread: 0,
    ...more,
  }
}

export function newTalk(company: Company, details: Pick<Talk, 'asking'> & Partial<Talk>): Talk {
  const sid = company.nextId()
  return {
    sid,
    sno: `S${sid}`,
    kind: 'service',
    channelNo: 'web',
    groupId: 11,
    state: 'open',
    startedAt: Date.now(),
    transferred: false,
    rated: false,
    hiddenFrom: new Set(),
    messages: [],
    ...details,
  }
}

/** What the agents find in the morning: open conversations, ended ones, and what was said there. */
function firstTalks(company: Company): Talk[] {
  const [me] = company.people
  const customers = company.people.filter(({blocId}) => blocId !== me!.blocId).slice(0, 14)
  const now = Date.now()
  return customers.map((asking, at) => {
    const random = seeded(at + 5)
    const ended = at >= 8
    const startedAt = now - (ended ? 26 * 60 : 4) * minute - at * 11 * minute
    const talk = newTalk(company, {
      asking,
      serving: me,
      channelNo: Object.keys(channels)[at % 3],
      state: ended ? 'ended' : 'open',
      startedAt,
      transferred: at === 2,
    })
    const [question, answer] = talkOf[at % talkOf.length]!
    const say = (side: Side, content: string, minutes: number) => {
      const time = startedAt + minutes * minute
      talk.messages.push(
        written(company, talk, side, {
          body: body(content),
          createTime: side === 'asking' ? time : timeText(time),
          markread: 1,
        }),
      )
    }
    say('serving', '您好，很高兴为您服务。', 0)
    say('asking', question, 1)
    if (ended || random.chance(0.6)) say('serving', answer, 2)
    if (ended) say('asking', '好的，谢谢[愉悦]', 3)
    return talk
  })
}

/** The part of a socket that is used here. */
export type Socket = {
  send: (text: string) => void
  close: () => void
  terminate: () => void
  on: (event: 'message' | 'close', listener: (data: unknown) => void) => void
}

/** Somebody's connection. Until its token was checked it belongs to nobody. */
export type Line = {socket: Socket; origin: string; person?: Person; side: Side; kind: Talk['kind']}

/** What the chats keep. Conversations of one kind are made by whoever serves it first. */
export const chatsOf = stateOf(company => ({
  talks: firstTalks(company),
  agents: new Map<Person, Agent>(),
  lines: new Set<Line>(),
  waiting: 3,
  archive: [] as object[],
  /** whether agents who begin to serve are asked whose customers they want */
  asksForGroups: false,
  /** who receives a customer now */
  reception: 'robot' as Reception,
  /** ms until which no line can be opened */
  closedUntil: 0,
}))

export function agentOf(company: Company, person: Person): Agent {
  const {agents} = chatsOf(company)
  const agent = agents.get(person) ?? {workStatus: 0, receiveLimit: 20, groupIds: [11, 12]}
  agents.set(person, agent)
  return agent
}

export function talkBy(company: Company, fits: (talk: Talk) => boolean): Talk {
  const talk = chatsOf(company).talks.findLast(fits)
  if (!talk) throw new Refusal(10404, '会话不存在')
  return talk
}

const wordsOf = ({type, body: content}: Message): string => {
  const named: Record<number, string> = {[messageTypes.recall]: '撤回了一条消息'}
  if (named[type]) return named[type]
  try {
    return JSON.parse(content).content ?? ''
  } catch {
    return ''
  }
}

/** A conversation as a row of the list of whoever serves in it. */
export function rowOf({asking, serving, messages, ...talk}: Talk, origin: string) {
  const last = messages.at(-1)
  const photo = (person?: Person) => person?.avatar && origin + person.avatar
  return {
    sid: talk.sid,
    sno: talk.sno,
    fid: asking.openId,
    fname: asking.userName,
    favatar: photo(asking),
    fgender: asking.woman ? 1 : 0,
    channelNo: talk.channelNo,
    channelName: channels[talk.channelNo] ?? talk.channelNo,
    toId: serving?.userId,
    toName: serving?.userName,
    toAvatar: photo(serving),
    state: 1,
    transferFlag: talk.transferred ? 1 : 0,
    sessionStartTime: timeText(talk.startedAt),
    msgTime: last && (typeof last.createTime === 'number' ? timeText(last.createTime) : last.createTime),
    content: last && wordsOf(last),
    type: last?.type,
    msgType: last?.type,
    ftype: last?.ftype,
    unreadCount: 0,
  }
}
