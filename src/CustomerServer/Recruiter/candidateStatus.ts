import {create} from 'zustand'
import {forgotten} from '../../chat/chat'
import type {ImSessionRecord} from '../../chat/records'
import {call, on} from '../../device/host'
import {askHost} from '../../hostpage/ask'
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

const answered = 'CustomerHrmGetSelectStatus'

const nameIn = (answer: unknown): string => wordOf(recordOf(answer).seekerId)

/** The dialog whose candidate an answer names. */
const dialogIn = (answer: unknown): string | undefined =>
  Object.entries(useStatuses.getState()).find(([, {seekerId}]) => seekerId && seekerId === nameIn(answer))?.[0]

function hold(dialog: string, answer: unknown): void {
  const {tag, isFavorite, isChangePhone, clientPhone, seekerId} = recordOf(answer)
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
}

// The host also tells by itself, as when the recruiter has marked somebody on a page of the host's.
on(answered, answer => {
  const dialog = dialogIn(answer)
  if (dialog) hold(dialog, answer)
})

/** The dialogs for which the host is asked. */
const waiting = new Set<string>()
let users = 0

recruiterChat.bus.$on(forgotten, () => {
  users += 1
  waiting.clear()
  useStatuses.setState({}, true)
})

/** Until the answer is there, nothing is known. */
async function ask({sid}: ImSessionRecord, method: string, ...args: unknown[]): Promise<void> {
  const dialog = String(sid)
  if (waiting.has(dialog)) return
  waiting.add(dialog)
  const user = users
  const answer = await askHost<unknown>(answered, () => call('CustomerHrmModule', method, ...args), {
    fits: given => (dialogIn(given) ?? dialog) === dialog,
  })
  // What was asked for the former user belongs to nobody.
  if (user !== users) return
  waiting.delete(dialog)
  if (answer) hold(dialog, answer)
}

export function askForStatus(dialog: ImSessionRecord): void {
  void ask(dialog, 'getSelectStatus', dialog.fid)
}

/** Marks a candidate; the host answers with his new status. Until then, or until the question has expired, he isn't marked again. */
export function markCandidate(dialog: ImSessionRecord, {seekerId}: CandidateStatus, code: number): void {
  void ask(dialog, 'CustomerHrmSwitchTags', seekerId, code)
}
