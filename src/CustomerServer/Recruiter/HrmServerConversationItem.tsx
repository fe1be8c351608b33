import {ImMessageType as Type, type ImSessionRecord} from '../../chat/records'
import {ServedRow} from '../ServedRow'

/** What the last message was, where it was more than words. */
function labelOf({type, ftype}: ImSessionRecord): string | undefined {
  if (type === Type.RECOMMEND_TALENTS || type === Type.RECOMMEND_SUCCEED) return '[人才推荐]'
  return type === Type.RESUME_RECOMMEND && !ftype ? '[简历投递]' : undefined
}

/** A candidate in the recruiter's list. */
export const HrmServerConversationItem = ({dialog, onPress}: {dialog: ImSessionRecord; onPress?: () => void}) => (
  <ServedRow
    dialog={dialog}
    times={[dialog.msgTime]}
    label={labelOf(dialog)}
    content={dialog.content}
    unread={dialog.unreadCount}
    onPress={onPress}
  />
)
