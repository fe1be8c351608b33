import {Image, Pressable, StyleSheet, View, type LayoutChangeEvent} from 'react-native'
import {Avatar} from '../../ui/Avatar'
import {colours} from '../../ui/colours'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportImages} from '../Assets/images'
import type {Comment, Id} from '../records'
import {may} from './actions'
import {DetailCard} from './DetailCard'

type Props = {comments: readonly Comment[]; remove: (id: Id) => void; onLayout: (event: LayoutChangeEvent) => void}

/** What is said about a report. */
export const CommentsCard = ({comments, remove, onLayout}: Props) => (
  <DetailCard title="评论" count={comments.length} onLayout={onLayout}>
    {comments.length === 0 && <Text style={styles.nothing}>暂无评论</Text>}
    {comments.map((comment, place) => (
      <View key={comment.id ?? place} style={styles.comment}>
        <Avatar name={comment.fromName} photo={comment.fromAvatar} size={scaleSize(64)} />
        <View style={styles.said}>
          <View style={styles.line}>
            <Text style={styles.writer} numberOfLines={1}>{comment.fromName}</Text>
            <Text style={styles.time}>{comment.createTime}</Text>
            {may.removeComment(comment) && (
              <Pressable accessibilityRole="button" accessibilityLabel="删除评论" hitSlop={12} onPress={() => remove(comment.id)}>
                <Image source={ReportImages.Common.delete_history} style={styles.remove} />
              </Pressable>
            )}
          </View>
          <Text style={styles.words} selectable>{comment.content}</Text>
        </View>
      </View>
    ))}
  </DetailCard>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  nothing: {paddingVertical: scaleSize(40), textAlign: 'center', fontSize: scaleSize(26), color: colours.tips},
  comment: {flexDirection: 'row', gap: scaleSize(20), paddingVertical: scaleSize(20)},
  said: {flex: 1},
  line: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(16)},
  writer: {flex: 1, fontSize: scaleSize(28), color: colours.content},
  time: {fontSize: scaleSize(22), color: colours.tips},
  remove: {width: scaleSize(32), height: scaleSize(32)},
  words: {marginTop: scaleSize(8), fontSize: scaleSize(28), lineHeight: scaleSize(42), color: colours.title},
})
