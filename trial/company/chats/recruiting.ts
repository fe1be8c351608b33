import {issueToken, type Company} from '../company.ts'
import type {Person} from '../directory/people.ts'
import {Refusal, Reply, stateOf, type Act, type Asked, type Calls} from '../service.ts'
import {hour, timeText} from '../times.ts'
import {contentOf, historyPage, recall} from './agents.ts'
import {deliver, furtherAnswers, relay, tell} from './lines.ts'
import {body, chatsOf, newTalk, talkBy, written, type Job, type Message, type Side, type Talk} from './talks.ts'

/* Recruiters and candidates. Each of the two sees their dialog from the own side. */

const types = {text: 10001, delivery: 10051, exchange: 10060, result: 10061, notice: 10070, end: 20006}

const jobs: Job[] = [
  ['前端开发工程师', '18-28K', '上海', '负责企业协作产品的移动端界面，重视体验与性能。'],
  ['产品经理', '20-35K', '杭州', '规划招聘产品，推动需求从想法到上线。'],
  ['客户成功顾问', '10-15K', '北京', '陪伴客户用好产品，收集一线反馈。'],
  ['数据分析师', '15-25K', '深圳', '建设指标体系，为业务决策提供数据。'],
].map(([positionName, salaryStr, provinceName, comment], at) => ({
  positionId: 501 + at,
  positionName: positionName!,
  salaryStr: salaryStr!,
  provinceName: provinceName!,
  positionType: 0,
  comment: comment!,
}))

const firstWords = [
  ['您好，我对这个岗位很感兴趣，方便聊聊吗？', '您好，看了您的简历，请问什么时候方便面试？'],
  ['请问工作地点在市区吗？', '在市区，地铁口步行五分钟。'],
  ['我有五年相关经验，期待您的回复。', ''],
  ['请问需要笔试吗？[疑问]', '需要，大约一个小时。'],
] as const

/** Who tells recruiters and candidates what the system has to say. */
const systemOf = (company: Company): Person => {
  const like = company.people[0]!
  return {...like, userId: '0', openId: '0', userName: '系统消息', avatar: ''}
}

type Mark = {tag: number; isFavorite: 0 | 1}
/** By the two people: they may talk about several jobs. */
type Recruiting = {
  exchanged: Set<string>
  marks: Map<string, Mark>
}
const pairOf = (recruiter: Person | undefined, openId: string) => `${recruiter?.userId} ${openId}`

/** Both halves of what a delivery shows: the person to the recruiter, the job to the candidate. */
const delivery = ({asking, job}: Talk): string => {
  const about = {age: '28岁', education: '本科', workExperience: '5年', grand: '在职-考虑机会'}
  const {positionId, positionName, salaryStr} = job!
  const imPersonResponseVo = {...about, seekerId: asking.openId, seekerName: asking.userName, positionId, positionName, salaryStr}
  return JSON.stringify({content: `应聘${positionName}`, imPersonResponseVo, imPositionResponseVo: {...job, education: '本科'}})
}

function started(company: Company, asking: Person, serving: Person, at: number): Talk {
  const startedAt = Date.now() - (at * 9 + 1) * hour
  const talk = newTalk(company, {kind: 'recruiting', channelNo: 'hrm', asking, serving, startedAt, job: jobs[at % jobs.length]})
  const [question, answer] = firstWords[at % firstWords.length]!
  const say = (side: Side, minutes: number, more: Partial<Message>) => {
    const time = startedAt + minutes * 60_000
    talk.messages.push(written(company, talk, side, {createTime: side === 'asking' ? time : timeText(time), ...more}))
  }
  say('asking', 0, {type: types.delivery, body: delivery(talk), markread: 1})
  say('asking', 1, {body: body(question), markread: answer ? 1 : 0})
  if (answer) say('serving', 20, {body: body(answer), markread: at % 2 === 0 ? 0 : 1})
  return talk
}

/** The system's notices to one person, which nobody answers. */
function notices(company: Company, person: Person, side: Side): Talk {
  const system = systemOf(company)
  const [asking, serving] = side === 'serving' ? [system, person] : [person, system]
  const talk = newTalk(company, {kind: 'recruiting', channelNo: 'hrm', asking, serving, startedAt: Date.now() - 40 * hour})
  const say = (title: string, text: string, hours: number) =>
    talk.messages.push(
      written(company, talk, side === 'serving' ? 'asking' : 'serving', {
        type: types.notice,
        body: JSON.stringify({title, body: text, content: title}),
        createTime: timeText(Date.now() - hours * hour),
        markread: 1,
      }),
    )
  say('欢迎使用招聘沟通', '在这里可以和对方直接交流，请注意保护个人信息。', 40)
  say('安全提醒', '正规招聘不收取任何费用，遇到收费请立即举报。', 30)
  return talk
}

export const recruitingOf = stateOf((company): Recruiting => {
  const [me, ...others] = company.people
  const candidates = others.slice(43, 51)
  const recruiters = others.slice(0, 4)
  chatsOf(company).talks.push(
    notices(company, me!, 'serving'),
    notices(company, me!, 'asking'),
    ...candidates.map((candidate, at) => started(company, candidate, me!, at)),
    ...recruiters.map((recruiter, at) => started(company, me!, recruiter, at)),
  )
  return {
    exchanged: new Set(),
    marks: new Map(),
  }
})

const dialogsOf = (company: Company, person: Person, side: Side): Talk[] => {
  recruitingOf(company)
  return chatsOf(company).talks.filter(talk => talk.kind === 'recruiting' && talk[side] === person && !talk.hiddenFrom.has(side))
}

const isSystem = ({job}: Talk): boolean => !job

/** A dialog as a row of the recruiter's or the candidate's list. */
function rowFrom(side: Side, talk: Talk, origin: string) {
  const {asking, serving, messages, job, sid, sno, channelNo} = talk
  const last = messages.at(-1)
  const photo = (person?: Person) => person?.avatar && origin + person.avatar
  const content = last && JSON.parse(last.body)
  return {
    sid,
    sno,
    channelNo,
    channelName: side === 'serving' && !isSystem(talk) ? '招聘网站' : '',
    fid: asking.openId,
    fname: asking.userName,
    favatar: photo(asking),
    fgender: asking.woman ? 1 : 0,
    fRole: isSystem(talk) ? 1 : 0,
    toId: serving!.userId,
    toName: serving!.userName,
    toAvatar: photo(serving),
    toCompany: isSystem(talk) ? '' : '云杉科技',
    toPositionName: job?.positionName,
    serverOpenId: serving!.openId,
    state: 1,
    msgTime: last && (typeof last.createTime === 'number' ? timeText(last.createTime) : last.createTime),
    content: content?.content || content?.recommendText,
    type: last?.type,
    ftype: last?.ftype,
    unreadCount: messages.filter(({ftype, markread}) => !markread && (ftype === 0) === (side === 'serving')).length,
  }
}

const newestFirst = <Row extends {fid: string; toId: string; msgTime?: string | number}>(rows: Row[]): Row[] =>
  rows.sort(
    (one, other) =>
      Number(other.fid === '0' || other.toId === '0') - Number(one.fid === '0' || one.toId === '0') ||
      String(other.msgTime).localeCompare(String(one.msgTime)),
  )

const isAnswered = ({messages}: Talk): boolean => messages.some(({ftype}) => ftype === 1)

/** 0 all, 1 those whom the recruiter hasn't answered, 2 the others. */
const inTab =
  (status: string | undefined) =>
  (talk: Talk): boolean =>
    !Number(status) || (!isSystem(talk) && isAnswered(talk) === (status === '2'))

const history = ({company, user, query, origin}: Asked): Message[] => {
  const talk = talkBy(company, one => String(one.sid) === query.sid)
  if (talk.asking !== user && talk.serving !== user) throw new Refusal(10403, '没有权限查看')
  return historyPage(talk.messages, query.lastId, origin)
}

const im = '/varnel-customer-im-v2/api'
const service = '/varnel-customer-service-v2'

const settings: Record<string, object> = {
  ROUTE_SESSION_LIST_RANK: {fieldValue: '1', status: 1},
  ROUTE_SESSION_MSG_WITHDRAW: {fieldValue: '2', status: 1},
}

export const recruitingCalls: Calls = {
  [`GET ${service}/configuration/configField`]: ({query}) => settings[query.configFieldEnum ?? ''],
  [`GET ${im}/server/hrm/dialogs`]: ({company, user, query, origin}) =>
    newestFirst(
      dialogsOf(company, user, 'serving')
        .filter(inTab(query.status))
        .map(talk => rowFrom('serving', talk, origin)),
    ),
  [`GET ${im}/client-customer/hrm/dialogs`]: ({company, user, origin}) =>
    newestFirst(dialogsOf(company, user, 'asking').map(talk => rowFrom('asking', talk, origin))),
  [`GET ${im}/client-customer/hrm/dialogsByCustomerIdAndServerId`]: ({company, user, query, origin}) => {
    recruitingOf(company)
    return chatsOf(company)
      .talks.filter(
        ({kind, asking, serving}) =>
          kind === 'recruiting' &&
          asking.openId === query.customerId &&
          serving?.userId === query.serverId &&
          [asking, serving].includes(user),
      )
      .map(talk => rowFrom(talk.serving === user ? 'serving' : 'asking', talk, origin))
  },
  [`GET ${im}/server/hrm/messages`]: history,
  [`GET ${im}/client-customer/hrm/messages`]: history,
  [`POST ${im}/client-customer/hrm/dialogs/setRevealStatus`]: ({company, user, body: {sids, status, terminalType}}) => {
    const side = terminalType === 1 ? 'serving' : 'asking'
    for (const talk of dialogsOf(company, user, side).filter(({sid}) => sids.includes(sid))) {
      if (status === 0) talk.hiddenFrom.add(side)
      else for (const message of talk.messages) if ((message.ftype === 0) === (side === 'serving')) message.markread = 1
    }
    return new Reply({code: 10200, message: '操作成功'})
  },
  [`POST ${im}/client-customer/consult`]: ({company, user}) => {
    const talk = dialogsOf(company, user, 'asking').findLast(({state}) => state === 'ended')
    if (talk) talk.state = 'open'
    return {sno: talk?.sno ?? `S${company.nextId()}`, welcome: '您好，很高兴再次为您服务。'}
  },
  [`PUT ${im}/customer_im/message/recall/:mid`]: recall,
  [`GET ${im}/customer_im/message/:mid`]: contentOf,
  [`GET ${im}/client-customer/message/:mid`]: contentOf,
}

const trade = ({company, body: {ticket}}: Pick<Asked, 'company' | 'body'>): [person: Person, token: string] => {
  const person = company.tickets.get(ticket)
  if (!person) throw new Refusal(10401, '登录凭证已失效')
  company.tickets.delete(ticket)
  recruitingOf(company)
  return [person, issueToken(company, person)]
}

export const recruitingLogin: Calls = {
  [`POST ${service}/client-customer/notoken/future/ticketLogin`]: asked => {
    const [{userId: id, userName: username, avatar}, token] = trade(asked)
    return {token, userInfo: {id, username, avatar: avatar && asked.origin + avatar}}
  },
  [`POST ${service}/client-customer/notoken/yq/ticketLogin`]: asked => {
    const [{openId, userName, avatar}, access_token] = trade(asked)
    return {access_token, userInfo: {openId, userName, avatar: avatar && asked.origin + avatar}}
  },
}

/** Whoever agrees has given his number. */
furtherAnswers[types.exchange] = given => {
  const {company, body: asked, talk} = given
  const {serving, asking} = talk()
  if (asked.isAgree === 3) recruitingOf(company).exchanged.add(pairOf(serving, asking.openId))
  return relay(given)
}

const marksBy: Record<number, Partial<Mark>> = {
  1001: {isFavorite: 1},
  1002: {isFavorite: 0},
  10001: {tag: 1},
  10002: {tag: 0},
  10003: {tag: 2},
  10004: {tag: 0},
  10005: {tag: 3},
  10006: {tag: 0},
  10007: {tag: 4},
  10008: {tag: 0},
}

const between = (company: Company, candidate: string, recruiter: string): Talk =>
  talkBy(
    company,
    ({kind, asking, serving}) => kind === 'recruiting' && asking.userName === candidate && serving?.userName === recruiter,
  )

/** What the host's own records say of a candidate. */
function statusOf(company: Company, recruiter: Person, openId: string) {
  const candidate = company.people.find(person => person.openId === openId)
  if (!candidate) return {tag: 0, isFavorite: 0, isChangePhone: 0}
  const {marks, exchanged} = recruitingOf(company)
  const pair = pairOf(recruiter, openId)
  const isChangePhone = exchanged.has(pair) ? 1 : 0
  return {
    tag: 0,
    isFavorite: 0,
    ...marks.get(pair),
    isChangePhone,
    seekerId: openId,
    ...(isChangePhone && {clientPhone: candidate.phone}),
  }
}

export const recruitingActs: Record<string, Act> = {
  candidateStatus: (company, recruiter, {fid}) => statusOf(company, recruiter, fid),

  markCandidate(company, recruiter, {fid, code}) {
    const {marks} = recruitingOf(company)
    const pair = pairOf(recruiter, fid)
    marks.set(pair, {tag: 0, isFavorite: 0, ...marks.get(pair), ...marksBy[code]})
    return statusOf(company, recruiter, fid)
  },

  /** A candidate answers an advertisement: the recruiter gets a new dialog with the résumé. */
  deliverResume(company, candidate, {recruiter, job = 0}) {
    recruitingOf(company)
    const serving = company.people.find(({userName}) => userName === recruiter)!
    const talk = newTalk(company, {kind: 'recruiting', channelNo: 'hrm', asking: candidate, serving, job: jobs[job]})
    chatsOf(company).talks.push(talk)
    const {msgTime: _none, ...row} = rowFrom('serving', talk, '')
    const announced = {
      ...row,
      type: 20001,
      ftype: 0,
      msgType: types.delivery,
      realChannelNo: 'hrm',
      createTime: timeText(Date.now()),
    }
    tell(company, talk, 'serving', announced)
    tell(company, talk, 'asking', announced)
    deliver(company, talk, written(company, talk, 'asking', {type: types.delivery, body: delivery(talk)}))
  },

  /** One of the two writes to the other. */
  writeInRecruiting(company, person, {to, content}) {
    recruitingOf(company)
    const talk = talkBy(
      company,
      ({kind, asking, serving}) =>
        kind === 'recruiting' && [asking, serving].includes(person) && [asking.userName, serving?.userName].includes(to),
    )
    const side = talk.asking === person ? 'asking' : 'serving'
    deliver(company, talk, written(company, talk, side, {body: body(content)}))
  },

  askForNumber(company, recruiter, {candidate}) {
    const talk = between(company, candidate, recruiter.userName)
    const text = JSON.stringify({customerPhone: recruiter.phone, content: '[发送交换电话请求]'})
    deliver(company, talk, written(company, talk, 'serving', {type: types.exchange, isAgree: 0, body: text}))
  },

  /** Tells both how a recommendation went. */
  tellResult(company, recruiter, {candidate, type = types.result}) {
    const talk = between(company, candidate, recruiter.userName)
    const text = JSON.stringify({recruiterText: '推荐成功，佣金待结算', recommendText: '您已被成功推荐'})
    deliver(company, talk, written(company, talk, 'serving', {type, body: text}))
  },

  /** The end stands in the dialog's history. */
  endRecruiting(company, recruiter, {candidate}) {
    recruitingOf(company)
    const talk = between(company, candidate, recruiter.userName)
    talk.state = 'ended'
    talk.messages.push(written(company, talk, 'serving', {type: types.end, body: body('')}))
  },
}
