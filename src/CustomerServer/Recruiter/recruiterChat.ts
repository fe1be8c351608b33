import {createChat} from '../../chat/chat'
import {recruiter} from '../../chat/profiles'
import {recruitingLook} from '../../chat/recruiting/look'
import type {Look} from '../../chat/room'
import {call} from '../../device/host'

/** The recruiters' chat. It lives as long as the package runs. */
export const recruiterChat = createChat(recruiter)

// Nothing can be taken back here.
recruiterChat.store.setState({recallMinutes: 0})

export const recruiterLook: Look = {
  ...recruitingLook,
  avatarSize: 46,
  showFile: (name, address) => call('CommModule', 'callShowFile', name, address),
}
