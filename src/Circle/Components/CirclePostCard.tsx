import {Image, StyleSheet, View, type StyleProp, type ViewStyle} from 'react-native'
import {relativeTime} from '../../text/times'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useTimed} from '../../ui/useTimed'
import {CircleImages} from '../Assets/images'
import {mediaOf} from '../media'
import type {Comment, Talk} from '../records'
import {CircleSession} from '../session'
import {writersOf} from './CircleCommentRow'
import {CircleImageGrid} from './CircleImageGrid'
import {CirclePostHeader} from './CirclePostHeader'
import {CircleVideoView, videoSize} from './CircleVideoView'
import {Counter, LikeCounter} from './Counter'

type Props = {
  talkList: Talk
  /** whose posts the list shows: owners can delete theirs on their own page only */
  userId?: string
  style?: StyleProp<ViewStyle>
  onPress?: () => void
  onPressComment?: () => void
  onPressLike?: () => void
  onHeadPress?: () => void
}

/** A post in a list. */
export function CirclePostCard({talkList: post, userId, style, onPress, onHeadPress, ...actions}: Props) {
  const me = CircleSession.useSession(now => now.userId)
  return (
    // A finger may tap it anywhere; readers open the post by its head, and find the other buttons beside that.
    <Pressable touch="row" accessible={false} focusable={false} style={[styles.card, style]} onPress={onPress}>
      <PostHead post={post} menu={me === userId} onPress={onPress} onHeadPress={onHeadPress} />
      {post.content ? (
        <Text style={styles.content} numberOfLines={4}>
          {post.content}
        </Text>
      ) : null}
      <PostMedia fileList={post.fileList} onPress={onPress} />
      <Counters post={post} {...actions} />
      <NewestComments comments={post.commentList ?? []} total={post.commenCount} />
    </Pressable>
  )
}

type HeadProps = {post: Talk; menu: boolean} & Pick<Props, 'onPress' | 'onHeadPress'>

/** Who wrote a post, and when. With `menu` its owner can delete it there. */
export function PostHead({post, menu, ...actions}: HeadProps) {
  const me = CircleSession.useSession(now => now.userId)
  const time = useTimed(() => relativeTime(post.createTime))
  return (
    <CirclePostHeader
      {...actions}
      type={menu ? 'icon' : undefined}
      isShowMore={post.userId === me}
      tailIcon={CircleImages.more}
      HeadImg={{width: 36, height: 36, radius: 4, userId: post.userId, userName: post.userName}}
      title={post.userName}
      styleTitle={styles.name}
      subText={time}
      id={post.id}
    />
  )
}

/** The pictures of a post, or its video. */
export function PostMedia({fileList, onPress}: {fileList: Talk['fileList']; onPress?: () => void}) {
  const {pictures, video} = mediaOf(fileList)
  if (pictures.length > 0) return <CircleImageGrid imgList={pictures} preable />
  if (!video?.url) return null
  const {width, height} = videoSize(screenW - scaleSize(48), video)
  return <CircleVideoView VideoParam={video} width={width} height={height} style={styles.video} isPreview onPress={onPress} />
}

function Counters({post, onPressComment, onPressLike}: {post: Talk} & Pick<Props, 'onPressComment' | 'onPressLike'>) {
  return (
    <View style={styles.counters}>
      <Counter
        label="评论"
        picture={CircleImages.comments}
        count={post.commenCount}
        style={styles.counter}
        onPress={onPressComment}
      />
      <LikeCounter id={post.id} post={post} style={styles.counter} onPress={onPressLike} />
    </View>
  )
}

const shownComments = 3

function NewestComments({comments, total}: {comments: Comment[]; total: number}) {
  if (comments.length === 0) return null
  const newest = [...comments].sort((a, b) => b.createTime - a.createTime).slice(0, shownComments)
  return (
    <View style={styles.comments}>
      {newest.map(comment => (
        <Text key={comment.id} style={styles.comment} numberOfLines={2}>
          <Text style={styles.writer}>{writersOf(comment)}:</Text>
          {' \u00A0'}
          {comment.content}
        </Text>
      ))}
      {comments.length > shownComments && (
        <View style={styles.all}>
          <Text style={styles.allText}>查看全部{total}条评论</Text>
          <Image source={CircleImages.riaght} style={styles.arrow} />
        </View>
      )}
    </View>
  )
}

const {scaleSize, screenW} = phoneDesign

const styles = StyleSheet.create({
  card: {
    width: scaleSize(351),
    alignSelf: 'center',
    marginTop: scaleSize(12),
    borderRadius: scaleSize(12),
    backgroundColor: colours.white,
  },
  name: {fontWeight: 'normal'},
  content: {
    marginHorizontal: scaleSize(12),
    fontSize: scaleSize(15),
    lineHeight: scaleSize(23),
    color: colours.title,
  },
  video: {margin: scaleSize(12)},
  counters: {flexDirection: 'row', justifyContent: 'flex-end', paddingHorizontal: scaleSize(12)},
  counter: {minWidth: scaleSize(56), paddingLeft: scaleSize(12), height: scaleSize(44), justifyContent: 'flex-end'},
  comments: {
    marginHorizontal: scaleSize(12),
    paddingVertical: scaleSize(10),
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colours.line,
  },
  comment: {fontSize: scaleSize(14), lineHeight: scaleSize(22), color: colours.title},
  writer: {color: colours.content},
  all: {flexDirection: 'row', alignItems: 'center', marginTop: scaleSize(4)},
  allText: {fontSize: scaleSize(13), color: colours.main},
  arrow: {width: scaleSize(16), height: scaleSize(16)},
})
