import {createChat} from '../../chat/chat'
import {ChatImages} from '../../chat/images'
import {agent} from '../../chat/profiles'
import type {Look} from '../../chat/room'
import {openOnHost} from '../../hostpage/openOnHost'
import {colours, faded} from '../../ui/colours'

/** The service agents' chat. It lives as long as the package runs. */
export const agentChat = createChat(agent)

export const agentLook: Look = {
  accent: colours.main,
  own: faded(colours.main, 0.14),
  avatarSize: 46,
  ownFace: ChatImages.AvatarImage.customer,
  otherFace: ChatImages.AvatarImage.client,
  lost: '(连接失败)',
  showFile: (name, address) => openOnHost('CommModule', 'callShowFile', name, address),
}
