import {createChat} from '../../chat/chat'
import {ChatImages} from '../../chat/images'
import {client} from '../../chat/profiles'
import type {Look} from '../../chat/room'
import {openDocument} from '../../device/documents'
import {call} from '../../device/host'
import {documentTypes} from '../../text/fileKinds'
import {extensionOf} from '../../text/names'
import {colours, faded} from '../../ui/colours'

/** The chat of a company's customers with its service. It lives as long as the package runs. */
export const clientChat = createChat(client)

/** The host shows a short message. */
export const toast = (text: string): void => call('CustomerModule', 'show', text)

export const clientLook: Look = {
  accent: colours.main,
  own: faded(colours.main, 0.14),
  avatarSize: 40,
  ownFace: ChatImages.AvatarImage.client,
  otherFace: ChatImages.AvatarImage.customer,
  lost: '(连接中)',
  showFile(fileName, url, kind) {
    const known = new Map(Object.entries(documentTypes))
    const type = [kind, extensionOf(fileName), extensionOf(url)].map(ending => known.get(ending.toLowerCase())).find(Boolean)
    if (!type) return toast('暂不支持打开此类文件')
    void openDocument({url, fileName, type}).catch((error: Error) => toast(error.message))
  },
}
