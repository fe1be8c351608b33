import {createStore, useStore} from 'zustand'
import type {ReportDetailParams} from '../navigation'
import type {Id, ReportDetail} from '../records'
import {readComments, readLikes, readReport} from './actions'

type State = {
  id: Id
  /** nothing until it has come */
  detail?: ReportDetail
  loading: boolean
  failed: boolean
  /** the report's place in the list that it was opened from */
  index: number
  /** goes up with each other report */
  turns: number
}

export type Turned = 'there' | 'first' | 'last' | undefined

/** One report on show, which can be turned over to the one before or after it where the host opened the page. */
export function createDetailPage({reportTypeId, title, goDetailIndex = 0, reportTotal = 0}: ReportDetailParams) {
  const store = createStore<State>(() => ({id: reportTypeId, loading: false, failed: false, index: goDetailIndex, turns: 0}))
  const now = store.getState
  let turn = 0

  async function load(to?: 'pre' | 'next'): Promise<boolean> {
    const mine = (turn += 1)
    store.setState({loading: true, failed: false})
    const detail = await readReport(now().id, to && {to, in: title})
    if (mine !== turn) return false
    if (!detail) {
      store.setState({loading: false, failed: true})
      return false
    }
    const {id} = detail.report
    store.setState({id, detail, loading: false})
    void readLikes(id)
    void readComments(id)
    return true
  }

  return {
    store,
    load: (): Promise<boolean> => load(),

    /** Goes to the report before or after this one. Its place counts once it has come. */
    async turnTo(to: 'pre' | 'next'): Promise<Turned> {
      const {loading, index, turns} = now()
      if (loading) return undefined
      const target = index + (to === 'pre' ? -1 : 1)
      if (target < 0) return 'first'
      if (target > reportTotal - 1) return 'last'
      if (!(await load(to))) return undefined
      store.setState({index: target, turns: turns + 1})
      return 'there'
    },
  }
}

export type DetailPage = ReturnType<typeof createDetailPage>

export const useDetailPage = (page: DetailPage): State => useStore(page.store)
