import {officeUserIn, type OfficeUser} from '../office/login'
import {peopleIn, type Person} from '../people/person'
import {idOf, isRecord, numberOf, parseJson, recordOf, recordsOf, textOf, wordOf} from '../text/json'

export type ReportUserInfo = OfficeUser & {
  openId: string
  departmentName: string
  positionName: string
}

/** Ids come as numbers from the servers and as texts from the host. */
export type Id = string | number

/** 1 a report a day, 2 a week, 3 a month */
export type Cycle = 1 | 2 | 3

/** Servers give it as a number or as a text. Nothing where it is neither of the three. */
export const cycleOf = (value: unknown): Cycle | undefined => ([1, 2, 3] as const).find(cycle => cycle === numberOf(value))

export type Template = {templateId: string; templateName: string; templateImage: string; commitCycle: Cycle}

export const readTemplates = (data: unknown): Template[] =>
  recordsOf(recordOf(data).templateList).map(template => ({
    templateId: wordOf(template.templateId),
    templateName: textOf(template.templateName),
    templateImage: textOf(template.templateImage),
    commitCycle: cycleOf(template.commitCycle) ?? 1,
  }))

/** A field of a template with what was filled in. What isn't named here goes back to the server as it came. */
export type TemplateField = {
  type: string
  fieldName: string
  titleVal: string
  fieldVal?: unknown
  required?: boolean
  option?: {value: string; isSelct?: boolean}[] | null
  /** start and end of a span of time */
  dateList?: {titleVal: string; fieldVal?: string; placeholderVal?: string}[] | null
  /** whose business figures the field shows */
  businessId?: Id
}

/** A stored file, as reports carry it: some readers look for `filePath` and `fileName`, others for `url` and `name`. */
export type ReportFile = {
  fileName: string
  filePath: string
  fileSize: number
  fileType: string
  url: string
  name: string
}

type Sender = {fromId: string; fromName: string; fromAvatar: string}
/** Somebody's name and picture. */
type Face = {userName: string; avatar: string}
export type Like = Sender & {userDetail?: Face}
export type Comment = Sender & {id: Id; createTime?: string; content: string}
/** Whatever else the server says of a tag goes back with it. */
export type Tag = {tagId: Id; tagValue: string; checked?: boolean}

/** One of the user's teams, and whether somebody is in it already. */
export type TeamToJoin = {teamId: Id; teamName: string; isExit?: boolean}

export type Reader = {userDetail: Face}

export type ReportDetail = {
  report: {id: Id; templateContent: string; commitCycle: Cycle | ''; reportCycle: string; [field: string]: unknown}
  read: Reader[]
  unread: Reader[]
  like?: unknown
  isJoin?: number
  isExistGroup?: number
  alreadyExist?: number
  groupId?: Id
  memberList?: unknown
}

/** What a list shows of a report. */
export function firstFieldIn(report: unknown): {title: string; value: string} | undefined {
  const [field] = recordsOf(recordOf(report).templateContentList)
  return field && {title: textOf(field.title), value: wordOf(field.value)}
}

const faceOf = (value: unknown): Face => {
  const {userName, avatar} = recordOf(value)
  return {userName: textOf(userName), avatar: textOf(avatar)}
}

const readersIn = (list: unknown): Reader[] => recordsOf(list).map(({userDetail}) => ({userDetail: faceOf(userDetail)}))

const readSender = (record: Record<string, unknown>): Sender => ({
  ...record,
  fromId: wordOf(record.fromId),
  fromName: textOf(record.fromName),
  fromAvatar: textOf(record.fromAvatar),
})

/** The tags of a list. */
export const tagsIn = (list: unknown): Tag[] =>
  recordsOf(list).map(tag => ({...tag, tagId: idOf(tag.tagId), tagValue: wordOf(tag.tagValue)}))

export const readTeamsToJoin = (data: unknown): TeamToJoin[] =>
  recordsOf(recordOf(data).UserIsExitVO).map(({teamId, teamName, isExit}) => ({
    teamId: idOf(teamId),
    teamName: textOf(teamName),
    isExit: Boolean(isExit),
  }))

/** People who stand in `userDetail`. Whatever else their records say may be about the author, or whoever asks. */
export const usersIn = (list: unknown): Person[] =>
  peopleIn(
    'reportStaff',
    recordsOf(list).map(({copierName, phoneNumber, userDetail}) => ({
      userId: recordOf(userDetail).id,
      copierName,
      phoneNumber,
      userDetail,
    })),
  )

/** Who is to get a draft. Their ids stand beside `userDetail`, and so may the author's. */
const recipientsIn = (list: unknown): Person[] =>
  peopleIn(
    'reportStaff',
    recordsOf(list).map(({copierId, copierName, userDetail}) => ({copierId, copierName, userDetail})),
  )

/** Who made the teams that expect a report. */
export const leadersIn = (list: unknown): Person[] =>
  peopleIn(
    'reportStaff',
    recordsOf(list).map(leader => ({...leader, userId: leader.id})),
  )

/** What a draft holds, or a report that was taken back, and who gets it. Nothing where there is none to write on. */
export type DraftRecord = {
  /** the template with its values */
  content: unknown[]
  name: string
  cycle: Cycle | ''
  savedAt: string
  recipients: Person[]
}

export function readDraft(data: unknown): DraftRecord | undefined {
  if (!isRecord(data)) return undefined
  const draft = recordOf(data.reportDraft)
  const content = parseJson(draft.templateContent)
  // To send it would overwrite what can't be read with nothing.
  if (!Array.isArray(content)) return undefined
  return {
    content,
    name: textOf(draft.reportName) || textOf(draft.templateName),
    cycle: cycleOf(draft.commitCycle) ?? '',
    savedAt: textOf(data.draftTime),
    recipients: recipientsIn(data.memberUserInfoList),
  }
}

/** When a draft was kept. */
export const readSavedAt = (data: unknown): string => textOf(recordOf(data).updatetime)

/** Of what the user is notified, and who may do so. */
export type NoticeConfig = {isOn: boolean; ofNewcomers: boolean; allowed: Person[]; blocked: Person[]}

export const readNotices = (data: unknown): NoticeConfig | undefined =>
  isRecord(data)
    ? {
        isOn: Boolean(data.isOpenNotice),
        ofNewcomers: data.newPeopleNotice === 1,
        allowed: usersIn(data.noticeList),
        blocked: usersIn(data.unNoticeList),
      }
    : undefined

export const readLikes = (list: unknown): Like[] =>
  recordsOf(list).map(like => {
    const {userDetail} = like
    return {...readSender(like), userDetail: isRecord(userDetail) ? faceOf(userDetail) : undefined}
  })

export const readComments = (list: unknown): Comment[] =>
  recordsOf(list).map(comment => ({
    ...readSender(comment),
    id: idOf(comment.id),
    createTime: textOf(comment.createTime),
    content: wordOf(comment.content),
  }))

/** Without a report there is nothing to show. */
export function readDetail(data: unknown): ReportDetail | undefined {
  const {report, read, unread, ...group} = recordOf(data)
  if (!isRecord(report)) return undefined
  return {
    ...group,
    report: {
      ...report,
      commitCycle: cycleOf(report.commitCycle) ?? '',
      reportCycle: textOf(report.reportCycle),
    } as ReportDetail['report'],
    read: readersIn(read),
    unread: readersIn(unread),
  }
}

/** A way from the feed to another page. Whatever else the server says of it goes back with it. */
export type Link = {appPath: string; appName: string; h5Url: string; [more: string]: unknown}
/** Those that the user sees over the feed, and the others, both in order. */
export type Links = {inUsedList: Link[]; unUsedList: Link[]}

/** What a submission sends, and a draft that is kept. */
export type SubmitBody = {
  compId: string
  reportDate: string
  templateContent: string
  reportName: string
  userId: string
  userName: string
  companyOpenId: string
  templateId: string
  reportType: string
  copiers: {copierUserId: string; copierUserName: string}[]
  commitCycle: Cycle | ''
  emergency: number
  userPost: string
  deptName: string
  isSendImMsg: boolean
  /** 0 keeps the draft of a recalled report; everything else is sent with 2 */
  state: 0 | 2
  imTeamOrUserList?: {toId: string; toName: string; scence: 1; toHeadPic: string}[]
  id?: Id
}

/** Nothing where nobody is named. */
export const readUser = (value: unknown): ReportUserInfo | undefined =>
  isRecord(value)
    ? {
        ...officeUserIn(value),
        openId: wordOf(value.openId),
        departmentName: textOf(value.departmentName),
        positionName: textOf(value.positionName),
      }
    : undefined

const readLink = (link: Record<string, unknown>): Link => ({
  ...link,
  appPath: textOf(link.appPath),
  appName: textOf(link.appName),
  h5Url: textOf(link.h5Url),
})

/** Nothing where there is no list: to save it would take away the user's own. */
export const readLinks = (data: unknown): Links | undefined => {
  const {inUsedList, unUsedList} = recordOf(data)
  if (!Array.isArray(inUsedList) && !Array.isArray(unUsedList)) return undefined
  return {inUsedList: recordsOf(inUsedList).map(readLink), unUsedList: recordsOf(unUsedList).map(readLink)}
}
