import type {ImMessageRecord, ImSessionRecord} from '../../chat/records'
import {PhoneCard} from '../../chat/talk/cards'
import {answers, exchange, useExchange} from './phoneExchange'

const asked = 0
const refused = 4
const notes: Record<number, string> = {1: '已同意电话交换', 2: '已拒绝电话交换'}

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
      actions={
        isAgree === asked ? answers.map(answer => [answer.name, () => void exchange(dialog, message, answer)] as const) : []
      }
      isResting={isRunning}
    />
  )
}
