import {SUCCESS} from '../../http/envelope'
import {ApprovalApi} from '../api'
import type {ApprovalListRecord, ApprovalOperator} from '../records'
import {ApprovalSessionStore} from '../session'

/** How every call of the newer engine names this app. */
const operatorKey = 'cbjlwxizibef'

/** This business line needs no signature, whatever the approval says. */
const unsignedLine = 'Pellacor'

/** Agreed; or it needs a signature, which is taken on a screen of its own; or it went no further. */
export type Outcome = 'agreed' | 'signature' | 'stopped'

/** Agrees to an approval from its list. */
export const agree = (record: ApprovalListRecord): Promise<Outcome> =>
  record.startType === 'bpmn' ? agreeOnNewEngine(record) : agreeOnOldEngine(record)

async function agreeOnOldEngine(record: ApprovalListRecord): Promise<Outcome> {
  if (record.isManual && record.businessKey !== unsignedLine) return 'signature'
  const reply = await ApprovalApi.completeTaskApp({
    comment: '',
    userId: ApprovalSessionStore.userInfo.staffId,
    imageMapList: [],
    ccUserId: '',
    signatureMap: null,
    taskList: [{processId: record.processInstanceId, taskId: record.taskId}],
  })
  return reply?.code === SUCCESS ? 'agreed' : 'stopped'
}

/** Inside a virtual organisation the user acts as a member of it, outside as nobody in particular. */
async function operatorFor(orgId: string | null | undefined): Promise<ApprovalOperator | undefined> {
  const {userId, staffId, userName, companyId, platformOpenId} = ApprovalSessionStore.userInfo
  const operator = {userId, staffId, userName, compId: companyId, businessKey: operatorKey, memberId: '', openUserId: ''}
  if (!orgId) return operator
  const reply = await ApprovalApi.findStaffInfoAndMemberInfoByOpenIdAndVirtualOrgId({
    openId: platformOpenId,
    virtualOrgId: orgId,
  })
  const member = reply?.code === SUCCESS ? reply.data?.[0] : undefined
  return member && {...operator, memberId: member.memberId, openUserId: member.openId}
}

const AGREE = 5

async function agreeOnNewEngine({processInstanceId: processId, taskId, orgId}: ApprovalListRecord): Promise<Outcome> {
  const operator = await operatorFor(orgId)
  if (!operator) return 'stopped'
  const buttons = await ApprovalApi.bpmnButton({operator, processId})
  const button = buttons?.code === SUCCESS ? buttons.data?.find(({buttonType}) => buttonType === AGREE) : undefined
  if (!button) return 'stopped'
  if (button.properties?.manual_sign) return 'signature'
  const reply = await ApprovalApi.bpmnAgree({operator, flowEventEnum: 'AGREE', processId, taskId})
  return reply?.code === SUCCESS ? 'agreed' : 'stopped'
}
