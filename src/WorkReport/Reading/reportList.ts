import {createStore, useStore} from 'zustand'
import {granted, type Answer} from '../../http/envelope'
import {numberOf, recordOf, recordsOf, wordOf} from '../../text/json'
import {createPager, isLast} from '../../ui/lists/pager'
import type {Id} from '../records'
import {fromFeed, Reports, type Report} from './reports'

type Settings = {
  /** rows a page */
  size?: number
  /** whether a report still stands in this list on the server */
  holds?: (report: Report) => boolean
}

const nothing: {ids: Id[]; total: number} = {ids: [], total: 0}

/**
 * A list of reports that comes page by page, counted from 1. It keeps their order; what they hold stands in `Reports`.
 */
export function createReportList(ask: (page: number) => Promise<Answer>, {size = 10, holds = () => true}: Settings = {}) {
  const store = createStore(() => nothing)
  const now = store.getState
  const stands = (id: Id): boolean => {
    const report = Reports.get(id)
    return report !== undefined && holds(report)
  }
  /** the page that follows those held */
  let next = 1
  /** goes up whenever the list begins anew */
  let turn = 0

  async function read(page: number) {
    const askedAt = Reports.time()
    const {data} = await granted(ask(page))
    const {data: rows, total} = recordOf(data)
    return {page, askedAt, reports: recordsOf(rows).map(fromFeed), total: numberOf(total)}
  }

  type Read = Awaited<ReturnType<typeof read>>

  function put({page, askedAt, reports, total}: Read, idsWith: (ids: Id[]) => Id[]) {
    const known = reports.filter(({id}) => wordOf(id))
    Reports.learn(known, askedAt)
    const ids = [...new Set(idsWith(known.map(({id}) => id)))]
    next = page + 1
    store.setState({ids, total})
    // Laid over the list, the first page may find it complete.
    const reached = Math.max(page, ids.length / size)
    return {ended: isLast({page: reached, size: reports.length, full: size, total})}
  }

  /** What has left the list on the server has moved the later ones up, into pages that were read before. */
  async function readNext(): Promise<Read> {
    const {ids} = now()
    const left = () => ids.filter(id => !stands(id)).length
    const before = left()
    const page = await read(Math.max(1, next - Math.ceil(before / size)))
    // Where that has happened meanwhile, the page may begin too late.
    return ids === now().ids && before === left() ? page : readNext()
  }

  const pager = createPager({
    load(more: true | null) {
      if (more) return readNext()
      turn += 1
      return read(1)
    },
    take(page, more) {
      const held = more ? now().ids.filter(stands) : []
      const {ended} = put(page, ids => [...held, ...ids])
      // New reports may have moved a whole page of known ones down.
      return {ended, next: true as const, barren: now().ids.length === held.length}
    },
  })

  return {
    store,
    pager,
    /** how many there are, without those that have left since */
    total: (): number => now().total - now().ids.filter(id => !stands(id)).length,

    /** how many stand before a report */
    placeOf: (id: Id): number =>
      now()
        .ids.filter(one => Reports.get(one))
        .indexOf(id),

    /** Reports have come or left: lays the first page over the list, which stays where it is otherwise. */
    async renew(): Promise<void> {
      if (pager.store.getState().state !== 'ready') return pager.first()
      const mine = (turn += 1)
      const page = await read(1).catch(() => undefined)
      if (!page || mine !== turn) return
      const held = now().ids
      const {ended} = put(page, ids => {
        const place = held.indexOf(ids.at(-1) ?? '')
        return place < 0 ? ids : [...ids, ...held.slice(place + 1).filter(stands)]
      })
      // The list is now as the server has it, down to its last row.
      next = Math.floor(now().ids.length / size) + 1
      pager.store.setState({ended, more: !ended})
    },

    reset(): void {
      turn += 1
      pager.reset()
      store.setState(nothing)
    },
  }
}

export type ReportList = ReturnType<typeof createReportList>

/** The ids to draw, the first one first. A change of a report leaves them as they are. */
export const useReportIds = (list: ReportList): Id[] => {
  const held = useStore(list.store, ({ids}) => ids)
  return Reports.useKnown(held)
}
