import {useNavigation, useRoute, type RouteProp} from '@react-navigation/native'
import type {NativeStackNavigationProp} from '@react-navigation/native-stack'
import type {Picker} from '../people/picker'
import type {Editing, Notice} from './Notices/notices'

/** The screens that look after chats, and what each is opened with. */
export type GroupRoutes = {
  GroupSettings: undefined
  UserSetting: undefined
  CreationGroup: undefined
  GroupRename: undefined

  AllGroupMember: undefined
  AddGroupMembers: undefined
  /** `picker`: the choice that it goes on with */
  SearchToAddMember: {picker: Picker} | undefined
  DelGroupMembers: undefined
  GroupManage: undefined
  AddGroupType: undefined
  ManagePeople: undefined
  SelectManager: undefined
  TransferGroup: undefined

  GroupSearch: undefined
  GroupSearchMembers: undefined
  GroupSerachMembersResult: {userId: string; userName: string}
  GroupSerachImg: undefined
  GroupSerachVideo: undefined
  GroupSerachFile: undefined
  GroupSerachDate: undefined
  GroupSerachUrl: undefined

  GroupNotice: undefined
  /** launched by the host, a page shows the notice of its launch */
  GroupNoticeDetail: {noticeId: Notice['id']} | undefined
  GroupNoticeDetailList: {afficheId: Notice['id']}
  GroupNoticeEditor: Editing | undefined
}

export const useGroupNavigation = () => useNavigation<NativeStackNavigationProp<GroupRoutes>>()

export const useGroupParams = <Route extends keyof GroupRoutes>() =>
  useRoute<RouteProp<GroupRoutes, Route>>().params as GroupRoutes[Route]
