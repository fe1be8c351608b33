import {isRecord, numberOf, recordOf, recordsOf, textOf, wordOf} from '../text/json'
import {readPage, type Page} from '../ui/lists/pager'

/** A comment on a post, or a reply to a comment. */
export type Comment = {
  id: number
  feedId: number
  /** 1 a comment on the post, 2 a reply to a comment */
  feedType: number
  /** the comment that is answered; 0 for a comment on the post */
  commentId: number
  content: string
  fromUid: string
  fromUname: string
  toUid?: string | null
  toUname?: string | null
  likeCount: number
  /** ms since 1970 */
  createTime: number
}

/** A post. Newer posts have larger ids. */
export type Talk = {
  id: number
  circleId: number
  content: string
  /** JSON text of the post's media: pictures, or one video; empty or missing without media */
  fileList?: string | null
  /** ms since 1970 */
  createTime: number
  updateTime?: string
  userId: string
  userName: string
  likeBool: boolean
  likeCount: number
  commenCount: number
  commentList?: Comment[]
  /** 3 inner circle, 0 square */
  visible: number
  favoriteCount?: number
  favoriteStatus?: number
  favoriteTime?: number
}

export type Picture = {url: string; width?: number; height?: number}

export type VideoParam = {
  width: number
  height: number
  url: string
  /** bytes */
  size: number
  /** 0 to 100; 100 is ready to be played */
  progress: number
  /** ms */
  duration: number
  orientation: number
  /** local path of a still picture */
  headImage: string
}

/** What the host tells the work circle when it launches it, and when the session changes. */
export type HomeInitParams = {
  env: number
  token: string
  userId: string
  userName: string
  blocId: string
}

export type UserName = {id: string; user_name: string; avatar: string}

export type PersonalRecord = {userId: string; introduction: string}

export type StaffCard = {
  userName: string
  avatar: string
  companys: {departName: string; positionName: string}[]
}

/* What comes from the servers and from the device passes these. A field that can't be read is empty. */

type Foreign = Record<string, unknown>

function readComment(record: Foreign): Comment | undefined {
  const id = numberOf(record.id)
  if (!id) return undefined
  return {
    ...record,
    id,
    feedId: numberOf(record.feedId),
    feedType: numberOf(record.feedType),
    commentId: numberOf(record.commentId),
    content: wordOf(record.content),
    fromUid: wordOf(record.fromUid),
    fromUname: wordOf(record.fromUname),
    toUid: wordOf(record.toUid),
    toUname: wordOf(record.toUname),
    likeCount: numberOf(record.likeCount),
    createTime: numberOf(record.createTime),
  }
}

export type Comments = Page<Comment>
export type Posts = Page<Talk>

export const readComments = (list: unknown): Comments => readPage(list, readComment)

/** Nothing where the record has no id. */
export function readPost(value: unknown): Talk | undefined {
  const record = recordOf(value)
  const id = numberOf(record.id)
  if (!id) return undefined
  return {
    ...record,
    id,
    circleId: numberOf(record.circleId),
    content: wordOf(record.content),
    fileList: textOf(record.fileList),
    createTime: numberOf(record.createTime),
    updateTime: wordOf(record.updateTime),
    userId: wordOf(record.userId),
    userName: wordOf(record.userName),
    likeBool: !!record.likeBool,
    likeCount: numberOf(record.likeCount),
    commenCount: numberOf(record.commenCount),
    commentList: readComments(record.commentList).rows,
    visible: numberOf(record.visible),
    favoriteCount: numberOf(record.favoriteCount),
    favoriteStatus: numberOf(record.favoriteStatus),
    favoriteTime: numberOf(record.favoriteTime),
  }
}

export const readPosts = (list: unknown): Posts => readPage(list, readPost)

export const readNames = (list: unknown): UserName[] =>
  recordsOf(list).map(({id, user_name, avatar}) => ({id: wordOf(id), user_name: wordOf(user_name), avatar: textOf(avatar)}))

export function readPersonal(data: unknown): PersonalRecord {
  const {userId, introduction} = recordOf(data)
  return {userId: wordOf(userId), introduction: wordOf(introduction)}
}

export function readCard(data: unknown): StaffCard | undefined {
  if (!isRecord(data)) return undefined
  const companys = recordsOf(data.companys).map(({departName, positionName}) => ({
    departName: wordOf(departName),
    positionName: wordOf(positionName),
  }))
  return {userName: wordOf(data.userName), avatar: textOf(data.avatar), companys}
}
