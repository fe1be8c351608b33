import type {Method, Phone} from './bridge.ts'
import {pickFile, pickPictures, pickVideo} from './viewers.ts'

/* What the host picks for the chats. Agents and recruiters hear of it by another event than their partners. */

const tellBoth = (phone: Phone, kind: 'Images' | 'Files', payload: object): void => {
  phone.emit(`CutomerServerEvent${kind}`, payload)
  phone.emit(`CutomerEvent${kind}`, payload)
}

export const chats: Record<string, Method> = {
  CutomerCallSelectImages: (phone, most: number) =>
    pickPictures(most, pictures =>
      tellBoth(phone, 'Images', {
        images: pictures.map(({url, width, height}) =>
          ({uri: url, fileName: url.slice(url.lastIndexOf('/') + 1), width, height, fileSize: 480_000})),
      })),
  CutomerCallCamera: phone =>
    pickVideo(({url}) =>
      tellBoth(phone, 'Images', {
        images: [{uri: url, fileName: 'clip.mp4', width: 360, height: 640, fileSize: 1_200_000, duration: 6000}],
      })),
  CutomerCallSelectFiles: phone =>
    pickFile(({name, url}) =>
      tellBoth(phone, 'Files', {files: [{uri: url, name, size: 52_000, type: name.split('.').pop()}]})),
}
