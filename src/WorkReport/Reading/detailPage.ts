import {createStore, useStore} from 'zustand'
import {Failure} from '../../http/envelope'
import type {ReportDetailParams} from '../navigation'
import type {Id, ReportDetail} from '../records'
import {readComments, readLikes, readReport} from './actions'

type State = {
  id: Id
  /** nothing until it has come */
  detail?: ReportDetail
  loading: boolean
  /** why the last one asked for hasn't come */
  failure?: Failure
  /** how far its comments are: they are read apart */
  comments: 'waiting' | 'read' | 'failed'
  /** the report's place in the list that it was opened from */
  index: number
}

/** One report on show, which can be turned over to the one before or after it where the host opened the page. */
export function createDetailPage({reportTypeId, title, goDetailIndex = 0, reportTotal = 0}: ReportDetailParams) {
  const store = createStore<State>(() => ({id: reportTypeId, loading: false, comments: 'waiting', index: goDetailIndex}))
  const now = store.getState
  let turn = 0

  async function load(to?: 'pre' | 'next'): Promise<boolean> {
    const mine = (turn += 1)
    store.setState({loading: true, failure: undefined})
    const detail = await readReport(now().id, to && {to, in: title})
    if (mine !== turn) return false
    if (detail instanceof Failure) {
      store.setState({loading: false, failure: detail})
      return false
    }
    const {id} = detail.report
    store.setState({id, detail, loading: false})
    void readLikes(id)
    void loadComments()
    return true
  }

  async function loadComments(): Promise<void> {
    const {id} = now()
    store.setState({comments: 'waiting'})
    const came = await readComments(id)
    if (id === now().id) store.setState({comments: came ? 'read' : 'failed'})
  }

  return {
    store,
    load: (): Promise<boolean> => load(),
    loadComments,

    /** Goes to the report before or after this one, whose place counts once it has come. Tells where that isn't so, and why. */
    async turnTo(to: 'pre' | 'next'): Promise<string | undefined> {
      const {loading, index} = now()
      if (loading) return undefined
      const target = index + (to === 'pre' ? -1 : 1)
      if (target < 0) return '已经是第一页!'
      if (target > reportTotal - 1) return '已经是最后一页!'
      if (!(await load(to))) return now().failure?.unsaid
      store.setState({index: target})
      return undefined
    },
  }
}

export type DetailPage = ReturnType<typeof createDetailPage>

export const useDetailPage = (page: DetailPage): State => useStore(page.store)
