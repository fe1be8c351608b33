import {useEffect} from 'react'
import {Avatar} from '../../ui/pictures/Avatar'
import {officeDesign} from '../../ui/scale'
import {ApprovalPeople} from '../photographs'
import {ApprovalSessionStore} from '../session'

/** An applicant's photograph, or the end of their name where there is none. */
export function ApprovalAvatar({sysUserId, userName}: {sysUserId: string; userName: string}) {
  const me = ApprovalSessionStore.useSession(now => now.userInfo)
  const known = ApprovalPeople.usePerson(sysUserId)?.avatar
  const isMe = me.userId === sysUserId
  useEffect(() => {
    if (!isMe) ApprovalPeople.ask(sysUserId)
  }, [sysUserId, isMe])
  return <Avatar name={userName} photo={isMe ? me.avatar : known} size={officeDesign.scaleSize(72)} />
}
