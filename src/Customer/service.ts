import {create} from 'zustand'
import {forgotten} from '../chat/chat'
import {ImMessageType as Type, isMessage, type FrameBody, type ImFrame, type ImMessageRecord, type ImSessionRecord} from '../chat/records'
import {SUCCESS} from '../http/envelope'
import {uniqueId} from '../text/random'
import {CustomerApi, type Knowledge} from './api'
import {clientChat, toast} from './clientChat'

type Service = {
  /** who serves: 0 the robot or nobody, 1 an agent, 2 an agent is awaited */
  reception: 0 | 1 | 2
  /** an agent has been talked with, so he can be rated */
  canRate: boolean
  title: string
}

const fresh: Service = {reception: 0, canRate: false, title: ''}

/** How a customer is served by now. */
export const useService = create<Service>(() => fresh)

const {setState, getState} = useService
const {me, profile, store, bus} = clientChat

export const current = (): ImSessionRecord => store.getState().open ?? profile.only!

/** The last session was ended, and nobody has asked for another one. */
let hasEnded = false
/** It ended without an agent. */
let robotIsDone = false
/** What the customer picked out of the list, until its question has arrived. */
let picked: Knowledge | undefined
let useless = 0

/** Who has to know first who serves. */
type Waiting = {go: () => void; stop: () => void}
let asked = false
let waiting: Waiting[] = []

function answered(): void {
  asked = false
  const ready = waiting
  waiting = []
  ready.forEach(({go}) => go())
}

/** Asks for somebody who serves. The service answers who it is, also where nothing changes. */
export function askForReception(): void {
  asked = clientChat.order('receipt', current()) && clientChat.order('reception', current())
}

const afterReception = (go: () => void, stop: () => void): void => {
  if (asked) waiting.push({go, stop})
  else go()
}

export const needsNoText = ['转人工', '人工', '人工服务']

/** False when it can't go out. */
export function sendText(text: string): boolean {
  if (!clientChat.isUp()) return false
  if (needsNoText.includes(text)) {
    askForReception()
    return true
  }
  const isFirst = asked
  if (getState().reception === 0 && !asked) {
    clientChat.order('receipt', current())
    clientChat.order('reception', current())
  }
  const flowId = uniqueId()
  const type = () => (getState().reception === 0 ? Type.ROBOT_MESSAGE : Type.NORMAL_MESSAGE)
  const content = {content: text}
  if (!isFirst) return clientChat.say('text', current(), content, {flowId, type: type()})

  // After a lost line nobody knows yet who serves. The text stands there and goes to whoever it is.
  const shown = clientChat.prepare('text', current(), content, {flowId, type: Type.NORMAL_MESSAGE})
  const send = () => void clientChat.say('text', current(), content, {flowId, type: type()})
  afterReception(send, () => shown.fail(send))
  return true
}

/** To whom a picture goes. After a talk with the robot alone somebody is asked for first. */
export function partnerForMedia(): Promise<ImSessionRecord> {
  if (robotIsDone) askForReception()
  return new Promise(resolve => afterReception(() => resolve(current()), () => resolve(current())))
}

export function sendCard(card: object): boolean {
  if (!clientChat.isUp()) return false
  if (getState().reception === 0) {
    clientChat.order('receipt', current())
    clientChat.order('reception', current())
  }
  return clientChat.say('card', current(), {...card, content: '[信息卡片]'})
}

/** A question out of the list, and then its answer, which this phone sends in the robot's place. */
function sendKnowledge(content: string, repositoryId: number, isAnswer: boolean): void {
  const {toId = ''} = current()
  const side = isAnswer ? {fid: toId, toId: me.userId, ftype: 1, showAppraise: true} : {fid: me.userId, toId, ftype: 0}
  clientChat.say('knowledge', current(), {content}, {...side, repositoryId})
}

export function ask(question: Knowledge): void {
  if (getState().reception !== 0 || !clientChat.isUp()) return
  picked = question
  void CustomerApi.updateClickNum({id: question.id}).catch(() => undefined)
  sendKnowledge(question.title, question.id, false)
}

export function askAtOnce({id, title, answer}: Knowledge): void {
  sendKnowledge(title, id, false)
  sendKnowledge(answer, id, true)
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
  const answer = await CustomerApi.updateResolvedNum({id: repositoryId}).catch(() => undefined)
  if (answer?.code === SUCCESS) reply('谢谢您给的大大的赞，么么哒~')
  else if (answer) toast(answer.message ?? '')
}

/** A robot begins to serve: it offers what others have asked. */
async function offerQuestions(): Promise<void> {
  const reply = await CustomerApi.repositoryList({channelNo: me.channelNo}).catch(() => undefined)
  if (!reply) return
  if (reply.code !== SUCCESS) return toast(reply.message ?? '')
  useless = 0
  robotIsDone = false
  // The service may answer a second time to the same request.
  const [newest] = store.getState().messages[profile.keyOfDialog(current())] ?? []
  if (newest?.type === Type.QUESTION_BOX || getState().reception !== 0) return
  if (reply.data.length > 0) clientChat.note(current(), Type.QUESTION_BOX, {question: reply.data})
}

/** What the page shows of the channel, and for how long messages can be taken back. */
export async function loadChannel(): Promise<void> {
  const {channelNo, token} = me
  const [config, channel] = await Promise.all([
    CustomerApi.getConfigure({configFieldEnum: 'ROUTE_SESSION_MSG_WITHDRAW', channelNo}).catch(() => undefined),
    CustomerApi.getChannelMsg({channelNo}).catch(() => undefined),
  ])
  if (token !== me.token) return
  if (config?.code === SUCCESS) {
    const {status, fieldValue} = config.data
    store.setState({recallMinutes: status === 1 ? Number(fieldValue) || 0 : 0})
  }
  if (channel?.code === SUCCESS) {
    const {userWindowTitle, channelName} = channel.data
    setState({title: userWindowTitle || `${channelName}客服`})
  }
  for (const reply of [config, channel]) if (reply && reply.code !== SUCCESS) toast(reply.message ?? '')
}

/** The host has opened the page, or has opened it again. */
export function begin(): void {
  hasEnded = false
  // With an agent the conversation stands there; without one it begins anew.
  if (store.getState().connection === 'connected' && getState().reception === 0) {
    clientChat.clear(current())
    askForReception()
    void offerQuestions()
  }
  void loadChannel()
}

bus.$on(forgotten, () => {
  setState(fresh)
  picked = undefined
  useless = 0
  hasEnded = false
  robotIsDone = false
})

const heard = (type: number, take: (body: FrameBody) => void) =>
  bus.$on(String(type), ({body}: ImFrame) => take(body))

heard(Type.TOKEN_CHECK, () => {
  if (getState().reception === 0 && !hasEnded) askForReception()
})
heard(Type.PERSONNEL_RECEPTION, ({state}) => {
  setState({reception: state === 1 ? 1 : 2})
  robotIsDone = false
  answered()
})
heard(Type.GET_SNO, () => {
  robotIsDone = false
  answered()
  void offerQuestions()
})
heard(Type.END_SESSION, () => {
  robotIsDone = !getState().canRate
  hasEnded = true
  setState({reception: 0})
})
for (const code of profile.eventCodes) bus.$on(String(code), answered)

heard(Type.REPOSITORY_MESSAGE, ({ftype}) => {
  if (ftype !== 0 || !picked) return
  const {answer, id} = picked
  picked = undefined
  sendKnowledge(answer, id, true)
})
const rateable: number[] = [Type.NORMAL_MESSAGE, Type.PICTURE_MESSAGE, Type.DOCUMENT_MESSAGE, Type.CARD_MESSAGE, Type.VIDEO_MESSAGE]
for (const type of rateable.filter(isMessage)) {
  heard(type, () => {
    if (getState().reception === 1) setState({canRate: true})
  })
}

store.subscribe(({connection}, before) => {
  if (connection !== 'lost' || before.connection === 'lost') return
  setState({reception: 0})
  asked = false
  const lost = waiting
  waiting = []
  lost.forEach(({stop}) => stop())
})
