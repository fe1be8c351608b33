import {create} from 'zustand'
import {forgotten} from '../../chat/chat'
import {NOT_ALLOWED} from '../../chat/login'
import {ImMessageType as Type, type ImFrame} from '../../chat/records'
import type {Answer} from '../../http/envelope'
import {untilDrawn} from '../../tasks/untilDrawn'
import {numberOf, recordOf, wordOf} from '../../text/json'
import {overlays} from '../../ui/overlays/overlays'
import {agentChat} from './agentChat'
import {CustomerServerApi, type SignGroup} from './api'

type Workbench = {
  /** 0 online, 1 offline, 2 hung up, 3 on a break */
  workStatus: number
  /** he may not serve */
  refused: boolean
  /** how many customers wait for somebody */
  waiting: number
  receiveLimit: number
  /** the groups whose customers he gets; nothing until the server has told them */
  signed: SignGroup[] | undefined
}

const fresh: Workbench = {
  workStatus: 0,
  refused: false,
  waiting: 0,
  receiveLimit: 0,
  signed: undefined,
}

/** What an agent sees around his conversations. */
export const useWorkbench = create<Workbench>(() => fresh)

const {setState, getState} = useWorkbench

export const putSigned = (signed: Workbench['signed']): void => setState({signed})

/** An answer counts only for the login that asked for it. */
function asker() {
  const {token} = agentChat.me
  return async <Data>(
    ask: () => Promise<Answer<Data>>,
    take: (data: Data) => void,
    {silent = false, lost = ''} = {},
  ): Promise<void> => {
    const reply = await ask()
    if (token !== agentChat.me.token) return
    if (reply.done) return take(reply.data)
    const fault = reply.lost ? lost : reply.message
    if (fault && !silent) overlays.toast(fault)
  }
}

/** Takes an answer, unless the agent has changed what it is about since it was asked for. */
function newest<Key extends 'workStatus' | 'signed'>(key: Key): (value: Workbench[Key]) => void {
  const before = getState()[key]
  return value => setState(now => (now[key] === before ? {...now, [key]: value} : now))
}

/** The login has failed. */
export function refuse({code, message}: Answer): void {
  if (code === NOT_ALLOWED) setState({refused: true, workStatus: 1})
  else overlays.toast(message)
}

/** The agent's conversations have come, or can't. A phone sends few requests at once, and all others can wait for these. */
export const listed = (): Promise<void> =>
  new Promise(resolve => {
    const isThere = () => agentChat.store.getState().list !== 'waiting'
    if (isThere()) return resolve()
    const off = agentChat.store.subscribe(() => {
      if (!isThere()) return
      off()
      void untilDrawn().then(resolve)
    })
  })

/** Everything around the conversations, which the chat loads itself. */
export function load(): void {
  const {userId, groupIdList} = agentChat.me
  const ask = asker()
  void ask(CustomerServerApi.getOnlineState, newest('workStatus'), {lost: '网络异常，请稍后重试！'})
  void ask(
    () => CustomerServerApi.getReceiveLimit({userId}),
    receiveLimit => setState({receiveLimit}),
    {silent: true},
  )
  void ask(
    () => CustomerServerApi.onQueueCount({groupIdList, serverId: userId}),
    waiting => setState({waiting}),
    {silent: true},
  )
  void ask(CustomerServerApi.getCountersignList, newest('signed'))
  void ask(
    () => CustomerServerApi.getComConfigure({configFieldEnum: 'ROUTE_SESSION_LIST_RANK', groupId: 0}),
    ({fieldValue}) => agentChat.store.setState({reorder: fieldValue === '1'}),
  )
  void ask(
    () => CustomerServerApi.getComConfigure({configFieldEnum: 'ROUTE_SESSION_MSG_WITHDRAW', groupId: 0}),
    ({fieldValue, status}) => agentChat.store.setState({recallMinutes: status === 1 ? numberOf(fieldValue) : 0}),
  )
}

/** What the service tells while the line is lost is heard by nobody. */
let isLater = false
agentChat.store.subscribe(({connection}) => {
  if (isLater && connection === 'connected') load()
  isLater = connection === 'lost' || (isLater && connection === 'connecting')
})

let asked = ''

/** He is asked once for each login, and not again when a workbench is launched under the same one. */
export function mayAskForGroups(): boolean {
  const {token} = agentChat.me
  const isFirst = token !== asked
  asked = token
  return isFirst
}

/** The groups that the agent can sign and those that he has, where the company wants him to be asked about them. */
export async function groupsToSign(): Promise<{unsigned: SignGroup[]; signed: SignGroup[]} | undefined> {
  const {token, userId} = agentChat.me
  const [unsigned, config, signed] = await Promise.all([
    CustomerServerApi.getPersonalSignList({userId}),
    CustomerServerApi.getComConfigure({configFieldEnum: 'ROUTE_AUTO_SIGN'}),
    // Without the present ones ticked, the user would leave them.
    CustomerServerApi.getCountersignList(),
  ])
  if (!unsigned.done || !signed.done || !config.done || config.data.status !== 1) return undefined
  if (token !== agentChat.me.token) return undefined
  putSigned(signed.data)
  return {unsigned: unsigned.data, signed: signed.data}
}

agentChat.bus.$on(forgotten, () => setState(fresh))

const heard = (type: number, take: (body: Record<string, unknown>) => void) =>
  agentChat.bus.$on(String(type), ({body}: ImFrame) => take(recordOf(body)))

heard(Type.QUEUE_NUMBER, ({operator, onQueueCount}) =>
  setState(({waiting}) => ({
    waiting: operator === 'init' ? numberOf(onQueueCount) : Math.max(0, waiting + (operator === 'add' ? 1 : -1)),
  })),
)
heard(Type.RECEIVE_LIMIT, ({receiveLimit}) => setState({receiveLimit: numberOf(receiveLimit)}))
heard(Type.SESSION_SETTING_HOLD_MESSAGE, ({toId}) => {
  if (wordOf(toId) === agentChat.me.userId) setState({workStatus: 2})
})
