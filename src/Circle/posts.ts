import type {Answer} from '../http/envelope'
import {sendOnce} from '../http/sendOnce'
import {serverTime} from '../http/serverTime'
import {settled} from '../http/settled'
import {createLock} from '../tasks/lock'
import {CircleFeedApi, GONE} from './api'
import {CircleUtils} from './CircleUtils'
import {readComments, type Comment, type Talk} from './records'
import {CircleSession, circleBegun} from './session'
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
    const reply = await settled(sent, async () => (await CircleFeedApi.getFeedById({id})).data?.likeBool === liked)
    // Another user's heart is another one.
    if (!isMine()) return
    if (!reply.done) return void failed(id, reply, '网络开小差,请稍后重试')
    // A page of the server that came meanwhile may count it already.
    if (TalkStore.get(id)?.likeBool !== liked) TalkStore.like(id, liked)
  })

/** Deletes a post of the user's. `close` puts away the sheet that offers it, before the post goes. */
export async function deletePost(id: number, close: () => void): Promise<void> {
  const reply = await CircleFeedApi.removeFeed({id})
  if (!reply.done) return CircleUtils.showToast(reply.message)
  CircleUtils.showToast('删除成功')
  close()
  TalkStore.removeTalkData(id)
}

/** The post as the server has it now, with the likes as the cache counts them. */
export function updatePost(post: Talk): void {
  const known = TalkStore.get(post.id)
  if (!known) return
  const {likeBool, likeCount} = known
  TalkStore.updateTalkData({...post, likeBool, likeCount})
}

/** Reads a post and the first page of its comments anew. */
async function readAgain(id: number): Promise<void> {
  const held = TalkStore.get(id)?.commentList
  const post = await CircleFeedApi.getFeedById({id})
  const comments = await CircleFeedApi.listComment({current: 1, feedId: id})
  // Where another comment has come meanwhile, the answers may not know of it.
  if (!post.done || !post.data || TalkStore.get(id)?.commentList !== held) return
  updatePost({...post.data, commentList: comments.done ? comments.data.rows : held})
}

const newestIn = (comments: Comment[] = []): number => Math.max(0, ...comments.map(({id}) => id))

export type CommentFields = Pick<Comment, 'feedType' | 'commentId'> & Partial<Comment>

/** Sends a comment on a post, or a reply to one. False when it has not arrived. `sendOnce` knows it again by `written`. */
export async function sendComment(
  talk: number,
  content: string,
  written: string | object,
  fields: CommentFields,
): Promise<boolean> {
  const post = TalkStore.get(talk)
  if (!post) return refused('说说参数错误')
  if (content.length > longestComment) return refused('评论内容过长')
  const {userId: fromUid, userName: fromUname} = CircleSession
  const newest = newestIn(post.commentList)
  const isIt = (comment: Comment) => comment.fromUid === fromUid && comment.content === content
  const reply = await sendOnce(written, {
    newest,
    send: () => CircleFeedApi.addComment({...fields, feedId: talk, content}),
    look: () => CircleFeedApi.listComment({current: 1, feedId: talk}),
    isIt,
  })
  if (!reply.done) return failed(talk, reply)
  // One that was looked for names its id.
  const made = readComments([reply.data]).rows[0]?.id
  const known = TalkStore.get(talk)?.commentList
  // Unless the post has been read meanwhile, the comment is put there at once: whoever doesn't see it writes it again.
  if (!known?.some(comment => comment.id >= (made ?? newest + 1) && isIt(comment))) {
    // Another one may have come since this one was sent.
    const id = made ?? newestIn(known) + 1
    TalkStore.comment(talk, {likeCount: 0, ...fields, id, feedId: talk, content, fromUid, fromUname, createTime: serverTime()})
  }
  return true
}

/** Comments on a post of a list, and shows the comment there. */
export async function commentInList(talk: number, content: string, written: string | object): Promise<boolean> {
  const arrived = await sendComment(talk, content, written, {feedType: 1, commentId: 0})
  if (arrived) void readAgain(talk)
  return arrived
}

function refused(text: string): false {
  CircleUtils.showToast(text)
  return false
}

/** A post that somebody else has deleted leaves all screens, and the user hears why. */
function failed(id: number, {code, message}: Answer, text = message): false {
  if (code !== GONE) return refused(text)
  TalkStore.removeTalkData(id)
  return refused(message)
}
