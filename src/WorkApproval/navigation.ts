import {useNavigation, useRoute, type RouteProp} from '@react-navigation/native'
import type {NativeStackNavigationProp} from '@react-navigation/native-stack'
import type {ApprovalListType} from './records'

/** The list screen that opened another one, to which that one returns and reports. */
export type ListScreen = 'WorkApproval' | 'Home' | 'MySubmitted' | 'CopyToMy'

type FromHome = {source?: ListScreen} | undefined

export type ApprovalDetailsParams = {
  applyPeople: string
  templateId: string
  apprevalId: string
  headerName: string
  procInstId: string
  taskId: string
  approvalType: ApprovalListType
  startType?: string | null
  source: ListScreen
  h5BusinessDetailUrl?: string | null
  clienId: string
  /** the row's place in the list of copied approvals */
  goDetailIndex?: number
}

export type ApprovalOperationParams = {
  operationType: 'agree' | 'refused' | 'zjOther' | 'repeal' | 'recallTask'
  procInstId: string
  taskId: string
  startType?: string | null
  isManual?: boolean
  orgId?: string | null
  source: ListScreen
}

/** The screens of the approvals and what each is opened with. Every approval page knows them all. */
export type ApprovalRoutes = {
  WorkApproval: undefined
  Home: undefined
  SearchPage: {listType: ApprovalListType; keyWord: string | null; source: ListScreen}
  MySubmitted: FromHome
  CopyToMy: FromHome
  ApprovalStatistics: FromHome
  WebViewPages: {title: string; url: string}
  ApprovalDetails: ApprovalDetailsParams | undefined
  ApprovalOperation: ApprovalOperationParams | undefined
  ApprovalDetailAdd: undefined
  ApprovalDetailRejected: undefined
  ApprovalGroupChat: undefined
  LaunchList: FromHome
  LaunchDetails: {templateId: string; apprevalId: string; processId: string} | undefined
  AppApprovalPeople: undefined
}

export const useApprovalNavigation = () => useNavigation<NativeStackNavigationProp<ApprovalRoutes>>()

export const useApprovalParams = <Route extends keyof ApprovalRoutes>() =>
  useRoute<RouteProp<ApprovalRoutes, Route>>().params as ApprovalRoutes[Route]
