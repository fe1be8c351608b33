import {useOverlays} from '../../ui/overlays/overlays'
import {ApprovalCuiBan} from '../Components/ApprovalCuiBan'
import {useApprovalNavigation} from '../navigation'
import type {ApprovalListRecord} from '../records'
import {ApprovalSessionStore} from '../session'
import {Actions, ApprovalCard} from './ApprovalCard'
import {ApprovalRows, type ListProps} from './ApprovalRows'
import {headerNameOf} from './openApproval'
import {tagsOf} from './tags'

/** Approvals that the user started. */
export const ApprovalSubmittedList = (props: ListProps) => (
  <ApprovalRows {...props} draw={(record, open) => <SubmittedRow {...props} record={record} open={open} />} />
)

type RowProps = ListProps & {record: ApprovalListRecord; open: () => void}

function SubmittedRow({list, record, source, open}: RowProps) {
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
    <ApprovalCard record={record} person={{id: userId, name: userName}} tags={tagsOf('submitted', record)} onPress={open}>
      <Actions list={list} actions={record.endTime ? ended : running} />
    </ApprovalCard>
  )
}
