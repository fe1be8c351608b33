import type {StoreApi} from 'zustand'
import type {ByEnvironment, ChatEndpoints} from '../../deployment/endpoints'
import type {createSession} from '../hostpage/session'
import type {Api, Call} from '../http/api'
import type {Answer} from '../http/envelope'
import type {UploadPolicy} from '../http/upload'
import type {Side} from './frames'
import type {FrameBody, ImMessageRecord, ImSessionRecord, User} from './records'
import type {Connection} from './socket'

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

/** In what the four chats differ. What frames set off in them is told by `reactions.ts`. */
export type Profile = Side & {
  /** ms from a heartbeat's answer to the next heartbeat; no answer may take longer either */
  heartbeat: number
  /** until the host names another one */
  env: string
  endpoints: ByEnvironment<ChatEndpoints>
  calls: {
    login: Call<'post', Launch, unknown>
    history: Call<'getFormByToken', HistoryQuery, ImMessageRecord[]>
    dialogs?: Call<'getFormByToken' | 'getJsonByToken', User, ImSessionRecord[]>
    permission: Call<'getJsonByToken', void, UploadPolicy | undefined>
    recall: Call<'putFormByToken', MessageId, unknown>
    /** the words of a recalled message */
    content: Call<'getJsonByToken', MessageId, string>
  }
  /** the user, from the login's answer */
  userOf: (data: Record<string, unknown>) => Pick<User, 'token' | 'userId'> & Partial<User>
  /** a page of history with fewer messages is the last one */
  fullPage: number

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

  /** frame codes that are an event and no error */
  eventCodes: number[]
  toast: (text: string) => void
  /** says what the server has against a frame, where that isn't a `toast` */
  complain?: (text: string) => void
  /** said where something can't go out */
  noLine: string
  /** the events by which the host gives what was picked */
  answers: {images: string; files: string}
  /** whose text can be copied */
  copies: number[]
  /** a text can be copied before it has arrived */
  copiesUnsent: boolean
  /** for how many minutes a message can be taken back until the company has said so; 0 where nothing ever can */
  recallMinutes: number
  /** emojis go to the end of the text, wherever the cursor is */
  appendsEmojis: boolean
  /** the emojis' button stands before the input */
  emojisFirst: boolean
  /** the pictures of a dialog are looked through from the oldest one */
  picturesFromOldest: boolean
  /** a card shows all that is said of a product, and not its first line alone */
  fullCards: boolean
  playsFilms: boolean
  /** what the user reads when somebody logs in as him on another phone, and who shows it: the page is closing */
  elsewhere: [module: string, text: string]
}

export type ChatState = {
  connection: Connection
  /** another phone has taken over the login, which ends the pages that had it */
  isTakenOver: boolean
  /** whether the server has said which dialogs there are; `lost` where it couldn't be asked or gave no list */
  list: 'waiting' | 'known' | 'lost'
  /** why it is `lost`, in words for the user */
  why: string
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

/** What the parts of a chat report. What follows stands in `chat.ts`. */
export type Events = {
  loggedIn: (otherUser: boolean) => void
  launchedAgain: (by: Launch) => void
  refused: (reply: Answer) => void
  loggedOut: () => void
  watched: (now: boolean) => void
  opened: (dialog: ImSessionRecord) => void
  seen: () => void
  caughtUp: (dialog: ImSessionRecord) => void
  partnerBack: (dialog: ImSessionRecord) => void
}

/** On what all parts of a chat work. */
export type Core = {
  profile: Profile
  me: ReturnType<typeof createSession<User & {env: string}>>
  store: StoreApi<ChatState>
  calls: Api<Profile['calls']>
  on: Events
}
