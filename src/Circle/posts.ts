import {sendOnce} from '../http/sendOnce'
import {settled} from '../http/settled'
import {createLock} from '../tasks/lock'
import {CircleFeedApi} from './api'
import {CircleUtils} from './CircleUtils'
import type {Comment, Talk} from './records'
import {CircleSession, circleBegun, ownerNow} from './session'
import {TalkStore} from './TalkStore'

/* What a user does with a post, the same on every screen. */

const longestComment = 150

const likes = createLock()

/** Whether the user's like of a post is on its way to the server. */
export const useLiking = (id: number): boolean => likes.useIsRunning(String(id))

/**
 * Likes a post, or takes the like back: what the post cache holds decides. One request a post at a time, so that
 * nobody counts twice.
 */
export const likeOrUnlike = (id: number): Promise<void> =>
  likes.run(String(id), async () => {
    const post = TalkStore.get(id)
    if (!post) return
    const liked = !post.likeBool
    const isMine = circleBegun()
    const sent = liked ? CircleFeedApi.addLike(id) : CircleFeedApi.removeLike(id)
    const {done} = await settled(sent, async () => (await CircleFeedApi.getFeedById({id})).data?.likeBool === liked)
    // Another user's heart is another one.
    if (!isMine()) return
    if (!done) return CircleUtils.showToast('网络开小差,请稍后重试')
    // A page of the server that came meanwhile may count it already.
    if (TalkStore.get(id)?.likeBool !== liked) TalkStore.like(id, liked)
  })

/** The post as the server has it now, with the likes as the cache counts them and these comments. */
export function updatePost(post: Talk, commentList: Comment[] | undefined): void {
  const known = TalkStore.get(post.id)
  if (!known) return
  const {likeBool, likeCount} = known
  TalkStore.updateTalkData({...post, likeBool, likeCount, commentList: commentList ?? []})
}

/** Reads a post and the first page of its comments anew. */
async function readAgain(id: number): Promise<void> {
  const post = await CircleFeedApi.getFeedById({id})
  const comments = await CircleFeedApi.listComment({current: 1, feedId: id})
  if (!post.done || !post.data) return
  updatePost(post.data, comments.done ? comments.data.rows : TalkStore.get(id)?.commentList)
}

export type CommentFields = Pick<Comment, 'feedType' | 'commentId'> & Partial<Comment>

/** Sends a comment on a post, or a reply to one. False when it has not arrived. */
export async function sendComment(talk: number, content: string, fields: CommentFields): Promise<boolean> {
  const post = TalkStore.get(talk)
  if (!post) return refused('说说参数错误')
  if (content.length > longestComment) return refused('评论内容过长')
  const {userId: fromUid, userName: fromUname} = CircleSession
  const newest = Math.max(0, ...(post.commentList ?? []).map(({id}) => id))
  const reply = await sendOnce([ownerNow(), talk, fields.commentId, content].join(' '), {
    newest,
    send: () => CircleFeedApi.addComment({...fields, feedId: talk, content}),
    look: () => CircleFeedApi.listComment({current: 1, feedId: talk}),
    isIt: comment => comment.fromUid === fromUid && comment.content === content,
  })
  if (!reply.done) return refused(reply.message)
  // Until the post is read anew, which may fail: who doesn't see his comment writes it once more.
  const made = {id: newest + 1, feedId: talk, content, fromUid, fromUname, createTime: Date.now()}
  TalkStore.comment(talk, {likeCount: 0, ...fields, ...made})
  return true
}

/** Comments on a post of a list, and shows the comment there. */
export async function commentInList(talk: number, content: string): Promise<boolean> {
  const arrived = await sendComment(talk, content, {feedType: 1, commentId: 0})
  if (arrived) void readAgain(talk)
  return arrived
}

function refused(text: string): false {
  CircleUtils.showToast(text)
  return false
}
