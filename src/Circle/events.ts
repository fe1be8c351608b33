import {pageEvents} from '../hostpage/hooks'
import type {Talk} from './records'

/** What the circle's screens tell each other. */
export const {useTell, useTold} = pageEvents<{
  /** which picture of a new post is on its way */
  ImageUpload: number
  Published: undefined
  /** a post has got the user's star, or lost it */
  Starred: {post: Talk; marked: boolean}
}>()
