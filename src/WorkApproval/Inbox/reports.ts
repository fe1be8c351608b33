import {AppEvents, useAppEvent} from '../../hostpage/appEvents'
import type {ListScreen} from '../navigation'
import type {ApprovalListType} from '../records'

/* What other screens tell the list screen that opened them, by events that bear its route's name. */

export type Searched = {keyWord: string | null; listType: ApprovalListType}

/** An approval's page marked it as unread, or something was done with an approval. */
export type Report = {isRead?: number; goDetailIndex?: number; recallTask?: boolean} | undefined

export const tellSearched = (source: ListScreen, searched: Searched): void =>
  void AppEvents.$emit(`searchEventType${source}`, searched)

export const useSearched = (source: ListScreen, take: (searched: Searched) => void): void =>
  useAppEvent(`searchEventType${source}`, take)

export const useReports = (source: ListScreen, take: (report: Report) => void): void =>
  useAppEvent(`EventType${source}`, take)
