import {ImMessageType as Type, type ImMessageRecord, type ImSessionRecord} from '../../chat/records'
import {useMessages} from '../../chat/room'
import {PhoneCard} from '../../chat/talk/cards'
import {answers, exchange, useExchange} from './phoneExchange'

const asked = 0
const refused = 4
const notes: Record<number, string> = {1: '已同意电话交换', 2: '已拒绝电话交换'}

const isLost = ({sending}: ImMessageRecord) => sending?.at === 0

/** A recruiter wants to exchange numbers, or what has become of it. An answer that didn't arrive can be given anew. */
export function HrmPhoneExchangeCard({message, dialog}: {message: ImMessageRecord; dialog: ImSessionRecord}) {
  const isRunning = useExchange(now => now.isRunning)
  const {flowId, ftype, isAgree = asked} = message
  const messages = useMessages(dialog)
  const place = messages.findIndex(held => held.flowId === flowId)
  // A recruiter may have asked several times. The next answer counts for all that he has asked before.
  const given = messages.slice(0, place).findLast(held => held.type === Type.EXCHANGE_PHONE && held.ftype === 0 && !isLost(held))
  if (isAgree === refused && !isLost(message)) return <PhoneCard title="已拒绝交换电话" actions={[]} />
  if (isAgree !== asked && ftype === 0) return null
  const state = answers.find(answer => answer.isAgree === given?.isAgree)?.settled ?? isAgree
  return (
    <PhoneCard
      title="TA想要和您交换电话，您是否同意"
      note={notes[state]}
      actions={state === asked ? answers.map(answer => [answer.name, () => void exchange(dialog, message, answer)] as const) : []}
      isResting={isRunning}
    />
  )
}
