import {createChat} from '../../chat/chat'
import {candidate} from '../../chat/profiles'
import {recruitingLook} from '../../chat/recruiting/look'
import type {Look} from '../../chat/room'
import {openOnHost} from '../../hostpage/openOnHost'
import {colours} from '../../ui/colours'

/** The candidates' chat with recruiters. It lives as long as the package runs. */
export const candidateChat = createChat(candidate)

export const candidateLook: Look = {
  ...recruitingLook,
  send: colours.main,
  avatarSize: 40,
  showFile: (name, address) => openOnHost('CustomerModule', 'callShowFile', name, address),
}
