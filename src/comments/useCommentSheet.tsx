import {TextSheet} from '../office/TextSheet'
import {useWriting} from './useWriting'

/** The sheet in which a comment of at most so many letters is written. It stays until the comment has arrived. */
export const useCommentSheet = (most: number, missing?: string) =>
  useWriting(writing => (
    <TextSheet {...writing} title="评论" placeholder="请输入评论" missing={missing} button="发送" most={most} />
  ))
