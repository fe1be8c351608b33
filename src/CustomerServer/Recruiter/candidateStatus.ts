import {create} from 'zustand'
import {forgotten} from '../../chat/chat'
import {isOfSystem, type ImSessionRecord} from '../../chat/records'
import {call, on} from '../../device/host'
import {askHost} from '../../hostpage/ask'
import {idOf, numberOf, recordOf, wordOf} from '../../text/json'
import {recruiterChat} from './recruiterChat'

/** What the host's records say of a candidate. */
type CandidateStatus = {
  /** 0 nothing, 1 hired, 2 in reserve, 3 unsuitable, 4 on the black list */
  tag: number
  isFavorite: boolean
  /** the numbers were exchanged */
  isChangePhone: boolean
  clientPhone: string
  seekerId: number | string
}

/**
 * By `fid`: a candidate may have several dialogs. Nothing is known of him before the host has answered, which it may
 * fail to do.
 */
export const useCandidates = create<Record<string, {status?: CandidateStatus; isAsked: boolean}>>(() => ({}))

const answered = 'CustomerHrmGetSelectStatus'

const nameIn = (answer: unknown) => idOf(recordOf(answer).seekerId)

/** Whom an answer names, where he is known. */
const candidateIn = (answer: unknown): string | undefined =>
  Object.entries(useCandidates.getState()).find(([, {status}]) => status?.seekerId && status.seekerId === nameIn(answer))?.[0]

function hold(fid: string, answer: unknown): void {
  const {tag, isFavorite, isChangePhone, clientPhone, seekerId} = recordOf(answer)
  const {status: held, isAsked = false} = useCandidates.getState()[fid] ?? {}
  const status = {
    tag: numberOf(tag),
    isFavorite: Boolean(numberOf(isFavorite)),
    isChangePhone: Boolean(numberOf(isChangePhone)),
    clientPhone: wordOf(clientPhone) || (held?.clientPhone ?? ''),
    seekerId: idOf(seekerId) || (held?.seekerId ?? ''),
  }
  useCandidates.setState({[fid]: {status, isAsked}})
}

// The host also tells by itself, as when the recruiter has marked somebody on a page of the host's.
on(answered, answer => {
  const fid = candidateIn(answer)
  if (fid) hold(fid, answer)
})

let users = 0

recruiterChat.bus.$on(forgotten, () => {
  users += 1
  useCandidates.setState({}, true)
})

const setAsked = (fid: string, isAsked: boolean): void => useCandidates.setState(known => ({[fid]: {...known[fid], isAsked}}))

/** Asks for one candidate once at a time. False where the host hasn't answered. */
async function ask(dialog: ImSessionRecord, method: string, ...args: unknown[]): Promise<boolean> {
  const {fid = ''} = dialog
  if (useCandidates.getState()[fid]?.isAsked) return true
  setAsked(fid, true)
  const user = users
  const answer = await askHost<unknown>(answered, () => call('CustomerHrmModule', method, ...args), {
    fits: given => (candidateIn(given) ?? fid) === fid,
    // The host may have nothing to say of the system, and the next candidate shouldn't wait for that.
    patience: isOfSystem(dialog) ? 1000 : undefined,
  })
  // What was asked for the former user belongs to nobody.
  if (user !== users) return true
  if (answer) hold(fid, answer)
  setAsked(fid, false)
  return Boolean(answer)
}

export function askForStatus(dialog: ImSessionRecord): void {
  void ask(dialog, 'getSelectStatus', dialog.fid)
}

/** Marks a candidate; the host answers with his new status. */
export async function markCandidate(dialog: ImSessionRecord, {seekerId}: CandidateStatus, code: number): Promise<void> {
  if (!(await ask(dialog, 'CustomerHrmSwitchTags', seekerId, code))) recruiterChat.profile.toast('操作失败')
}
