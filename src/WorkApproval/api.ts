import {api, get, post} from '../http/api'
import type {UploadPolicy} from '../http/upload'
import {ApprovalHttp} from './http'
import type {
  ApprovalBusinessLine,
  ApprovalButton,
  ApprovalCountSummary,
  ApprovalMember,
  ApprovalOperator,
  ApprovalPage,
  ApprovalSearchForm,
  ApprovalTypeRankRow,
  AttachmentRecord,
  TicketLogin,
} from './records'

/** Agrees to tasks of the legacy engine. `userId` is the staff id. */
type CompleteTask = {
  comment: string
  userId: string
  imageMapList: AttachmentRecord[]
  ccUserId: string
  signatureMap: AttachmentRecord | null
  taskList: {processId: string; taskId: string}[]
}

/** Every call of the approval servers. Paths with and without a leading "/" reach the same service. */
export const ApprovalApi = api(ApprovalHttp, {
  // Platform ticket service
  createTicketToken: post<{ticket: string}, TicketLogin>('/oauth2-yq/component/api_create_ticket_token'),
  getTicket: post<{bClientId: string; data: {companyId: string; channel?: string}}, {ticket?: string}>(
    '/oauth2-yq/api_create_ticket_redirect_token',
  ),
  getChannel: post<void, ApprovalBusinessLine[]>('/oauth2-yq/getChannel'),

  // Templates and legacy launch
  queryApplyTemplates: get<object>('/template/template/queryApplyTemplates'),
  getTemplateById: get<object>('/template/template/getTemplateById'),
  moveToUsualTemplate: post<object>('/template/templateUsual/moveToUsualTemplate'),
  saveApplyTemplate: post<object>('/template/template/saveApplyTemplate'),
  saveApplyTemplateV2: post<object>('/template/template/saveApplyTemplateV2'),
  getTempDetailsInfo: get<object>('/template/template/getTempDetailsInfo'),
  saveDraft: post<object>('/template/draft/saveProcessDraft'),
  getDraft: get<object>('/template/draft/getDraftApplyTemplate'),

  // Staff and users
  yqSysStaffInfo: get<object>('/user/yqSysStaffInfo/page'),
  yqSysDepartmentInfo: get<object>('/user/yqSysDepartmentInfo/getBy/v2'),
  pageNotInclude: get<object>('/user/yqSysStaffInfo/pageNotInclude/v1_1'),
  getCompEssentials: get<object>('/user/yqSysUserInfo/getCompEssentials_v2'),
  getHQList: get<object>('/user/yqSysStaffInfo/getLeaders/v1_1'),
  getsYqSysStaffInfo: get<object>('/user/yqSysStaffInfo/gets'),
  getNewUsernamesByIds: post<string[], {id: string; avatar?: string | null}[]>(
    '/user/yqSysUserInfo/getNewUsernamesByIds',
  ),
  staffSearch: get<object>('/user/es/staffSearch/imSearch_v2'),
  pageByDeptType: get<object>('/user/yqSysStaffInfo/pageByDeptType'),
  batchGetUserInfo: get<object>('/user/yqSysStaffInfo/gets'),
  getLeadersV1_1: get<object>('/user/yqSysStaffInfo/getLeaders/v1_1'),

  // Legacy process engine and notices
  frequentContacts: get<object>('/workflow/frequentContacts/my-frequents'),
  modelFrequentContacts: post<object>('/workflow/model/getModelInfoV2'),
  findRoleByModelId: post<{modelId: string}>(
    ({modelId}) => `/workflow/modelExt/findRoleByModelId?modelId=${encodeURIComponent(modelId)}`,
  ),
  queryApprovalCountByMe: get<{dateType: number}, ApprovalCountSummary>(
    '/workflow/relatedMeProcess/queryApprovalCountByMe',
  ),
  rankingList: get<{dateType: number; processType: number}, ApprovalTypeRankRow[]>(
    '/workflow/relatedMeProcess/rankingList',
  ),
  getAllCurrentUserTaskListV2: post<ApprovalSearchForm, ApprovalPage>(
    '/workflow/relatedMeProcess/mobile/getAllCurrentUserTaskListV2',
  ),
  queryApprovedListByMobileV2: post<ApprovalSearchForm, ApprovalPage>(
    '/workflow/relatedMeProcess/mobile/queryApprovedListByMobileV2',
  ),
  getCCList: post<ApprovalSearchForm, ApprovalPage>('/workflow/flow/list/getCCList'),
  selectProcessInstanceV2: post<ApprovalSearchForm, ApprovalPage>('/workflow/relatedMeProcess/selectProcessInstanceV2'),
  saveUserDefinedsOrder: get<{type: 1; orderType: number}>('/workflow/sys/userdefined/saveUserDefinedsOrder'),
  getHistoryNodesV2: post<object>('/workflow/history/getHistoryNodesV2'),
  getHistoryCc: get<object>('/workflow/processRelate/getHistoryCc'),
  refused: post<object>('/workflow/relatedMeProcess/refused'),
  completeTaskApp: post<CompleteTask>('/workflow/relatedMeProcess/completeTaskApp'),
  transferTask: post<object>('/workflow/relatedMeProcess/transferTask'),
  cancelProcess: post<object>('/workflow/relatedMeProcess/cancelProcess'),
  smsCuiBan: post<object>('/workflow/relatedMeProcess/smsCuiBan'),
  getCollect: get<object>('/workflow/wkProcessCollection/isCollect'),
  collect: post<object>('/workflow/wkProcessCollection/collect'),
  getApprovalCount: post<{msgTypeList: number[]; userId: string}, {msgType: number; count: number}[]>(
    '/workflow/sys/notice/count',
  ),
  getProcessComment: get<object>('/workflow/processRelate/getProcessComment'),
  comment: post<object>('/workflow/proc-inst/comment'),
  insertNode: post<object>('/workflow/relatedMeProcess/insertNode'),
  share: post<object>('/workflow/proc-inst/share'),
  getButtons: post<object>('/workflow/relatedMeProcess/getButtons'),
  updateApprovedData: post<{msgType: number; userId: string}>('/workflow/sys/notice/update/batch'),
  updateWkInstanceCc: post<object>('/workflow/relatedMeProcess/updateWkInstanceCc'),
  processInstanceRejectHistory: get<object>('/workflow/relatedMeProcess/processInstanceRejectHistory'),
  relatedMeProcess: post<object>('/workflow/relatedMeProcess/refused'),
  recallTask: post<object>('/workflow/relatedMeProcess/recallTask'),
  getAllCurrentUserTaskCount: get<{userId: string}, number | null>(
    '/workflow/relatedMeProcess/getAllCurrentUserTaskCount',
  ),
  queryProcessParticipants: get<object>('/workflow/proc-inst/queryProcessParticipants'),
  saveGroup: post<object>('/workflow/proc-inst/saveGroup'),
  isExistGroup: get<object>('/workflow/relatedMeProcess/isExistGroup'),
  applyJoin: post<object>('/workflow/proc-inst/applyJoin'),
  batchRead: post<{userId: string; msgType: 1}>('/workflow/sys/notice/update/carbon/batch'),
  getByTask: get<object>('/workflow/api/support/getByTask'),

  // BPMN process engine
  listButton: post<object>('/act/engine/desktop/process/support/list/button'),
  bpmnDetail: post<object>('/act/engine/desktop/process/get/bpmn/detail'),
  bpmnAgree: post<{operator: ApprovalOperator; flowEventEnum: string; processId: string; taskId: string}>(
    '/act/engine/desktop/task/agree',
  ),
  bpmnRefuse: post<object>('/act/engine/desktop/task/refuse'),
  bpmnTransfer: post<object>('/act/engine/desktop/task/transfer'),
  bpmnOverRule: post<object>('/act/engine/desktop/task/over/rule'),
  bpmnRecall: post<object>('/act/engine/desktop/task/recall'),
  bpmnRepeal: post<object>('/act/engine/desktop/task/repeal'),
  bpmnBefore: post<object>('/act/engine/desktop/task/before'),
  bpmnAfter: post<object>('/act/engine/desktop/task/after'),
  bpmnButton: post<{operator: ApprovalOperator; processId: string}, ApprovalButton[]>(
    '/act/engine/desktop/process/support/list/button',
  ),
  queryProcessParticipantsV3: get<object>('/act/engine/desktop/process/support/list/participant'),
  getProcessType: post<object>('/act/engine/desktop/process/support/start/type'),
  saveDraftV3: post<object>('/act/engine/desktop/model/start/save/draft'),
  getJudgeType: post<object>('/act/engine/desktop/model/judge/type'),
  startBpmnInfo: post<object>('/act/engine/desktop/model/start/bpmn/info'),
  saveApplyTemplateV3: post<object>('/act/engine/desktop/process/start/array'),
  agreeButton: post<object>('/act/engine/desktop/process/support/agree/button'),
  getStartType: post<object>('/act/engine/desktop/process/support/start/type'),

  // Organisation structure
  pageByRoleIdAndDeptType: get<object>('/platform-structure/qyzx/staff/pageByRoleIdAndDeptType'),
  findOrgByVirtualOrgId: get<object>('/platform-structure/open/flow/departmentInfo/findOrgByVirtualOrgId'),
  getTreeByDepartmentId: get<object>('/platform-structure/open/flow/departmentInfo/getTreeByDepartmentId'),
  findMemberInfoByVirtualOrgId: get<object>(
    '/platform-structure/open/flow/admOrgMemberInfo/findMemberInfoByVirtualOrgId',
  ),
  findStaffInfoAndMemberInfoByOpenIdAndVirtualOrgId: get<{openId: string; virtualOrgId: string}, ApprovalMember[]>(
    '/platform-structure/open/flow/admOrgMemberInfo/findStaffInfoAndMemberInfoByOpenIdAndVirtualOrgId',
  ),
  findLeadByOpenId: get<object>('/platform-structure/open/flow/admOrgMemberInfo/findLeadByOpenId'),
  findMemberInfoByDepartmentId: get<object>(
    '/platform-structure/open/flow/admOrgMemberInfo/findMemberInfoByDepartmentId',
  ),
  findMemberInfoByPositionId: get<object>('/platform-structure/open/flow/admOrgMemberInfo/findMemberInfoByPositionId'),
  findOrgByCompanyOpenId: get<object>('platform-structure/open/flow/admOrgInfo/findOrgByCompanyOpenId'),
  admOrgInfoFindOrgByOpenId: get<object>('platform-structure/open/flow/admOrgInfo/findOrgByOpenId'),

  // User centre
  getYqSysStaffInfo: get<object>('/platform-user-center/yqSysStaffInfo/page'),
  getByUserIdAndCompId: get<object>('platform-user-center/yqSysStaffInfo/getByUserIdAndCompId'),
  findByOpenIdAndCompanyOpenIdToApprove: get<object>(
    'platform-user-center/yqSysStaffInfo/findByOpenIdAndCompanyOpenIdToApprove',
  ),

  // File upload
  getUploadCommonToken: get<void, UploadPolicy>('/file/upload/common/token'),
})
