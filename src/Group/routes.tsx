import {call} from '../device/host'
import {createRoots, type SubApp} from '../hostpage/createRoots'
import {colours, faded} from '../ui/colours'
import type {Looks} from '../ui/overlays/overlays'
import {phoneDesign} from '../ui/scale'
import {GroupSearch} from './History/GroupSearch'
import {GroupSearchMembers} from './History/GroupSearchMembers'
import {GroupSerachDate} from './History/GroupSerachDate'
import {GroupSerachFile} from './History/GroupSerachFile'
import {GroupSerachImg} from './History/GroupSerachImg'
import {GroupSerachMembersResult} from './History/GroupSerachMembersResult'
import {GroupSerachUrl} from './History/GroupSerachUrl'
import {GroupSerachVideo} from './History/GroupSerachVideo'
import {readLaunch, scenes} from './launch'
import {AddGroupMembers} from './Members/AddGroupMembers'
import {AddGroupType} from './Members/AddGroupType'
import {AllGroupMember} from './Members/AllGroupMember'
import {DelGroupMembers} from './Members/DelGroupMembers'
import {GroupManage} from './Members/GroupManage'
import {ManagePeople} from './Members/ManagePeople'
import {SearchToAddMember} from './Members/SearchToAddMember'
import {SelectManager} from './Members/SelectManager'
import {TransferGroup} from './Members/TransferGroup'
import type {GroupRoutes} from './navigation'
import {GroupNotice} from './Notices/GroupNotice'
import {GroupNoticeDetail} from './Notices/GroupNoticeDetail'
import {GroupNoticeDetailList} from './Notices/GroupNoticeDetailList'
import {GroupNoticeEditor} from './Notices/GroupNoticeEditor'
import type {GroupPackage} from './packages'
import {createGroupPage, type GroupPage} from './page'
import {CreationGroup} from './Settings/CreationGroup'
import {GroupRename} from './Settings/GroupRename'
import {GroupSettings} from './Settings/GroupSettings'
import {UserSetting} from './Settings/UserSetting'

const screens: SubApp<GroupPage, GroupRoutes>['screens'] = {
  GroupSettings: () => GroupSettings,
  UserSetting: () => UserSetting,
  CreationGroup: () => CreationGroup,
  GroupRename: () => GroupRename,

  AllGroupMember: () => AllGroupMember,
  AddGroupMembers: () => AddGroupMembers,
  SearchToAddMember: () => SearchToAddMember,
  DelGroupMembers: () => DelGroupMembers,
  GroupManage: () => GroupManage,
  AddGroupType: () => AddGroupType,
  ManagePeople: () => ManagePeople,
  SelectManager: () => SelectManager,
  TransferGroup: () => TransferGroup,

  GroupSearch: () => GroupSearch,
  GroupSearchMembers: () => GroupSearchMembers,
  GroupSerachMembersResult: () => GroupSerachMembersResult,
  GroupSerachImg: () => GroupSerachImg,
  GroupSerachVideo: () => GroupSerachVideo,
  GroupSerachFile: () => GroupSerachFile,
  GroupSerachDate: () => GroupSerachDate,
  GroupSerachUrl: () => GroupSerachUrl,

  GroupNotice: () => GroupNotice,
  GroupNoticeDetail: () => GroupNoticeDetail,
  GroupNoticeDetailList: () => GroupNoticeDetailList,
  GroupNoticeEditor: () => GroupNoticeEditor,
}

const {scaleSize} = phoneDesign

const looks: Looks = {answer: {fontWeight: 'bold', color: colours.main}}

const lightToasts: Looks = {
  toast: {
    borderRadius: scaleSize(9),
    paddingTop: scaleSize(15),
    paddingBottom: scaleSize(20),
    paddingHorizontal: scaleSize(20),
    backgroundColor: faded(colours.black, 0.5),
  },
  toastText: {fontSize: scaleSize(14)},
}

/** Launch name -> root. */
export function groupRoots(settings: GroupPackage) {
  const subApp = (scene: number): SubApp<GroupPage, GroupRoutes> => ({
    screens,
    looks: settings.lightToasts ? {...looks, ...lightToasts} : looks,
    reads: (sent, before) => createGroupPage(readLaunch(sent, scene, before?.launch), settings),
    close: () => call('ToastExample', 'back'),
    // Before the host launches the same once more, the login may be renewed, and the chat pinned, muted or renamed.
    startsAnewFor: ({launch: {env, userId, token, chatId, toId, noticeId, role}}) => [
      env,
      userId || token,
      chatId,
      toId,
      noticeId,
      role,
    ],
  })
  return {
    ...createRoots(subApp(scenes.group), {
      MyApp: {
        event: 'GroupEventReminder',
        first: 'GroupSettings',
        swipesBack: settings.swipesBack,
        asks: (_params, page) => page.load(),
      },
      GroupNoticeList: {
        event: 'EventNoticeList',
        first: 'GroupNotice',
        asks: (_params, {api, launch}) => api.allGroupNotice(launch.chatId),
      },
      GroupDetail: {
        event: 'NoticeDetailEvent',
        first: 'GroupNoticeDetail',
        asks: (_params, {api, launch}) => api.getGroupNoticeById({id: launch.noticeId}),
      },
    }),
    ...createRoots(subApp(scenes.single), {
      UserSetting: {event: 'PeopleEventReminder', first: 'UserSetting', swipesBack: true},
    }),
  }
}
