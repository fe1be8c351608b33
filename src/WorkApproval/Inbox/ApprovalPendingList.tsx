import {useIsHere} from '../../hostpage/hooks'
import {useOverlays} from '../../ui/overlays/overlays'
import {acting} from '../Detail/act'
import {engineCalled} from '../Detail/engines'
import {tellAll} from '../Detail/events'
import {useApprovalNavigation, type ApprovalOperationParams} from '../navigation'
import type {ApprovalListRecord, ListScreen} from '../records'
import {Actions, ApprovalCard} from './ApprovalCard'
import type {ApprovalList} from './approvalList'
import {ApprovalRows} from './ApprovalRows'
import {useOpenApproval} from './openApproval'
import {tagsOf} from './tags'

type Props = {list: ApprovalList; source: ListScreen}

/** Approvals that wait for the user, who can decide from here. */
export function ApprovalPendingList({list, source}: Props) {
  const open = useOpenApproval('pending', source)
  return (
    <ApprovalRows list={list} draw={row => <PendingRow list={list} record={row} source={source} onPress={() => open(row)} />} />
  )
}

type RowProps = Props & {record: ApprovalListRecord; onPress: () => void}

function PendingRow({list, record, source, onPress}: RowProps) {
  const navigation = useApprovalNavigation()
  const overlays = useOverlays()
  const isHere = useIsHere()
  const {processInstanceId: procInstId, taskId, startType, orgId} = record
  const isActing = acting.useIsRunning(procInstId)

  const operate = (operationType: ApprovalOperationParams['operationType'], isManual?: boolean) =>
    navigation.navigate('ApprovalOperation', {
      operationType,
      procInstId,
      taskId,
      startType,
      ...(isManual && {isManual}),
      source,
      orgId,
    })

  async function agreeHere(): Promise<void> {
    const outcome = await acting.run(procInstId, () => engineCalled(startType).agreeTo(record))
    // Whoever has opened another approval meanwhile would sign this one in its place.
    if (outcome === 'signature' && isHere()) operate('agree', true)
    if (outcome === 'agreed') {
      list.remove(taskId)
      overlays.toast('已同意')
    }
    // One that went no further may have been decided all the same.
    if (outcome === 'agreed' || outcome === 'stopped') tellAll({id: procInstId})
  }

  const canTransfer = record.turnAudit === 1 && ['审批中', '已转交'].includes(record.state ?? '')
  return (
    <ApprovalCard
      record={record}
      person={{id: record.sysUserId, name: record.applyPeople}}
      tags={tagsOf('pending', record)}
      onPress={onPress}>
      <Actions
        list={list}
        actions={[
          ...(canTransfer ? [{word: '转交', onPress: () => operate('zjOther')}] : []),
          {word: '拒绝', onPress: () => operate('refused')},
          {word: '同意', onPress: () => void agreeHere(), busy: isActing},
        ]}
      />
    </ApprovalCard>
  )
}
