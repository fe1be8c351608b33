import {useIsHere} from '../../hostpage/hooks'
import {useOverlays} from '../../ui/overlays/overlays'
import {acting} from '../Detail/act'
import {engineCalled} from '../Detail/engines'
import {tellAll} from '../Detail/events'
import {useApprovalNavigation, type ApprovalOperationParams} from '../navigation'
import type {ApprovalListRecord} from '../records'
import {Actions, ApprovalCard} from './ApprovalCard'
import {ApprovalRows, type ListProps} from './ApprovalRows'
import {tagsOf} from './tags'

/** Approvals that wait for the user, who can decide from here. */
export const ApprovalPendingList = (props: ListProps) => (
  <ApprovalRows {...props} draw={(record, open) => <PendingRow {...props} record={record} open={open} />} />
)

type RowProps = ListProps & {record: ApprovalListRecord; open: () => void}

function PendingRow({list, record, source, open}: RowProps) {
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
      onPress={open}>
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
