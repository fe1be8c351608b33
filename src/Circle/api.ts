import {localAddress} from '../device/files'
import {
  anyAnswer,
  api,
  getFormByToken,
  getJsonByToken,
  nothing,
  post,
  postForm,
  postFormByToken,
  postJsonByToken,
  putFormByToken,
  tellsAnyhow,
  whole,
} from '../http/api'
import {SUCCESS, type ApiEnvelope} from '../http/envelope'
import {readPolicy, uploadFields, uploadFile} from '../http/upload'
import {numberOf} from '../text/json'
import {CircleEnvConfig, CircleHttp, CircleLoginHttp} from './http'
import {
  readCard,
  readComments,
  readNames,
  readPersonal,
  readPost,
  readPosts,
  type Comment,
  type Comments,
  type PersonalRecord,
  type Posts,
  type StaffCard,
  type Talk,
  type UserName,
} from './records'
import {CircleSession} from './session'

/*
 * The servers' calls. Lists come newest first; `startId` is the oldest post already held, null for the newest page.
 */

type Id = number | string

/** What is said of a post that no longer exists. */
export const GONE = 31001

export const CircleFeedApi = api(CircleHttp, {
  listFeed: postFormByToken<{startId: number | null; blocId: string}, Posts>('/im-circle/circle/feed/getList', whole, readPosts),
  addFeed: postFormByToken<CreateFeedParam, Talk | undefined>('/im-circle/circle/feed/add', whole, readPost),
  getFeedById: getJsonByToken<{id: Id}, Talk | undefined>('/im-circle/circle/feed/getById', whole, readPost),
  removeFeed: {
    ...getJsonByToken<{id: Id}>('/im-circle/circle/feed/delete'),
    good: ({code}: ApiEnvelope) => code === SUCCESS || code === GONE,
  },
  getUserTalkList: postFormByToken<{startId: number | null; blocId: string; personId: string}, Posts>(
    '/im-circle/circle/feed/getUserList',
    whole,
    readPosts,
  ),
  addLike: postFormByToken<Id>(id => `/im-circle/circle/like/add?feedId=${id}`, nothing),
  removeLike: getJsonByToken<Id>(id => `/im-circle/circle/like/cancel?feedId=${id}`, nothing),
  getLikeById: getJsonByToken<object>('/im-circle/circle/like/getByFeedId'),
  listComment: postFormByToken<{current: number; feedId: Id}, Comments>('/im-circle/circle/comment/getList', whole, readComments),
  addComment: postFormByToken<Partial<Comment>>('/im-circle/circle/comment/add'),
  removeComment: postFormByToken<object>('/im-circle/circle/comment/delete'),
  getFavoriteTalkList: postFormByToken<object>('/im-circle/circle/favorite/getList'),
})

export const CircleNewFeedApi = api(CircleHttp, {
  /** How many posts are newer than a time, "YYYY-MM-DD HH:mm:ss". */
  checkNewFeed: anyAnswer(
    postFormByToken<{blocId: string; newFeedTime: string}, number>('/im-circle/circle/feed/checkNewFeed', whole, numberOf),
  ),
})

export const CircleFavoriteApi = api(CircleHttp, {
  addCollection: postJsonByToken<{feedId: Id}>(({feedId}) => `/im-circle/circle/favorite/add/${feedId}`),
  removeCollection: postJsonByToken<{feedId: Id}>(({feedId}) => `/im-circle/circle/favorite/delete/${feedId}`),
  getCollectionList: postJsonByToken<{startId: number | null; blocId: string; userId: string}, Posts>(
    '/im-circle/circle/favorite/getList/',
    whole,
    readPosts,
  ),
})

export const CirclePersonalApi = api(CircleHttp, {
  getLoginUserPersonal: postFormByToken<void, PersonalRecord>('/im-circle/circle/personal/getPersonal', whole, readPersonal),
  getPersonById: postFormByToken<string, PersonalRecord>(
    userId => `/im-circle/circle/personal/getById?userId=${encodeURIComponent(userId)}`,
    nothing,
    readPersonal,
  ),
  updateInfo: postFormByToken<{userId: string; introduction: string}>('/im-circle/circle/personal/updateInfo'),
  getYQUserInfo: {
    ...getFormByToken<{userId: string; getEnterpriseID: string}, StaffCard | undefined>(
      '/platform-user-center/yqSysUserInfo/getStaffCompInfoV2',
      whole,
      readCard,
    ),
    ...tellsAnyhow,
  },
})
/** The keys of what it says of somebody begin with it. */
export const personalKey = (userId: string) => ['personal', userId]

export const CircleUserNamesApi = api(CircleHttp, {
  getNewUsernamesByIds: postJsonByToken<string[], UserName[]>('/user/yqSysUserInfo/getNewUsernamesByIds', whole, readNames),
})

export const CircleVisibilityApi = api(CircleHttp, {
  setPrivateTalk: postJsonByToken<{id: Id; vo: {visible: number; userId: string}}>(
    ({id}) => `/im-circle/circle/feed/updateVisible/${id}`,
    ({vo}) => ({...vo, blocId: CircleSession.companyId}),
  ),
})

export const CircleLikeApi = api(CircleHttp, {
  addLike: putFormByToken<object>('/im-circle/circle/like/add'),
  removeLike: getJsonByToken<object>('/im-circle/circle/like/cancel'),
  getLikeById: getJsonByToken<object>('/im-circle/circle/like/getByFeedId'),
})

export const CircleLoginApi = api(CircleLoginHttp, {
  loginByPwd: postForm<object>('/oauth2-yq/oauth/login'),
  getCreateTicket: post<object>('/oauth2-yq/api_create_ticket_redirect_token'),
  getToken: post<{ticket: string}>('/oauth2-yq/component/api_create_ticket_token'),
})

/** A new post. */
export type CreateFeedParam = {content: string; fileList: string; blocId: string; visible: number}

export const createFeedParam = (fields: Partial<CreateFeedParam> = {}): CreateFeedParam => ({
  content: '',
  fileList: '',
  blocId: CircleSession.blocId,
  visible: 0,
  ...fields,
})

export const CircleUploadApi = {
  async getHostAndParams(file: string) {
    // The development feed server gives no upload permissions; the login server beside it does.
    const options = CircleSession.env === 1 ? {baseURL: CircleEnvConfig.getConfig().baseURLLogin} : {}
    const {data} = await CircleHttp.getJsonByToken('/file/upload/common/token', undefined, options)
    const policy = readPolicy(data)
    if (!policy) throw new Error('no permission to store files')
    return {host: policy.host, multipart_params: uploadFields(policy, file)}
  },

  /** Resolves with nothing where the storage refused the file. */
  async uploadToAliYun({uri, filename}: {uri: string; filename: string}, onProgress?: (loaded: number, total: number) => void) {
    const {host, multipart_params} = await CircleUploadApi.getHostAndParams(uri)
    const file = {uri: localAddress(uri), name: filename, type: 'multipart/form-data'}
    return uploadFile(host, multipart_params, file, onProgress)
  },
}
