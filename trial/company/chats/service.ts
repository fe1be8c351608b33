import type {Company} from '../company.ts'
import type {Person} from '../directory/people.ts'
import type {Service} from '../service.ts'
import {permitUpload} from '../storage.ts'
import {agentCalls, agentLogin} from './agents.ts'
import {clientActs, clientCalls, clientLogin} from './clients.ts'
import {assign, cutLines, deliver, end, markRead, tell, tellPerson} from './lines.ts'
import {recruitingActs, recruitingCalls, recruitingLogin} from './recruiting.ts'
import {body, chatsOf, messageTypes, newTalk, talkBy, written, type Talk} from './talks.ts'

/** The newest open conversation of a customer. */
const talkWith = (company: Company, customer: Person): Talk =>
  talkBy(company, talk => talk.kind === 'service' && talk.asking === customer && talk.state === 'open')

const media = (url: string, content: string, type: string) => ({
  url,
  content,
  type,
  progress: 100,
  size: 482_113,
  duration: 6000,
  width: 1200,
  height: 900,
  showWidth: 168,
  showHeight: 126,
})

/** What a customer can send, ready to be put into a message. */
const contents: Record<string, [type: number, body: object]> = {
  picture: [messageTypes.picture, media('/storage/scenes/7.jpg', '[图片]', 'image')],
  screenshot: [messageTypes.picture, {...media('/storage/scenes/7.jpg', '[图片]', 'image'), showWidth: 19, showHeight: 168}],
  video: [messageTypes.video, media('/storage/clip.mp4', '[视频]', 'video')],
  file: [messageTypes.document, {...media('/storage/files/季度总结.pdf', '[文件]', 'pdf'), name: '季度总结.pdf'}],
}

export const chats: Service = {
  calls: {
    ...agentCalls,
    ...clientCalls,
    ...recruitingCalls,
    'GET /varnel-customer-service/uploadApi/notoken/getPolicy': permitUpload,
    'GET /varnel-customer-service-v2/uploadApi/notoken/getPolicy': permitUpload,
  },
  openCalls: {...agentLogin, ...clientLogin, ...recruitingLogin},
  acts: {
    ...clientActs,
    ...recruitingActs,

    /** A customer writes in the conversation that he has open. */
    ask(company, customer, {content = '在吗？', kind}) {
      const talk = talkWith(company, customer)
      const [type, value] = contents[kind] ?? [messageTypes.text, {content}]
      const message = written(company, talk, 'asking', {type, body: JSON.stringify(value)})
      deliver(company, talk, message)
      return {id: message.id, flowId: message.flowId}
    },

    /** A customer comes and is given to an agent; without one he waits. */
    comeToService(company, customer, {channelNo = 'web', to}) {
      const chat = chatsOf(company)
      const serving = company.people.find(({userId}) => userId === (to ?? company.people[0]!.userId))
      const talk = newTalk(company, {asking: customer, serving, channelNo})
      talk.messages.push(written(company, talk, 'asking', {body: body('你好，有人吗？')}))
      chat.talks.push(talk)
      assign(company, talk)
      return {sid: talk.sid}
    },

    /** A customer has read all that the agent wrote. */
    readAnswers: (company, customer) => markRead(company, talkWith(company, customer), 'asking'),

    takeBackQuestion(company, customer) {
      const talk = talkWith(company, customer)
      const message = talk.messages.findLast(({ftype}) => ftype === 0)!
      Object.assign(message, {type: messageTypes.recall, body: body('撤回了一条消息')})
      tell(company, talk, 'serving', {...message, fname: customer.userName})
    },

    leaveService: (company, customer) => end(company, talkWith(company, customer)),

    /** What has reached a customer from the agent, and how much of his own the agent hasn't read. */
    countMessages(company, customer) {
      const {messages} = talkWith(company, customer)
      const answers = messages.filter(({ftype}) => ftype === 1)
      const unread = messages.filter(({ftype, markread}) => ftype === 0 && !markread).length
      const count = (type: number) => answers.filter(message => message.type === type).length
      return {texts: count(messageTypes.text), pictures: count(messageTypes.picture), files: count(messageTypes.document), unread}
    },

    /** Years of talk with one customer. */
    fillTalk(company, customer, {count}) {
      const talk = talkWith(company, customer)
      const now = Date.now()
      const older = Array.from({length: count}, (_, at) => {
        const side = at % 3 === 0 ? 'serving' : 'asking'
        const createTime = now - (count - at + 10) * 60_000
        return written(company, talk, side, {body: body(`第 ${at + 1} 条消息`), markread: 1, createTime})
      })
      talk.messages.unshift(...older)
    },

    /** What the service tells an agent: waiting customers, warnings, limits. */
    notifyAgent: (company, person, {notice}) => tellPerson(company, person, notice),

    askForGroups(company) {
      chatsOf(company).asksForGroups = true
    },

    /** The chat server is gone for a while. */
    cutLines: (company, _person, {ms = 0}) => cutLines(company, ms),
  },
}
