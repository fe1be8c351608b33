import {getFormByToken, getJsonByToken, nothing, postFormByToken, postJsonByToken, putFormByToken, whole} from '../../http/api'
import {numberOf, recordOf, recordsOf, textOf, wordOf} from '../../text/json'

/** A question that the company has answered before. */
export type Knowledge = {id: number; title: string; answer: string}

export const knowledgeIn = (list: unknown): Knowledge[] =>
  recordsOf(list).map(({id, title, answer}) => ({id: numberOf(id), title: textOf(title), answer: textOf(answer)}))

/** How content somebody can be, with what he can say of it. */
export type Level = {
  level: number
  description: string
  /** whether to ask if the problem was solved */
  hintProblem: boolean
  isRequired: boolean
  tags: string[]
}

const readLevels = (data: unknown): Level[] =>
  recordsOf(data)
    .map(({level, description, hintProblem, isRequired, satisfactionTagDTOList}) => ({
      level: numberOf(level),
      description: textOf(description),
      hintProblem: hintProblem === 1,
      isRequired: Boolean(isRequired),
      tags: recordsOf(satisfactionTagDTOList)
        .map(({tagName}) => textOf(tagName))
        .filter(Boolean),
    }))
    .filter(({level}) => level > 0)

export type QuickEntry = {id: string; entryTitle: string; entryType: number; entryValue: string}

const readEntries = (data: unknown): QuickEntry[] =>
  recordsOf(data)
    .filter(({entryStatus}) => numberOf(entryStatus) === 1)
    .map(({id, entryTitle, entryType, entryValue}) => ({
      id: wordOf(id),
      entryTitle: textOf(entryTitle),
      entryType: numberOf(entryType),
      entryValue: wordOf(entryValue),
    }))

type Appraisal = {appraise: string; levelDescription: string; sno: string; starLevel: string; solved: 0 | 1 | null}

export type Comment = {
  context: string
  fid: string
  fname: string
  phone: string
  sno: string
  commentTime: ''
  email: string
  picUrl: ''
  channelNo: string
}

type Channel = {channelNo: string}
type Setting = {fieldValue: string; status: number}
const service = '/varnel-customer-service/client-customer'

/** What customers ask the service beside their chat. */
export const clientCalls = {
  getConfigure: getFormByToken<Channel & {configFieldEnum: string}, Setting>(`${service}/configField`, whole, data => ({
    fieldValue: wordOf(recordOf(data).fieldValue),
    status: numberOf(recordOf(data).status),
  })),
  getChannelMsg: getFormByToken<Channel, {userWindowTitle: string; channelName: string}>(`${service}/channel`, whole, data => ({
    userWindowTitle: textOf(recordOf(data).userWindowTitle),
    channelName: textOf(recordOf(data).channelName),
  })),
  repositoryList: getFormByToken<Channel & {keyword?: string}, Knowledge[]>(`${service}/repositoryList`, whole, knowledgeIn),
  updateClickNum: putFormByToken<{id: number}>(`${service}/updateClickNum`),
  updateResolvedNum: putFormByToken<{id: number}>(`${service}/updateResolvedNum`),
  getServicePhone: getFormByToken<Channel, string>(`${service}/isHaveOnline`, whole, data =>
    wordOf(recordOf(data).emergencyPhone),
  ),

  getStartEvaluteByChannelNo: getJsonByToken<Channel, Level[]>(`${service}/satisfaction/toDialogByChannelNo`, whole, readLevels),
  queryAppraiseByNo: getJsonByToken<string>(
    sno => `${service}/sessionAppraise/queryAppraiseByNo/${encodeURIComponent(sno)}`,
    nothing,
  ),
  saveAppraise: postJsonByToken<Appraisal>(`${service}/sessionAppraise/saveAppraise`),
  submitComment: postFormByToken<Comment>(`${service}/comment/submitComment`),

  getQuickEntryList: getJsonByToken<Channel, QuickEntry[]>(`${service}/channelQuick`, whole, readEntries),
  getKnowledgeById: getJsonByToken<{id: string}, Knowledge | undefined>(
    `${service}/queryRepositoryHaveTitleById`,
    whole,
    data => knowledgeIn([data])[0],
  ),
}
