import {SUCCESS} from '../../http/envelope'
import {createPager} from '../../ui/pager'
import {CircleFeedApi, GONE} from '../api'
import {CircleUtils} from '../CircleUtils'
import {throughGate} from '../listEnd'
import {updatePost} from '../posts'
import type {Talk} from '../records'
import {TalkStore} from '../TalkStore'

const fullPage = 10

type Settings = {
  id: number
  onPost: (post: Talk) => void
  /** the post no longer exists */
  onGone: () => void
}

/** A post with its comments, page by page. The first page reads the post anew. */
export function createComments({id, onPost, onGone}: Settings) {
  const pager = createPager({
    async load(page: number | null) {
      const post = page === null ? await CircleFeedApi.getFeedById({id}) : undefined
      return {post, comments: await CircleFeedApi.listComment({current: page ?? 1, feedId: id})}
    },
    take({post, comments}, page) {
      const failed = [post, comments].find(reply => reply && reply.code !== SUCCESS)
      if (!post) {
        if (failed || page === null) return undefined
        TalkStore.updateComment(id, comments.data.rows)
        return {next: page + 1, ended: comments.data.size < fullPage}
      }
      if (failed) {
        CircleUtils.showToast(failed.message ?? '')
        if (post.code === GONE) onGone()
        return undefined
      }
      if (!post.data) return undefined
      updatePost(post.data, comments.data.rows)
      onPost(post.data)
      return {next: 2, ended: post.data.commenCount < fullPage}
    },
    failed(page) {
      if (page === null) CircleUtils.showToast('网络错误')
      return undefined
    },
  })
  return throughGate(pager)
}
