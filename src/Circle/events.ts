import {pageEvents} from '../hostpage/hooks'
import type {Progress} from './Post/publish'

/** What the circle's screens tell each other. */
export const {useTell, useTold} = pageEvents<{
  ImageUpload: Progress
  Published: undefined
  /** a post has got the user's star, or lost it */
  Starred: number
}>()
