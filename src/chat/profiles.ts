import {recruitingChat, serviceChat} from '../../deployment'
import {showToast} from '../device/showToast'
import {getFormByToken, getJsonByToken, nothing, post, putFormByToken, whole} from '../http/api'
import {readPolicy, type UploadPolicy} from '../http/upload'
import {recordOf, textOf, wordOf} from '../text/json'
import {uniqueId} from '../text/random'
import {formatTime} from '../text/times'
import {overlays} from '../ui/overlays/overlays'
import {wordsOf} from './content'
import type {HistoryQuery, Launch, MessageId} from './core'
import {opening} from './frames'
import {markRead} from './messages'
import {
  agentReactions,
  commonReactions,
  confirm,
  each,
  keep,
  keepAsNotice,
  keptMessages,
  showInRow,
  type FullProfile,
} from './reactions'
import {
  ImMessageType as Type,
  isOfSystem,
  readRecords,
  robot,
  type ImMessageRecord,
  type ImSessionRecord,
  type User,
} from './records'

const service = '/varnel-customer-service'
const im = '/varnel-customer-im'

/** What all chats ask in the same way. The messages of the two sides are kept by different services. */
const common = (version: '' | '-v2', messages: 'customer_im' | 'client-customer') => {
  const message = ({mid}: MessageId, then = '') => `${im}${version}/api/${messages}/message/${then}${encodeURIComponent(mid)}`
  return {
    permission: getJsonByToken<void, UploadPolicy | undefined>(
      `${service}${version}/uploadApi/notoken/getPolicy`,
      whole,
      readPolicy,
    ),
    recall: putFormByToken<MessageId>(
      given => message(given, 'recall/'),
      () => ({}),
    ),
    content: getJsonByToken<MessageId, string>(
      given => message(given),
      nothing,
      body => wordsOf({body}),
    ),
  }
}

/** Recruiting has a talk for each dialog. An id alone could be the name of something that every object has. */
const keptBySid = {
  keyOfDialog: ({sid}) => `sid ${sid}`,
  keyOfMessage: ({sid}) => `sid ${sid}`,
} satisfies Partial<FullProfile>

/** What the service's agents and the recruiters share. Their partner's id is `fid`, whoever spoke last. */
const servingSide = {
  ftype: 1,
  heartbeat: 30_000,
  fullPage: 1,
  now: () => formatTime(Date.now()),
  userOf({token, userInfo}) {
    const {id, username, avatar, groupIdList} = recordOf(userInfo)
    return {
      token: wordOf(token),
      userId: wordOf(id),
      userName: wordOf(username),
      avatarUrl: textOf(avatar),
      groupIdList: Array.isArray(groupIdList) ? groupIdList : [],
    }
  },
  partnerOf: ({fid = ''}) => fid,
  rowOf: (body, held) => ({
    ...held,
    ...body,
    channelNo: body.channelNo === '-1' ? (body.realChannelNo ?? 'hrm') : body.channelNo,
    type: held ? held.type : body.msgType,
    msgTime: held ? held.msgTime : body.createTime,
    unreadCount: 0,
  }),
  isPinned: isOfSystem,
  rowTexts: ['content'],
  reactions: agentReactions,
  eventCodes: [],
  toast: text => showToast(text, 'CommModule'),
  noLine: '未连接',
  answers: {images: 'CutomerServerEventImages', files: 'CutomerServerEventFiles'},
  copies: [Type.NORMAL_MESSAGE],
  copiesUnsent: false,
  recallMinutes: 2,
  appendsEmojis: false,
  emojisFirst: false,
  picturesFromOldest: false,
  fullCards: false,
  playsFilms: true,
  elsewhere: ['CommModule', '你已在别处登录'],
} satisfies Partial<FullProfile>

/** What the service's clients and the candidates share. */
const askingSide = {
  ftype: 0,
  heartbeat: 28_000,
  fullPage: 20,
  now: () => Date.now(),
  userOf({access_token: token, userInfo}) {
    const {openId, userName, avatar} = recordOf(userInfo)
    return {token: wordOf(token), userId: wordOf(openId), userName: wordOf(userName), avatarUrl: textOf(avatar)}
  },
  partnerOf: ({toId = ''}) => toId,
  isPinned: () => false,
  rowTexts: ['content'],
  eventCodes: [Type.WORK_OFF_NO_CUSTOMER, Type.WORK_TIME_NO_CUSTOMER],
  toast: text => showToast(text, 'CustomerModule'),
  complain: text => overlays.toast(text),
  noLine: '未连接成功',
  answers: {images: 'CutomerEventImages', files: 'CutomerEventFiles'},
  copies: [Type.NORMAL_MESSAGE, Type.REPOSITORY_MESSAGE],
  copiesUnsent: true,
  recallMinutes: 2,
  appendsEmojis: true,
  emojisFirst: false,
  picturesFromOldest: true,
  fullCards: true,
  playsFilms: true,
  elsewhere: ['CustomerModule', '你已在别出登录'],
} satisfies Partial<FullProfile>

/** Their messages carry the channel by which they came, their receipts the dialog's. */
const askingFrames = {
  text: {values: ({me}) => ({sno: me.sno})},
  picture: {fields: `${opening} markread sid`},
  video: {
    keys: 'lwp body header',
    header: () => ({flowId: uniqueId(), token: ''}),
    fields: `${opening} markread sid`,
  },
} satisfies FullProfile['frames']

/** The service's agents: one list for each customer and channel, over all of their sessions. */
export const agent: FullProfile = {
  ...servingSide,
  env: '1',
  endpoints: serviceChat,
  calls: {
    ...common('', 'customer_im'),
    login: post<Launch>(`${service}/client-customer/notoken/future/ticketLogin`, ({ticket}) => ({ticket})),
    dialogs: getFormByToken<User, ImSessionRecord[]>(
      `${im}/api/customer_im/session/list`,
      ({userId}) => ({state: '1', userId}),
      readRecords,
    ),
    history: getFormByToken<HistoryQuery, ImMessageRecord[]>(
      `${im}/api/customer_im/message/server/list`,
      ({dialog, lastId}) => ({customerId: dialog.fid, channelNo: dialog.channelNo, lastId}),
      readRecords,
    ),
  },
  // With the blank nobody's id and channel read like another one's.
  keyOfDialog: ({fid = '', channelNo}) => `${fid} ${channelNo}`,
  keyOfMessage: ({ftype, fid = '', toId = '', channelNo}) => `${ftype === 0 ? fid : toId} ${channelNo}`,
}

/** Recruiters. Recalled messages and system messages leave their list of dialogs alone. */
export const recruiter: FullProfile = {
  ...servingSide,
  recallMinutes: 0,
  emojisFirst: true,
  env: '2',
  endpoints: recruitingChat,
  calls: {
    ...common('-v2', 'customer_im'),
    login: post<Launch>(`${service}-v2/client-customer/notoken/future/ticketLogin`, ({ticket}) => ({ticket})),
    dialogs: getJsonByToken<User, ImSessionRecord[]>(
      `${im}-v2/api/server/hrm/dialogs`,
      ({userId}) => ({channelNo: 'hrm', serverId: userId, status: 0}),
      readRecords,
    ),
    history: getFormByToken<HistoryQuery, ImMessageRecord[]>(
      `${im}-v2/api/server/hrm/messages`,
      ({dialog, lastId}) => ({channelNo: dialog.channelNo, sid: dialog.sid, serverId: dialog.fid, lastId}),
      readRecords,
    ),
  },
  ...keptBySid,
  rowTexts: ['recruiterText', 'content'],
  frames: {
    // Leaves out the id where all is read; the service's agents write 0.
    receipt: {fields: 'sno fid type flowId ftype channelNo sid toId id', values: undefined},
    // To candidates, recruiters have the name and picture that the dialog gives them.
    video: {values: ({dialog}) => ({fname: dialog.toName, favatar: dialog.toAvatar})},
  },
  reactions: {
    ...agentReactions,
    [Type.NEW_MESSAGE]: [confirm],
    ...each(keptMessages, showInRow, keep),
    [Type.SYSTEM_MESSAGE]: [keep],
  },
}

/** The service's clients: one conversation, with the robot or with whoever serves. */
export const client: FullProfile = {
  ...askingSide,
  emojisFirst: true,
  playsFilms: false,
  env: '1',
  endpoints: serviceChat,
  calls: {
    ...common('', 'client-customer'),
    login: post<Launch>(`${service}/client-customer/notoken/ticketLogin`, ({ticket, channelNo}) => ({
      ticket,
      channelNo,
    })),
    history: getFormByToken<HistoryQuery, ImMessageRecord[]>(
      `${im}/api/client-customer/message/customer/list`,
      ({me, lastId = ''}) => ({customerId: me.userId, channelNo: me.channelNo, lastId}),
      readRecords,
    ),
  },
  only: {toId: robot},
  keyOfDialog: () => 'service',
  keyOfMessage: () => 'service',
  rowOf: body => body,
  values: ({me}) => ({channelNo: me.channelNo, sid: undefined}),
  frames: {
    ...askingFrames,
    tokenCheck: {
      fields: 'type flowId channelNo userType hasValidSession',
      values: () => ({userType: 1, hasValidSession: false}),
    },
    receipt: {
      keys: 'lwp body',
      fields: 'sno fid type flowId channelNo ftype toId id markread sid',
      values: ({dialog}) => ({id: 0, channelNo: dialog.channelNo ?? '', sid: dialog.sid}),
    },
  },
  reactions: {
    ...commonReactions,
    [Type.NEW_MESSAGE]: [({store}, {sid}) => store.setState(({open}) => ({open: {...open, sid: sid ?? open?.sid}})), confirm],
    ...each([Type.SAY_HELLOTEXT, Type.ROBOT_MESSAGE, Type.REPOSITORY_MESSAGE], keep),
    [Type.QUEUE_NUMBER]: [keepAsNotice],
    [Type.INVITE_APPRAISE]: [keepAsNotice],
    [Type.GET_SNO]: [
      ({me, store}, {sno = ''}) => {
        me.set({sno})
        store.setState(({open}) => ({open: {...open, toId: robot}}))
      },
    ],
    [Type.PERSONNEL_RECEPTION]: [
      ({me, store}, body) => {
        const toId = `${(body.state === 1 ? body.fid : body.groupId) || robot}`
        me.set({sno: body.sno ?? ''})
        store.setState({open: {...body, toId}})
      },
    ],
    [Type.END_SESSION]: [keepAsNotice, ({store}) => store.setState(({open}) => ({open: {...open, fid: '', sno: '', sid: 0}}))],
    // The agent reads the whole conversation at once.
    [Type.OPEN_WINDOW]: [({talks, profile}, body) => talks.change(profile.keyOfMessage(body), list => markRead(list))],
  },
}

/** Candidates, who talk with recruiters. */
export const candidate: FullProfile = {
  ...askingSide,
  recallMinutes: 0,
  env: '2',
  endpoints: recruitingChat,
  calls: {
    ...common('-v2', 'client-customer'),
    login: post<Launch>(`${service}-v2/client-customer/notoken/yq/ticketLogin`, ({ticket, channelNo}) => ({
      ticket,
      channelNo,
    })),
    dialogs: getJsonByToken<User, ImSessionRecord[]>(
      `${im}-v2/api/client-customer/hrm/dialogs`,
      ({channelNo, userId}) => ({channelNo, customerId: userId}),
      readRecords,
    ),
    history: getFormByToken<HistoryQuery, ImMessageRecord[]>(
      `${im}-v2/api/client-customer/hrm/messages`,
      ({me, dialog, lastId = ''}) => ({
        customerId: me.userId,
        channelNo: me.channelNo,
        lastId,
        sid: String(dialog.sid ?? ''),
      }),
      readRecords,
    ),
  },
  ...keptBySid,
  // The recruiter's frame calls himself the sender; in the candidate's list he is the partner.
  rowOf(body, held) {
    const row = {...body, msgTime: body.createTime}
    if (held || body.ftype === 0) return held ?? row
    const {fid, fname, favatar, toId, toName, toAvatar} = body
    return {...row, fid: toId, fname: toName, favatar: toAvatar, toId: fid, toName: fname, toAvatar: favatar}
  },
  rowTexts: ['content', 'recommendText'],
  values: ({me}) => ({channelNo: me.channelNo}),
  frames: {
    ...askingFrames,
    tokenCheck: {
      fields: 'type flowId channelNo userType hasValidSession deviceId',
      values: ({me}) => ({userType: 1, hasValidSession: false, deviceId: me.deviceInfo || 'app'}),
    },
    text: {
      fields: `${opening} noShowTextLoading markread sid`,
      values: ({dialog}) => ({sno: dialog.consultation ?? '', noShowTextLoading: false}),
    },
    phone: {values: ({dialog}) => ({channelNo: dialog.channelNo ?? '', isAgree: 4})},
    receipt: {
      keys: 'lwp body',
      fields: 'sno fid type flowId channelNo ftype toId id sid',
      values: ({dialog}) => ({channelNo: dialog.channelNo || 'hrm'}),
    },
  },
  reactions: {...commonReactions, [Type.SYSTEM_MESSAGE]: [keep]},
}
