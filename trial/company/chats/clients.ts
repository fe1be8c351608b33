import {issueToken} from '../company.ts'
import type {Person} from '../directory/people.ts'
import {Refusal, type Act, type Asked, type Calls} from '../service.ts'
import {contentOf, historyPage, recall} from './agents.ts'
import {assign, deliver, furtherAnswers, tell, write, type Given} from './lines.ts'
import {body, channels, chatsOf, idOf, newTalk, talkBy, written, type Reception, type Talk} from './talks.ts'

/* The service as its customers know it: a robot that knows some answers, agents, a queue, or nobody. */

const knowledge = [
  {id: 1, title: '订单什么时候发货？', answer: '付款后 48 小时内发货，节假日顺延。'},
  {id: 2, title: '怎么申请退货？', answer: '在“我的订单”里选择商品，点“申请退货”，快递员会上门取件。'},
  {id: 3, title: '退款多久到账？', answer: '仓库收到货后 1 到 3 个工作日原路退回。'},
  {id: 4, title: '发票可以重新开吗？', answer: '开票后 30 天内可以重新开具，请提供正确的抬头。'},
  {id: 5, title: '可以修改收货地址吗？', answer: '出库前可以在订单详情里修改。'},
]

const levels = [1, 2, 3, 4, 5].map(level => ({
  id: level,
  level,
  description: ['非常不满意', '不满意', '一般', '满意', '非常满意'][level - 1],
  hintProblem: level < 4 ? 1 : 0,
  isRequired: level < 3,
  satisfactionTagDTOList: (level < 4 ? ['响应慢', '态度差', '没有解决'] : ['响应快', '态度好', '专业']).map((tagName, at) => ({
    id: level * 10 + at,
    tagName,
  })),
}))

const photoOf = (person: Person | undefined) => person?.avatar

const isCurrent = (person: Person) => (talk: Talk) => talk.kind === 'service' && talk.asking === person && talk.state !== 'ended'

/** What a customer is told of who serves him. */
const receptionOf = (talk: Talk) => ({
  type: 20001,
  sid: talk.sid,
  sno: talk.sno,
  channelNo: talk.channelNo,
  ftype: 1,
  ...(talk.state === 'open'
    ? {state: 1, fid: idOf(talk.serving!, 'serving'), fname: talk.serving!.userName, favatar: photoOf(talk.serving)}
    : {state: 0, notice: 1, queueLocation: 3, groupId: talk.groupId}),
})

/** Somebody who is on the phone as an agent serves before the others. */
const freeAgent = ({company, person}: Pick<Given, 'company' | 'person'>): Person =>
  [...chatsOf(company).lines].find(line => line.side === 'serving' && line.kind === 'service' && line.person)?.person ??
  company.people.find(one => one !== person)!

function receive({company, line, person, body: asked}: Given): void {
  const {talks, reception} = chatsOf(company)
  const held = talks.findLast(isCurrent(person))
  if (held && held.state !== 'robot') return write(line, receptionOf(held))
  if (reception === 'nobody') return write(line, {type: 20001}, 20008, '现在是非工作时间')
  if (reception === 'robot') {
    if (held) return undefined
    const talk = newTalk(company, {asking: person, channelNo: asked.channelNo, state: 'robot'})
    talks.push(talk)
    return write(line, {type: 20007, sno: talk.sno})
  }
  if (held) held.state = 'ended'
  const talk = newTalk(company, {asking: person, channelNo: asked.channelNo})
  if (reception === 'agent') talk.serving = freeAgent({company, person})
  else talk.state = 'waiting'
  talks.push(talk)
  write(line, receptionOf(talk))
  if (talk.serving) assign(company, talk)
  return undefined
}

/** Customers' texts to the robot, and its answers. */
function askRobot({company, person, body: asked}: Given): string | undefined {
  const talk = chatsOf(company).talks.findLast(isCurrent(person))
  if (!talk) return '会话已结束'
  deliver(company, talk, {...written(company, talk, 'asking', {}), ...asked, id: company.nextId(), sid: talk.sid, sno: talk.sno})
  const {content = ''} = JSON.parse(asked.body)
  const found = knowledge.filter(({title}) =>
    '发 货 退 款 票 地 址'.split(' ').some(sign => title.includes(sign) && content.includes(sign)),
  )
  const answer = JSON.stringify({content: '', repositorys: found})
  deliver(company, talk, written(company, talk, 'serving', {type: 10009, body: answer, createTime: Date.now()}))
  return undefined
}

/** Both halves of a question from the list are written by the customer's phone. */
function exchangeKnowledge({company, person, body: asked}: Given): string | undefined {
  const talk = chatsOf(company).talks.findLast(isCurrent(person))
  if (!talk) return '会话已结束'
  const half = written(company, talk, asked.ftype === 1 ? 'serving' : 'asking', {})
  deliver(company, talk, {...half, ...asked, id: company.nextId(), sid: talk.sid, sno: talk.sno})
  return undefined
}

Object.assign(furtherAnswers, {20001: receive, 10009: askRobot, 10005: exchangeKnowledge})

const service = '/varnel-customer-service/client-customer'
const im = '/varnel-customer-im/api/client-customer'

const rated = new WeakSet<Talk>()
const bySno = ({company}: Asked, sno: unknown): Talk => talkBy(company, talk => talk.sno === sno)

export const clientCalls: Calls = {
  [`GET ${service}/configField`]: () => ({fieldValue: '2', status: 1}),
  [`GET ${service}/channel`]: ({query}) => ({
    userWindowTitle: '',
    channelName: channels[query.channelNo ?? ''] ?? '在线',
  }),
  [`GET ${service}/repositoryList`]: ({query}) => knowledge.filter(({title}) => title.includes(query.keyword ?? '')).slice(0, 4),
  [`PUT ${service}/updateClickNum`]: () => undefined,
  [`PUT ${service}/updateResolvedNum`]: () => undefined,
  [`GET ${service}/isHaveOnline`]: () => ({emergencyPhone: '400-820 1234'}),
  [`GET ${service}/satisfaction/toDialogByChannelNo`]: () => levels,
  [`GET ${service}/sessionAppraise/queryAppraiseByNo/:sno`]: asked => (rated.has(bySno(asked, asked.path.sno)) ? {id: 1} : null),
  [`POST ${service}/sessionAppraise/saveAppraise`]: asked => {
    const talk = bySno(asked, asked.body.sno)
    if (rated.has(talk)) throw new Refusal(10400, '该会话已评价')
    rated.add(talk)
    talk.rated = true
  },
  [`POST ${service}/comment/submitComment`]: ({body: comment}) => {
    if (!comment.context || !comment.phone) throw new Refusal(10400, '请填写完整')
  },
  [`GET ${service}/channelQuick`]: () =>
    [
      ['转人工', 1, ''],
      ['退货流程', 2, '2'],
      ['帮助中心', 3, 'https://help.example.com/faq'],
      ['紧急电话', 4, '400 820 1234'],
    ].map(([entryTitle, entryType, entryValue], at) => ({id: at + 1, entryTitle, entryType, entryValue, entryStatus: 1})),
  [`GET ${service}/queryRepositoryHaveTitleById`]: ({query}) => knowledge.find(({id}) => String(id) === query.id),
  [`GET ${im}/message/customer/list`]: ({company, user, query, origin}) => {
    const own = chatsOf(company).talks.filter(
      ({kind, asking, channelNo}) => kind === 'service' && asking === user && channelNo === query.channelNo,
    )
    return historyPage(
      own.flatMap(({messages}) => messages),
      query.lastId,
      origin,
    )
  },
  [`PUT ${im}/message/recall/:mid`]: recall,
  [`GET ${im}/message/:mid`]: contentOf,
}

export const clientLogin: Calls = {
  [`POST ${service}/notoken/ticketLogin`]: ({company, body: {ticket}, origin}) => {
    const person = company.tickets.get(ticket)
    if (!person) throw new Refusal(10401, '登录凭证已失效')
    company.tickets.delete(ticket)
    const {openId, userName, avatar} = person
    return {access_token: issueToken(company, person), userInfo: {openId, userName, avatar: avatar && origin + avatar}}
  },
}

const currentTalk = (company: Parameters<Act>[0], customer: string): Talk =>
  talkBy(company, talk => talk.kind === 'service' && talk.asking.userName === customer && talk.state === 'open')

export const clientActs: Record<string, Act> = {
  /** Who receives the customers that come from now on. */
  receive(company, _person, {by}: {by: Reception}) {
    chatsOf(company).reception = by
  },

  /** An agent takes a customer who waits. */
  takeWaiting(company, agent, {customer}) {
    const talk = talkBy(company, ({asking, state}) => asking.userName === customer && state === 'waiting')
    Object.assign(talk, {state: 'open', serving: agent})
    tell(company, talk, 'asking', receptionOf(talk))
    assign(company, talk)
  },

  answer(company, agent, {customer, content}) {
    const talk = currentTalk(company, customer)
    talk.serving = agent
    deliver(company, talk, written(company, talk, 'serving', {body: body(content)}))
  },

  inviteRating(company, _agent, {customer}) {
    const talk = currentTalk(company, customer)
    tell(company, talk, 'asking', {type: 20005, sid: talk.sid, sno: talk.sno, ftype: 1, flowId: `trial-${company.nextId()}`})
  },

  /** To whom a customer has written since he came. */
  countQuestions(company, customer) {
    const own = talkBy(company, ({kind, asking}) => kind === 'service' && asking === customer).messages.filter(
      ({ftype}) => ftype === 0,
    )
    const count = (type: number) => own.filter(message => message.type === type).length
    return {toAgent: count(10001), toRobot: count(10009)}
  },

  /** Somebody has asked the service often in the last years. */
  fillQuestions(company, customer, {count, channelNo = 'web'}) {
    const talk = newTalk(company, {asking: customer, serving: company.people[1], channelNo, state: 'ended'})
    talk.messages = Array.from({length: count}, (_, at) =>
      written(company, talk, at % 2 ? 'serving' : 'asking', {body: body(`第 ${at + 1} 条`), markread: 1}),
    )
    chatsOf(company).talks.push(talk)
  },
}
