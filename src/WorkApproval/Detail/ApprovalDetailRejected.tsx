import {ChoiceCard} from '../../form/editors'
import {useAnswer} from '../../http/useAnswer'
import {useDrawer} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {useApprovalParams} from '../navigation'
import {ApprovalRejectedDrawer} from './ApprovalRejectedDrawer'
import type {Target} from './engine'
import {engineOf} from './engines'
import {ReasonField, TaskForm} from './TaskForm'
import {useAct} from './useAct'

type Written = {target?: Target; reason: string}
const nothing: Written = {reason: ''}

/** An approval goes back to somebody who had agreed. */
export function ApprovalDetailRejected() {
  const {overRuleNodeList, ...task} = useApprovalParams<'ApprovalDetailRejected'>()
  const {procInstId, taskId, startType} = task
  const {toast} = useOverlays()
  const {run, busy, done, written, change} = useAct(task, 'sendBack', nothing)
  const {target, reason} = written
  const {
    data: targets,
    blank,
    error,
    refetch,
  } = useAnswer(['targets', procInstId, taskId], async () => ({
    data: await engineOf(startType).targets(procInstId, overRuleNodeList),
  }))
  const open = useDrawer<Target>(answer => (
    <ApprovalRejectedDrawer targets={targets ?? []} blank={blank} chosen={target} answer={answer} />
  ))

  async function choose(): Promise<void> {
    if (error) void refetch()
    change({target: (await open()) ?? target})
  }
  function submit(): void {
    if (!target) return toast('驳回节点不能为空')
    void run('sendBack', {reason, target: target.id}, '确认驳回该审批申请吗')
  }

  return (
    <TaskForm title="驳回" button={{text: '确认驳回', busy, disabled: done, onPress: submit}}>
      <ChoiceCard title="驳回到" required text={target?.name ?? ''} onPress={choose} />
      <ReasonField title="驳回理由" text={reason} change={text => change({reason: text})} countsDown />
    </TaskForm>
  )
}
