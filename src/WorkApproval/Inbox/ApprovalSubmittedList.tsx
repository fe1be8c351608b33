import {useOverlays} from '../../ui/overlays/overlays'
import {ApprovalCuiBan} from '../Components/ApprovalCuiBan'
import {useApprovalNavigation} from '../navigation'
import type {ApprovalListRecord, ListScreen} from '../records'
import {ApprovalSessionStore} from '../session'
import {Actions, ApprovalCard} from './ApprovalCard'
import type {ApprovalList} from './approvalList'
import {ApprovalRows} from './ApprovalRows'
import {headerNameOf, useOpenApproval} from './openApproval'
import {tagsOf} from './tags'

type Props = {list: ApprovalList; source: ListScreen}

/** Approvals that the user started. */
export function ApprovalSubmittedList({list, source}: Props) {
  const open = useOpenApproval('submitted', source)
  return (
    <ApprovalRows list={list} draw={row => <SubmittedRow list={list} record={row} source={source} onPress={() => open(row)} />} />
  )
}

type RowProps = Props & {record: ApprovalListRecord; onPress: () => void}

function SubmittedRow({list, record, source, onPress}: RowProps) {
  const navigation = useApprovalNavigation()
  const overlays = useOverlays()
  const {userId, userName} = ApprovalSessionStore.useSession(now => now.userInfo)
  const {processId, taskId, startType, orgId, templateId, modelId} = record

  const repeal = () =>
    navigation.navigate('ApprovalOperation', {operationType: 'repeal', procInstId: processId, taskId, startType, source, orgId})
  const urge = () =>
    overlays.open({
      draw: close => (
        <ApprovalCuiBan data={{procInstId: record.processInstanceId, taskId, headerName: headerNameOf(record)}} onClose={close} />
      ),
    })
  const applyAgain = () => navigation.navigate('LaunchDetails', {templateId, apprevalId: modelId, processId})

  const running = [...(record.cancelAudit === 1 ? [{word: '撤销', onPress: repeal}] : []), {word: '催办', onPress: urge}]
  const ended = record.reapply && source !== 'WorkApproval' ? [{word: '重新申请', onPress: applyAgain}] : []
  return (
    <ApprovalCard record={record} person={{id: userId, name: userName}} tags={tagsOf('submitted', record)} onPress={onPress}>
      <Actions list={list} actions={record.endTime ? ended : running} />
    </ApprovalCard>
  )
}
