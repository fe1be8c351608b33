import type {FormState} from '../../form/state'
import type {Person} from '../../people/person'
import {wordOf} from '../../text/json'
import {asText} from '../picked'
import type {ApprovalMember} from '../records'
import type {ApprovalUserInfo} from '../session'
import {applyValuesOf, attachmentsOf} from './fields'
import {linked, treeOf, type Flow} from './flow'
import type {GraphNode} from './graph'
import type {FlowNode, LaunchOperator} from './records'

/** All that is sent of a filled-in form. */
export type Application = {
  form: FormState
  templateId: string
  modelId: string
  templateName: string
  flow: Flow
  copied: readonly Person[]
  /** whether the chat hears of it */
  tells: boolean
  me: ApprovalUserInfo
}

/** What the BPMN engine wants to know beside. */
export type BpmnPart = {
  /** the end of the flow, which the applicant doesn't see as a node */
  end?: FlowNode
  operator: LaunchOperator
  member?: ApprovalMember
}

export type Purpose = 'draft' | 'approval'

const copiedMember = ({userId, staffId, memberId, staffOpenId, openId, name, record}: Person) => ({
  ccUserName: name,
  ccUserId: userId,
  ccStaffId: staffId,
  ccMemberId: memberId,
  ccOpenStaffId: wordOf(record.ccOpenStaffId) || staffOpenId,
  ccOpenUserId: openId,
})

const common = ({form, templateId, templateName, tells}: Application, purpose: Purpose) => ({
  templateName,
  templateId,
  applyFilesList: attachmentsOf(form),
  applyValuesList: applyValuesOf(form, purpose),
  synchronizeIm: tells ? 1 : 0,
})

export function bpmnBody(application: Application, {end, operator, member}: BpmnPart, purpose: Purpose) {
  const {flow, modelId, copied, me} = application
  const isDraft = purpose === 'draft'
  return {
    ...common(application, purpose),
    conditionNodeList: null,
    globalCcUserList: copied.map(copiedMember),
    modelId,
    operator: {
      ...operator,
      openUserId: isDraft ? me.userId : me.platformOpenId,
      ...(member && {memberId: member.memberId}),
      ...(member && isDraft && {openCompId: me.openCompId}),
    },
    treeModelNodeList: linked(end ? [...flow, end] : flow),
    ...(isDraft ? {startDataType: 'array'} : {reapply: 1}),
  }
}

/** The legacy engine takes its flow and the people informed as JSON texts. */
export function legacyBody(application: Application, graph: GraphNode[] | undefined, purpose: Purpose) {
  const {flow, modelId, copied, me} = application
  const {staffId, userId, userName, avatar, companyId} = me
  const applicant = {assignee: staffId, assigneeUserName: userName, avatar, assigneeUserId: userId}
  const [start, ...others] = flow
  const sent = start && purpose === 'approval'
    ? [{...start, properties: {...start.properties, approvals: [applicant]}}, ...others]
    : flow
  return {
    ...common(application, purpose),
    applyUserId: staffId,
    apprevalId: modelId,
    ccUserIds: asText(copied),
    companyId,
    modelJson: JSON.stringify(graph ? {userId: staffId, userName, modelId, modelNodes: graph} : treeOf(sent)),
    reapply: 1,
    ...(purpose === 'approval' && {conditionNodeList: []}),
  }
}
