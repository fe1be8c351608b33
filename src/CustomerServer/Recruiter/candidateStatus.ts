import {create} from 'zustand'
import {forgotten} from '../../chat/chat'
import type {ImSessionRecord} from '../../chat/records'
import {call, on} from '../../device/host'
import {numberOf, recordOf, wordOf} from '../../text/json'
import {recruiterChat} from './recruiterChat'

/** What the host's records say of a candidate. */
export type CandidateStatus = {
  /** 0 nothing, 1 hired, 2 in reserve, 3 unsuitable, 4 on the black list */
  tag: number
  isFavorite: boolean
  /** the numbers were exchanged */
  isChangePhone: boolean
  clientPhone: string
  seekerId: string
}

/** By the dialog's `sid`. Nothing is known of a candidate before the host has answered for him. */
export const useStatuses = create<Record<string, CandidateStatus>>(() => ({}))

/** The host doesn't say for whom it answers, but it answers in order. Some questions stay without an answer; late ones are passed over. */
const patience = 10_000
let asked: {dialog: string; at: number}[] = []

on('CustomerHrmGetSelectStatus', payload => {
  const now = Date.now()
  const fresh = asked.findIndex(({at}) => now - at < patience)
  const at = fresh < 0 ? asked.length - 1 : fresh
  const {dialog = ''} = asked[at] ?? {}
  asked = asked.slice(at + 1)
  if (!dialog) return
  const {tag, isFavorite, isChangePhone, clientPhone, seekerId} = recordOf(payload)
  const held = useStatuses.getState()[dialog]
  useStatuses.setState({
    [dialog]: {
      tag: numberOf(tag),
      isFavorite: Boolean(numberOf(isFavorite)),
      isChangePhone: Boolean(numberOf(isChangePhone)),
      clientPhone: wordOf(clientPhone) || (held?.clientPhone ?? ''),
      seekerId: wordOf(seekerId) || (held?.seekerId ?? ''),
    },
  })
})

// Answers to the former user's questions still come, and belong to nobody.
recruiterChat.bus.$on(forgotten, () => {
  asked = asked.map(({at}) => ({dialog: '', at}))
  useStatuses.setState({}, true)
})

/** Until the answer is there, nothing is known. */
function ask({sid}: ImSessionRecord, method: string, ...args: unknown[]): void {
  asked.push({dialog: String(sid), at: Date.now()})
  call('CustomerHrmModule', method, ...args)
}

export function askForStatus(dialog: ImSessionRecord): void {
  ask(dialog, 'getSelectStatus', dialog.fid)
}

/** Marks a candidate; the host answers with his new status. Until then, or until the question has expired, he isn't marked again. */
export function markCandidate(dialog: ImSessionRecord, {seekerId}: CandidateStatus, code: number): void {
  const isWaiting = asked.some(one => one.dialog === String(dialog.sid) && Date.now() - one.at < patience)
  if (!isWaiting) ask(dialog, 'CustomerHrmSwitchTags', seekerId, code)
}
