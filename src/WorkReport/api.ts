import {api, get, post, whole} from '../http/api'
import {readPolicy, type UploadPolicy} from '../http/upload'
import type {Person} from '../people/person'
import {staffCalls} from '../people/services'
import {recordOf, wordOf} from '../text/json'
import {ReportHttp} from './http'
import {
  leadersIn,
  readComments,
  readDetail,
  readDraft,
  readLikes,
  readLinks,
  readNotices,
  readSavedAt,
  readTeamsToJoin,
  readTemplates,
  tagsIn,
  type Comment,
  type Cycle,
  type DraftRecord,
  type Id,
  type Like,
  type Links,
  type NoticeConfig,
  type ReportDetail,
  type SubmitBody,
  type Tag,
  type TeamToJoin,
  type Template,
} from './records'
import {rulesIn, type Rule} from './Teams/rules'
import {readTeam, teamsIn, type TeamBody, type TeamRecord} from './Teams/teams'

type OfUser = {userId: string}
type OfReport = OfUser & {id: number}
type OfTeam = OfUser & {teamId: Id}
type ListBody = OfUser & {compId: string; companyOpenId: string; pageNum: number; pageSize: number; reportUserIds?: string[]}
type LikeBody = {type: Id; typeId: Id; fromId: string; fromName: string; fromAvatar: string; likeNum: 1}

/** The calls of the report servers. */
export const ReportApi = api(
  ReportHttp,
  {
    ...staffCalls,
    getUploadCommonToken: get<void, UploadPolicy | undefined>('/file/upload/common/token', whole, readPolicy),

    // Writing
    queryAllTemplate: get<OfUser & {companyId?: string; openId?: string; companyOpenId: string; isUsing: 1}, Template[]>(
      '/report-manager-service/report/templateGroup/queryAllTemplateV2',
      whole,
      readTemplates,
    ),
    getReportDraft: get<OfUser & {openId: string; reportType: string}, DraftRecord | undefined>(
      '/varnel-report/report/getReportDraft',
      whole,
      readDraft,
    ),
    getRecallTemlate: post<OfReport & {openId: string}, DraftRecord | undefined>(
      '/varnel-report/rn/report/recallReportDetail',
      whole,
      readDraft,
    ),
    getTeamListByTemplateId: get<OfUser & {templateId: string}, Person[]>(
      '/report-manager-service/yqReportTask/getTeamListByTemplateId',
      whole,
      leadersIn,
    ),
    saveReportDraft: post<SubmitBody, string>('/report-manager-service/yqReport/cacheYqReport', whole, readSavedAt),
    updateYqReport: post<SubmitBody, string>('/varnel-report/updateYqReport', whole, readSavedAt),
    addYqReport: post<SubmitBody>('/varnel-report/report/addReport'),
    queryCopierList: get<OfUser & {templateId: string}>('/varnel-report/report/queryCopierList'),
    deleteLeaderShort: post<OfUser & {templateId: string; ids: string}>('/varnel-report/delQuickProcess'),
    getReadOnlyList: post<{businessId: Id; openId: string; companyId: string; queryCrm: string}>(
      '/varnel-report/business/crmReport',
    ),
    getCrmToken: get<{companyId: string}, string>('/varnel-report/business/getCrmToken', whole, data =>
      wordOf(recordOf(recordOf(data).data).token),
    ),

    // Lists of reports, and what leads to them
    getOtherReport: post<ListBody>('/varnel-report/rn/report/getOtherReport'),
    getMineReport: post<ListBody>('/varnel-report/rn/report/getMyReport'),
    reportAllReady: get<OfUser>('/varnel-report/report/updateReadByUserId'),
    queryAllreportNotice: get<OfUser & {pageNum: number; pageSize: number}>('/varnel-report/report/queryListByUId'),
    getNavTemplateList: get<OfUser, Links | undefined>(
      '/report-manager-service/yqReportAppConfig/getUserMsgConfig',
      whole,
      readLinks,
    ),
    updateUserMsgConfig: post<OfUser & {inUsedList: unknown[]; unUsedList: unknown[]}>(
      '/report-manager-service/yqReportAppConfig/updateUserMsgConfig',
    ),
    queryHistorySearch: get<OfUser>('/varnel-report/report/queryHistorySearch'),
    queryAllReport: get<OfUser & {compId: string; pageNum: number; pageSize: number; keyword: string}>(
      '/report-manager-service/yqReport/queryAllReport',
    ),
    clearHistorySerch: get<OfUser>('/report-manager-service/yqReport/clearHistorySerch'),

    // Reading, and acting on a report
    getReportDetail: post<
      {id: Id; userId: string; compId: string; companyOpenId: string; dataType?: 'pre' | 'next'; queryType?: number},
      ReportDetail | undefined
    >('/varnel-report/rn/report/getReportById', whole, readDetail),
    addLike: post<LikeBody>('/varnel-report/like/addLike'),
    deleteLikeNumById: post<LikeBody>('/varnel-report/like/deleteLikeNumById'),
    getLikeNumList: get<{typeId: Id}, Like[]>('/varnel-report/like/getLikeNumByTypeId', whole, readLikes),
    addCommentsInfo: post<{
      type: Id
      typeId: number
      ownerId: string
      fromId: string
      fromName: string
      fromAvatar: string
      content: string
    }>('/varnel-report/commentsInfo/addCommentsInfo'),
    getCommentsInfo: get<{typeId: number}, Comment[]>('/varnel-report/commentsInfo/getCommentsInfoByTypeId', whole, readComments),
    deleteComment: post<OfUser & {id: Id}>('/varnel-report/commentsInfo/deleteComment'),
    shareReport: post<{
      shareUserId: string
      shareUserName: string
      reportId: Id
      leaveMsg: string
      imTeamOrUserList: {toId: string; toName: string; toHeadPic: string; scene: 1}[]
    }>('/report-manager-service/yqReportShare/shareReport'),
    switchUserNotice: post<OfUser & {noticeUserId: string; noticeType: 0 | 1}>(
      '/report-manager-service/report/notice/switchUserNoticeV2',
    ),
    recallReport: post<OfReport>('/varnel-report/report/recallReport'),
    delRecallReport: post<OfReport>('/varnel-report/report/delRecallReport'),
    getUserIsExit: get<{leaderUserId: string; targetUserId: string}, TeamToJoin[]>(
      '/report-manager-service/report/team/getUserIsExit',
      whole,
      readTeamsToJoin,
    ),
    insertTeamNumber: post<{userId: string; userName: string; comId: string; teamId: Id[]}>(
      '/varnel-report/team/insertTeamNumber',
    ),
    saveGroup: post<{userId: string; scence: 2; userName: string; reportId: Id; ids: string; groupName: string}>(
      '/varnel-report/report/saveGroup',
    ),
    applyJoin: post<{userId: string; userName: string; reportId: Id}>('/report-manager-service/yqReport/applyJoin'),
    queryTagByList: get<OfUser & {isUsing?: 1}, Tag[]>('/varnel-report/report/tag/queryTagByUserId', whole, tagsIn),
    queryTagrCheckedList: get<OfUser & {reportId: number}, Tag[]>(
      '/varnel-report/report/tag/queryTagByUserIdAndReport',
      whole,
      tagsIn,
    ),
    submitTagList: post<OfUser & {tagList: Tag[]; id: Id}>('/report-manager-service/yqReport/addReportTag'),
    addTagList: post<OfUser & {tagValue: string}>('/report-manager-service/report/tag/addTag'),
    updateTag: post<OfUser & {reportId: Id; tagValue: string; tagId: Id}>('/report-manager-service/report/tag/updateTag'),
    eidtTagList: post<OfUser & {tagList: Tag[]}>('/varnel-report/report/tag/editTag'),

    // Who may notify the user
    getConfig: post<OfUser, NoticeConfig | undefined>('/report-manager-service/report/noticev2/getConfig', whole, readNotices),
    updateState: post<OfUser & {state: 0 | 1; type: 1 | 2}>('/report-manager-service/report/noticev2/updateState'),
    updateNotifier: post<{type: 0 | 1; userId: string; noticeUserIds: string}>(
      '/report-manager-service/report/noticev2/updateNotifier',
    ),

    // Teams and their rules
    getMyCreatTeamList: post<OfUser, TeamRecord[]>('/varnel-report/team/list', whole, teamsIn),
    getMyJionTeamList: get<OfUser, TeamRecord[]>('/varnel-report/team/getUserInTeamIsManager', whole, teamsIn),
    getTeamDetail: post<OfUser & {id: Id}, TeamRecord | undefined>('/varnel-report/team/getDetail', whole, readTeam),
    addTeam: post<TeamBody>('/varnel-report/team/add'),
    updateTeamInfo: post<TeamBody>('/varnel-report/team/update'),
    dissolutionMyTeam: post<OfTeam & {delImTeam: 0}>('/varnel-report/team/dissolutionMyTeam'),
    leaveOutTeam: post<OfTeam & {type: 1}>('/report-manager-service/report/team/leaveOutTeam'),
    transferMyTeam: post<OfTeam & {newOwnerUserId: string; newOwnerName: string; type: 0}>('/varnel-report/team/transferMyTeam'),
    queryAllTaskByUser: get<OfUser, Rule[]>('/report-manager-service/yqReportTask/queryAllTaskByUser', whole, data =>
      rulesIn(recordOf(data).data),
    ),
    queryAllList: get<OfUser & {pageNum: 1; commitCycle: Cycle}, Rule[]>('/varnel-report/reportRuleBase/queryAll', whole, data =>
      rulesIn(recordOf(data).list),
    ),
    deleteTask: post<OfUser & {id: Id}>('/report-manager-service/yqReportTask/deleteTask'),
  },
  '请求失败',
)
