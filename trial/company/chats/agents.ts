import {issueToken} from '../company.ts'
import type {Person} from '../directory/people.ts'
import {Refusal, type Asked, type Calls} from '../service.ts'
import {tell} from './lines.ts'
import {agentOf, body, chatsOf, messageTypes, rowOf, skillGroups, talkBy, withAddresses, type Message} from './talks.ts'

/* What agents ask the service for, beside what goes over their line. */

const page = 20

/** A page of history, oldest first, that ends before `lastId`. */
export function historyPage(messages: Message[], lastId: string | undefined, origin: string): Message[] {
  const older = messages.filter(({id}) => !Number(lastId) || id < Number(lastId)).sort((a, b) => a.id - b.id)
  return JSON.parse(withAddresses(JSON.stringify(older.slice(-page)), origin))
}

const messageBy = ({company, path}: Asked): {message: Message; talk: ReturnType<typeof talkBy>} => {
  const talk = talkBy(company, ({messages}) => messages.some(({flowId}) => flowId === path.mid))
  return {talk, message: talk.messages.find(({flowId}) => flowId === path.mid)!}
}

const takenBack = new WeakMap<Message, string>()

/** Only the other side is told: the sender shows it by himself. */
export function recall(asked: Asked): void {
  const {message, talk} = messageBy(asked)
  const isOwn = [asked.user.userId, asked.user.openId].includes(message.fid)
  if (!isOwn) throw new Refusal(10403, '只能撤回自己的消息')
  takenBack.set(message, message.body)
  Object.assign(message, {type: messageTypes.recall, body: body('撤回了一条消息')})
  tell(asked.company, talk, message.ftype === 0 ? 'serving' : 'asking', message)
}

export const contentOf = (asked: Asked): string => {
  const {message} = messageBy(asked)
  return takenBack.get(message) ?? message.body
}

const groupRow = (asked: Asked, groupId: number) => {
  const {groupName} = skillGroups.find(group => group.groupId === groupId)!
  const dialogCount = chatsOf(asked.company).talks.filter(
    talk => talk.serving === asked.user && talk.state === 'open' && talk.groupId === groupId,
  ).length
  return {groupId, groupName, dialogCount}
}

const signed = (asked: Asked) => agentOf(asked.company, asked.user).groupIds.map(id => groupRow(asked, id))

const settings: Record<string, object> = {
  ROUTE_SESSION_LIST_RANK: {fieldValue: '1', status: 1},
  ROUTE_SESSION_MSG_WITHDRAW: {fieldValue: '2', status: 1},
}

const colleagues = ({company, user}: Asked): Person[] =>
  company.people.filter(person => person.blocId === user.blocId && person !== user).slice(0, 12)

export const agentCalls: Calls = {
  'GET /varnel-customer-im/api/customer_im/session/list': ({company, user, query, origin}) =>
    chatsOf(company)
      .talks.filter(talk => talk.kind === 'service' && talk.serving === user && (talk.state === 'open') === (query.state === '1'))
      .map(talk => rowOf(talk, origin))
      .sort((one, other) => String(other.msgTime).localeCompare(String(one.msgTime))),
  'POST /varnel-customer-im/api/customer_im/session/onQueueCount': ({company}) => chatsOf(company).waiting,
  'GET /varnel-customer-im/api/customer_im/message/server/list': ({company, query, origin}) => {
    const own = chatsOf(company).talks.filter(
      ({asking, channelNo}) => asking.openId === query.customerId && channelNo === query.channelNo,
    )
    return historyPage(
      own.flatMap(({messages}) => messages),
      query.lastId,
      origin,
    )
  },
  'PUT /varnel-customer-im/api/customer_im/message/recall/:mid': recall,
  'GET /varnel-customer-im/api/customer_im/message/:mid': contentOf,

  'GET /varnel-customer-service/system/personal/info': ({company, user}) => ({workStatus: agentOf(company, user).workStatus}),
  'PUT /varnel-customer-service/system/personal/changeStatus': ({company, user, body: {workStatus}}) => {
    agentOf(company, user).workStatus = Number(workStatus)
  },
  'GET /varnel-customer-service/system/personal/getReceiveLimit': ({company, user}) => ({
    receiveLimit: agentOf(company, user).receiveLimit,
  }),
  'GET /varnel-customer-service/configuration/configField': ({company, query}) =>
    query.configFieldEnum === 'ROUTE_AUTO_SIGN'
      ? {fieldValue: '', status: chatsOf(company).asksForGroups ? 1 : 0}
      : settings[query.configFieldEnum ?? ''],

  'GET /varnel-customer-service/countersign/personal/countersignList': asked => {
    const signList = signed(asked)
    return {signList, signCount: signList.length}
  },
  'GET /varnel-customer-service/countersign/personal/list': asked => ({
    noSignList: skillGroups
      .filter(({groupId}) => !agentOf(asked.company, asked.user).groupIds.includes(groupId))
      .map(({groupId}) => groupRow(asked, groupId)),
  }),
  'PUT /varnel-customer-service/countersign/personal/remove': asked => {
    const agent = agentOf(asked.company, asked.user)
    const group = groupRow(asked, Number(asked.body.groupId))
    if (group.dialogCount > 0) throw new Refusal(10400, '技能组还存在会话任务，无法签出')
    agent.groupIds = agent.groupIds.filter(id => id !== group.groupId)
  },
  'POST /varnel-customer-service/countersign/personal/edit': ({company, user, body: {groupIds}}) => {
    agentOf(company, user).groupIds = String(groupIds).split(',').filter(Boolean).map(Number)
  },

  'GET /varnel-customer-service/transferDialogue/selectOnlineDialogue': asked => {
    const {searchName = ''} = asked.query
    const found = colleagues(asked).filter(({userName, phone}) => userName.includes(searchName) || phone.includes(searchName))
    const row = (person: Person, at: number) => ({
      userId: Number(person.userId.slice(1)),
      userName: person.userName,
      avatar: person.avatar && asked.origin + person.avatar,
      groupId: skillGroups[at % 3]!.groupId,
      parentId: 1,
      currentReceive: at % 7,
      receiveLimit: 10,
    })
    const rows = found.map(row)
    return [
      ...skillGroups.map(group => {
        const userInfos = rows.filter(({groupId}) => groupId === group.groupId)
        return {...group, userInfos, currentReceive: userInfos.length, receiveLimit: 30}
      }),
      {groupId: 'ALL', groupName: '全部在线客服', currentReceive: rows.length, receiveLimit: 120, userInfos: rows},
    ]
  },

  'GET /varnel-customer-service/archived/getTypeTree': () =>
    ['物流问题', '售后退换', '发票问题', '账号登录', '产品咨询'].map((categoryName, at) => ({id: at + 1, categoryName})),
  'POST /varnel-customer-service/archived/snapshot': ({company, body: record}) => {
    chatsOf(company).archive.push(record)
  },
}

/** The chats trade tickets by themselves, without a token. */
export const agentLogin: Calls = {
  'POST /varnel-customer-service/client-customer/notoken/future/ticketLogin': ({company, body: {ticket}, origin}) => {
    const person = company.tickets.get(ticket)
    if (!person) throw new Refusal(10401, '登录凭证已失效')
    company.tickets.delete(ticket)
    return {
      token: issueToken(company, person),
      userInfo: {
        id: person.userId,
        username: person.userName,
        avatar: person.avatar && origin + person.avatar,
        groupIdList: agentOf(company, person).groupIds,
      },
    }
  },
}
