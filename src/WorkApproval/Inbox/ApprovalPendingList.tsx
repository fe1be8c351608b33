import {create} from 'zustand'
import {useOverlays} from '../../ui/overlays'
import {useApprovalNavigation, type ApprovalOperationParams, type ListScreen} from '../navigation'
import type {ApprovalListRecord} from '../records'
import {agree} from './agree'
import {Actions, ApprovalCard} from './ApprovalCard'
import type {ApprovalList} from './approvalList'
import {ApprovalRows} from './ApprovalRows'
import {openApproval} from './openApproval'
import {tagsOf} from './tags'

type Props = {
  list: ApprovalList
  source: ListScreen
  /** an approval was agreed to: lists and counts have changed */
  refreshList: () => void
}

/** The tasks that are being agreed to. A row takes no second tap meanwhile, wherever it is drawn. */
const useAgreeing = create<{tasks: string[]}>(() => ({tasks: []}))

/** Approvals that wait for the user, who can decide from here. */
export function ApprovalPendingList({list, source, refreshList}: Props) {
  return (
    <ApprovalRows list={list} draw={row => <PendingRow list={list} record={row} source={source} refreshList={refreshList} />} />
  )
}

function PendingRow({list, record, source, refreshList}: Props & {record: ApprovalListRecord}) {
  const navigation = useApprovalNavigation()
  const overlays = useOverlays()
  const {taskId, startType, orgId} = record
  const busy = useAgreeing(({tasks}) => tasks.includes(taskId))

  const operate = (operationType: ApprovalOperationParams['operationType'], isManual?: boolean) =>
    navigation.navigate('ApprovalOperation', {
      operationType,
      procInstId: record.processInstanceId,
      taskId,
      startType,
      ...(isManual && {isManual}),
      source,
      orgId,
    })

  async function agreeHere(): Promise<void> {
    if (useAgreeing.getState().tasks.includes(taskId)) return
    useAgreeing.setState(({tasks}) => ({tasks: [...tasks, taskId]}))
    const outcome = await agree(record)
    if (outcome === 'agreed') list.remove(taskId)
    useAgreeing.setState(({tasks}) => ({tasks: tasks.filter(task => task !== taskId)}))
    if (outcome === 'signature') return operate('agree', true)
    if (outcome === 'stopped') return
    overlays.toast('已同意')
    refreshList()
  }

  const canTransfer = record.turnAudit === 1 && ['审批中', '已转交'].includes(record.state ?? '')
  return (
    <ApprovalCard
      record={record}
      person={{id: record.sysUserId, name: record.applyPeople}}
      tags={tagsOf(1, record)}
      onPress={() => void openApproval(record, {navigation, listType: 1, source})}>
      <Actions
        actions={[
          ...(canTransfer ? [{word: '转交', onPress: () => operate('zjOther')}] : []),
          {word: '拒绝', onPress: () => operate('refused')},
          {word: '同意', onPress: () => void agreeHere(), busy},
        ]}
      />
    </ApprovalCard>
  )
}
