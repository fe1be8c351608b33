import {useDeferredValue, useEffect, useEffectEvent, useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {CommentPrompt} from '../../comments/CommentPrompt'
import {useBack, useLogin} from '../../hostpage/hooks'
import {settled} from '../../http/settled'
import {untilDrawn} from '../../tasks/untilDrawn'
import {useOnce} from '../../tasks/useOnce'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import type {ListRef} from '../../ui/lists/List'
import {PagedList} from '../../ui/lists/PagedList'
import {useOverlays} from '../../ui/overlays/overlays'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CircleFavoriteApi, CircleFeedApi} from '../api'
import {CircleImages} from '../Assets/images'
import {CircleUtils} from '../CircleUtils'
import {useCommentDrawer} from '../Components/CircleCommentDrawer'
import {CircleCommentRow} from '../Components/CircleCommentRow'
import {CircleNavBar} from '../Components/CircleNavBar'
import {PostHead, PostMedia} from '../Components/CirclePostCard'
import {Counter, LikeCounter} from '../Components/Counter'
import {useTell} from '../events'
import {useCircleParams, usePush, useRemove} from '../navigation'
import {likeOrUnlike, sendComment, type CommentFields} from '../posts'
import type {Comment, Talk} from '../records'
import {CircleSession} from '../session'
import {TalkStore} from '../TalkStore'
import {createComments, useComments} from './comments'

/** One post with all its comments. */
export function TalkDetail() {
  const opened = useCircleParams<'TalkDetail'>()
  const {id} = opened
  const post = TalkStore.usePost(id)
  const push = usePush()
  const back = useBack()
  const openCommentDrawer = useCommentDrawer()
  const favourite = useFavourite(opened)
  const list = useRef<ListRef<Comment>>(null)
  const postHeight = useRef(0)

  const [comments] = useState(() => createComments({id, onPost: favourite.take}))
  // Nobody comes back to a post that was deleted, or to another company's.
  const blocId = CircleSession.useSession(now => now.blocId)
  const [company] = useState(blocId)
  const exists = TalkStore.useExisting([opened]).length > 0 && company === blocId
  const remove = useEffectEvent(useRemove())
  useEffect(() => {
    if (!exists) remove()
  }, [exists])
  useLogin(() => {
    // First the screen answers the tap.
    if (exists) void untilDrawn().then(comments.pull)
  })

  const openPerson = (userId: string) => push('PersonInfo', {userId})

  async function send(text: string, written: object, fields: CommentFields): Promise<boolean> {
    const {userId, userName} = CircleSession
    const writer = {fromUid: userId, fromUname: userName, likeCount: 0, toUid: null, toUname: null}
    const arrived = await sendComment(id, text, written, {...writer, ...fields})
    if (arrived) {
      void comments.first()
      // The new comment stands above all others, and whoever has gone down wouldn't see it. The post's end stays in sight.
      list.current?.scrollToOffset({offset: Math.max(0, postHeight.current - screenH / 3), animated: false})
    }
    return arrived
  }

  const comment = () => openCommentDrawer(id, (text, written) => send(text, written, {feedType: 1, commentId: 0}))

  function answer({id: commentId, fromUid, fromUname}: Comment): void {
    if (fromUid === CircleSession.userId) return CircleUtils.showToast('不能回复自己')
    const fields = {feedType: 2, commentId, toUid: fromUid, toUname: fromUname}
    openCommentDrawer(`${id}/${commentId}`, (text, written) => send(text, written, fields))
  }

  // The bars answer the tap; the post and its comments follow in the next frame.
  const drawn = useDeferredValue(true, false)
  const rows = useComments(comments, post?.commentList)
  const last = rows.at(-1)

  return (
    <View style={styles.screen}>
      <CircleNavBar title="说说详情" goBack={back} />
      {drawn && (
        <PagedList
          ref={list}
          pager={comments}
          rows={rows}
          keyOf={row => String(row.id)}
          draw={row => (
            <View style={[styles.comment, row === last && styles.last]}>
              <CircleCommentRow
                data={row}
                onHeadPress={row.fromUid === opened.userId ? undefined : () => openPerson(row.fromUid)}
                onPress={() => answer(row)}
              />
            </View>
          )}
          ListHeaderComponent={
            <Post
              post={opened}
              comments={post?.commenCount ?? 0}
              alone={rows.length === 0}
              onHeadPress={opened.userId === opened.currentUserId ? undefined : () => openPerson(opened.userId)}
              onHeight={height => (postHeight.current = height)}
            />
          }
          empty={<Blank small picture={CircleImages.nocomments} text="抢个沙发" />}
          onEndReachedThreshold={0.05}
          contentContainerStyle={styles.list}
        />
      )}
      <View style={styles.bar}>
        <CommentPrompt text="写评论..." style={styles.write} onPress={comment} />
        <Counter
          label="收藏"
          picture={favourite.marked ? CircleImages.collectionActive : CircleImages.collection}
          count={favourite.count}
          selected={favourite.marked}
          busy={favourite.busy}
          style={styles.counter}
          onPress={favourite.toggle}
        />
        <Counter
          label="评论"
          picture={CircleImages.comments}
          count={post?.commenCount}
          style={styles.counter}
          onPress={comment}
        />
        <LikeCounter id={id} post={post} style={styles.counter} onPress={() => void likeOrUnlike(id)} />
      </View>
    </View>
  )
}

/** Whether the user has favourited the post, and how many have. */
function useFavourite(opened: Talk) {
  const [{known, marked}, set] = useState({known: opened, marked: !!opened.favoriteStatus, changedAt: 0})
  const overlays = useOverlays()
  const tell = useTell()

  /** The post as the server had it, which may be before the user's last tap. */
  const take = (post: Talk, askedAt: number) =>
    set(now => ({...now, known: post, marked: askedAt < now.changedAt ? now.marked : !!post.favoriteStatus}))

  const [toggle, busy] = useOnce(async () => {
    const {addCollection, removeCollection} = CircleFavoriteApi
    const feedId = opened.id
    const {done, message} = await settled((marked ? removeCollection : addCollection)({feedId}), async () => {
      const {data} = await CircleFeedApi.getFeedById({id: feedId})
      return !!data && !data.favoriteStatus === marked
    })
    if (!done) return overlays.toast(message)
    set(now => ({...now, marked: !marked, changedAt: Date.now()}))
    // Opened again, the page goes by that until the server has answered.
    TalkStore.favourite(feedId, !marked)
    tell('Starred', {post: opened, marked: !marked})
  })

  const others = (known.favoriteCount ?? 0) - (known.favoriteStatus ? 1 : 0)
  return {marked, count: Math.max(0, others) + (marked ? 1 : 0), busy, take, toggle}
}

type PostProps = {
  post: Talk
  comments: number
  /** no comment stands below */
  alone: boolean
  onHeadPress?: () => void
  onHeight: (height: number) => void
}

function Post({post, comments, alone, onHeadPress, onHeight}: PostProps) {
  return (
    <>
      <View style={styles.post} onLayout={({nativeEvent}) => onHeight(nativeEvent.layout.height)}>
        <PostHead post={post} menu onHeadPress={onHeadPress} />
        {post.content ? (
          <Text style={styles.content} selectable>
            {post.content}
          </Text>
        ) : null}
        <PostMedia fileList={post.fileList} />
      </View>
      <Text style={[styles.heading, alone && styles.alone]}>评论 ({comments})</Text>
    </>
  )
}

const {scaleSize, screenH} = phoneDesign
const barHeight = scaleSize(52)

const styles = StyleSheet.create({
  screen: {flex: 1},
  list: {paddingBottom: barHeight},
  post: {margin: scaleSize(12), paddingBottom: scaleSize(12), borderRadius: scaleSize(12), backgroundColor: colours.white},
  content: {
    marginHorizontal: scaleSize(12),
    fontSize: scaleSize(15),
    lineHeight: scaleSize(23),
    color: colours.title,
  },
  heading: {
    marginHorizontal: scaleSize(12),
    borderTopLeftRadius: scaleSize(12),
    borderTopRightRadius: scaleSize(12),
    padding: scaleSize(12),
    backgroundColor: colours.white,
    fontSize: scaleSize(15),
    fontWeight: 'bold',
    color: colours.title,
  },
  alone: {borderRadius: scaleSize(12)},
  // They overlap a little: where heights aren't whole pixels, the ground would shine through.
  comment: {
    marginTop: -1,
    marginHorizontal: scaleSize(12),
    paddingTop: 1,
    paddingHorizontal: scaleSize(12),
    backgroundColor: colours.white,
  },
  last: {paddingBottom: scaleSize(12), borderBottomLeftRadius: scaleSize(12), borderBottomRightRadius: scaleSize(12)},
  bar: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    height: barHeight,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: scaleSize(12),
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colours.line,
    backgroundColor: colours.white,
  },
  write: {flex: 1, marginRight: scaleSize(4)},
  counter: {alignSelf: 'stretch', paddingLeft: scaleSize(10)},
})
