import {anyAnswer, api, get, post, whole} from '../http/api'
import {SUCCESS, type ApiEnvelope} from '../http/envelope'
import {readPolicy, type UploadPolicy} from '../http/upload'
import {organisationCalls, staffCalls} from '../people/services'
import {numberOf} from '../text/json'
import {ApprovalHttp} from './http'
import {
  readApprovals,
  readBusinessLines,
  readCounts,
  readMembers,
  readNotices,
  readPhotographs,
  readRanking,
  type ApprovalBusinessLine,
  type ApprovalCountSummary,
  type ApprovalMember,
  type ApprovalNotices,
  type ApprovalOperator,
  type ApprovalPage,
  type ApprovalSearchForm,
  type ApprovalTypeRankRow,
  type AttachmentRecord,
  type Photograph,
} from './records'

/** Agrees to tasks of the older engine. `userId` is the staff id. */
type CompleteTask = {
  comment: string
  userId: string
  imageMapList: AttachmentRecord[]
  ccUserId: string
  signatureMap: AttachmentRecord | null
  taskList: {processId: string; taskId: string}[]
}

/** A draft's answer has a field of its own for it. */
const isKept = (reply: ApiEnvelope & {isSuccess?: unknown}): boolean => reply.code === SUCCESS && reply.isSuccess === true

/** Every call of the approval servers. Paths with and without a leading "/" reach the same service. */
export const ApprovalApi = api(
  ApprovalHttp,
  {
    getChannel: anyAnswer(post<void, ApprovalBusinessLine[]>('/oauth2-yq/getChannel', whole, readBusinessLines)),

    // Templates, and applying on the older engine
    queryApplyTemplates: get<object>('/template/template/queryApplyTemplates'),
    getTemplateById: get<object>('/template/template/getTemplateById'),
    moveToUsualTemplate: anyAnswer(post<object>('/template/templateUsual/moveToUsualTemplate')),
    saveApplyTemplate: post<object>('/template/template/saveApplyTemplate'),
    saveApplyTemplateV2: anyAnswer(post<object>('/template/template/saveApplyTemplateV2')),
    getTempDetailsInfo: get<object>('/template/template/getTempDetailsInfo'),
    saveDraft: {...post<object>('/template/draft/saveProcessDraft'), good: isKept},
    getDraft: get<object>('/template/draft/getDraftApplyTemplate'),

    ...staffCalls,
    ...organisationCalls,

    // Staff and users
    getNewUsernamesByIds: post<string[], Photograph[]>('/user/yqSysUserInfo/getNewUsernamesByIds', whole, readPhotographs),
    pageByDeptType: get<object>('/user/yqSysStaffInfo/pageByDeptType'),
    getLeadersV1_1: get<object>('/user/yqSysStaffInfo/getLeaders/v1_1'),
    getHQList: get<object>('/user/yqSysStaffInfo/getLeaders/v1_1'),
    batchGetUserInfo: get<object>('/user/yqSysStaffInfo/gets'),

    // The older engine, and notices
    modelFrequentContacts: post<object>('/workflow/model/getModelInfoV2'),
    findRoleByModelId: post<{modelId: string}>(
      ({modelId}) => `/workflow/modelExt/findRoleByModelId?modelId=${encodeURIComponent(modelId)}`,
    ),
    queryApprovalCountByMe: anyAnswer(
      get<{dateType: number}, ApprovalCountSummary | undefined>(
        '/workflow/relatedMeProcess/queryApprovalCountByMe',
        whole,
        readCounts,
      ),
    ),
    rankingList: get<{dateType: number; processType: number}, ApprovalTypeRankRow[]>(
      '/workflow/relatedMeProcess/rankingList',
      whole,
      readRanking,
    ),
    getAllCurrentUserTaskListV2: anyAnswer(
      post<object, ApprovalPage>('/workflow/relatedMeProcess/mobile/getAllCurrentUserTaskListV2', whole, readApprovals),
    ),
    queryApprovedListByMobileV2: anyAnswer(
      post<ApprovalSearchForm, ApprovalPage>(
        '/workflow/relatedMeProcess/mobile/queryApprovedListByMobileV2',
        whole,
        readApprovals,
      ),
    ),
    getCCList: anyAnswer(post<ApprovalSearchForm, ApprovalPage>('/workflow/flow/list/getCCList', whole, readApprovals)),
    selectProcessInstanceV2: anyAnswer(
      post<ApprovalSearchForm, ApprovalPage>('/workflow/relatedMeProcess/selectProcessInstanceV2', whole, readApprovals),
    ),
    saveUserDefinedsOrder: get<{type: 1; orderType: number}>('/workflow/sys/userdefined/saveUserDefinedsOrder'),
    getHistoryNodesV2: post<object>('/workflow/history/getHistoryNodesV2'),
    getHistoryCc: get<object>('/workflow/processRelate/getHistoryCc'),
    refused: post<object>('/workflow/relatedMeProcess/refused'),
    completeTaskApp: post<CompleteTask>('/workflow/relatedMeProcess/completeTaskApp'),
    transferTask: {...post<object>('/workflow/relatedMeProcess/transferTask'), good: ({data}: ApiEnvelope) => Boolean(data)},
    cancelProcess: anyAnswer(post<object>('/workflow/relatedMeProcess/cancelProcess')),
    smsCuiBan: anyAnswer(post<object>('/workflow/relatedMeProcess/smsCuiBan')),
    getCollect: get<object>('/workflow/wkProcessCollection/isCollect'),
    collect: anyAnswer(post<object>('/workflow/wkProcessCollection/collect')),
    getApprovalCount: anyAnswer(
      post<{msgTypeList: number[]; userId: string}, ApprovalNotices[]>('/workflow/sys/notice/count', whole, readNotices),
    ),
    getProcessComment: anyAnswer(get<object>('/workflow/processRelate/getProcessComment')),
    comment: anyAnswer(post<object>('/workflow/proc-inst/comment')),
    insertNode: anyAnswer(post<object>('/workflow/relatedMeProcess/insertNode')),
    share: post<object>('/workflow/proc-inst/share'),
    getButtons: post<object>('/workflow/relatedMeProcess/getButtons'),
    updateApprovedData: anyAnswer(post<{msgType: number; userId: string}>('/workflow/sys/notice/update/batch')),
    updateWkInstanceCc: anyAnswer(post<object>('/workflow/relatedMeProcess/updateWkInstanceCc')),
    processInstanceRejectHistory: get<object>('/workflow/relatedMeProcess/processInstanceRejectHistory'),
    relatedMeProcess: anyAnswer(post<object>('/workflow/relatedMeProcess/refused')),
    recallTask: anyAnswer(post<object>('/workflow/relatedMeProcess/recallTask')),
    getAllCurrentUserTaskCount: anyAnswer(
      get<{userId: string}, number>('/workflow/relatedMeProcess/getAllCurrentUserTaskCount', whole, numberOf),
    ),
    queryProcessParticipants: get<object>('/workflow/proc-inst/queryProcessParticipants'),
    saveGroup: post<object>('/workflow/proc-inst/saveGroup'),
    isExistGroup: get<object>('/workflow/relatedMeProcess/isExistGroup'),
    applyJoin: anyAnswer(post<object>('/workflow/proc-inst/applyJoin')),
    batchRead: anyAnswer(post<{userId: string; msgType: 1}>('/workflow/sys/notice/update/carbon/batch')),
    getByTask: anyAnswer(get<object>('/workflow/api/support/getByTask')),

    // The newer engine
    listButton: post<object>('/act/engine/desktop/process/support/list/button'),
    bpmnDetail: post<object>('/act/engine/desktop/process/get/bpmn/detail'),
    bpmnAgree: post<{operator: ApprovalOperator; flowEventEnum: string; processId: string; taskId: string}>(
      '/act/engine/desktop/task/agree',
    ),
    bpmnRefuse: post<object>('/act/engine/desktop/task/refuse'),
    bpmnTransfer: post<object>('/act/engine/desktop/task/transfer'),
    bpmnOverRule: post<object>('/act/engine/desktop/task/over/rule'),
    bpmnRecall: anyAnswer(post<object>('/act/engine/desktop/task/recall')),
    bpmnRepeal: anyAnswer(post<object>('/act/engine/desktop/task/repeal')),
    bpmnBefore: anyAnswer(post<object>('/act/engine/desktop/task/before')),
    bpmnAfter: anyAnswer(post<object>('/act/engine/desktop/task/after')),
    bpmnButton: post<{operator: ApprovalOperator; processId: string}>('/act/engine/desktop/process/support/list/button'),
    queryProcessParticipantsV3: get<object>('/act/engine/desktop/process/support/list/participant'),
    getProcessType: anyAnswer(post<object>('/act/engine/desktop/process/support/start/type')),
    saveDraftV3: {...post<object>('/act/engine/desktop/model/start/save/draft'), good: isKept},
    getJudgeType: anyAnswer(post<object>('/act/engine/desktop/model/judge/type')),
    startBpmnInfo: post<object>('/act/engine/desktop/model/start/bpmn/info'),
    saveApplyTemplateV3: post<object>('/act/engine/desktop/process/start/array'),
    agreeButton: anyAnswer(post<object>('/act/engine/desktop/process/support/agree/button')),
    getStartType: post<object>('/act/engine/desktop/process/support/start/type'),

    // Organisation structure
    pageByRoleIdAndDeptType: get<object>('/platform-structure/qyzx/staff/pageByRoleIdAndDeptType'),
    findStaffInfoAndMemberInfoByOpenIdAndVirtualOrgId: get<{openId: string; virtualOrgId: string}, ApprovalMember[]>(
      '/platform-structure/open/flow/admOrgMemberInfo/findStaffInfoAndMemberInfoByOpenIdAndVirtualOrgId',
      whole,
      readMembers,
    ),
    findLeadByOpenId: get<object>('/platform-structure/open/flow/admOrgMemberInfo/findLeadByOpenId'),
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
    getUploadCommonToken: get<void, UploadPolicy | undefined>('/file/upload/common/token', whole, readPolicy),
  },
  '提交失败',
)
