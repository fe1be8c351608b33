import {numberOf, recordsOf} from '../text/json'

/** What frames and messages are about. */
export const ImMessageType = {
  TOKEN_CHECK: 9001,
  HEART_CHECK: 9002,
  NORMAL_MESSAGE: 10001,
  PICTURE_MESSAGE: 10002,
  DOCUMENT_MESSAGE: 10003,
  WITHDRAWAL_MESSAGE: 10004,
  REPOSITORY_MESSAGE: 10005,
  CARD_MESSAGE: 10006,
  SAY_HELLOTEXT: 10007,
  VIDEO_MESSAGE: 10008,
  ROBOT_MESSAGE: 10009,
  /** the robot found no answer */
  ROBOT_NOREQUESTMESSAGE: 10010,
  /** never on the wire: stands for every frame that `isMessage` */
  NEW_MESSAGE: 10011,
  RECOMMEND_TALENTS: 10050,
  RESUME_RECOMMEND: 10051,
  EXCHANGE_PHONE: 10060,
  RECOMMEND_SUCCEED: 10061,
  COMMISSION_RECEIVED: 10062,
  COMMISSION_UNPAID: 10063,
  RECOMMEND_FAILED: 10064,
  COMMISSION_PAID: 10065,
  SYSTEM_MESSAGE: 10070,
  PERSONNEL_RECEPTION: 20001,
  OPEN_WINDOW: 20002,
  SURRENDER_SESSION: 20004,
  INVITE_APPRAISE: 20005,
  END_SESSION: 20006,
  GET_SNO: 20007,
  /** these two come as a frame's code */
  WORK_OFF_NO_CUSTOMER: 20008,
  WORK_TIME_NO_CUSTOMER: 20009,
  QUEUE_NUMBER: 30001,
  LOGIN_INOTHER: 30004,
  SESSION_SETTING_TIMEOUT_MESSAGE: 30005,
  SESSION_SETTING_SILENCE_MESSAGE: 30006,
  SESSION_SETTING_HOLD_MESSAGE: 30008,
  RECEIVE_LIMIT: 30009,
  SYSTEM_TIP: 30020,
  /** these are lines of this phone alone */
  QUESTION_BOX: 100050,
  BEFOREINVITE_APPRAISE: 200050,
  INVITE_APPRAISESUCCESS: 200051,
} as const

/** How a recommendation went. */
export const results: number[] = [
  ImMessageType.RECOMMEND_SUCCEED,
  ImMessageType.COMMISSION_RECEIVED,
  ImMessageType.COMMISSION_UNPAID,
  ImMessageType.RECOMMEND_FAILED,
  ImMessageType.COMMISSION_PAID,
]

/** Whatever has "100" in its type is a message, so a new kind of notice can't have it. */
export const isMessage = (type: unknown): boolean => String(type).includes('100')

/** Who talks with whom, and where. The servers leave out what they don't know. */
type Addressed = {
  /** the session; recruiting calls it the dialog */
  sid?: number
  /** the session's serial number */
  sno?: string
  fid?: string
  toId?: string
  channelNo?: string
  /** the side that spoke (last): 0 customer or candidate, 1 agent, recruiter or robot */
  ftype?: number
}

export type ImMessageRecord = Addressed & {
  /** made by the sender; all copies of a message share it */
  flowId: string
  type: number
  /** given by the server, rising */
  id?: number
  /** JSON text */
  body?: string
  createTime?: number | string
  markread?: number
  fname?: string
  favatar?: string
  /** of an exchange of numbers: 0 asked, 3 agreed, 4 refused */
  isAgree?: number
  /** of an own message that was taken back here: it was a text, which can be written anew */
  isText?: boolean
  /** of an answer out of the knowledge base: which one, whether it asks for a judgement, and 1 useful, 2 useless */
  repositoryId?: number
  showAppraise?: boolean
  appraise?: number
  /** of a reception: 1 an agent serves; otherwise the place in the queue, unless `notice` is 0 */
  state?: number
  notice?: number
  queueLocation?: number
  /**
   * Stands on own messages until the server's copy comes. `at` is when it left: nothing while it is being
   * uploaded, 0 when it didn't arrive and is offered again. It is sent once more by `again` where that takes more than
   * its frame, which is addressed to the session that there is by then.
   */
  sending?: {frame?: () => ImFrame; at?: number; again?: () => void}
}

/** A row of the list of dialogs. `fid` and `toId` are the same two people whoever spoke last. */
export type ImSessionRecord = Addressed & {
  fname?: string
  favatar?: string
  toName?: string
  toAvatar?: string
  channelName?: string
  toPositionName?: string
  /** of a recruiter: his company, and how the host knows him */
  toCompany?: string
  serverOpenId?: string
  /** 0: the partner is a candidate */
  fRole?: number
  /** of the partner: 0 a man, 1 a woman */
  fgender?: number
  /** 1: somebody else has handed it on */
  transferFlag?: number
  sessionStartTime?: string
  /** the number of the session that the candidate has begun anew here */
  consultation?: string
  /** the last message: its text, kind and time */
  content?: string
  type?: number
  msgTime?: number | string
  unreadCount?: number
  /** 2 the customer has waited too long, 4 he has fallen silent */
  state?: number
}

/** These two stand in a dialog for a person. */
const system = '0'
export const robot = '-99'

/** The system tells recruiters and candidates something here, which nobody answers. */
export const isOfSystem = ({fid, toId}: ImSessionRecord): boolean => fid === system || toId === system

/** The body of an incoming frame: a message, a dialog's row or a notice. */
export type FrameBody = ImMessageRecord &
  ImSessionRecord & {
    realChannelNo?: string
    msgType?: number
    groupId?: number | string
    appraiseStatus?: boolean
    /** of the token's check: the server holds an open session */
    hasValidSession?: boolean
  }

export type ImFrame = {code?: number; errorMsg?: string; lwp?: string; header?: object; body: FrameBody}

/** What is drawn, or is part of a key. */
const texts = new Set(
  'flowId fid fname favatar toId toName toAvatar toPositionName toCompany channelNo realChannelNo channelName content'.split(' '),
)

/**
 * A message, a dialog's row or a notice as a server gave it, without the texts that are none. Servers pass on whatever a
 * sender has written, and only this phone knows what it is `sending`.
 */
export function readRecord(foreign: Record<string, unknown>): FrameBody {
  const {sending: _, ...told} = foreign
  const fields = Object.entries(told).flatMap(([name, value]) => {
    if (!texts.has(name) || typeof value === 'string') return [[name, value]]
    return typeof value === 'number' ? [[name, String(value)]] : []
  })
  return {...Object.fromEntries(fields), type: numberOf(foreign.type)}
}

export const readRecords = (list: unknown): FrameBody[] => recordsOf(list).map(readRecord)

/** Who is logged in. */
export type User = {
  token: string
  userId: string
  userName: string
  avatarUrl: string
  /** the channel by which a client came */
  channelNo: string
  /** the number of a client's latest session, also after its end */
  sno: string
  deviceInfo: string
  /** the user's own number, as the host knows it */
  selfPhone: string
  /** the groups whose customers an agent gets */
  groupIdList: unknown[]
}
