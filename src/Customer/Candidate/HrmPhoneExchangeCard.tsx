import {create} from 'zustand'
import {PhoneCard} from '../../chat/cards'
import {contentOf} from '../../chat/content'
import {amend} from '../../chat/messages'
import type {ImMessageRecord, ImSessionRecord} from '../../chat/records'
import {askHost} from '../../device/ask'
import {call} from '../../device/host'
import {numberOf, recordOf, textOf, wordOf} from '../../text/json'
import {within} from '../../text/within'
import {candidateChat} from './candidateChat'

const asked = 0
const refused = 4
const done = 200
/** What becomes of a request for the number, and of the candidate's answer to it. */
const answers = [
  {name: '拒绝', code: 0, isAgree: 4, settled: 2, content: '[拒绝交换电话]'},
  {name: '同意', code: 1, isAgree: 3, settled: 1, content: '[同意交换电话]'},
] as const
type Answer = (typeof answers)[number]

const notes: Record<number, string> = {1: '已同意电话交换', 2: '已拒绝电话交换'}

/** The host answers without saying to which request, so there is one exchange at a time. */
const useExchange = create<{isRunning: boolean}>(() => ({isRunning: false}))
const patience = 15_000

async function exchange(dialog: ImSessionRecord, request: ImMessageRecord, {code, isAgree, settled, content}: Answer): Promise<void> {
  if (useExchange.getState().isRunning) return
  const {profile, me} = candidateChat
  const {userId} = me
  useExchange.setState({isRunning: true})
  const ask = askHost<unknown>('CutomerEventCallRN', () =>
    call('CustomerHrmModule', 'exchangePhone', dialog.serverOpenId ?? '', code))
  const reply = recordOf(await within(patience, ask).catch(() => undefined))
  useExchange.setState({isRunning: false})
  if (me.userId !== userId) return
  if (numberOf(reply.code) !== done) return profile.toast(textOf(reply.msg) || '网络错误')
  const {customerPhone} = contentOf(request)
  const told = candidateChat.say(
    'phone',
    dialog,
    {clientPhone: me.selfPhone, content, customerPhone: wordOf(customerPhone), id: request.id},
    {isAgree},
  )
  if (!told) return profile.toast('未连接成功')
  candidateChat.change(profile.keyOfDialog(dialog), list => amend(list, {flowId: request.flowId, isAgree: settled}))
}

/** A recruiter wants to exchange numbers, or what has become of it. */
export function HrmPhoneExchangeCard({message, dialog}: {message: ImMessageRecord; dialog: ImSessionRecord}) {
  const isRunning = useExchange(now => now.isRunning)
  const {isAgree = asked, ftype} = message
  if (isAgree === refused) return <PhoneCard title="已拒绝交换电话" actions={[]} />
  if (isAgree !== asked && ftype === 0) return null
  return (
    <PhoneCard
      title="TA想要和您交换电话，您是否同意"
      note={notes[isAgree]}
      actions={isAgree === asked ? [...answers].reverse().map(answer => [answer.name, () => void exchange(dialog, message, answer)] as const) : []}
      isResting={isRunning}
    />
  )
}
