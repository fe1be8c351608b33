import {createChat} from '../../chat/chat'
import {ChatImages} from '../../chat/images'
import {client} from '../../chat/profiles'
import type {Look} from '../../chat/room'
import {openDocument} from '../../device/documents'
import {api} from '../../http/api'
import {createLock} from '../../tasks/lock'
import {viewerTypes} from '../../text/fileKinds'
import {extensionOf} from '../../text/names'
import {colours, faded} from '../../ui/colours'
import {overlays} from '../../ui/overlays/overlays'
import {WaitingBox} from '../../ui/overlays/WaitingBox'
import {clientCalls} from './api'
import {createService} from './service'

/** The chat of a company's customers with its service. It lives as long as the package runs. */
export const clientChat = createChat(client)
export const CustomerApi = api(clientChat.http, clientCalls)
/** It hears the line from its beginning. */
export const service = createService(clientChat, CustomerApi)
export const {useService} = service

/** The host shows a short message. */
export const {toast} = clientChat.profile

const opening = createLock()

/** Agents send pictures and films as files, too. */
const viewable = new Map(Object.entries(viewerTypes))

export const clientLook: Look = {
  accent: colours.main,
  own: faded(colours.main, 0.14),
  avatarSize: 40,
  ownFace: ChatImages.AvatarImage.client,
  otherFace: ChatImages.AvatarImage.customer,
  lost: '(连接中)',
  showFile(fileName, url, kind) {
    const type = [kind, extensionOf(fileName), extensionOf(url)].map(ending => viewable.get(ending.toLowerCase())).find(Boolean)
    if (!type) return toast('暂不支持打开此类文件')
    void opening.run(url, async () => {
      const {close} = overlays.open({side: 'centre', ground: 'none', draw: () => <WaitingBox text="正在加载中..." />})
      await openDocument({url, fileName, type}).catch(() => toast('文件打开错误'))
      close()
    })
  },
}
