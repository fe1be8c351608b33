import {createStore, useStore} from 'zustand'
import {createPager, newIn} from '../../ui/lists/pager'
import {CircleFeedApi, GONE} from '../api'
import {CircleUtils} from '../CircleUtils'
import {throughGate} from '../gate'
import {updatePost} from '../posts'
import type {Comment, Talk} from '../records'
import {TalkStore} from '../TalkStore'

const fullPage = 10

type Settings = {id: number; onPost: (post: Talk, askedAt: number) => void}

/** A post with its comments, page by page. The first page reads the post anew. */
export function createComments({id, onPost}: Settings) {
  /** The post cache isn't enough: other screens put a post there with its newest comments alone. */
  const read = createStore<{comments: Comment[]}>(() => ({comments: []}))
  const hold = (comments: Comment[]) => read.setState({comments})

  const pager = createPager({
    async load(page: number | null) {
      const askedAt = Date.now()
      const [post, comments] = await Promise.all([
        page === null ? CircleFeedApi.getFeedById({id}) : undefined,
        CircleFeedApi.listComment({current: page ?? 1, feedId: id}),
      ])
      return {post, comments, askedAt}
    },
    take({post, comments, askedAt}, page) {
      if (page !== null) {
        if (!comments.done) return undefined
        const held = read.getState().comments
        const added = newIn(comments.data.rows, held, comment => comment.id)
        hold([...held, ...added])
        TalkStore.updateComment(id, comments.data.rows)
        return {next: page + 1, ended: comments.data.size < fullPage, barren: added.length === 0}
      }
      if (!post?.done || !comments.done) {
        CircleUtils.showToast((post?.done ? comments : post)!.message)
        if (post?.code === GONE) TalkStore.removeTalkData(id)
        return undefined
      }
      if (!post.data) return undefined
      hold(comments.data.rows)
      updatePost({...post.data, commentList: comments.data.rows})
      onPost(post.data, askedAt)
      return {next: 2, ended: post.data.commenCount < fullPage}
    },
  })
  return {...throughGate(pager), read}
}

/** The comments that the page has read and those that the post cache knows, the newest first. */
export function useComments({read}: ReturnType<typeof createComments>, known: Comment[] = []): Comment[] {
  const held = useStore(read, now => now.comments)
  return [...held, ...newIn(known, held, comment => comment.id)].sort((a, b) => b.id - a.id)
}
