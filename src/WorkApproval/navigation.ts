import {useNavigation, useRoute, type RouteProp} from '@react-navigation/native'
import type {NativeStackNavigationProp} from '@react-navigation/native-stack'
import type {Sent} from '../hostpage/launches'
import {wordOf} from '../text/json'
import type {ApplicationParams} from './Application/engines'
import type {NodeParams} from './Application/node'
import {listTypes, type ListScreen, type OpenedFrom} from './records'

type FromHome = {source?: ListScreen} | undefined

/** What the list row or the host says of an approval that is to be shown. */
export type ApprovalDetailsParams = {
  procInstId: string
  /** how the servers name its engine; missing where only the id is known */
  startType?: string | null
  approvalType: OpenedFrom
  source?: ListScreen
  /** what the row calls it, which isn't always what its applicant does */
  headerName?: string
  /** opened out of a group chat, where nobody goes on from one approval to the next */
  isFromGroupChat?: boolean
  /** the row says that it is on its way */
  runs?: boolean
}

/** A task on which a screen acts, and what is below that screen. */
export type TaskParams = {
  procInstId: string
  taskId: string
  /** how the servers name the engine; missing where only the ids are known */
  startType?: string | null
  orgId?: string | null
  /** from which list the approval's page below was opened; missing where there is none */
  approvalType?: OpenedFrom
  /** the approval that waits after this one */
  nextProcInstId?: string
  /** the names of all who stand in its flow */
  approvers?: readonly string[]
  source?: ListScreen
}

const operations = ['agree', 'refused', 'zjOther', 'repeal', 'recallTask'] as const

export type ApprovalOperationParams = TaskParams & {
  operationType: (typeof operations)[number]
  isManual?: boolean
}

export const readDetailsLaunch = ({procInstId, approvalType, isFromGroupChat}: Sent): ApprovalDetailsParams => ({
  procInstId: wordOf(procInstId),
  approvalType: Object.values(listTypes).find(type => type === Number(approvalType)) ?? 0,
  isFromGroupChat: Boolean(isFromGroupChat) && isFromGroupChat !== '0',
})

/** An action that we don't know is taken for the one that can't be sent without a reason. */
export const readOperationLaunch = ({procInstId, taskId, operationType}: Sent): ApprovalOperationParams => ({
  procInstId: wordOf(procInstId),
  taskId: wordOf(taskId),
  operationType: operations.find(name => name === operationType) ?? 'refused',
})

/** The screens of the approvals and what each is opened with. Every approval page knows them all. */
export type ApprovalRoutes = {
  WorkApproval: undefined
  Home: undefined
  SearchPage: {keyWord: string | null; source: ListScreen}
  MySubmitted: FromHome
  CopyToMy: FromHome
  ApprovalStatistics: FromHome
  /** `source` is the list on which the page may change something */
  WebViewPages: {title: string; url: string; source?: ListScreen}
  ApprovalDetails: ApprovalDetailsParams
  ApprovalOperation: ApprovalOperationParams
  ApprovalDetailAdd: TaskParams
  ApprovalDetailRejected: TaskParams & {overRuleNodeList: unknown}
  ApprovalGroupChat: {procInstId: string; startType: string; groupName: string; groupTime: string}
  LaunchList: FromHome
  LaunchDetails: ApplicationParams
  AppApprovalPeople: NodeParams
}

export const useApprovalNavigation = () => useNavigation<NativeStackNavigationProp<ApprovalRoutes>>()

export const useApprovalParams = <Route extends keyof ApprovalRoutes>() =>
  useRoute<RouteProp<ApprovalRoutes, Route>>().params as ApprovalRoutes[Route]
