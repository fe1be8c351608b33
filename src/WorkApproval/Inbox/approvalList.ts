import {createStore, useStore} from 'zustand'
import {granted, type Answer} from '../../http/envelope'
import {afterPause} from '../../tasks/afterPause'
import {untilDrawn} from '../../tasks/untilDrawn'
import {createPager, isLast, newIn} from '../../ui/lists/pager'
import {ApprovalApi} from '../api'
import type {ApprovalListRecord, ApprovalPage, ApprovalSearchForm, ListKind} from '../records'
import {changed, daysNow, requestOf, type Asked, type Change} from './forms'

/*
 * All lists of approvals are one controller, with a row of settings for each kind. `inbox.ts` joins those that share
 * tabs, and `forms.ts` holds what is sent when order, filter and keyword meet.
 */

const calls: Record<ListKind, (form: ApprovalSearchForm) => Promise<Answer<ApprovalPage>>> = {
  pending: ApprovalApi.getAllCurrentUserTaskListV2,
  handled: ApprovalApi.queryApprovedListByMobileV2,
  copied: ApprovalApi.getCCList,
  submitted: ApprovalApi.selectProcessInstanceV2,
}

/** The first page of a list as it is opened; sent before the list is drawn, too. */
export const firstApprovals = (kind: ListKind, form: Asked['form']) => calls[kind](requestOf(kind, {form}, 1))

/** In which points the lists of one screen differ from those of another. */
export type ListRules = {
  fresh: (kind: ListKind) => Asked['form']
  withoutFilter: (kind: ListKind, asked: Asked) => Asked
  withoutKeyword: (kind: ListKind, asked: Asked) => Asked
}

type Settings = {
  kind: ListKind
  rules: ListRules
  /** a page has come; `first` is the one that replaces the rows */
  onPage?: (page: {first: boolean; count: number; total: number}) => void
}

export type Rows = Asked & {
  rows: ApprovalListRecord[]
  /** how many the server counted last */
  total: number
  /** the question that the rows answer */
  answered: string
  /** other rows have just come under the finger */
  moves: boolean
}

/** For how long a tap may still be meant for the row that stood there before, in ms. */
const settles = 500

const idOf = ({taskId, processInstanceId}: ApprovalListRecord): string => taskId + processInstanceId

/** One list of approvals: what it asks for, its rows, and its pages. */
export function createApprovalList({kind, rules, onPage}: Settings) {
  const store = createStore<Rows>(() => ({form: rules.fresh(kind), rows: [], total: 0, answered: '', moves: false}))
  const now = store.getState

  const questionOf = (asked: Asked) => JSON.stringify(requestOf(kind, asked, 1))
  const question = () => questionOf(now())

  const settled = afterPause(() => store.setState({moves: false}), settles)
  function settle(): void {
    settled.cancel()
    store.setState({moves: true})
    // A busy phone draws them a while later.
    void untilDrawn().then(settled.later)
  }

  const pager = createPager({
    async load(page: number | null, pulled) {
      const asked = now()
      // Further pages keep the days of the first one.
      const days = page === null ? daysNow(asked, rules.fresh(kind)) : {}
      const form = {...asked.form, ...days}
      const ask = async (from: number, to: number) => {
        const pages = Array.from({length: to - from + 1}, (_, at) => from + at)
        const replies = await Promise.all(pages.map(at => granted(calls[kind](requestOf(kind, {...asked, form}, at)))))
        return {first: from === 1, answers: replies.map(({data}) => data), days, next: to + 1}
      }
      if (page !== null) {
        const further = await ask(page, page)
        // What has left the list on the server has moved later ones up, into pages that came before.
        return (further.answers[0]!.total ?? asked.total) < asked.total ? ask(1, page) : further
      }
      // Asked for anew, the list stays as long as it is: whoever has decided something far down goes on from there.
      const isSame = !pulled && asked.answered === question()
      return ask(1, isSame ? Math.max(1, Math.ceil(asked.rows.length / form.size)) : 1)
    },
    take({first, answers, days, next}) {
      const before = now().rows
      const rows = answers.reduce<ApprovalListRecord[]>(
        (held, {records}) => [...held, ...newIn(records, held, idOf)],
        first ? [] : before,
      )
      const ids = rows.map(idOf)
      // Whoever has scrolled down sees a list that ends earlier move, too.
      if (before.some((row, at) => ids[at] !== idOf(row))) settle()
      const {total: counted, size} = answers.at(-1)!
      const total = counted ?? rows.length
      const asked = now()
      const form = {...asked.form, ...days}
      const filter = asked.filter && {...asked.filter, ...days}
      const answered = first ? questionOf({...asked, form}) : asked.answered
      store.setState({rows, total, form, filter, answered})
      onPage?.({first, count: rows.length, total})
      const ended = isLast({page: next - 1, size, full: form.size, total: counted ?? 0})
      return {next, ended, barren: rows.length === before.length}
    },
    failed(page) {
      // Rows that answer another question would stand under the wrong filter, and go on with its pages.
      if (page === null && now().answered !== question()) store.setState({rows: [], total: 0})
      return undefined
    },
  })

  /** Nobody is asked before somebody is logged in. That asks by whatever was chosen until then. */
  function askAnew(): void {
    const {state, loading} = pager.store.getState()
    if (state !== 'waiting' || loading) void pager.first()
  }

  return {
    kind,
    pager,
    store,
    now,

    /** Whether these rows are what is asked for by now. Others may stay until those have come. */
    isAnswered: (rows: Rows): boolean => rows.answered === questionOf(rows),

    /** Asks for something else. `empties` takes the old rows away at once. */
    apply(change: Change, {empties}: {empties: boolean}): void {
      store.setState({...changed(kind, now(), change), ...(empties && {rows: [], total: 0})})
      askAnew()
    },

    clearFilter(): void {
      store.setState({filter: undefined, ...rules.withoutFilter(kind, now())})
      askAnew()
    },

    clearKeyword(): void {
      store.setState({filter: undefined, ...rules.withoutKeyword(kind, now())})
      askAnew()
    },

    /** Takes the rows away until others come. */
    empty: (): void => store.setState({rows: [], total: 0}),

    /** Another login: a new form and no rows. The order that the user chose stays in the drawer. */
    restart(): void {
      pager.reset()
      store.setState({form: rules.fresh(kind), filter: undefined, rows: [], total: 0})
    },

    /** Takes part of the form back without asking; the rows come when the list is next opened. */
    drop(change: Change): void {
      pager.reset()
      store.setState({...changed(kind, now(), change), rows: [], total: 0})
    },

    /** The user is done with an approval, whatever the server's next page says. */
    remove(taskId: string): void {
      const {rows} = now()
      const left = rows.filter(row => row.taskId !== taskId)
      if (left.length === rows.length) return
      store.setState({rows: left})
      settle()
    },

    /** A copied approval counts as read once the user has opened it, until its page says otherwise. */
    setRead(id: string, isRead: boolean): void {
      const isView = isRead ? '已读' : '未读'
      store.setState({rows: now().rows.map(row => (row.processInstanceId === id ? {...row, isView} : row))})
    },
  }
}

export type ApprovalList = ReturnType<typeof createApprovalList>

export const useApprovalList = (list: ApprovalList): Rows => useStore(list.store)
