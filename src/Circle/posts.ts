import {SUCCESS} from '../http/envelope'
import {CircleFeedApi} from './api'
import {CircleUtils} from './CircleUtils'
import type {Comment, Talk} from './records'
import {TalkStore} from './TalkStore'

/* What a user does with a post, the same on every screen. */

const longestComment = 150

const liking = new Set<number>()

/**
 * Likes a post, or takes the like back: what the post cache holds decides. One request a post at a time, so that
 * nobody counts twice.
 */
export async function likeOrUnlike(id: number): Promise<void> {
  const post = TalkStore.get(id)
  if (!post || liking.has(id)) return
  liking.add(id)
  const liked = !post.likeBool
  const reply = await (liked ? CircleFeedApi.addLike(id) : CircleFeedApi.removeLike(id)).catch(() => undefined)
  liking.delete(id)
  if (reply?.code === SUCCESS) TalkStore.like(id, liked)
  else CircleUtils.showToast('网络开小差,请稍后重试')
}

/** Reads a post and the first page of its comments anew. */
async function readAgain(id: number): Promise<void> {
  const post = await CircleFeedApi.getFeedById({id})
  const comments = await CircleFeedApi.listComment({current: 1, feedId: id})
  const known = TalkStore.get(id)
  if (post.code !== SUCCESS || !known) return
  const {likeBool, likeCount} = known
  const commentList = comments.code === SUCCESS ? comments.data : known.commentList
  TalkStore.updateTalkData({...post.data, likeBool, likeCount, commentList})
}

/** Sends a comment on a post, and shows it. False when it has not arrived. */
export async function writeComment(talk: Talk['id'], content: string, fields: Partial<Comment>): Promise<boolean> {
  if (!TalkStore.get(talk)) return refused('说说参数错误')
  if (content.length > longestComment) return refused('评论内容过长')
  const reply = await CircleFeedApi.addComment({...fields, feedId: talk, content}).catch(() => undefined)
  if (!reply) return refused('网络错误')
  if (reply.code !== SUCCESS) return refused(reply.message ?? '')
  // The comment has arrived: whether it can be shown at once is another matter.
  await readAgain(talk).catch(() => undefined)
  return true
}

function refused(text: string): false {
  CircleUtils.showToast(text)
  return false
}
