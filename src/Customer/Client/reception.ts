import {create} from 'zustand'
import {forgotten, type ChatEngine} from '../../chat/chat'
import {keepAsNotice} from '../../chat/reactions'
import {ImMessageType as Type, type FrameBody, type ImFrame, type ImSessionRecord} from '../../chat/records'
import {createGate} from '../../tasks/gate'

type Service = {
  /**
   * Who serves: nobody has been asked since the line was opened; somebody was asked for; the robot; a queue for an agent;
   * an agent; nobody any more, since the session was ended or there is nobody at work.
   */
  phase: 'unknown' | 'asked' | 'robot' | 'queue' | 'agent' | 'ended'
  /** who has served, by id: messages name their writer by that alone */
  agents: Record<string, {name: string; photo: string}>
  /** the number of the last session in which an agent was talked with: he can be rated */
  served: string | undefined
  /** why nobody can serve, until the customer has read it */
  absence: {why: string} | undefined
  /** what others have asked is on its way */
  isOffering: boolean
  title: string
}
type Phase = Service['phase']

const fresh: Service = {phase: 'unknown', agents: {}, served: undefined, absence: undefined, isOffering: false, title: ''}

/** How long the service may take to say who serves, in ms. */
const patience = 5000

/** What people say to each other. The robot's messages have types of their own. */
const said: number[] = [Type.NORMAL_MESSAGE, Type.PICTURE_MESSAGE, Type.DOCUMENT_MESSAGE, Type.CARD_MESSAGE, Type.VIDEO_MESSAGE]

/** An agent serves, or will. */
export const isPerson = (phase: Phase): boolean => phase === 'queue' || phase === 'agent'

/** Finds out who serves a customer. `greet` is for the robot, when it begins to. */
export function createReception(chat: ChatEngine, greet: () => void) {
  const {me, profile, store, bus} = chat
  const useService = create<Service>(() => fresh)
  const {setState, getState} = useService

  /** The host has opened the page since the login, which asks for a reception itself. */
  let isIn = false
  /** Somebody served already when the line was opened. */
  let isBack = false
  /** What has to know first who serves. */
  let waiting: {go: () => void; stop: () => void}[] = []
  /** The service has been asked who serves, and this is how long it may take. */
  let request: ReturnType<typeof setTimeout> | undefined

  const current = (): ImSessionRecord => store.getState().open ?? profile.only!
  const messages = () => store.getState().messages[profile.keyOfDialog(current())] ?? []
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
  function ask(): void {
    endRequest()
    if (!chat.order('receipt', current()) || !chat.order('reception', current())) return profile.toast(profile.noLine)
    if (!isKnown()) setState({phase: 'asked'})
    request = setTimeout(() => {
      goOn()
      if (messages().length === 0) greet()
    }, patience)
  }

  /** What the frames of the service do. */
  const steps: Partial<Record<number, (body: FrameBody) => void>> = {
    [Type.TOKEN_CHECK]({hasValidSession}) {
      isBack = hasValidSession === true
      if (getState().phase === 'unknown') ask()
    },
    [Type.PERSONNEL_RECEPTION](body) {
      const {fid, fname = '', favatar = ''} = body
      // Whoever comes back to a person looks for his answer, which would count as read without having been seen.
      const {state, loading} = chat.historyOf(current()).store.getState()
      if (isBack && state === 'waiting' && !loading) chat.talks.catchUp(current())
      isBack = false
      if (fid) setState(({agents}) => ({agents: {...agents, [fid]: {name: fname, photo: favatar}}}))
      const told = messages().find(({type}) => type === body.type)
      const isSame = told?.sid === body.sid && told?.fid === fid && told?.queueLocation === body.queueLocation
      // With each new line the service is asked who serves. That it is still the same one is news only to a customer who
      // has asked for a person himself.
      if (!isSame || (request && isPerson(getState().phase))) keepAsNotice(chat, body)
      become(body.state === 1 ? 'agent' : 'queue')
    },
    [Type.GET_SNO]() {
      become('robot')
      greet()
    },
    [Type.QUEUE_NUMBER]: goOn,
    [Type.END_SESSION]() {
      // The service may have been asked while that session ran, and then answers no more.
      endRequest()
      setState({phase: 'ended'})
      if (waiting.length > 0) ask()
    },
  }
  for (const [type, step] of Object.entries(steps)) bus.$on(type, ({body}: ImFrame) => step?.(body))

  for (const code of profile.eventCodes) {
    bus.$on(String(code), ({errorMsg = ''}: ImFrame) => {
      // A robot goes on without agents. What has waited for somebody is refused by the service where nobody is there.
      become(isKnown() ? getState().phase : 'ended')
      // Whoever has left the page asks anew when he comes back.
      if (chat.isShown() && !getState().absence) setState({absence: {why: errorMsg}})
    })
  }

  for (const type of [...said, Type.INVITE_APPRAISE]) {
    bus.$on(String(type), () => {
      if (getState().phase === 'agent') setState({served: me.sno})
    })
  }
  // What an agent has said before the customer came back stands in the history alone.
  store.subscribe(() => {
    const answer = messages().find(({ftype, type, sno}) => ftype === 1 && sno === me.sno && said.includes(type))
    if (answer && getState().served !== answer.sno) setState({served: answer.sno})
  })

  store.subscribe(({connection}, before) => {
    if (connection === before.connection) return
    if (connection === 'lost' || connection === 'none') become(getState().phase === 'ended' ? 'ended' : 'unknown', true)
    if (connection === 'connecting' && before.connection === 'none') {
      isIn = false
      setState({phase: 'unknown'})
    }
  })

  bus.$on(forgotten, () => setState(fresh))

  const mayCall = createGate(1000)

  return {
    /** How a customer is served by now. */
    useService,
    /** the conversation, with whoever serves */
    current,
    messages,
    isKnown,
    ask,

    /** The customer wants a person. The second of two quick taps asks nothing. */
    call(): void {
      if (mayCall()) ask()
    },

    /** The host has opened the page, or has opened it again. */
    begin(): void {
      const {phase} = getState()
      // With an agent the conversation stands there; without one it begins anew.
      if (isIn && store.getState().connection === 'connected' && !isPerson(phase)) {
        // What an agent has said last may have come while nobody looked.
        if (phase !== 'ended') chat.clear(current())
        ask()
        if (phase === 'robot') greet()
      } else if (phase === 'ended') setState({phase: 'unknown'})
      isIn = true
    },

    /** Where the line is lost before that, `stop` hears it. */
    whenServed(go: () => void, stop = () => profile.toast(profile.noLine)): void {
      if (!isKnown() && !request) ask()
      if (getState().phase === 'asked') waiting.push({go, stop})
      else go()
    },
  }
}
