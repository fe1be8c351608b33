import {recordOf, recordsOf} from '../../text/json'
import {ApprovalApi} from '../api'
import {asMember, asUser, memberOf} from '../operator'
import type {ApprovalListRecord} from '../records'
import {ApprovalSessionStore} from '../session'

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
  return reply.done ? 'agreed' : 'stopped'
}

const AGREE = 5

async function agreeOnNewEngine({processInstanceId: processId, taskId, orgId}: ApprovalListRecord): Promise<Outcome> {
  const asked = JSON.stringify(asUser())
  const member = await memberOf(orgId)
  if (orgId && !member) return 'stopped'
  const operator = asMember(member)
  const buttons = await ApprovalApi.bpmnButton({operator, processId})
  const button = buttons.done ? recordsOf(buttons.data).find(({buttonType}) => buttonType === AGREE) : undefined
  if (!button) return 'stopped'
  if (recordOf(button.properties).manual_sign) return 'signature'
  // Whoever has logged in meanwhile didn't agree to anything.
  if (asked !== JSON.stringify(asUser())) return 'stopped'
  const reply = await ApprovalApi.bpmnAgree({operator, flowEventEnum: 'AGREE', processId, taskId})
  return reply.done ? 'agreed' : 'stopped'
}
