import type {FormState} from '../../form/state'
import type {Person} from '../../people/person'
import {wordOf} from '../../text/json'
import {asText} from '../picked'
import type {ApprovalMember, ApprovalUserInfo} from '../records'
import {applyValuesOf, attachmentsOf} from './fields'
import {linked, treeOf, type Flow} from './flow'
import type {GraphNode} from './graph'
import type {FlowNode, Applicant} from './records'

/** All that is sent of a filled-in form. */
export type Submission = {
  form: FormState
  templateId: string
  modelId: string
  templateName: string
  flow: Flow
  /** the end of a newer engine's flow */
  end?: FlowNode
  /** in place of a flow */
  graph?: GraphNode[]
  copied: readonly Person[]
  /** whether the chat hears of it */
  tells: boolean
  me: ApprovalUserInfo
  /** as whom he applies in an organisation */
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

const common = ({form, templateId, templateName, tells}: Submission, purpose: Purpose) => ({
  templateName,
  templateId,
  applyFilesList: attachmentsOf(form),
  applyValuesList: applyValuesOf(form, purpose),
  synchronizeIm: tells ? 1 : 0,
})

export function newerBody(submission: Submission, operator: Applicant, purpose: Purpose) {
  const {flow, end, modelId, copied, me, member} = submission
  const isDraft = purpose === 'draft'
  return {
    ...common(submission, purpose),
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

/** The older engine takes its flow and the people informed as JSON texts. */
export function olderBody(submission: Submission, purpose: Purpose) {
  const {flow, graph, modelId, copied, me} = submission
  const {staffId, userId, userName, avatar, companyId} = me
  const applicant = {assignee: staffId, assigneeUserName: userName, avatar, assigneeUserId: userId}
  const [start, ...others] = flow
  const sent =
    start && purpose === 'approval' ? [{...start, properties: {...start.properties, approvals: [applicant]}}, ...others] : flow
  return {
    ...common(submission, purpose),
    applyUserId: staffId,
    apprevalId: modelId,
    ccUserIds: asText(copied),
    companyId,
    modelJson: JSON.stringify(graph ? {userId: staffId, userName, modelId, modelNodes: graph} : treeOf(sent)),
    reapply: 1,
    ...(purpose === 'approval' && {conditionNodeList: []}),
  }
}
