import {pageEvents} from '../../hostpage/page'
import type {ListScreen} from '../navigation'

/* What other screens tell the list screen that opened them, by events that bear its route's name. */

type Keyword = string | null

/** An approval's page marked it as unread, or something was done with an approval. */
export type Report = {isRead?: number; goDetailIndex?: number; recallTask?: boolean} | undefined

type Events = {[Source in ListScreen as `searched ${Source}`]: Keyword} & {[Source in ListScreen as `changed ${Source}`]: Report}

const {useTell, useTold} = pageEvents<Events>()

export function useTellSearched(source: ListScreen): (keyWord: Keyword) => void {
  const tell = useTell()
  return keyWord => tell(`searched ${source}`, keyWord)
}

/** Tells a list that something was done with an approval of its. */
export function useTellChanged(): (source: ListScreen, report?: Report) => void {
  const tell = useTell()
  return (source, report) => tell(`changed ${source}`, report)
}

export const useSearched = (source: ListScreen, take: (keyWord: Keyword) => void): void =>
  useTold(`searched ${source}`, take)

export const useReports = (source: ListScreen, take: (report: Report) => void): void =>
  useTold(`changed ${source}`, take)
