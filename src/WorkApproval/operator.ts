import {ApprovalApi} from './api'
import type {ApprovalMember} from './records'
import {ApprovalSessionStore} from './session'

/** How every call of the newer engine names this app. */
export const businessKey = 'cbjlwxizibef'

/** The user, as the newer engine wants to be told. */
export function asUser() {
  const {userId, staffId, userName, companyId} = ApprovalSessionStore.userInfo
  return {userId, staffId, userName, compId: companyId, businessKey}
}

/** The user who acts, in a virtual organisation as a member of it. */
export const asMember = (member?: ApprovalMember) => ({
  ...asUser(),
  memberId: member?.memberId ?? '',
  openUserId: member?.openId ?? '',
})

/** Who the user is in a virtual organisation, once for each department. */
export const askMemberships = (virtualOrgId: string) =>
  ApprovalApi.findStaffInfoAndMemberInfoByOpenIdAndVirtualOrgId({
    openId: ApprovalSessionStore.userInfo.platformOpenId,
    virtualOrgId,
  })
