import {uniqueId} from '../text/random'
import {ImMessageType as Type, type FrameBody, type ImFrame, type ImSessionRecord, type User} from './records'

/** What a frame is made from. */
export type Source = {profile: Side; me: User; dialog: ImSessionRecord}

type Values = Record<string, unknown>

type FrameRow = {
  lwp: string
  type: number
  /** the frame's own keys, in order */
  keys?: string
  header?: (me: User) => object
  /** the body's keys, in order */
  fields: string
  /** where they differ from `valuesOf` */
  values?: (from: Source) => Values
}

const message = {lwp: '/sendNormalMessage'}
const order = {lwp: '/sendFunctionMessage'}
/** With what nearly every message begins. */
export const opening = 'sno fid ftype toId type body createTime updateTime flowId channelNo'
const withToken = (me: User) => ({flowId: uniqueId(), token: me.token})

/** What the agents' side sends. The profiles hold what the other side writes differently. */
const rows = {
  tokenCheck: {
    lwp: '/reg',
    type: Type.TOKEN_CHECK,
    keys: 'lwp header body',
    header: withToken,
    fields: 'type flowId deviceId userType',
    values: ({me}) => ({deviceId: me.deviceInfo || 'xxx', userType: 2}),
  },
  heartCheck: {
    lwp: '/idle',
    type: Type.HEART_CHECK,
    keys: 'lwp header body',
    header: () => ({flowId: uniqueId()}),
    fields: 'type flowId',
    values: () => ({flowId: ''}),
  },
  text: {...message, type: Type.NORMAL_MESSAGE, fields: `${opening} markread sid`},
  picture: {...message, type: Type.PICTURE_MESSAGE, fields: `${opening} sid markread`},
  document: {...message, type: Type.DOCUMENT_MESSAGE, fields: `${opening} markread sid`},
  video: {
    ...message,
    type: Type.VIDEO_MESSAGE,
    keys: 'lwp header body',
    header: () => ({token: ''}),
    fields: 'sno fid fname favatar ftype toId type body createTime updateTime flowId channelNo markread sid',
  },
  phone: {
    ...message,
    type: Type.EXCHANGE_PHONE,
    fields: `${opening} isAgree markread sid`,
    values: () => ({isAgree: 0}),
  },
  card: {
    ...message,
    type: Type.CARD_MESSAGE,
    keys: 'lwp body code errorMsg',
    fields: 'sno channelNo fid ftype toId type createTime updateTime flowId body markread',
  },
  /** A question out of the knowledge base, or its answer. */
  knowledge: {
    ...message,
    type: Type.REPOSITORY_MESSAGE,
    fields:
      'body repositoryId createTime flowId ftype id sno toId type appraise showAppraise noShowTextLoading ' +
      'showYouWantToAskBox fid updateTime channelNo keyword',
    values: ({me}) => ({
      id: '',
      sno: me.sno,
      appraise: 0,
      showAppraise: false,
      noShowTextLoading: false,
      showYouWantToAskBox: false,
      keyword: '',
    }),
  },
  /** Has read the message `id`, or all of them. */
  receipt: {
    ...order,
    type: Type.OPEN_WINDOW,
    keys: 'lwp header body',
    header: withToken,
    fields: 'sno fid type flowId ftype channelNo sid id',
    values: () => ({id: 0}),
  },
  /** Asks for somebody who serves. */
  reception: {
    ...order,
    type: Type.PERSONNEL_RECEPTION,
    fields: 'fid fname favatar type rank channelNo duty flowId content sno',
    values: ({me}) => ({rank: '1', duty: '前端', content: '', sno: me.sno}),
  },
  transfer: {
    ...order,
    type: Type.SURRENDER_SESSION,
    fields: 'sno sid toId toName fid fname favatar type body ftype channelNo',
    values: ({dialog}) => ({toName: dialog.fname ?? '', sid: dialog.sid ?? 0}),
  },
  invitation: {
    ...order,
    type: Type.INVITE_APPRAISE,
    fields: 'appraiseStatus sno sid toId fid type flowId channelNo ftype',
    values: ({dialog}) => ({appraiseStatus: false, sid: dialog.sid ?? 0}),
  },
  end: {
    ...order,
    type: Type.END_SESSION,
    fields: 'flowId sid sno fid ftype toId type channelNo',
    values: ({dialog}) => ({sid: dialog.sid ?? 0}),
  },
} satisfies Record<string, FrameRow>

export type FrameKind = keyof typeof rows

/** What frames need of a chat's own side. */
export type Side = {
  /** own side, as messages name it */
  ftype: 0 | 1
  /** the time that is written into a message */
  now: () => number | string
  /** the id of the other one */
  partnerOf: (dialog: ImSessionRecord) => string
  /** where frames differ from the agents' */
  frames?: Partial<Record<FrameKind, Partial<FrameRow>>>
  values?: (from: Source) => Record<string, unknown>
}

const valuesOf = ({profile, me, dialog}: Source): Values => ({
  sno: dialog.sno ?? '',
  sid: dialog.sid,
  toId: profile.partnerOf(dialog),
  channelNo: dialog.channelNo ?? '',
  fid: me.userId,
  fname: me.userName,
  favatar: me.avatarUrl,
  ftype: profile.ftype,
  flowId: uniqueId(),
  createTime: profile.now(),
  updateTime: profile.now(),
  markread: 0,
})

/** A frame as it goes out, once it is JSON text: a field without a value is then left out. */
export function frameOf(kind: FrameKind, from: Source, given: Values = {}): ImFrame {
  const row: FrameRow = {...rows[kind], ...from.profile.frames?.[kind]}
  const known = Object.entries(given).filter(([, value]) => value !== undefined)
  const values: Values = {
    ...valuesOf(from),
    ...from.profile.values?.(from),
    type: row.type,
    ...row.values?.(from),
    ...Object.fromEntries(known),
  }
  const body = Object.fromEntries(row.fields.split(' ').map(field => [field, values[field]])) as FrameBody
  // The servers know a card by the last two.
  const parts: Values = {lwp: row.lwp, header: row.header?.(from.me), body, code: 0, errorMsg: '错误内容'}
  return Object.fromEntries((row.keys ?? 'lwp body').split(' ').map(key => [key, parts[key]])) as ImFrame
}
