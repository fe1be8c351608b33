import {useState} from 'react'
import {call} from '../../device/host'
import {useClosePage, useIsSeen, useLeave, usePage} from '../../hostpage/hooks'
import {useUnfinished} from '../../hostpage/useUnfinished'
import {useOnce} from '../../tasks/useOnce'
import {useConfirm} from '../../ui/overlays/drawers'
import {useTellChanged} from '../Inbox/events'
import {useApprovalNavigation, type TaskParams} from '../navigation'
import {ApprovalSessionStore, useIsMyApproval} from '../session'
import {act, acting} from './act'
import type {Action, Given} from './engine'
import {engineOf} from './engines'
import {tellAll, useTell} from './events'

const nothing: Given = {reason: '', files: [], people: []}

/** After these the task waits for the user no more. */
const ending: Action[] = ['agree', 'refuse', 'transfer', 'sendBack']

/**
 * `run(action, given, question)` does something with a task, asks first where there is a question, and goes back after
 * a success. Busy until then; a screen that is still there when it is done has nothing more to send. What is
 * `written` in each `form` is kept by `useUnfinished`.
 */
export function useAct<Written extends object>(
  {procInstId, taskId, startType, orgId, approvalType = 0, nextProcInstId, approvers, source}: TaskParams,
  form: string,
  fresh: Written,
) {
  const page = usePage()
  const navigation = useApprovalNavigation()
  const tellChanged = useTellChanged()
  const tell = useTell()
  const leave = useLeave()
  const close = useClosePage()
  const isSeen = useIsSeen()
  const confirm = useConfirm()
  const isMine = useIsMyApproval()
  const isActing = acting.useIsRunning(procInstId)
  const [done, setDone] = useState(false)
  const {userId} = ApprovalSessionStore.userInfo
  const place = userId && `${form} ${userId} ${procInstId} ${taskId}`
  const {written, change, done: forget, failed} = useUnfinished(place, fresh)

  const [send, sending] = useOnce(async (action: Action, given: Partial<Given>) => {
    const taken = await act({
      action,
      engine: engineOf(startType),
      task: {processId: procInstId, taskId, orgId: orgId ?? ''},
      given: {...nothing, ...given},
      approvers,
      from: approvalType,
      hasNext: Boolean(nextProcInstId),
      source,
      isHere: isSeen,
      walker: {
        refreshHost: () => call('VrnApprovalModule', 'callRefreshList'),
        tellList: () => source && tellChanged(source, ending.includes(action) ? {ended: taskId} : undefined),
        toList: () => source && navigation.popTo(source),
        back: leave,
        showNext: () => tell('acted', {id: procInstId, next: nextProcInstId}),
        showAgain: () => tell('acted', {id: procInstId}),
        close,
      },
    })
    if (taken) {
      setDone(true)
      forget()
    } else failed()
    // Where no answer came it may have been done all the same, or by somebody else before.
    tellAll({id: procInstId, by: taken ? page.id : undefined})
  })

  async function run(action: Action, given: Partial<Given>, question?: string): Promise<void> {
    if ((!question || (await confirm(question))) && isMine()) send(action, given)
  }
  return {run, busy: sending || isActing, done, written, change}
}
