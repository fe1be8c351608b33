import {recordsOf, textOf, wordOf} from '../../text/json'

/** One field of a template, as its company has drawn it up. */
export type Widget = {
  type: string
  /** some templates name the type only here */
  fieldType?: string
  fieldName: string
  titleVal: string
  /** the caption where `titleVal` is empty */
  fieldText?: string
  required?: boolean
  /** what it holds until somebody fills it in */
  fieldValue?: unknown
  placeholderVal?: string
  len?: string | number
  option?: {value: string}[]
  /** "yyyy-mm-dd hh:mm:ss" asks for the time too */
  dategs?: string
  /** captions of a range's start and end */
  dateList?: {titleVal: string}[]
  linkName?: string
  h5LinkUrl?: string
  pcLinkUrl?: string
  chooseItem?: string
  otherType?: number
}

/** What isn't drawn here goes back to the servers as it came. */
export const readWidget = (widget: Record<string, unknown>): Widget =>
  ({
    ...widget,
    placeholderVal: wordOf(widget.placeholderVal),
    linkName: wordOf(widget.linkName),
    chooseItem: wordOf(widget.chooseItem),
    option: recordsOf(widget.option).map(({value}) => ({value: wordOf(value)})),
    dateList: recordsOf(widget.dateList).map(({titleVal}) => ({titleVal: textOf(titleVal)})),
  }) as Widget

/** A value as drafts and approvals hold it. */
export type ApplyValue = {
  fieldName: string
  fieldText: string
  fieldType: string
  fieldValue: unknown
  otherType?: number
}

/** Somebody who decides. The ids below `avatar` are known in virtual organisations only. */
export type ApprovalAssignee = {
  assignee: string
  assigneeUserId: string
  assigneeUserName: string
  avatar: string
  assigneeMemberId?: string
  assigneeOpenStaffId?: string
  assigneeOpenUserId?: string
  assigneeStaffId?: string
  departmentName?: string
  phoneNumber?: string
}

/** A node of the flow. What else the server says of it travels along. */
export type FlowNode = {
  nodeId: string
  /** "start" for the applicant, "end", or somebody who decides */
  type: string
  name: string
  /** put in by the applicant */
  customFlow?: boolean
  /** its rule names nobody */
  error?: boolean
  /** the rule by which its people have yet to be looked up; the servers never see it */
  asks?: string
  properties?: NodeProperties | null
}

export type NodeProperties = {
  /** 1 one after another, 2 all, 3 any of them */
  activateType?: number
  processDesText?: string
  /** the rule that names its people */
  groupType?: string
  /** where the applicant picks them from */
  childGroupType?: string
  groups?: {groupId: string}[] | null
  /** how far up leaders are asked; 0 lets the applicant pick one person only */
  nodeEndLevel?: number
  /** 0: the applicant may not change it */
  customFlow?: number
  approvals?: ApprovalAssignee[] | null
  selectApprovals?: ApprovalAssignee[] | null
  onSelectPerson?: string
  assigneeEmpty?: boolean
  isManual?: boolean
}

/** A node as the servers link it. */
export type LinkedNode = FlowNode & {prevId: string | null; childNode: LinkedNode | null}

/** Who starts an approval, as the newer engine wants to know it. */
export type Applicant = {
  businessKey: string
  compId: string
  compName: string
  companyOpenId: string
  departmentName: string
  phoneNumber: string
  positionName: string
  staffId: string
  userId: string
  userName: string
  openId: string
  openUserId?: string
  memberId?: string
  openCompId?: string
}
