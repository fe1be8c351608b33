import {createChat} from '../../chat/chat'
import {recruiter} from '../../chat/profiles'
import {recruitingLook} from '../../chat/recruiting/look'
import type {Look} from '../../chat/room'
import {openOnHost} from '../../hostpage/openOnHost'

/** The recruiters' chat. It lives as long as the package runs. */
export const recruiterChat = createChat(recruiter)

export const recruiterLook: Look = {
  ...recruitingLook,
  avatarSize: 46,
  showFile: (name, address) => openOnHost('CommModule', 'callShowFile', name, address),
}
