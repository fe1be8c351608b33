import {createStore, useStore} from 'zustand'
import {ApprovalApi} from '../api'
import type {ApprovalListType} from '../records'
import {ApprovalSessionStore} from '../session'
import {createApprovalList, type ApprovalList, type ListRules} from './approvalList'
import {inboxForm, inboxWithoutFilter, inboxWithoutKeyword, isDefaultMonth} from './forms'

const rules: ListRules = {
  fresh: inboxForm,
  withoutFilter: inboxWithoutFilter,
  withoutKeyword: inboxWithoutKeyword,
}

/** The kind of notice that a list's approvals bring. */
const noticeOf: Record<ApprovalListType, number> = {1: 6, 2: 9, 3: 3, 4: 1}

type State = {
  listType: ApprovalListType
  /** somebody is logged in */
  opened: boolean
  waitApprovalTotal: number
  copyToMyTotal: number
  submitTotal: number
  /** the submitted list was opened, after which its notices aren't pointed out any more */
  submittedSeen: boolean
}

const start: State = {
  listType: 1,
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
  let logins = 0

  /** Counts that were asked for under an earlier login are nobody's here. */
  async function ofThisLogin<Reply>(reply: Promise<Reply>): Promise<Reply | undefined> {
    const asked = logins
    const answer = await reply
    return asked === logins ? answer : undefined
  }

  const lists: Record<ApprovalListType, ApprovalList> = {
    1: createApprovalList({
      kind: 1,
      rules,
      onPage({first, count}) {
        if (!first) return
        void countPending()
        const {filter, sort, form} = lists[1].now()
        // Nothing waits: what the user has handled is of more use.
        if (count > 0 || filter || sort || form.keyWord || store.getState().listType !== 1) return
        store.setState({listType: 2})
        void lists[2].pager.first()
      },
    }),
    2: createApprovalList({
      kind: 2,
      rules,
      onPage({first, count, total}) {
        const wanted = store.getState().listType === 2 && isDefaultMonth(lists[2].now().form)
        if (wanted && (first || count >= total)) onDefaultMonth()
      },
    }),
    3: createApprovalList({kind: 3, rules}),
    4: createApprovalList({kind: 4, rules}),
  }

  async function countPending(): Promise<void> {
    const reply = await ofThisLogin(ApprovalApi.getAllCurrentUserTaskCount({userId: me()}))
    if (reply) store.setState({waitApprovalTotal: reply.data})
  }

  async function countNotices(): Promise<void> {
    if (!notices) return
    const reply = await ofThisLogin(ApprovalApi.getApprovalCount({msgTypeList: [1, 3, 9, 6], userId: me()}))
    if (!reply) return
    const countOf = (type: number) => reply.data.find(({msgType}) => msgType === type)?.count ?? 0
    store.setState({copyToMyTotal: countOf(3), submitTotal: countOf(1)})
  }

  async function markSeen(kind: ApprovalListType): Promise<void> {
    if (!notices) return
    if (await ApprovalApi.updateApprovedData({msgType: noticeOf[kind], userId: me()})) void countNotices()
  }

  return {
    store,
    lists,
    countNotices,

    /** Every login begins anew. */
    open(): void {
      logins += 1
      Object.values(lists).forEach(list => list.restart())
      store.setState({...start, opened: true, submittedSeen: store.getState().submittedSeen})
      void lists[1].pager.first()
      void countNotices()
    },

    /** The user looks at another list. */
    show(kind: ApprovalListType): void {
      if (kind === store.getState().listType) return
      // The switch for unread approvals holds only as long as their list is on show.
      if (lists[3].now().form.showUnread) lists[3].drop({dealType: -1, showUnread: false})
      store.setState(now => ({listType: kind, submittedSeen: now.submittedSeen || kind === 4}))
      if (kind !== 1 && lists[kind].now().rows.length === 0) void lists[kind].pager.first()
      void markSeen(kind)
    },

    /** An approval was agreed to here. */
    refreshList(): void {
      void lists[1].pager.first()
      void lists[2].pager.first()
      void countNotices()
    },

    /** Another screen has done something with an approval of the list on show. */
    async reload({recallTask}: {recallTask?: boolean} = {}): Promise<void> {
      const {listType} = store.getState()
      if (listType === 1) void lists[2].pager.first()
      if (listType === 2 && recallTask) {
        void lists[1].pager.first()
        void countNotices()
      }
      await lists[listType].pager.first()
      if (listType === 3) void markSeen(3)
    },
  }
}

export type Inbox = ReturnType<typeof createInbox>

export const useInbox = (inbox: Inbox): State => useStore(inbox.store)
