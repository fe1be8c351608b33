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
  createTime: string | number
  updateTime?: string
  userId: string
  userName: string
  likeBool: boolean
  likeCount: number
  commenCount: number
  commentList?: Comment[] | null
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
  userId?: string
  userName?: string
  userInfo?: {userId?: string; userName?: string}
  blocId?: string
}

export type UserInfo = {userId: string; userName: string; companyId: string}

export type UserName = {id: string; user_name: string; avatar?: string | null}

export type PersonalRecord = {userId: string; introduction?: string | null}

export type StaffCard = {
  userName: string
  avatar?: string | null
  companys?: {departName?: string | null; positionName?: string | null}[] | null
}
