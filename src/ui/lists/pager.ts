import {createStore, useStore, type StoreApi} from 'zustand'
import {Failure} from '../../http/envelope'
import {recordOf} from '../../text/json'

/*
 * A list that comes page by page, drawn by `PagedList`. One page is asked for at a time, a failed one stays the next
 * one to ask for, and a new first page drops whatever is under way: that was for another company, filter or search.
 */

type PagerState = {
  /** nothing has been answered yet; there was an answer; the last first page got none, or was refused */
  state: 'waiting' | 'ready' | 'failed'
  loading: boolean
  /** the user asked for the first page by pulling */
  refreshing: boolean
  /** what the list's end asks for may bring further rows */
  more: boolean
  /** no further rows exist */
  ended: boolean
  /** the next page was asked for and didn't come */
  lost: boolean
  /** why the last page didn't come */
  why?: Failure
}

type Settings<Cursor, Reply> = {
  /** whose rows they are: what was asked for another one is dropped */
  whose?: () => string
  /** what the list's end asks for before any page has come; without it, it asks for nothing */
  start?: Cursor
  /** whether the list's end goes on asking when no further rows exist */
  asksPastEnd?: boolean
  /** asks for a page; null is the first one, which the user may have pulled for */
  load: (cursor: Cursor | null, pulled: boolean) => Promise<Reply>
  /**
   * Takes a page's rows over and tells how the list goes on. Nothing where the answer was no page. Without `next`
   * the page stays the next one to ask for. A further page is `barren` where it holds nothing but what the list has already.
   */
  take: (reply: Reply, cursor: Cursor | null) => {next?: Cursor; ended: boolean; barren?: boolean} | undefined
  /** There was no answer, or none that `take` could read. The page stays the next one to ask for, unless another one is given. */
  failed?: (cursor: Cursor | null) => Cursor | undefined
}

const fresh: PagerState = {state: 'waiting', loading: false, refreshing: false, more: false, ended: false, lost: false}

export function createPager<Cursor, Reply>({whose, start, asksPastEnd, load, take, failed}: Settings<Cursor, Reply>) {
  const store: StoreApi<PagerState> = createStore(() => fresh)
  let next: Cursor | null | undefined = start
  let turn = 0
  /** The list's end has come near since the last page came. The list says so once. */
  let endIsNear = false

  async function run(cursor: Cursor | null, refreshing: boolean): Promise<void> {
    const mine = (turn += 1)
    if (refreshing) endIsNear = false
    const owner = whose?.()
    const isLate = () => mine !== turn || owner !== whose?.()
    store.setState({loading: true, refreshing, lost: false, why: undefined})
    const done = {loading: false, refreshing: false}
    const missed = cursor === null ? {...done, state: 'failed' as const, more: false} : {...done, more: false, lost: true}
    let taken: ReturnType<typeof take>
    let reply: Reply | undefined
    try {
      reply = await load(cursor, refreshing)
      if (isLate()) return
      taken = take(reply, cursor)
    } catch (error) {
      if (isLate()) return
      next = failed?.(cursor) ?? next
      store.setState({...missed, why: error instanceof Failure ? error : undefined})
      return
    }
    if (!taken) return store.setState({...missed, why: new Failure(recordOf(reply))})
    next = taken.next ?? next
    store.setState({...done, state: 'ready', ended: taken.ended, more: !taken.ended && taken.next !== undefined})
    const wasNear = endIsNear
    endIsNear = false
    // Where no rows have come that weren't there already, the list's end is where it was, and the list doesn't say so again.
    if (cursor === null) {
      if (wasNear) void more()
    } else if (taken.barren && !taken.ended) await more()
  }

  /** The list's end has come near. */
  async function more(): Promise<void> {
    const {loading, ended} = store.getState()
    if (next === undefined || (ended && !asksPastEnd)) return
    endIsNear = true
    if (!loading) await run(next, false)
  }

  return {
    store,
    more,
    first: (): Promise<void> => run(null, false),
    pull: (): Promise<void> => run(null, true),

    /** Forgets the list and whatever is under way. */
    reset(): void {
      turn += 1
      endIsNear = false
      next = start
      store.setState(fresh, true)
    },
  }
}

/** A server's page. `size` counts all its records, also those that are no rows because they have no id. */
export type Page<Row> = {rows: Row[]; size: number}

export function readPage<Row>(list: unknown, read: (record: Record<string, unknown>) => Row | undefined): Page<Row> {
  const records: unknown[] = Array.isArray(list) ? list : []
  return {rows: records.map(record => read(recordOf(record))).filter(row => row !== undefined), size: records.length}
}

type Numbered = {page: number; size: number; full: number; total: number}

/**
 * Whether a list ends with this page, counted from 1. Its rows can't tell: those that have come since the first page are
 * missing there, but in the total. Where the server leaves that out, a page that isn't full is the last one.
 */
export const isLast = ({page, size, full, total}: Numbered): boolean =>
  size === 0 || (total > 0 ? page * full >= total : size < full)

/** What a page brings that isn't in the list yet: pages overlap where rows came or went meanwhile. */
export function newIn<Row>(page: readonly Row[], held: readonly Row[], idOf: (row: Row) => unknown): Row[] {
  const known = new Set(held.map(idOf))
  return page.filter(row => !known.has(idOf(row)))
}

export type Pager = Pick<ReturnType<typeof createPager<unknown, unknown>>, 'store' | 'first' | 'pull' | 'more'>

export const usePager = (pager: Pager): PagerState => useStore(pager.store)
