import {StyleSheet, type LayoutChangeEvent} from 'react-native'
import {CommentRow} from '../../comments/CommentRow'
import {DetailCard} from '../../office/DetailCard'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {Avatar} from '../../ui/pictures/Avatar'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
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
    {comments.length === 0 && state === 'waiting' && <Blank small waits />}
    {comments.length === 0 && state === 'read' && <Text style={styles.nothing}>暂无评论</Text>}
    {comments.map((comment, place) => (
      <CommentRow
        key={comment.id ?? place}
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

const styles = StyleSheet.create({
  nothing: {paddingVertical: scaleSize(40), textAlign: 'center', fontSize: scaleSize(26), color: colours.tips},
})
