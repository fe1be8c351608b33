import {create} from 'zustand'
import {forgotten} from '../../chat/chat'
import {keepAsNotice} from '../../chat/reactions'
import {ImMessageType as Type, type FrameBody, type ImFrame, type ImMessageRecord, type ImSessionRecord} from '../../chat/records'
import {createGate} from '../../tasks/gate'
import {uniqueId} from '../../text/random'
import {CustomerApi, type Knowledge} from './api'
import {clientChat, toast} from './clientChat'

type Service = {
  /**
   * Who serves: nobody has been asked since the line was opened; somebody was asked for; the robot; a queue for an agent;
   * an agent; nobody any more, since the session was ended or there is nobody at work.
   */
  phase: 'unknown' | 'asked' | 'robot' | 'queue' | 'agent' | 'ended'
  /** the number of the last session in which an agent was talked with: he can be rated */
  served: string | undefined
  /** why nobody can serve, until the customer has read it */
  absence: {why: string} | undefined
  /** what others have asked is on its way */
  isOffering: boolean
  title: string
}
type Phase = Service['phase']

const fresh: Service = {phase: 'unknown', served: undefined, absence: undefined, isOffering: false, title: ''}

/** How a customer is served by now. */
export const useService = create<Service>(() => fresh)

/** An agent serves, or will. */
export const isPerson = (phase: Phase): boolean => phase === 'queue' || phase === 'agent'

const {setState, getState} = useService
const {me, profile, store, bus} = clientChat
export const {noLine} = profile

export const current = (): ImSessionRecord => store.getState().open ?? profile.only!
const messages = (): ImMessageRecord[] => store.getState().messages[profile.keyOfDialog(current())] ?? []

/** What is known of one customer. What has another one than it began with comes too late. */
const newCustomer = () => ({
  /** The host has opened the page since the login, which asks for a reception itself. */
  isIn: false,
  /** what he picked out of the list, by the `flowId` of its question, until that has arrived */
  picked: new Map<string, Knowledge>(),
  /** how many answers in a row didn't help him */
  useless: 0,
})
let customer = newCustomer()

/** What has to know first who serves. */
let waiting: {go: () => void; stop: () => void}[] = []
/** The service has been asked who serves, and this is how long it may take. */
let request: ReturnType<typeof setTimeout> | undefined

const isKnown = (): boolean => isPerson(getState().phase) || getState().phase === 'robot'

function endRequest(): void {
  clearTimeout(request)
  request = undefined
}

/** Whatever waited goes out, or is stopped where the line is lost. */
function become(phase: Phase, isLost = false): void {
  endRequest()
  setState({phase})
  const settled = waiting
  waiting = []
  settled.forEach(({go, stop}) => (isLost ? stop() : go()))
}

/** Without a word of anybody else it is the robot who serves, or still the one who did. */
const goOn = (): void => become(isKnown() ? getState().phase : 'robot')

/** Asks for somebody who serves. The service says who it is, but not always when nothing changes. */
function askForReception(): void {
  endRequest()
  if (!clientChat.order('receipt', current()) || !clientChat.order('reception', current())) return toast(noLine)
  if (!isKnown()) setState({phase: 'asked'})
  request = setTimeout(() => {
    goOn()
    if (messages().length === 0) void offerQuestions()
  }, 5000)
}

const mayCall = createGate(1000)

/** The customer wants a person. The second of two quick taps asks nothing. */
export function callService(): void {
  if (mayCall()) askForReception()
}

/** Where the line is lost before that, `stop` hears it. */
function whenServed(go: () => void, stop = () => toast(noLine)): void {
  if (!isKnown() && !request) askForReception()
  if (getState().phase === 'asked') waiting.push({go, stop})
  else go()
}

type Form = [kind: 'text' | 'card' | 'knowledge', given?: {type?: number; repositoryId?: number}]

/**
 * Sends something to whoever serves, in the form that he takes. Until that is known it stands there. False when it can't
 * go out.
 */
function sayToService(content: object, formNow: () => Form, flowId = uniqueId()): boolean {
  /** Where it doesn't arrive, somebody else may serve when it is sent again. */
  function say(): boolean {
    const [kind, given] = formNow()
    return clientChat.say(kind, current(), content, {...given, flowId}, send)
  }

  function send(): boolean {
    if (!clientChat.isUp()) return false
    const [kind] = formNow()
    // With each word to the robot the service looks for an agent anew.
    if (getState().phase === 'robot' && kind !== 'knowledge') askForReception()
    if (isKnown()) return say()
    const shown = clientChat.prepare(kind, current(), content, {flowId})
    whenServed(
      () => void say(),
      () => shown.fail(send),
    )
    return true
  }
  return send()
}

const needsNoText = ['转人工', '人工', '人工服务']

/** False when it can't go out. */
export function sendText(text: string): boolean {
  if (!needsNoText.includes(text)) {
    return sayToService({content: text}, () => ['text', isPerson(getState().phase) ? {} : {type: Type.ROBOT_MESSAGE}])
  }
  if (!clientChat.isUp()) return false
  askForReception()
  return true
}

export const sendCard = (card: object): boolean => sayToService({...card, content: '[信息卡片]'}, () => ['card'])

/** Until then nobody would get a picture. */
export const isServed = (): Promise<void> => new Promise(resolve => whenServed(resolve, resolve))

/** This phone answers a question out of the knowledge base in the robot's place. */
function giveAnswer({answer: content, id: repositoryId}: Knowledge): void {
  const {toId: fid = ''} = current()
  const given = {fid, toId: me.userId, ftype: 1, showAppraise: true, repositoryId}
  clientChat.say('knowledge', current(), {content}, given)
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
  const {id, title} = question
  if (isPerson(getState().phase) || !mayAsk(question)) return
  const flowId = uniqueId()
  customer.picked.set(flowId, question)
  // A person who serves by then answers himself.
  const formNow = (): Form => (isPerson(getState().phase) ? ['text'] : ['knowledge', {repositoryId: id}])
  if (sayToService({content: title}, formNow, flowId)) void CustomerApi.updateClickNum({id})
  else toast(noLine)
}

export function askAtOnce(question: Knowledge): void {
  if (!mayAsk(question)) return
  const goes = sayToService({content: question.title}, () => ['knowledge', {repositoryId: question.id}])
  if (goes) whenServed(() => giveAnswer(question))
  else toast(noLine)
}

/** Whether an answer helped. After the third useless one a person is asked for. */
export async function judge({flowId, repositoryId = 0, appraise}: ImMessageRecord, isUseful: boolean): Promise<void> {
  if (appraise) return
  clientChat.change(profile.keyOfDialog(current()), list =>
    list.map(held => (held.flowId === flowId ? {...held, appraise: isUseful ? 1 : 2} : held)),
  )
  const reply = (content: string) => clientChat.note(current(), Type.SAY_HELLOTEXT, {content})
  if (!isUseful) {
    reply('很抱歉没有帮助到您，如果还有其他疑问，您可以再换个关键词试试~')
    customer.useless += 1
    if (customer.useless >= 3) askForReception()
    return
  }
  const mine = customer
  const answer = await CustomerApi.updateResolvedNum({id: repositoryId})
  if (mine !== customer) return
  if (answer.done) reply('谢谢您给的大大的赞，么么哒~')
  else toast(answer.message)
}

/** A robot begins to serve: it offers what others have asked. */
async function offerQuestions(): Promise<void> {
  const mine = customer
  setState({isOffering: true})
  const reply = await CustomerApi.repositoryList({channelNo: me.channelNo})
  if (mine !== customer) return
  setState({isOffering: false})
  if (!reply.done) return toast(reply.message)
  customer.useless = 0
  // The service may answer a second time to the same request, or nobody serves by now.
  if (messages()[0]?.type === Type.QUESTION_BOX || getState().phase !== 'robot') return
  if (reply.data.length > 0) clientChat.note(current(), Type.QUESTION_BOX, {question: reply.data})
}

/** What the page shows of the channel, and for how long messages can be taken back. */
async function loadChannel(): Promise<void> {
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
  const {phase} = getState()
  // With an agent the conversation stands there; without one it begins anew.
  if (customer.isIn && store.getState().connection === 'connected' && !isPerson(phase)) {
    clientChat.clear(current())
    askForReception()
    if (phase === 'robot') void offerQuestions()
  } else if (phase === 'ended') setState({phase: 'unknown'})
  customer.isIn = true
  void loadChannel()
}

bus.$on(forgotten, () => {
  customer = newCustomer()
  setState(fresh)
})

/** What the frames of the service do. */
const steps: Partial<Record<number, (body: FrameBody) => void>> = {
  [Type.TOKEN_CHECK]() {
    if (getState().phase === 'unknown') askForReception()
  },
  [Type.PERSONNEL_RECEPTION](body) {
    const told = messages().find(({type}) => type === body.type)
    const isSame = told?.sid === body.sid && told?.fid === body.fid && told?.queueLocation === body.queueLocation
    // With each new line the service is asked who serves. That it is still the same one is news only to a customer who
    // has asked for a person himself.
    if (!isSame || (request && isPerson(getState().phase))) keepAsNotice(clientChat, body)
    become(body.state === 1 ? 'agent' : 'queue')
  },
  [Type.GET_SNO]() {
    goOn()
    void offerQuestions()
  },
  [Type.QUEUE_NUMBER]: goOn,
  [Type.END_SESSION]: () => setState({phase: request ? 'asked' : 'ended'}),
  [Type.REPOSITORY_MESSAGE]({flowId}) {
    const question = customer.picked.get(flowId)
    if (!question) return
    customer.picked.delete(flowId)
    giveAnswer(question)
  },
}
for (const [type, step] of Object.entries(steps)) bus.$on(type, ({body}: ImFrame) => step?.(body))

for (const code of profile.eventCodes) {
  bus.$on(String(code), ({errorMsg = ''}: ImFrame) => {
    // A robot goes on without agents. What has waited for somebody is refused by the service where nobody is there.
    become(isKnown() ? getState().phase : 'ended')
    // Whoever has left the page asks anew when he comes back.
    if (clientChat.isShown() && !getState().absence) setState({absence: {why: errorMsg}})
  })
}

for (const type of [
  Type.NORMAL_MESSAGE,
  Type.PICTURE_MESSAGE,
  Type.DOCUMENT_MESSAGE,
  Type.CARD_MESSAGE,
  Type.VIDEO_MESSAGE,
  // They may have talked before the app was started.
  Type.INVITE_APPRAISE,
]) {
  bus.$on(String(type), () => {
    if (getState().phase === 'agent') setState({served: me.sno})
  })
}

store.subscribe(({connection}, before) => {
  if (connection === before.connection) return
  if (connection === 'lost' || connection === 'none') become(getState().phase === 'ended' ? 'ended' : 'unknown', true)
  if (connection === 'connecting' && before.connection === 'none') {
    customer.isIn = false
    setState({phase: 'unknown'})
  }
})
