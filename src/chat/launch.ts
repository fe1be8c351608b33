import type {Sent} from '../hostpage/launches'
import {wordOf} from '../text/json'
import type {Launch} from './core'

/** What all chats are launched with. An event without `env` keeps the last one. */
export const readChatLaunch = ({env, token, ticket, channelNo, companyId, deviceInfo, userPhone}: Sent): Launch => ({
  ...(env !== undefined && {env: wordOf(env)}),
  token: wordOf(token),
  ticket: wordOf(ticket),
  channelNo: wordOf(channelNo),
  companyId: wordOf(companyId),
  deviceInfo: wordOf(deviceInfo),
  userPhone: wordOf(userPhone),
})

/** A launch of recruiting may name one dialog by its two people. */
export type RecruitingLaunch = Launch & {clientId: string; serverId: string}

export const readRecruitingLaunch = (sent: Sent): RecruitingLaunch => ({
  ...readChatLaunch(sent),
  clientId: wordOf(sent.clientId),
  serverId: wordOf(sent.serverId),
})
