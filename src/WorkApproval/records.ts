import type {ApprovalUserInfo} from './session'

/** 1 waiting for the user, 2 handled by the user, 3 copied to the user, 4 started by the user */
export type ApprovalListType = 1 | 2 | 3 | 4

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

/** What the filter drawer hands back. The three cards are places in its option lists, to open it again as it was. */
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
  runUsers?: string[] | null
  partContents?: [label: string, value: string][] | null
  businessKey: string
  startTime: string | number
  endTime?: string | number | null
  /** "bpmn", or empty for the legacy engine */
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

export type ApprovalPage = {records?: ApprovalListRecord[] | null; total?: number}

export type ApprovalOperator = {
  userId: string
  staffId: string
  compId: string
  userName: string
  businessKey: string
  memberId: string
  openUserId: string
}

export type ApprovalButton = {buttonType: number; properties?: {manual_sign?: boolean} | null}

export type ApprovalMember = {memberId: string; openId: string}

export type ApprovalCountSummary = {
  allCount: number
  launchCount: number
  untreatedCount: number
  processedCount: number
  ccForMeCount: number
  launchPassingRate: number
  launchPassAverageTime: number
  processedPassingRate: number
  processedPassAverageTime: number
}

export type ApprovalTypeRankRow = {processName: string; number: number}

export type TicketLogin = {access_token?: string; userInfo?: ApprovalUserInfo; companyOpenId?: string}

export type AttachmentRecord = {fileName: string; filePath: string; fileSize: number; fileType: string}
