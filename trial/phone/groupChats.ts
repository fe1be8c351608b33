import {keep} from './conversations.ts'
import type {Method, Phone} from './method.ts'
import {pickPictures, playVideo, showFile, showPage, showPictures} from './viewers.ts'

/* The host keeps the chats themselves. This is what it does for the pages that look after them. */

/** For something that the phone keeps, and answers by an event. */
const keeps =
  (what: 'top' | 'disturb', method: string, event: string): Method =>
  (phone, id: string, on: number) => {
    const refused = phone.refuses(method)
    if (!refused) keep(id, {[what]: on})
    setTimeout(() => phone.emit(event, {state: refused ? 'fail' : 'success'}), 60)
  }

type Line = {msid: string; fname: string; body: string}

/** A chat at one of its messages, or at the first of a day. */
async function showChat({act}: Phone, toId: string, place: object): Promise<void> {
  const {at, messages} = await act('readChat', {toId, ...place})
  showPage(
    '聊天',
    messages.map(({msid, fname, body}: Line) => `${msid === at ? '▶ ' : ''}${fname}：${body}`),
  )
}

async function sign(phone: Phone, id: unknown): Promise<void> {
  const code = !phone.refuses('go2PostSignActivity')
  if (code) await phone.act('signNotice', {id})
  phone.emit('EventNoticeSign', {code})
  phone.emit('refreshEventEmitter')
}

export const groupChats: Record<string, Method> = {
  goHome: phone => phone.home(),
  goToUserInfo: (_phone, userId: string) => showPage('个人资料', [userId]),
  go2GroupQrCode: () => showPage('群二维码', ['扫一扫，加入群聊']),
  conversationSetTop: keeps('top', 'conversationSetTop', 'toTopSuccess'),
  disturbConversation: keeps('disturb', 'disturbConversation', 'toDisturbSuccess'),
  async updateGroupHeaderByConversationId(phone) {
    if (phone.refuses('updateGroupHeaderByConversationId')) throw new Error('refused')
    phone.emit('toUpdateHeaderSuccess', {state: 'success'})
  },
  async searchC2CMsgRecordList(phone, kind: number, keyword: string, page: number, size: number, toId: string) {
    const data = await phone.act('searchSingleChat', {kind, keyword, page, size, toId, origin: location.origin})
    phone.emit('EventSearchResult', {type: kind, data})
  },
  toChatMessage: (phone, msid: string, toId: string) => showChat(phone, toId, {msid}),
  toChatMessageDate: (phone, day: number, toId: string) => showChat(phone, toId, {day}),
  onFileBubbleClick: (_phone, address: string, name: string) => showFile(name, address),
  prevBigImg: (_phone, pictures, index) => showPictures(pictures, index),
  prevVideoJs: (_phone, address: string) => playVideo(address),
  realName: phone => showPage('实名认证', ['请完成实名认证'], ['完成认证', () => phone.act('certify')]),
  go2PostSignActivity: (phone, id) => showPage('签署公告', ['请在此处签名'], ['提交签名', () => sign(phone, id)]),
  // This album lies on a memory card, outside the phone's own storage.
  callAlbum: (phone, most: number) =>
    pickPictures(most, pictures => phone.emit('EventAlbum', {paths: pictures.map(({url}) => `/card/..${url}`)})),
}
