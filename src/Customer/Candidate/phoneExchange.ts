import {create} from 'zustand'
import {contentOf} from '../../chat/content'
import type {ImMessageRecord, ImSessionRecord} from '../../chat/records'
import {call} from '../../device/host'
import {askHost} from '../../hostpage/ask'
import {numberOf, recordOf, textOf, wordOf} from '../../text/json'
import {candidateChat} from './candidateChat'

const done = 200

/** The candidate's answers to a request for his number, and what becomes of the request by them. */
export const answers = [
  {name: '同意', code: 1, isAgree: 3, settled: 1, content: '[同意交换电话]'},
  {name: '拒绝', code: 0, isAgree: 4, settled: 2, content: '[拒绝交换电话]'},
] as const
type Answer = (typeof answers)[number]

/** One exchange runs at a time, whichever dialog is open. */
export const useExchange = create<{isRunning: boolean}>(() => ({isRunning: false}))
const rest = () => useExchange.setState({isRunning: false})

/** The host may ask the user first, however long that takes, or never answer. After this time he can try again. */
const patience = 15_000

export async function exchange(
  dialog: ImSessionRecord,
  request: ImMessageRecord,
  {code, isAgree, content}: Answer,
): Promise<void> {
  if (useExchange.getState().isRunning) return
  const {profile, me} = candidateChat
  const {userId} = me
  // What the host exchanges, the recruiter has to hear of.
  if (!candidateChat.canSend(dialog)) return candidateChat.explain(dialog)
  useExchange.setState({isRunning: true})
  const timer = setTimeout(rest, patience)
  const given = await askHost<unknown>(
    'CutomerEventCallRN',
    () => call('CustomerHrmModule', 'exchangePhone', dialog.serverOpenId ?? '', code),
    {patience, stays: true},
  )
  if (!given) return
  clearTimeout(timer)
  rest()
  if (me.userId !== userId) return
  const reply = recordOf(given)
  if (numberOf(reply.code) !== done) return profile.toast(textOf(reply.msg) || '网络错误')
  const {customerPhone} = contentOf(request)
  // Whoever refuses keeps his number to himself.
  const clientPhone = code ? me.selfPhone : ''
  const told = candidateChat.say(
    'phone',
    dialog,
    {clientPhone, content, customerPhone: wordOf(customerPhone), id: request.id},
    {isAgree},
  )
  if (!told) candidateChat.explain(dialog)
}
