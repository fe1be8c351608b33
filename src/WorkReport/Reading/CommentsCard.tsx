import type {LayoutChangeEvent} from 'react-native'
import {CommentRow} from '../../comments/CommentRow'
import {DetailCard} from '../../office/DetailCard'
import {Blank} from '../../ui/Blank'
import {Avatar} from '../../ui/pictures/Avatar'
import {officeDesign} from '../../ui/scale'
import type {Comment, Id} from '../records'
import {may} from './actions'

type Props = {
  comments: readonly Comment[]
  state: 'waiting' | 'read' | 'failed'
  again: () => void
  remove: (id: Id) => void
  onLayout: (event: LayoutChangeEvent) => void
}

/** What is said about a report. */
export const CommentsCard = ({comments, state, again, remove, onLayout}: Props) => (
  <DetailCard title="评论" count={comments.length} again={state === 'failed' ? again : undefined} onLayout={onLayout}>
    {comments.length === 0 && state !== 'failed' && <Blank small waits={state === 'waiting'} text="暂无评论" />}
    {comments.map((comment, place) => (
      <CommentRow
        key={comment.id || place}
        avatar={<Avatar name={comment.fromName} photo={comment.fromAvatar} size={scaleSize(64)} />}
        name={comment.fromName}
        time={comment.createTime}
        text={comment.content}
        lined={place > 0}
        onRemove={may.removeComment(comment) ? () => remove(comment.id) : undefined}
      />
    ))}
  </DetailCard>
)

const {scaleSize} = officeDesign
