import {officeUserIn, type OfficeUser} from '../office/login'
import {isRecord, numberOf, recordOf, recordsOf, textOf, wordOf} from '../text/json'
import {readPage} from '../ui/lists/pager'

export type ApprovalUserInfo = OfficeUser & {
  /** the key for look-ups in virtual organisations */
  platformOpenId: string
  openCompId: string
}

/** The lists of approvals in the order of their tabs, and what host and servers call them. */
export const listTypes = {pending: 1, handled: 2, copied: 3, submitted: 4} as const

export type ListKind = keyof typeof listTypes
export type ApprovalListType = (typeof listTypes)[ListKind]
/** From which list an approval was opened; 0 by the host. */
export type OpenedFrom = 0 | ApprovalListType
/** The kind of notice that a list's approvals bring. */
export const noticeTypes: Record<ListKind, number> = {submitted: 1, copied: 3, handled: 9, pending: 6}
/** The list screen that opened another one, to which that one returns and reports. */
export type ListScreen = 'WorkApproval' | 'Home' | 'MySubmitted' | 'CopyToMy'

/** Which approvals a list shows. It travels whole, with what only the screens read. */
export type ApprovalSearchForm = {
  businessKey: string
  departName: string
  positionName: string
  modelId: string
  /** "YYYY-MM-DD" */
  startTime: string
  endTime: string
  /** where the approved list starts as long as nobody filters it */
  alreadyStartTime?: string
  keyWord: string | null
  /** 1 to 8: by the time of start, of end, of approval, of the first approval; newest first, then oldest first */
  orderType: number
  page: number
  size: number
  type: number
  flowType: number
  processType: number
  /** copied approvals: -1 all, 0 unread ones */
  dealType: number
  pocType: number
  sysUserId: string | null
  userId: string | null
} & Partial<ApprovalFilterResult> &
  Partial<ApprovalSortResult> & {showUnread?: boolean}

/** What the sort drawer hands back. */
export type ApprovalSortResult = {orderType: number; sortOrd: number; sortType: number}

/** What the filter drawer hands back. The three cards are places in its option lists, which only the servers hear. */
export type ApprovalFilterResult = {
  startTime: string
  endTime: string
  departName: string
  positionName: string
  businessKey: string
  businessName: string
  type: number
  typeName: string
  flowType: number
  businessLineStatusCard: number
  approvalStatusCard: number
  progressStatusCard: number
}

export type ApprovalBusinessLine = {clientId: string | null; code: string; name: string; pcode: string}

/** One approval in a list. */
export type ApprovalListRecord = {
  processInstanceId: string
  processId: string
  taskId: string
  templateId: string
  modelId: string
  applyPeopleId: string
  applyPeople: string
  sysUserId: string
  applyUserDept?: string | null
  applyUserJob?: string | null
  templateTitle: string | null
  auditItemName: string
  /** state of the task that the row stands for */
  processState2: number | string
  /** state of the whole process */
  flowState: number | string
  runUsers?: string[]
  partContents?: [label: string, value: string][]
  businessKey: string
  startTime: string | number
  endTime?: string | number | null
  /** "bpmn", or empty for the older engine */
  startType?: string | null
  h5BusinessDetailUrl?: string | null
  orgId?: string | null
  cancelAudit?: number
  reapply?: boolean
  /** "未读" or "已读" */
  isView?: string
  /** "1" when the user pinned the copied approval */
  type?: string
  state?: string
  turnAudit?: number
  isManual?: boolean
}

/** `size` counts all records of the server's page, also those that have no id and are left out. */
export type ApprovalPage = {records: ApprovalListRecord[]; size: number; total?: number}

/** How many approvals of a kind the user hasn't seen. */
export type ApprovalNotices = {msgType: number; count: number}

/** Whose photograph stands where. */
export type Photograph = {id: string; avatar: string}

export type ApprovalOperator = {
  userId: string
  staffId: string
  compId: string
  userName: string
  businessKey: string
  memberId: string
  openUserId: string
}

/** The user in one department of a virtual organisation. */
export type ApprovalMember = {
  departmentId: string
  departmentName: string
  virtualOrgId: string
  memberId: string
  memberName: string
  staffId: string
  staffOpenId: string
  openId: string
  userId: string
  avatar: string
  phoneNumber?: string
}

export type ApprovalCountSummary = {
  allCount: number
  launchCount: number
  untreatedCount: number
  processedCount: number
  ccForMeCount: number
  launchPassingRate?: number
  launchPassAverageTime: number
  processedPassingRate?: number
  processedPassAverageTime: number
}

export type ApprovalTypeRankRow = {processName: string; number: number}

export type {FileRecord as AttachmentRecord} from '../files/records'

/* What comes from the servers and from the host passes these. A field that can't be read is empty. */

type Foreign = Record<string, unknown>

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])
const timeOf = (value: unknown): string | number => (typeof value === 'number' ? value : textOf(value))

function readApproval(record: Foreign): ApprovalListRecord | undefined {
  const processInstanceId = wordOf(record.processInstanceId)
  if (!processInstanceId) return undefined
  return {
    processInstanceId,
    processId: wordOf(record.processId),
    taskId: wordOf(record.taskId),
    templateId: wordOf(record.templateId),
    modelId: wordOf(record.modelId),
    applyPeopleId: wordOf(record.applyPeopleId),
    applyPeople: wordOf(record.applyPeople),
    sysUserId: wordOf(record.sysUserId),
    applyUserDept: wordOf(record.applyUserDept),
    applyUserJob: wordOf(record.applyUserJob),
    // An empty title stays one, where a missing one gives way to the item's name.
    templateTitle: typeof record.templateTitle === 'string' ? record.templateTitle : null,
    auditItemName: wordOf(record.auditItemName),
    processState2: wordOf(record.processState2),
    flowState: wordOf(record.flowState),
    runUsers: listOf(record.runUsers).map(wordOf),
    partContents: listOf(record.partContents)
      .filter(Array.isArray)
      .map(([label, value]) => [wordOf(label), wordOf(value)]),
    businessKey: wordOf(record.businessKey),
    startTime: timeOf(record.startTime),
    endTime: timeOf(record.endTime),
    startType: wordOf(record.startType),
    h5BusinessDetailUrl: textOf(record.h5BusinessDetailUrl),
    orgId: wordOf(record.orgId) || null,
    cancelAudit: numberOf(record.cancelAudit),
    reapply: !!record.reapply,
    isView: wordOf(record.isView),
    type: wordOf(record.type),
    state: wordOf(record.state),
    turnAudit: numberOf(record.turnAudit),
    isManual: !!record.isManual,
  }
}

export function readApprovals(data: unknown): ApprovalPage {
  const {records, total} = recordOf(data)
  const {rows, size} = readPage(records, readApproval)
  return {records: rows, size, total: numberOf(total) || undefined}
}

/** Nothing where nobody is named. */
export const readUser = (value: unknown): ApprovalUserInfo | undefined =>
  isRecord(value)
    ? {...officeUserIn(value), platformOpenId: wordOf(value.platformOpenId), openCompId: wordOf(value.openCompId)}
    : undefined

export const readMembers = (list: unknown): ApprovalMember[] =>
  recordsOf(list).map(member => ({
    ...member,
    departmentId: wordOf(member.departmentId),
    departmentName: textOf(member.departmentName),
    virtualOrgId: wordOf(member.virtualOrgId),
    memberId: wordOf(member.memberId),
    memberName: textOf(member.memberName),
    staffId: wordOf(member.staffId),
    staffOpenId: wordOf(member.staffOpenId),
    openId: wordOf(member.openId),
    userId: wordOf(member.userId),
    avatar: textOf(member.avatar),
  }))

export const readBusinessLines = (list: unknown): ApprovalBusinessLine[] =>
  recordsOf(list).map(({clientId, code, name, pcode}) => ({
    clientId: wordOf(clientId) || null,
    code: wordOf(code),
    name: wordOf(name),
    pcode: wordOf(pcode),
  }))

export const readNotices = (list: unknown): ApprovalNotices[] =>
  recordsOf(list).map(({msgType, count}) => ({msgType: numberOf(msgType), count: numberOf(count)}))

const rateOf = (value: unknown): number | undefined => (wordOf(value) ? numberOf(value) : undefined)

export const readCounts = (data: unknown): ApprovalCountSummary | undefined =>
  isRecord(data)
    ? {
        allCount: numberOf(data.allCount),
        launchCount: numberOf(data.launchCount),
        untreatedCount: numberOf(data.untreatedCount),
        processedCount: numberOf(data.processedCount),
        ccForMeCount: numberOf(data.ccForMeCount),
        launchPassingRate: rateOf(data.launchPassingRate),
        launchPassAverageTime: numberOf(data.launchPassAverageTime),
        processedPassingRate: rateOf(data.processedPassingRate),
        processedPassAverageTime: numberOf(data.processedPassAverageTime),
      }
    : undefined

export const readRanking = (list: unknown): ApprovalTypeRankRow[] =>
  recordsOf(list).map(({processName, number}) => ({processName: wordOf(processName), number: numberOf(number)}))

export const readPhotographs = (list: unknown): Photograph[] =>
  recordsOf(list).map(({id, avatar}) => ({id: wordOf(id), avatar: textOf(avatar)}))
