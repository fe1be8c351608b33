import {ChoiceCard} from '../../form/editors'
import type {Person} from '../../people/person'
import {useMenu} from '../../ui/overlays/menu'
import {useOverlays} from '../../ui/overlays/overlays'
import {PeopleField} from '../Components/PeopleField'
import {useApprovalParams} from '../navigation'
import {ReasonField, TaskForm} from './TaskForm'
import {useAct} from './useAct'

type Written = {people: readonly Person[]; place?: '加前签' | '加后签'; mode?: '会签' | '或签'; reason: string}
const nothing: Written = {people: [], reason: ''}

/** Further approvers, asked before the user or after. */
export function ApprovalDetailAdd() {
  const task = useApprovalParams<'ApprovalDetailAdd'>()
  const {toast} = useOverlays()
  const menu = useMenu()
  const {run, busy, done, written, change} = useAct(task, 'add', nothing)
  const {people, place, mode, reason} = written

  const choosePlace = async () => change({place: (await menu('加前签', '加后签')) ?? place})
  const chooseMode = async () => change({mode: (await menu('会签', '或签')) ?? mode})

  function submit(): void {
    if (people.length === 0) return toast('加签人不能为空')
    if (!place) return toast('加签方式不能为空')
    if (!mode) return toast('审批类型不能为空')
    const given = {reason, people, mode: mode === '会签' ? 'all' : 'any'} as const
    void run(place === '加前签' ? 'addBefore' : 'addAfter', given, '确认加签该审批申请')
  }

  return (
    <TaskForm title="加签" button={{text: '确认加签', busy, disabled: done, onPress: submit}}>
      <PeopleField
        title="加签人"
        required
        note={people.length > 0 ? `当前节点已选${people.length}人` : undefined}
        add="添加人员"
        people={people}
        change={next => change(now => ({people: next(now.people)}))}
        orgId={task.orgId}
      />
      <ChoiceCard title="加签方式" required text={place ?? ''} onPress={choosePlace} />
      <ChoiceCard title="审批类型" required text={mode ?? ''} onPress={chooseMode} />
      <ReasonField title="加签理由" placeholder="请输入您的加签理由" text={reason} change={text => change({reason: text})} />
    </TaskForm>
  )
}
