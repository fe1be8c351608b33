import {chats, recruiting} from './chats.ts'
import {groupChats} from './groupChats.ts'
import type {Method} from './method.ts'
import {pickFile, pickPictures, pickVideo, playVideo, showFile, showPage, showPictures, toast} from './viewers.ts'

const close: Method = phone => phone.closePage()
const show: Method = (_phone, text: string) => toast(text)

const selectPictures =
  (event: string): Method =>
  (phone, most: number) =>
    pickPictures(most, pictures =>
      phone.emit(event, {images: pictures.map(({url}) => ({uri: url, fileName: url.slice(url.lastIndexOf('/') + 1)}))}),
    )
const selectFile =
  (event: string): Method =>
  phone =>
    pickFile(({name, url}) => phone.emit(event, {files: [{uri: url, name}]}))
const callShowFils: Method = (_phone, name: string, address: string) => showFile(name, address)

const callEnterGroupChat: Method = (_phone, groupId: string) => showPage('群聊', [`群 ${groupId} 的聊天在宿主应用里打开。`])

const open =
  (component: string): Method =>
  phone =>
    phone.open(component)

/** Bridge module -> method -> what the phone does. Calls that aren't here are logged, and nothing happens. */
export const bridge: Record<string, Record<string, Method>> = {
  CircleModule: {
    back: close,
    show,
    handleRedHot: (phone, count: number) => phone.setBadge('circle', count),
    prevBigImg: (_phone, pictures, index) => showPictures(pictures, index),
    prevVideoJs: (_phone, address: string) => playVideo(address),
    pictureSelector: (phone, most: number) => pickPictures(most, paths => phone.emit('CircleEventAlbum', {type: 1, paths})),
    videoSelector: phone => pickVideo(video => phone.emit('CircleEventAlbum', {type: 2, paths: [video]})),
  },
  VrnApprovalModule: {
    goBack: close,
    callSelectImages: selectPictures('EventImagesApproval'),
    callSelectFils: selectFile('EventFilesSelectApproval'),
    callShowFils,
    callOpenWebview: (_phone, address: string, title: string) => showFile(title, address),
    callSignNotification: phone =>
      showPage(
        '手写签名',
        ['在这里签名'],
        ['完成', () => phone.emit('EventSignImage', {images: [{uri: '/storage/signatures/1.png'}]})],
      ),
    callEnterGroupChat,
  },
  VrnReportModule: {
    goBack: close,
    closeOtherActivity: close,
    callSelectImages: selectPictures('EventImagesReport'),
    callSelectImagesOther: selectPictures('EventImagesReport'),
    callSelectFils: selectFile('EventFilesSelectReport'),
    callSelectFilsOther: selectFile('EventFilesSelectReport'),
    callShowFils,
    callEnterReportDetail: (phone, title, reportTypeId, goDetailIndex, fromType, reportTotal) =>
      phone.open('reportDetail', {title, reportTypeId, goDetailIndex, fromType, reportTotal}),
    callEnterSort: (phone, templateId, reportId, entryType) => phone.open('reportSort', {templateId, reportId, entryType}),
    callEnterSearchPage: open('reportSearchPage'),
    callEnterSetting: open('reportSetting'),
    callEnterManageTeam: open('reportManageTeam'),
    callEnterReportStatistics: open('reportStatistics'),
    callEnterReportSchedule: open('reportSchedule'),
    callEnterGroupChat,
  },
  CustomerModule: {back: close, show, ...chats, callShowFile: callShowFils},
  CustomerHrmModule: recruiting,
  CommModule: {show, callShowFile: callShowFils},
  ToastExample: {back: close, show, ...groupChats},
}
