import {pageEvents} from '../../hostpage/hooks'
import type {ListScreen} from '../records'

/* What other screens tell the list screen that opened them, by events that bear its route's name. */

type Keyword = string | null

/** Something was done with an approval. */
export type Change =
  | {
      /** the approval that was marked as unread, which is all that has changed */
      unread?: string
      /** the user's task, if that is over */
      ended?: string
    }
  | undefined

type Events = {[Source in ListScreen as `searched ${Source}`]: Keyword} & {
  [Source in ListScreen as `changed ${Source}`]: Change
}

const {useTell, useTold} = pageEvents<Events>()

export function useTellSearched(source: ListScreen): (keyWord: Keyword) => void {
  const tell = useTell()
  return keyWord => tell(`searched ${source}`, keyWord)
}

/** Tells a list that something was done with an approval of its. */
export function useTellChanged(): (source: ListScreen, change?: Change) => void {
  const tell = useTell()
  return (source, change) => tell(`changed ${source}`, change)
}

export const useSearched = (source: ListScreen, take: (keyWord: Keyword) => void): void => useTold(`searched ${source}`, take)

export const useChanged = (source: ListScreen, take: (change: Change) => void): void => useTold(`changed ${source}`, take)
