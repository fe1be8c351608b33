import type {Method, Phone} from './method.ts'
import {pickFile, pickPictures, pickVideo, showPage} from './viewers.ts'

/* What the host picks for the chats. Agents and recruiters hear of it by another event than their partners. */

const tellBoth = (phone: Phone, kind: 'Images' | 'Files', payload: object): void => {
  phone.emit(`CutomerServerEvent${kind}`, payload)
  phone.emit(`CutomerEvent${kind}`, payload)
}

export const chats: Record<string, Method> = {
  CutomerCallSelectImages: (phone, most: number) =>
    pickPictures(most, pictures =>
      tellBoth(phone, 'Images', {
        images: pictures.map(({url, width, height}) => ({
          uri: url,
          fileName: url.slice(url.lastIndexOf('/') + 1),
          width,
          height,
          fileSize: 480_000,
        })),
      }),
    ),
  CutomerCallCamera: phone =>
    pickVideo(({url}) =>
      tellBoth(phone, 'Images', {
        images: [{uri: url, fileName: 'clip.mp4', width: 360, height: 640, fileSize: 1_200_000, duration: 6000}],
      }),
    ),
  CutomerCallSelectFiles: phone =>
    pickFile(({name, url}) => tellBoth(phone, 'Files', {files: [{uri: url, name, size: 52_000, type: name.split('.').pop()}]})),
}

const tellStatus = async (phone: Phone, does: string, details: object): Promise<void> =>
  phone.emit('CustomerHrmGetSelectStatus', await phone.act(does, details))

/** What the host keeps of candidates and jobs. */
export const recruiting: Record<string, Method> = {
  getSelectStatus: (phone, fid: string) => tellStatus(phone, 'candidateStatus', {fid}),
  CustomerHrmSwitchTags: (phone, fid: string, code: number) => tellStatus(phone, 'markCandidate', {fid, code}),
  CustomerHrmJumpToResumeDetails: (_phone, seekerId: string, positionId: number) =>
    showPage('简历详情', [`求职者 ${seekerId}`, `应聘职位 ${positionId}`]),
  startJobDetailActivity: (_phone, positionId: string) => showPage('职位详情', [`职位 ${positionId}`]),
  exchangePhone(phone) {
    const isRefused = phone.refuses('exchangePhone')
    phone.emit('CutomerEventCallRN', isRefused ? {code: 500, msg: '交换失败，请稍后重试'} : {code: 200, msg: ''})
  },
}
