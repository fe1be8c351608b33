import {ChatImages} from '../../chat/images'

const {onlineStatus, offlineStatus, handleStatus, restStatus} = ChatImages.OnlineState

/** In the order of their codes. */
export const statuses = [
  {word: '在线', icon: onlineStatus},
  {word: '离线', icon: offlineStatus},
  {word: '挂起', icon: handleStatus},
  {word: '小休', icon: restStatus},
]

/** A status that this app doesn't know counts as offline. */
export const statusOf = (code: number) => statuses[code] ?? statuses[1]!
