import type {StoreApi} from 'zustand'
import type {ByEnvironment, ChatEndpoints} from '../../deployment/endpoints'
import type {EventBus} from '../hostpage/EventBus'
import type {Call} from '../http/api'
import type {UploadPolicy} from '../http/upload'
import type {FrameKind, FrameRow, Source} from './frames'
import type {FrameBody, ImMessageRecord, ImSessionRecord} from './records'
import type {Connection} from './socket'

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

/** What the host sends when it opens a page. */
export type Launch = {
  env?: number | string
  /** the host's own login; another one means another user */
  token?: string
  /** can be traded for the chat's token once */
  ticket?: string
  channelNo?: string
  companyId?: string
  deviceInfo?: string
  userPhone?: string
}

/** `flowId` of a message. */
export type MessageId = {mid: string}

export type HistoryQuery = {dialog: ImSessionRecord; me: User; lastId?: number}

/** What a frame sets off, by its type, step by step. */
export type Reactions = Partial<Record<number, Reaction[]>>
export type Reaction = (chat: Chat, body: FrameBody) => void

/** All in which the four chats differ. */
export type Profile = {
  /** own side, as messages name it */
  ftype: 0 | 1
  /** ms from a heartbeat's answer to the next heartbeat; no answer may take longer either */
  heartbeat: number
  /** until the host names another one */
  env: string
  endpoints: ByEnvironment<ChatEndpoints>
  calls: {
    login: Call<'post', Launch, any>
    history: Call<'getFormByToken', HistoryQuery, ImMessageRecord[]>
    dialogs?: Call<'getFormByToken' | 'getJsonByToken', User, ImSessionRecord[]>
    permission: Call<'getJsonByToken', void, UploadPolicy>
    recall: Call<'putFormByToken', MessageId, unknown>
    /** what stood in a recalled message, as JSON text */
    content: Call<'getJsonByToken', MessageId, string>
  }
  /** the user, from the login's answer */
  userOf: (data: any) => Partial<User>
  /** a page of history with fewer messages is the last one */
  fullPage: number

  /** the time that is written into a message */
  now: () => number | string
  /** the id of the other one */
  partnerOf: (dialog: ImSessionRecord) => string
  /** where frames differ from the agents' */
  frames?: Partial<Record<FrameKind, Partial<FrameRow>>>
  values?: (from: Source) => Record<string, unknown>

  /** under what a dialog's messages are kept, told from its row and from a message */
  keyOfDialog: (dialog: ImSessionRecord) => string
  keyOfMessage: (message: ImMessageRecord) => string
  /** the only dialog, where there is no list of them */
  only?: ImSessionRecord
  /** a dialog's row, from the frame that announces it; `held` is the one that stands there already */
  rowOf: (body: FrameBody, held?: ImSessionRecord) => ImSessionRecord
  /** whether a row stays on top */
  isPinned: (dialog: ImSessionRecord) => boolean
  /** where a message has the words for its dialog's row; the first that isn't empty counts */
  rowTexts: ('content' | 'recruiterText' | 'recommendText')[]

  reactions: Reactions
  /** frame codes that are an event and no error */
  eventCodes: number[]
  toast: (text: string) => void
  /** said where something can't go out */
  noLine: string
  /** the events by which the host gives what was picked */
  answers: {images: string; files: string}
  /** whose text can be copied */
  copies: number[]
  /** what the user reads when somebody logs in as him on another phone, and who shows it: the page is closing */
  elsewhere: [module: string, text: string]
}

export type ChatState = {
  connection: Connection
  /** whether the server has said which dialogs there are; `lost` where it couldn't be asked or gave no list */
  list: 'waiting' | 'known' | 'lost'
  dialogs: ImSessionRecord[]
  /** the dialog on screen */
  open: ImSessionRecord | undefined
  /** by the dialog's key, newest first */
  messages: Record<string, ImMessageRecord[]>
  /** what is typed and not yet sent, by the dialog's key */
  drafts: Record<string, string>
  /** the keys of dialogs that somebody else has taken over: nothing more goes out there */
  handedOn: string[]
  /** for how many minutes an own message can be taken back */
  recallMinutes: number
  /** whether a dialog with a new message moves up */
  reorder: boolean
}

/** What reactions may use. */
export type Chat = {
  profile: Profile
  me: User & {set: (fields: Partial<User>) => void}
  store: StoreApi<ChatState>
  /** tells every frame by its type, after the reactions */
  bus: EventBus
  change: (key: string, to: (list: ImMessageRecord[]) => ImMessageRecord[]) => void
  /** reads the list of dialogs anew */
  refresh: () => Promise<void>
  /** sends what isn't a message; false when it can't go out */
  order: (kind: FrameKind, dialog: ImSessionRecord, given?: Record<string, unknown>) => boolean
  /** ends the login; the next launch begins another one */
  logOut: () => void
  /** whether a page of this chat is there */
  isShown: () => boolean
  /** whether somebody can look at it: the app is in front too */
  isWatched: () => boolean
}
