import {createStore, useStore} from 'zustand'
import type {Answer} from '../../http/envelope'
import {ApprovalApi} from '../api'
import {noticeTypes, type ListKind} from '../records'
import {ApprovalSessionStore} from '../session'
import {createApprovalList, type ApprovalList, type ListRules} from './approvalList'
import {inboxForm, inboxWithoutFilter, inboxWithoutKeyword, isDefaultMonth} from './forms'

const rules: ListRules = {
  fresh: inboxForm,
  withoutFilter: inboxWithoutFilter,
  withoutKeyword: inboxWithoutKeyword,
}

type State = {
  listType: ListKind
  /** somebody is logged in */
  opened: boolean
  waitApprovalTotal: number
  copyToMyTotal: number
  submitTotal: number
  /** the submitted list was opened, after which its notices aren't pointed out any more */
  submittedSeen: boolean
}

const start: State = {
  listType: 'pending',
  opened: false,
  waitApprovalTotal: 0,
  copyToMyTotal: 0,
  submitTotal: 0,
  submittedSeen: false,
}

type Settings = {
  /** whether notices are counted, and marked as seen when their list is opened */
  notices: boolean
  /** the handled approvals of the last month are on show, and there may be older ones */
  onDefaultMonth: () => void
}

/** Lists of approvals on one screen, one of them on show, with their counts. */
export function createInbox({notices, onDefaultMonth}: Settings) {
  const store = createStore<State>(() => start)
  const me = () => ApprovalSessionStore.userInfo.userId
  let asked = 0
  /** which questions the counts on show answer */
  let shown = {pending: 0, notices: 0}
  /** The user has turned to a list without rows, to see whether something has come. */
  let looksAnew = false

  /** A count that comes after a newer one, or after another login, is out of date. */
  async function unlessLate<Data>(count: keyof typeof shown, reply: Promise<Answer<Data>>): Promise<Data | undefined> {
    const mine = (asked += 1)
    const {done, data} = await reply
    if (!done || mine <= shown[count]) return undefined
    shown[count] = mine
    return data
  }

  const lists: Record<ListKind, ApprovalList> = {
    pending: createApprovalList({
      kind: 'pending',
      rules,
      onPage({first, count}) {
        if (!first) return
        void countPending()
        const {filter, sort, form} = lists.pending.now()
        if (count > 0) looksAnew = false
        // Nothing waits: what the user has handled is of more use.
        if (count > 0 || looksAnew || filter || sort || form.keyWord || store.getState().listType !== 'pending') return
        store.setState({listType: 'handled'})
        void lists.handled.pager.first()
      },
    }),
    handled: createApprovalList({
      kind: 'handled',
      rules,
      onPage({first, count, total}) {
        const wanted = store.getState().listType === 'handled' && isDefaultMonth(lists.handled.now().form)
        if (wanted && (first || count >= total)) onDefaultMonth()
      },
    }),
    copied: createApprovalList({kind: 'copied', rules}),
    submitted: createApprovalList({kind: 'submitted', rules}),
  }

  async function countPending(): Promise<void> {
    const count = await unlessLate('pending', ApprovalApi.getAllCurrentUserTaskCount({userId: me()}))
    if (count !== undefined) store.setState({waitApprovalTotal: count})
  }

  async function countNotices(): Promise<void> {
    if (!notices) return
    const counts = await unlessLate(
      'notices',
      ApprovalApi.getApprovalCount({msgTypeList: Object.values(noticeTypes), userId: me()}),
    )
    const countOf = (kind: ListKind) => counts?.find(({msgType}) => msgType === noticeTypes[kind])?.count ?? 0
    if (counts) store.setState({copyToMyTotal: countOf('copied'), submitTotal: countOf('submitted')})
  }

  async function markSeen(kind: ListKind): Promise<void> {
    if (!notices) return
    if ((await ApprovalApi.updateApprovedData({msgType: noticeTypes[kind], userId: me()})).done) void countNotices()
  }

  /**
   * Something was done with an approval. It may stand in several lists: what the user takes back may have waited for
   * himself, and whoever has left before it was done looks at another list by then.
   */
  function refreshList(): void {
    const {opened, listType} = store.getState()
    if (!opened) return
    for (const list of Object.values(lists)) {
      // A list without rows is asked for when it is shown.
      if (list.kind === listType || list.now().rows.length > 0) void list.pager.first()
    }
    void countPending()
    void countNotices()
  }

  return {
    store,
    lists,
    countNotices,

    /** Every login begins anew, but for what was chosen while the first one was on its way. */
    open(): void {
      shown = {pending: asked, notices: asked}
      looksAnew = false
      const {opened, listType, submittedSeen} = store.getState()
      if (opened) Object.values(lists).forEach(list => list.restart())
      store.setState({...start, opened: true, listType: opened ? 'pending' : listType, submittedSeen})
      refreshList()
    },

    /** The user looks at another list. */
    show(kind: ListKind): void {
      if (kind === store.getState().listType) return
      // The switch for unread approvals holds only as long as their list is on show.
      if (lists.copied.now().form.showUnread) lists.copied.drop({kind: 'unread', only: false})
      store.setState(now => ({listType: kind, submittedSeen: now.submittedSeen || kind === 'submitted'}))
      if (!store.getState().opened) return
      looksAnew = lists[kind].now().rows.length === 0
      if (looksAnew) void lists[kind].pager.first()
      void markSeen(kind)
    },

    /** Looks for a word in the list on show, which may have changed while it was typed. */
    search: (keyWord: string | null): void => lists[store.getState().listType].apply({kind: 'keyword', keyWord}, {empties: true}),

    refreshList,

    /** Another screen of the page has done something with an approval, and the user comes back from it. */
    reload({ended}: {ended?: string} = {}): void {
      if (ended) lists.pending.remove(ended)
      refreshList()
      if (store.getState().listType === 'copied') void markSeen('copied')
    },
  }
}

export type Inbox = ReturnType<typeof createInbox>

export const useInbox = (inbox: Inbox): State => useStore(inbox.store)
