import {createStore, useStore} from 'zustand'
import {SUCCESS, type ApiEnvelope} from '../../http/envelope'
import {isRecord, numberOf, recordsOf} from '../../text/json'
import {createPager} from '../../ui/pager'
import type {Id} from '../records'
import {fromFeed, Reports} from './reports'

/**
 * A list of reports that comes page by page, counted from 1. It keeps their order; what they hold stands in `Reports`.
 */
export function createReportList(ask: (page: number) => Promise<ApiEnvelope | undefined>) {
  const store = createStore<{ids: Id[]; total: number}>(() => ({ids: [], total: 0}))
  const now = store.getState
  const gone = (id: Id): boolean => !Reports.get(id)

  const pager = createPager({
    async load(next: number | null) {
      // Deleted reports have moved the later ones up, into pages that were read before. A page holds ten at least.
      const page = next === null ? 1 : Math.max(1, next - Math.ceil(now().ids.filter(gone).length / 10))
      const askedAt = Reports.time()
      const reply = await ask(page)
      if (reply?.code !== SUCCESS || !isRecord(reply.data)) throw new Error(reply?.message)
      return {page, askedAt, data: reply.data}
    },
    take({page, askedAt, data}, next) {
      const added = recordsOf(data.data).map(fromFeed)
      const held = next === null ? [] : now().ids.filter(id => !gone(id))
      Reports.learn(added, askedAt)
      const ids = [...new Set([...held, ...added.map(({id}) => id)])]
      const total = numberOf(data.total)
      store.setState({ids, total})
      return {next: page + 1, ended: added.length === 0 || ids.length >= total}
    },
  })

  return {
    store,
    pager,
    /** how many there are, without those deleted since */
    total: (): number => now().total - now().ids.filter(gone).length,
    reset(): void {
      pager.reset()
      store.setState({ids: [], total: 0})
    },
  }
}

export type ReportList = ReturnType<typeof createReportList>

/** The ids to draw, the first one first. A change of a report leaves them as they are. */
export const useReportIds = (list: ReportList): Id[] => {
  const held = useStore(list.store, ({ids}) => ids)
  return Reports.useKnown(held)
}
