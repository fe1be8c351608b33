import {useLeave} from '../../hostpage/hooks'
import {useOnce} from '../../tasks/useOnce'
import {useOverlays} from '../../ui/overlays/overlays'
import {useCover} from '../../ui/overlays/waiting'
import {ApprovalCuiBan} from '../Components/ApprovalCuiBan'
import {useTellChanged} from '../Inbox/events'
import {useApprovalNavigation, type ApprovalDetailsParams, type ApprovalOperationParams, type TaskParams} from '../navigation'
import {useOpenWithTicket} from '../openWithTicket'
import {markCopy} from './around'
import type {Button, ButtonName} from './buttons'
import {startTypeOf} from './engines'
import type {ApprovalPage} from './page'
import {approversIn} from './timeline'

/** What is done on a screen of its own. */
const operations: Partial<Record<ButtonName, ApprovalOperationParams['operationType']>> = {
  agree: 'agree',
  refuse: 'refused',
  transfer: 'zjOther',
  repeal: 'repeal',
  recall: 'recallTask',
}

/** What a button does with the approval on show. */
export function useButton(page: ApprovalPage, {procInstId, approvalType, source, headerName}: ApprovalDetailsParams) {
  const navigation = useApprovalNavigation()
  const overlays = useOverlays()
  const tellChanged = useTellChanged()
  // Where these lead would otherwise take the user away from what they have begun meanwhile.
  const cover = useCover()
  const leave = useLeave()
  const openWithTicket = useOpenWithTicket()

  const taskOf = ({taskId}: Button): TaskParams => {
    const {id, engine, content, neighbours, timeline} = page.now().approval
    const from = {approvalType, source, nextProcInstId: neighbours?.after?.id, approvers: timeline && approversIn(timeline)}
    return {procInstId: id, taskId, startType: startTypeOf(engine), orgId: content?.orgId, ...from}
  }

  async function pin(): Promise<void> {
    if (!(await cover(page.pin(!page.now().approval.pinned))) || !source) return
    tellChanged(source)
    navigation.popTo(source)
  }

  async function markUnread(): Promise<void> {
    const {id} = page.now().approval
    if (!(await cover(markCopy(id, {isRead: 0})))) return
    overlays.toast('标记未读成功', {outlives: true})
    // A link may have led to another approval than that of the row.
    if (source) tellChanged(source, id === procInstId ? {unread: id} : undefined)
    leave()
  }

  function urge({taskId}: Button): void {
    const {id, content} = page.now().approval
    // A link may have led to another one here, too.
    const name = (id === procInstId ? headerName : undefined) ?? content?.name ?? ''
    const data = {procInstId: id, taskId, headerName: name}
    overlays.open({draw: close => <ApprovalCuiBan data={data} onClose={close} />})
  }

  async function applyAgain(): Promise<void> {
    const {again} = page.now().approval.content ?? {}
    if (!again) return
    const {title, page: form, ...from} = again
    if (form) await cover(openWithTicket(form, {title}))
    else navigation.navigate('LaunchDetails', from)
  }

  return useOnce(async (button: Button) => {
    const {name} = button
    const operationType = operations[name]
    if (operationType) {
      const isManual = name === 'agree' && page.now().approval.signs
      navigation.navigate('ApprovalOperation', {...taskOf(button), operationType, isManual})
    }
    if (name === 'add') navigation.navigate('ApprovalDetailAdd', taskOf(button))
    if (name === 'sendBack') {
      const {overRuleNodeList} = button.properties
      navigation.navigate('ApprovalDetailRejected', {...taskOf(button), overRuleNodeList})
    }
    if (name === 'pin') await pin()
    if (name === 'markUnread') await markUnread()
    if (name === 'urge') urge(button)
    if (name === 'applyAgain') await applyAgain()
  })
}
