import {readRecords, type ImSessionRecord} from '../../chat/records'
import {
  api,
  getFormByToken,
  getJsonByToken,
  nothing,
  postFormByToken,
  postJsonByToken,
  putFormByToken,
  putJsonByToken,
  whole,
} from '../../http/api'
import {idOf, numberOf, recordOf, recordsOf, textOf, wordOf} from '../../text/json'
import {agentChat} from './agentChat'

/** A group of agents with one skill, which an agent signs to get its customers. */
export type SignGroup = {groupId: number | string; groupName: string; dialogCount: number}

const readGroup = (record: Record<string, unknown>): SignGroup => ({
  groupId: idOf(record.groupId),
  groupName: textOf(record.groupName),
  dialogCount: numberOf(record.dialogCount),
})
const groupsIn = (list: unknown): SignGroup[] => recordsOf(list).map(readGroup)

export type TransferAgent = {
  userId: string
  userName: string
  avatar: string
  groupId: string
  parentId: string
  currentReceive: number
  receiveLimit: number
}
export type TransferGroup = {
  groupId: string
  groupName: string
  currentReceive: number
  receiveLimit: number
  userInfos: TransferAgent[]
}

const loadOf = (record: Record<string, unknown>) => ({
  currentReceive: numberOf(record.currentReceive),
  receiveLimit: numberOf(record.receiveLimit),
})

const readTargets = (data: unknown): TransferGroup[] =>
  recordsOf(data).map(group => ({
    groupId: wordOf(group.groupId),
    groupName: textOf(group.groupName),
    ...loadOf(group),
    userInfos: recordsOf(group.userInfos).map(agent => ({
      userId: wordOf(agent.userId),
      userName: textOf(agent.userName),
      avatar: textOf(agent.avatar),
      groupId: wordOf(agent.groupId),
      parentId: wordOf(agent.parentId),
      ...loadOf(agent),
    })),
  }))

export type ProblemType = {id: number | string; categoryName: string}

const readTypes = (data: unknown): ProblemType[] =>
  recordsOf(data).map(({id, categoryName}) => ({id: idOf(id), categoryName: textOf(categoryName)}))

type Snapshot = {
  problemType: ProblemType['id']
  problemDetail: string
  /** 1 solved */
  result: 0 | 1
  replyContent: string
  createBy: string
  creatorName: string
  sno: string | undefined
}

const service = '/varnel-customer-service'
const im = '/varnel-customer-im/api/customer_im'

/** What agents ask beside their chat. */
export const CustomerServerApi = api(
  agentChat.http,
  {
    /** those that have ended; the open ones are the chat's own */
    getSessionList: getFormByToken<{userId: string}, ImSessionRecord[]>(
      `${im}/session/list`,
      ({userId}) => ({state: '2', userId}),
      readRecords,
    ),
    onQueueCount: postFormByToken<{groupIdList: unknown[]; serverId: string}, number>(
      `${im}/session/onQueueCount`,
      whole,
      numberOf,
    ),

    getReceiveLimit: getFormByToken<{userId: string}, number>(`${service}/system/personal/getReceiveLimit`, whole, data =>
      numberOf(recordOf(data).receiveLimit),
    ),
    getComConfigure: getJsonByToken<{configFieldEnum: string; groupId?: 0}, {fieldValue: string; status: number}>(
      `${service}/configuration/configField`,
      whole,
      data => ({fieldValue: wordOf(recordOf(data).fieldValue), status: numberOf(recordOf(data).status)}),
    ),
    getOnlineState: getJsonByToken<void, number>(`${service}/system/personal/info`, nothing, data =>
      numberOf(recordOf(data).workStatus),
    ),
    changeStatus: putFormByToken<{workStatus: number}>(`${service}/system/personal/changeStatus`),

    getCountersignList: getJsonByToken<void, SignGroup[]>(`${service}/countersign/personal/countersignList`, nothing, data =>
      groupsIn(recordOf(data).signList),
    ),
    removeSignGroup: putJsonByToken<{groupId: SignGroup['groupId']}>(`${service}/countersign/personal/remove`),
    getPersonalSignList: getJsonByToken<{userId: string}, SignGroup[]>(`${service}/countersign/personal/list`, whole, data =>
      groupsIn(recordOf(data).noSignList),
    ),
    editPersonalSignList: postJsonByToken<{groupIds: string}>(`${service}/countersign/personal/edit`),

    selectOnlineDialogue: getFormByToken<{searchName: string}, TransferGroup[]>(
      `${service}/transferDialogue/selectOnlineDialogue`,
      whole,
      readTargets,
    ),

    getArchivedTypeTree: getJsonByToken<void, ProblemType[]>(`${service}/archived/getTypeTree`, nothing, readTypes),
    submitArchivedData: postJsonByToken<Snapshot>(`${service}/archived/snapshot`),
  },
  '网络异常，请稍后重试！',
)
