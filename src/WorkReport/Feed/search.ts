import {createStore, useStore} from 'zustand'
import {granted, type Answer} from '../../http/envelope'
import {idOf, numberOf, recordOf, textOf, textsOf} from '../../text/json'
import {createPager, isLast, newIn, readPage} from '../../ui/lists/pager'
import {ReportApi} from '../api'
import {firstFieldIn, type Id} from '../records'
import {ReportSessionStore} from '../session'

export type TeamHit = {kind: 'team'; id: Id; name: string; leader: string}
export type ReportHit = {
  kind: 'report'
  id: Id
  isMine: boolean
  author: {name: string; avatar: string}
  name: string
  time: string
  firstField?: {title: string; value: string}
}

// Without an id nobody could open it.
const teamOf = ({teamId, name, leaderUserName}: Record<string, unknown>): TeamHit | undefined =>
  idOf(teamId) === '' ? undefined : {kind: 'team', id: idOf(teamId), name: textOf(name), leader: textOf(leaderUserName)}

function reportOf(record: Record<string, unknown>): ReportHit | undefined {
  const {id, type, userName, reportName, createtime, userDetail, detail} = record
  if (idOf(id) === '') return undefined
  return {
    kind: 'report',
    id: idOf(id),
    isMine: numberOf(type) === 1,
    author: {name: textOf(userName), avatar: textOf(recordOf(userDetail).avatar)},
    name: textOf(reportName),
    time: textOf(createtime),
    firstField: firstFieldIn(recordOf(detail).report),
  }
}

type State = {
  /** as typed */
  text: string
  /** the words searched for before, the newest first; missing until they have come */
  history?: string[]
  teams: TeamHit[]
  reports: ReportHit[]
  teamTotal: number
  reportTotal: number
  /** all that was found of one kind is on show */
  all?: 'team' | 'report'
}

const keyOf = ({id}: TeamHit | ReportHit): Id => id
const nothing = {teams: [], reports: [], teamTotal: 0, reportTotal: 0}
const pageSize = 15

/** Looks for teams and reports at once, with each letter. Answers for an older word are dropped. */
export function createSearch() {
  const store = createStore<State>(() => ({text: '', ...nothing}))
  const now = store.getState

  async function readHistory(): Promise<void> {
    const reply = await ReportApi.queryHistorySearch({userId: ReportSessionStore.userInfo.userId})
    store.setState(({history = []}) => ({history: reply.done ? textsOf(reply.data).reverse() : history}))
  }

  const pager = createPager({
    async load(page: number | null) {
      const {userId, companyId} = ReportSessionStore.userInfo
      const query = {userId, compId: companyId, pageNum: page ?? 1, pageSize, keyword: now().text.trim()}
      const {data} = await granted(ReportApi.queryAllReport(query))
      return recordOf(recordOf(data).data)
    },
    take({teamList, allReport, teamTotal, total}, further) {
      void readHistory()
      const held = further ? now() : nothing
      const page = further ?? 1
      const found = {team: readPage(teamList, teamOf), report: readPage(allReport, reportOf)}
      const teams = [...held.teams, ...newIn(found.team.rows, held.teams, keyOf)]
      const reports = [...held.reports, ...newIn(found.report.rows, held.reports, keyOf)]
      store.setState({teams, reports, teamTotal: numberOf(teamTotal), reportTotal: numberOf(total)})
      const {all = 'report'} = now()
      const [before, after, count] = all === 'team' ? [held.teams, teams, teamTotal] : [held.reports, reports, total]
      const ended = isLast({page, size: found[all].size, full: pageSize, total: numberOf(count)})
      return {next: page + 1, ended, barren: after.length === before.length}
    },
    failed(page) {
      // What was found for the last word would stand under this one.
      if (page === null) store.setState(nothing)
      return undefined
    },
  })

  function search(text: string): void {
    store.setState({text})
    // The next word begins without what the last one found.
    if (text === '') {
      pager.reset()
      store.setState(nothing)
    } else if (ReportSessionStore.token) void pager.first()
  }

  return {
    store,
    pager,
    search,
    /** Somebody is logged in, who may have typed a word before; or a team has changed that may have been found. */
    begin(): void {
      void readHistory()
      if (now().text !== '') void pager.first()
    },
    show(all: State['all']): void {
      store.setState({all})
      if (all) void pager.first()
    },
    async clearHistory(): Promise<Answer> {
      const reply = await ReportApi.clearHistorySerch({userId: ReportSessionStore.userInfo.userId})
      if (reply.done) store.setState({history: []})
      return reply
    },
  }
}

export type Search = ReturnType<typeof createSearch>

export const useSearch = (search: Search): State => useStore(search.store)
