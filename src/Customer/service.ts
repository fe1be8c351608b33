import {create} from 'zustand'
import {forgotten} from '../chat/chat'
import {keepAsNotice} from '../chat/reactions'
import {ImMessageType as Type, isMessage, type FrameBody, type ImFrame, type ImMessageRecord, type ImSessionRecord} from '../chat/records'
import {uniqueId} from '../text/random'
import {createGate} from '../ui/gate'
import {CustomerApi, type Knowledge} from './api'
import {clientChat, toast} from './clientChat'

type Service = {
  /** who serves: 0 the robot or nobody, 1 an agent, 2 an agent is awaited */
  reception: 0 | 1 | 2
  /** the number of the last session in which an agent was talked with: he can be rated */
  served: string | undefined
  /** why nobody can serve, until the customer has read it */
  absence: {why: string} | undefined
  title: string
}

const fresh: Service = {reception: 0, served: undefined, absence: undefined, title: ''}

/** How a customer is served by now. */
export const useService = create<Service>(() => fresh)

const {setState, getState} = useService
const {me, profile, store, bus} = clientChat
export const {noLine} = profile

export const current = (): ImSessionRecord => store.getState().open ?? profile.only!

/** Whoever asks now. What has another one than it began with comes too late. */
let customer = {}
/** The page hasn't been opened since the login, which asks for a reception itself. */
let isNew = false
/** The last session was ended, and there is no other one yet. */
let hasEnded = false
/** What the customer picked out of the list, by the `flowId` of its question, until that has arrived. */
const picked = new Map<string, Knowledge>()
let useless = 0

/** Who has to know first who serves. */
type Waiting = {go: () => void; stop: () => void}
/** Since the line was opened or the last session ended, the service has said who serves. */
let isKnown = false
let asked = false
let waiting: Waiting[] = []
let patience: ReturnType<typeof setTimeout> | undefined

/** Whatever waited goes out, or is stopped. */
function settle(known: boolean): void {
  clearTimeout(patience)
  asked = false
  isKnown = known
  const settled = waiting
  waiting = []
  settled.forEach(({go, stop}) => (known ? go() : stop()))
}

const answered = () => settle(true)
const unanswered = () => settle(false)

/** Asks for somebody who serves. The service says who it is, but not always when nothing changes. */
export function askForReception(): void {
  asked = clientChat.order('receipt', current()) && clientChat.order('reception', current())
  clearTimeout(patience)
  if (asked) patience = setTimeout(answered, 5000)
  else toast(noLine)
}

const mayCall = createGate(1000)

/** The customer wants a person. The second of two quick taps asks nothing. */
export function callService(): void {
  if (mayCall()) askForReception()
}

/** Where the line is lost before that, `stop` hears it. */
function whenServed(go: () => void, stop = () => toast(noLine)): void {
  if (!isKnown && !asked) askForReception()
  if (asked && !isKnown) waiting.push({go, stop})
  else go()
}

/** Sends something to whoever serves. Until that is known it stands there. False when it can't go out. */
function sayToService(kind: 'text' | 'card', content: object, typeNow?: () => number): boolean {
  const flowId = uniqueId()
  /** Where it doesn't arrive, somebody else may serve when it is sent again. */
  const say = () => clientChat.say(kind, current(), content, {flowId, type: typeNow?.()}, send)

  function send(): boolean {
    if (!clientChat.isUp()) return false
    // With each word to the robot the service looks for an agent anew.
    if (isKnown && getState().reception === 0) askForReception()
    if (isKnown) return say()
    const shown = clientChat.prepare(kind, current(), content, {flowId})
    whenServed(() => void say(), () => shown.fail(send))
    return true
  }
  return send()
}

const needsNoText = ['转人工', '人工', '人工服务']

/** False when it can't go out. */
export function sendText(text: string): boolean {
  if (!needsNoText.includes(text)) {
    return sayToService('text', {content: text}, () => (getState().reception === 0 ? Type.ROBOT_MESSAGE : Type.NORMAL_MESSAGE))
  }
  if (!clientChat.isUp()) return false
  askForReception()
  return true
}

export const sendCard = (card: object): boolean => sayToService('card', {...card, content: '[信息卡片]'})

/** To whom a picture goes. */
export const partnerForMedia = (): Promise<ImSessionRecord> =>
  new Promise(resolve => {
    const tell = () => resolve(current())
    whenServed(tell, tell)
  })

/** A question out of the list, and then its answer, which this phone sends in the robot's place. */
function sendKnowledge(content: string, repositoryId: number, isAnswer: boolean, flowId = uniqueId()): void {
  const {toId = ''} = current()
  const side = isAnswer ? {fid: toId, toId: me.userId, ftype: 1, showAppraise: true} : {fid: me.userId, toId, ftype: 0}
  clientChat.say('knowledge', current(), {content}, {...side, repositoryId, flowId})
}

const gate = createGate(500)
let lastAsked = 0

/** The second of two quick taps asks nothing; another question can follow at once. */
function mayAsk({id}: Knowledge): boolean {
  const isOther = id !== lastAsked
  lastAsked = id
  return gate() || isOther
}

export function ask(question: Knowledge): void {
  if (getState().reception !== 0 || !mayAsk(question)) return
  if (!clientChat.isUp()) return toast(noLine)
  void CustomerApi.updateClickNum({id: question.id})
  whenServed(() => {
    const flowId = uniqueId()
    picked.set(flowId, question)
    sendKnowledge(question.title, question.id, false, flowId)
  })
}

export function askAtOnce(question: Knowledge): void {
  if (!mayAsk(question)) return
  if (!clientChat.isUp()) return toast(noLine)
  whenServed(() => {
    sendKnowledge(question.title, question.id, false)
    sendKnowledge(question.answer, question.id, true)
  })
}

/** Whether an answer helped. After the third useless one a person is asked for. */
export async function judge({flowId, repositoryId = 0, appraise}: ImMessageRecord, isUseful: boolean): Promise<void> {
  if (appraise) return
  clientChat.change(profile.keyOfDialog(current()), list =>
    list.map(held => (held.flowId === flowId ? {...held, appraise: isUseful ? 1 : 2} : held)))
  const reply = (content: string) => clientChat.note(current(), Type.SAY_HELLOTEXT, {content})
  if (!isUseful) {
    reply('很抱歉没有帮助到您，如果还有其他疑问，您可以再换个关键词试试~')
    useless += 1
    if (useless >= 3) askForReception()
    return
  }
  const mine = customer
  const answer = await CustomerApi.updateResolvedNum({id: repositoryId})
  if (mine !== customer) return
  if (answer.done) reply('谢谢您给的大大的赞，么么哒~')
  else if (!answer.lost) toast(answer.message)
}

/** A robot begins to serve: it offers what others have asked. */
async function offerQuestions(): Promise<void> {
  const mine = customer
  const reply = await CustomerApi.repositoryList({channelNo: me.channelNo})
  if (reply.lost || mine !== customer) return
  if (!reply.done) return toast(reply.message)
  useless = 0
  // The service may answer a second time to the same request.
  const [newest] = store.getState().messages[profile.keyOfDialog(current())] ?? []
  if (newest?.type === Type.QUESTION_BOX || getState().reception !== 0) return
  if (reply.data.length > 0) clientChat.note(current(), Type.QUESTION_BOX, {question: reply.data})
}

/** What the page shows of the channel, and for how long messages can be taken back. */
export async function loadChannel(): Promise<void> {
  const {channelNo, token} = me
  const [config, channel] = await Promise.all([
    CustomerApi.getConfigure({configFieldEnum: 'ROUTE_SESSION_MSG_WITHDRAW', channelNo}),
    CustomerApi.getChannelMsg({channelNo}),
  ])
  if (token !== me.token) return
  if (config.done) {
    const {status, fieldValue} = config.data
    store.setState({recallMinutes: status === 1 ? Number(fieldValue) || 0 : 0})
  }
  if (channel.done) {
    const {userWindowTitle, channelName} = channel.data
    setState({title: userWindowTitle || `${channelName}客服`})
  }
  for (const reply of [config, channel]) if (!reply.done && !reply.lost) toast(reply.message)
}

/** The host has opened the page, or has opened it again. */
export function begin(): void {
  hasEnded = false
  // With an agent the conversation stands there; without one it begins anew.
  if (!isNew && store.getState().connection === 'connected' && getState().reception === 0) {
    clientChat.clear(current())
    askForReception()
    void offerQuestions()
  }
  isNew = false
  void loadChannel()
}

bus.$on(forgotten, () => {
  customer = {}
  setState(fresh)
  picked.clear()
  useless = 0
  hasEnded = false
})

const heard = (type: number, take: (body: FrameBody) => void) =>
  bus.$on(String(type), ({body}: ImFrame) => take(body))

heard(Type.TOKEN_CHECK, () => {
  if (getState().reception === 0 && !hasEnded) askForReception()
})
heard(Type.PERSONNEL_RECEPTION, body => {
  const told = store.getState().messages[profile.keyOfDialog(current())]?.find(({type}) => type === body.type)
  const isSame = told?.sid === body.sid && told?.fid === body.fid && told?.queueLocation === body.queueLocation
  // With each new line the service is asked who serves. That it is still the same one is news only to a customer who
  // has asked for a person himself.
  if (!isSame || (asked && getState().reception !== 0)) keepAsNotice(clientChat, body)
  setState({reception: body.state === 1 ? 1 : 2})
  hasEnded = false
  answered()
})
heard(Type.GET_SNO, () => {
  hasEnded = false
  answered()
  void offerQuestions()
})
heard(Type.END_SESSION, () => {
  hasEnded = true
  isKnown = false
  setState({reception: 0})
})
heard(Type.QUEUE_NUMBER, answered)
for (const code of profile.eventCodes) {
  bus.$on(String(code), ({errorMsg = ''}: ImFrame) => {
    answered()
    if (!getState().absence) setState({absence: {why: errorMsg}})
  })
}

heard(Type.REPOSITORY_MESSAGE, ({flowId}) => {
  const question = picked.get(flowId)
  if (!question) return
  picked.delete(flowId)
  sendKnowledge(question.answer, question.id, true)
})
const rateable: number[] = [Type.NORMAL_MESSAGE, Type.PICTURE_MESSAGE, Type.DOCUMENT_MESSAGE, Type.CARD_MESSAGE, Type.VIDEO_MESSAGE]
for (const type of rateable.filter(isMessage)) {
  heard(type, () => {
    if (getState().reception === 1) setState({served: me.sno})
  })
}

store.subscribe(({connection}, before) => {
  if (connection === 'connecting' && before.connection === 'none') {
    isNew = true
    hasEnded = false
  }
  if (connection === before.connection || !['lost', 'none'].includes(connection)) return
  setState({reception: 0})
  unanswered()
})
