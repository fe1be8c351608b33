import {SUCCESS} from '../http/envelope'
import {ApprovalApi} from './api'
import {getHost} from './environments'
import {ApprovalSessionStore, type ApprovalUserInfo} from './session'

/** The launch event of every approval page. */
export type ApprovalLaunch = {
  env: string
  token?: string
  userInfo?: ApprovalUserInfo
  /** can be traded for a token once */
  ticket?: string
  statusBar?: number
  bottomSafeAreaHeight?: number
}

let latest = 0

/**
 * Logs in with what the host sent: a token, or a ticket for one. False when nobody is logged in by it, or when
 * another launch has come meanwhile.
 */
export async function loginFromLaunch({env, token, userInfo, ticket}: ApprovalLaunch): Promise<boolean> {
  const mine = (latest += 1)
  ApprovalSessionStore.set({env, host: getHost(env)})
  if (token) {
    ApprovalSessionStore.set({token, ...(userInfo && {userInfo})})
    return true
  }
  if (!ticket) return false
  const reply = await ApprovalApi.createTicketToken({ticket})
  if (mine !== latest || reply?.code !== SUCCESS || !reply.data?.access_token) return false
  ApprovalSessionStore.set({token: reply.data.access_token, ...(reply.data.userInfo && {userInfo: reply.data.userInfo})})
  return true
}
