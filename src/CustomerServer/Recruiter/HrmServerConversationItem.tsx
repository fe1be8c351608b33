import {waitedTooLong} from '../../chat/dialogs'
import {ChatImages} from '../../chat/images'
import {DialogRow, rowTime} from '../../chat/parts/DialogRow'
import {ImMessageType as Type, type ImSessionRecord} from '../../chat/records'

const silent = 4

/** What the last message was, where it was more than words. */
function labelOf({type, ftype}: ImSessionRecord): string | undefined {
  if (type === Type.RECOMMEND_TALENTS || type === Type.RECOMMEND_SUCCEED) return '[人才推荐]'
  return type === Type.RESUME_RECOMMEND && !ftype ? '[简历投递]' : undefined
}

/** A candidate in the recruiter's list. */
export function HrmServerConversationItem({dialog, onPress}: {dialog: ImSessionRecord; onPress?: () => void}) {
  const isSystem = dialog.fid === '0'
  return (
    <DialogRow
      photo={isSystem ? undefined : dialog.favatar}
      face={isSystem ? ChatImages.AvatarImage.systemMsg : undefined}
      gender={isSystem ? undefined : dialog.fgender}
      name={dialog.fname}
      transferred={dialog.transferFlag === 1}
      tags={isSystem ? [] : [{text: dialog.toPositionName}, {text: dialog.channelName, filled: true}]}
      warns={dialog.state === waitedTooLong}
      silent={dialog.state === silent}
      time={rowTime([dialog.msgTime])}
      label={labelOf(dialog)}
      content={dialog.content}
      unread={dialog.unreadCount}
      onPress={onPress}
    />
  )
}
