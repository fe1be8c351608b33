import {groupHosts} from '../../deployment'
import {
  anyAnswer,
  api,
  deleteFormByToken,
  getFormByToken,
  getJsonByToken,
  postFormByToken,
  postJsonByToken,
  putJsonByToken,
  tellsAnyhow,
} from '../http/api'
import {ofEnvironment} from '../http/endpoints'
import {createTokenHttp} from '../http/tokenHttp'
import {readPolicy, storeFile, type StoredFile} from '../http/upload'
import {chatDirectoryCalls} from '../people/services'
import {recordOf, textOf, wordOf} from '../text/json'
import type {Member} from './group'
import type {Launch} from './launch'

type User = {userId: string; userName: string}
type Id = number | string
type OfNotice = {id: Id}

const calls = {
  ...chatDirectoryCalls,

  getGroupMembers: getJsonByToken<string>('/kavo-im/group/getById', id => ({id})),
  getCompanyId: getJsonByToken<string>('/platform-user-center/getCompId', companyOpenId => ({companyOpenId})),
  /** its name */
  getCompanyInfo: {
    ...getJsonByToken<string, string>(
      '/platform-user-center/business/companyInfo/get',
      id => ({id}),
      data => textOf(recordOf(data).companyName),
    ),
    ...tellsAnyhow,
  },
  getUserInfoNewByUserId: postJsonByToken<string[]>('/platform-user-center/yqSysUserInfo/getNewUsernamesByIdsTwo'),
  createQRCode: postJsonByToken<string>('/kavo-im/member/qrcode', groupId => ({groupId, busType: '999'})),

  updateIMGroupNameById: putJsonByToken<User & {teamId: string; name: string}>('/kavo-im/group/updateIMGroupNameById'),
  allBanned: postFormByToken<{teamId: string; allBanned: number}>('/kavo-im/group/allBanned'),
  updateJoinMode: postFormByToken<{teamId: string; joinMode: number; question?: string; answer?: string}>(
    '/kavo-im/group/updateJoinMode',
  ),
  /** `admin` 1 makes them administrators, 0 members again. */
  deleteOrAddAdmin: postFormByToken<{groupId: string; groupMembers: readonly object[]; admin: 0 | 1; userName: string}>(
    '/kavo-im/member/add/admin',
  ),
  transferOwner: postFormByToken<{teamId: string; newOwner: string; newOwnerName: string; userName: string}>(
    '/kavo-im/group/transferOwner',
  ),
  saveGroupMember: postFormByToken<User & {groupMembers: (Member & {groupId: string})[]}>('/kavo-im/member/saveMember'),
  deleteGroupMemberById: postFormByToken<User & {teamId: string; groupMemberList: User[]}>('/kavo-im/member/batchRemoveMenber'),
  /** The owner dissolves the group by it, everybody else leaves. */
  removeMember: deleteFormByToken<{teamId: string; staffId: string}>('/kavo-im/member/removeMember'),
  isExistsByRootCompanyId: postFormByToken<{userIds: string[]; rootCompanyId: string}>(
    '/platform-user-center/yqSysUserInfo/isExistsByRootCompanyId',
  ),
  groupCreate: postFormByToken<
    User & {groupMembers: readonly Member[]; group: {groupType: number; name: string; companyId: string}}
  >('/kavo-im/group/create'),

  searchMsg: postJsonByToken<object>('/kavo-im/message/searchMsg'),

  allGroupNotice: postFormByToken<string>('/kavo-im/group/affiche/getList', groupId => ({groupId, footNum: 1})),
  getGroupNoticeByLast: getFormByToken<string>('/kavo-im/group/affiche/getLastAffiche', groupId => ({groupId})),
  getGroupNoticeById: getJsonByToken<OfNotice>('/im-control/group/affiche/getById'),
  addGroupNotice: postJsonByToken<object>('/im-control/group/affiche/save'),
  updateGroupNotice: postJsonByToken<object>('/im-control/group/affiche/update'),
  updateGroupNoticeTop: postFormByToken<OfNotice & {top: 0 | 1; groupId: string}>('/im-control/group/affiche/top'),
  deleteGroupNoticeById: postFormByToken<OfNotice & {userName: string}>('/im-control/group/affiche/delete'),
  clearNoticeHint: postFormByToken<User & {groupId: string}>('/im-control/group/affiche/clearNotice'),
  saveGroupNoticeRead: anyAnswer(postFormByToken<User & {groupId: string; afficheId: Id}>('/im-control/group/affiche/read')),
  getGroupNoticeRead: {
    ...postFormByToken<Id>('/im-control/group/affiche/getRead', afficheId => ({afficheId})),
    ...tellsAnyhow,
  },
  /** whether somebody has proved who they are: "0" where they haven't */
  getYqSysUserInfo: getJsonByToken<string, string>(
    '/platform-user-center/yqSysUserInfo/get',
    userId => ({userId}),
    data => wordOf(recordOf(data).isCertificated),
  ),
}

/** The newest token of each user. The host renews them, also for pages that are open. */
const tokens = new Map<string, string>()

/** The servers as the user of one launch reaches them. */
export function groupApi({env, userId, token}: Launch) {
  tokens.set(userId, token)
  const http = createTokenHttp({
    baseURL: () => ofEnvironment(groupHosts, env),
    token: () => (userId && tokens.get(userId)) || token,
    besideToken: {staffId: ''},
  })
  return {
    ...api(http, calls, '请求失败'),

    /** Resolves with nothing where the storage refused the file. */
    async upload(path: string): Promise<StoredFile | undefined> {
      const {data} = await http.getJsonByToken('/file/upload/common/token')
      const policy = readPolicy(data)
      return policy && storeFile(policy, {path, name: path})
    },
  }
}

export type GroupApi = ReturnType<typeof groupApi>
