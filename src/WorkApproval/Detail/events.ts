import {pageEvents} from '../../hostpage/page'

/** What the screens above an approval's page tell it. */
export const {useTell, useTold} = pageEvents<{
  /** something was done with an approval */
  acted: {id: string; show: 'next' | 'again'}
  /** an approval has a group chat now */
  grouped: undefined
}>()
