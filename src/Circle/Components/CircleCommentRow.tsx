import {CommentRow} from '../../comments/CommentRow'
import {relativeTime} from '../../text/times'
import {Pressable} from '../../ui/Press'
import {useTimed} from '../../ui/useTimed'
import type {Comment} from '../records'
import {CircleAvatar} from './CircleAvatar'

type Props = {
  data: Comment
  onHeadPress?: () => void
  /** answer this comment */
  onPress: () => void
}

/** One comment on a post's page. */
export function CircleCommentRow({data, onHeadPress, onPress}: Props) {
  const {fromUid, fromUname, createTime, content} = data
  return (
    <CommentRow
      avatar={
        <Pressable accessibilityLabel={`${fromUname}的头像`} onPress={onHeadPress}>
          <CircleAvatar data={{width: 28, height: 28, radius: 4, fontSize: 10, userId: fromUid, userName: fromUname}} />
        </Pressable>
      }
      name={writersOf(data)}
      time={useTimed(() => relativeTime(createTime))}
      text={content}
      onReply={onPress}
    />
  )
}

/** Who wrote a comment, and whom it answers. */
export const writersOf = ({fromUname, toUname}: Comment): string =>
  toUname && toUname !== fromUname ? `${fromUname} 回复 ${toUname}` : fromUname
