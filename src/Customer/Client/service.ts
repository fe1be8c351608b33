import {forgotten, type ChatEngine} from '../../chat/chat'
import type {Launch} from '../../chat/core'
import {ImMessageType as Type, type ImMessageRecord} from '../../chat/records'
import type {Api} from '../../http/api'
import {createGate} from '../../tasks/gate'
import {uniqueId} from '../../text/random'
import type {clientCalls, Knowledge} from './api'
import {createReception, isPerson} from './reception'

/** What is known of one customer. What has another one than it began with comes too late. */
const newCustomer = () => ({
  /** how many answers in a row didn't help him */
  useless: 0,
})

type Form = [kind: 'text' | 'card' | 'knowledge', given?: {type?: number; repositoryId?: number}]

const needsNoText = ['转人工', '人工', '人工服务']

/** What a customer says to the service, and how the robot is helped along by this phone. */
export function createService(chat: ChatEngine, api: Api<typeof clientCalls>) {
  const {me, profile, store, bus} = chat
  const {toast, noLine} = profile
  const reception = createReception(chat, () => void offerQuestions())
  const {useService, current, messages, isKnown, whenServed} = reception
  const {setState, getState} = useService
  let customer = newCustomer()
  bus.$on(forgotten, () => (customer = newCustomer()))

  /**
   * Sends something to whoever serves, in the form that he takes. Until that is known it stands there. False when it can't
   * go out.
   */
  function sayToService(content: object, formNow: () => Form, flowId = uniqueId()): boolean {
    /** Where it doesn't arrive, somebody else may serve when it is sent again. */
    function say(): boolean {
      const [kind, given] = formNow()
      return chat.say(kind, current(), content, {...given, flowId}, send)
    }

    function send(): boolean {
      if (!chat.isUp()) return false
      const [kind] = formNow()
      // With each word to the robot the service looks for an agent anew.
      if (getState().phase === 'robot' && kind !== 'knowledge') reception.ask()
      if (isKnown()) return say()
      const shown = chat.prepare(kind, current(), content, {flowId})
      whenServed(
        () => void say(),
        () => shown.fail(send),
      )
      return true
    }
    return send()
  }

  /** The questions out of the knowledge base that still have to be answered, by their `flowId`. */
  const unanswered = new Map<string, Knowledge>()

  /** This phone answers in the robot's place, once. */
  function giveAnswer(flowId: string): void {
    const question = unanswered.get(flowId)
    if (!question) return
    unanswered.delete(flowId)
    const {toId: fid = ''} = current()
    const given = {fid, toId: me.userId, ftype: 1, showAppraise: true, repositoryId: question.id}
    chat.say('knowledge', current(), {content: question.answer}, given)
  }
  // Where the server's copy of a question got lost, the history tells that it has arrived.
  store.subscribe(({connection}) => {
    if (connection !== 'connected' || unanswered.size === 0) return
    const arrived = messages().filter(({id, type}) => id && type === Type.REPOSITORY_MESSAGE)
    arrived.forEach(({flowId}) => giveAnswer(flowId))
  })

  const gate = createGate(500)
  let lastAsked = 0

  /** The second of two quick taps asks nothing; another question can follow at once. */
  function mayAsk({id}: Knowledge): boolean {
    const isOther = id !== lastAsked
    lastAsked = id
    return gate() || isOther
  }

  /** A robot begins to serve: it offers what others have asked. */
  async function offerQuestions(): Promise<void> {
    const mine = customer
    setState({isOffering: true})
    const reply = await api.repositoryList({channelNo: me.channelNo})
    if (mine !== customer) return
    setState({isOffering: false})
    if (!reply.done) return toast(reply.message)
    customer.useless = 0
    // The service may answer a second time to the same request, or nobody serves by now.
    if (messages()[0]?.type === Type.QUESTION_BOX || getState().phase !== 'robot') return
    if (reply.data.length > 0) chat.note(current(), Type.QUESTION_BOX, {question: reply.data})
  }

  const launches = new WeakSet<object>()

  /** What the page shows of the channel, and for how long messages can be taken back. */
  async function loadChannel(launch: Launch): Promise<void> {
    const {channelNo, token} = me
    const [config, channel] = await Promise.all([
      api.getConfigure({configFieldEnum: 'ROUTE_SESSION_MSG_WITHDRAW', channelNo}),
      api.getChannelMsg({channelNo}),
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
    const refused = [config, channel].filter(({done, lost}) => !done && !lost)
    // A token that has run out is refused by both.
    if (refused.length < 2 || !chat.renew(launch)) refused.forEach(({message}) => toast(message))
  }

  return {
    useService,
    current,
    call: reception.call,

    /**
     * A page begins by what the host has launched it with. After another page's login it begins once more, and the talk
     * that there is by then goes on.
     */
    begin(launch: Launch): void {
      if (!launches.has(launch)) reception.begin()
      launches.add(launch)
      void loadChannel(launch)
    },

    /** False when it can't go out. */
    sendText(text: string): boolean {
      if (!needsNoText.includes(text)) {
        return sayToService({content: text}, () => ['text', isPerson(getState().phase) ? {} : {type: Type.ROBOT_MESSAGE}])
      }
      if (!chat.isUp()) return false
      reception.ask()
      return true
    },
    sendCard: (card: object): boolean => sayToService({...card, content: '[信息卡片]'}, () => ['card']),

    /** Until then nobody would get a picture. */
    isServed: (): Promise<void> => new Promise(resolve => whenServed(resolve, resolve)),

    async ask(question: Knowledge): Promise<void> {
      const {id, title} = question
      if (isPerson(getState().phase) || !mayAsk(question)) return
      const flowId = uniqueId()
      unanswered.set(flowId, question)
      // A person who serves by then answers himself.
      const formNow = (): Form => (isPerson(getState().phase) ? ['text'] : ['knowledge', {repositoryId: id}])
      if (!sayToService({content: title}, formNow, flowId)) return toast(noLine)
      const counted = await api.updateClickNum({id})
      if (!counted.done && !counted.lost) profile.complain?.(counted.message)
    },

    askAtOnce(question: Knowledge): void {
      if (!mayAsk(question)) return
      const flowId = uniqueId()
      unanswered.set(flowId, question)
      const goes = sayToService({content: question.title}, () => ['knowledge', {repositoryId: question.id}], flowId)
      if (goes) whenServed(() => giveAnswer(flowId))
      else toast(noLine)
    },

    /** Whether an answer helped. After the third useless one a person is asked for. */
    async judge({flowId, repositoryId = 0, appraise}: ImMessageRecord, isUseful: boolean): Promise<void> {
      if (appraise) return
      chat.change(profile.keyOfDialog(current()), list =>
        list.map(held => (held.flowId === flowId ? {...held, appraise: isUseful ? 1 : 2} : held)),
      )
      const reply = (content: string) => chat.note(current(), Type.SAY_HELLOTEXT, {content})
      if (!isUseful) {
        reply('很抱歉没有帮助到您，如果还有其他疑问，您可以再换个关键词试试~')
        customer.useless += 1
        if (customer.useless >= 3) reception.ask()
        return
      }
      const mine = customer
      const answer = await api.updateResolvedNum({id: repositoryId})
      if (mine !== customer) return
      if (answer.done) reply('谢谢您给的大大的赞，么么哒~')
      else toast(answer.message)
    },
  }
}
