import {createStore, useStore} from 'zustand'
import {useShallow} from 'zustand/react/shallow'
import {AppEvents} from '../../hostpage/appEvents'
import type {Answer} from '../../http/envelope'
import {untilDrawn} from '../../tasks/untilDrawn'
import {ReportApi} from '../api'
import {createReportList, type ReportList} from '../Reading/reportList'
import {ReportSessionStore, type ReadState} from '../session'
import {additionsOf, type ReportFeedFilter, type Tab} from './filter'

type State = {
  tab: Tab
  readState: ReadState
  /** what the tabs were narrowed to last; without one there is no chip */
  filters: Partial<Record<Tab, ReportFeedFilter>>
  /** what the user waits for is there, and the rest may be asked for */
  settled: boolean
}

const calls = {other: ReportApi.getOtherReport, mine: ReportApi.getMineReport}

/** One page of a tab. It is sent without waiting for anything, so that a feed can be asked for ahead of its screen. */
function ask(tab: Tab, pageNum: number, readState: ReadState, filter?: ReportFeedFilter) {
  const {userId, companyId, companyOpenId} = ReportSessionStore.userInfo
  const query = {userId, compId: companyId, companyOpenId, pageNum, pageSize: 10, keyword: '', readState}
  return calls[tab]({...query, ...additionsOf(tab, filter)})
}

/** The host closes and shows its channel's feed at will. There the choice outlives the feed, if it has lasted a while. */
const firstChoice = (isChannel: boolean): ReadState => {
  const {readStateOther, isDetailBack} = ReportSessionStore.reportPageParam
  return isChannel && isDetailBack ? readStateOther : 1
}

export const firstReports = (isChannel: boolean) => ask('other', 1, firstChoice(isChannel))

const lasts = 5000

const notNarrowed: State['filters'] = {}

/** What others sent to the user, and what the user wrote. */
export function createFeed(isChannel: boolean) {
  const store = createStore<State>(() => ({
    tab: 'other',
    readState: firstChoice(isChannel),
    filters: notNarrowed,
    settled: false,
  }))
  const now = store.getState
  const listOf = (tab: Tab): ReportList =>
    createReportList(page => ask(tab, page, now().readState, now().filters[tab]), {
      holds({isUnread}) {
        const {readState, filters} = now()
        return tab === 'mine' || isUnread || String(filters.other?.readState ?? readState) !== '1'
      },
    })
  const lists = {other: listOf('other'), mine: listOf('mine')}

  /** asks for the user's own reports, which wait until those of others are drawn or he wants to see them */
  let askMine: (() => unknown) | undefined

  /** Whose reports the lists hold. Nobody asks before somebody is logged in, and then by whatever was chosen until then. */
  let company: string | undefined

  /** The rows of the former question go at once. */
  async function askAnew(tab: Tab): Promise<void> {
    if (company === undefined) return
    if (tab === 'mine') askMine = undefined
    lists[tab].reset()
    await lists[tab].pager.first()
  }

  const keepChoice = (): void => {
    if (!isChannel) return
    ReportSessionStore.set({reportPageParam: {readStateOther: now().readState, isDetailBack: true}})
  }

  return {
    store,
    lists,
    keepChoice,

    /** Somebody is logged in, or the host shows the feed again. */
    begin(): void {
      const before = now().readState
      const isFirst = company === undefined
      const readState = isFirst ? before : firstChoice(isChannel)
      const {companyId} = ReportSessionStore.userInfo
      const isOther = !isFirst && companyId !== company
      // What the host's channel shows stays until it is answered anew, if it answers the same question.
      const isSame = isChannel && !isOther && String(readState) === String(before)
      company = companyId
      // Another company has other templates, teams and people to narrow a list to.
      store.setState(({filters}) => ({readState, filters: isOther ? notNarrowed : filters}))
      const load = (tab: Tab) => (isSame ? lists[tab].renew() : askAnew(tab))
      const others = load('other')
      if (!isSame) lists.mine.reset()
      const mine = (askMine = () => {
        askMine = undefined
        void load('mine')
      })
      if (now().tab === 'mine') mine()
      void others.then(untilDrawn).then(() => {
        store.setState({settled: true})
        if (askMine === mine) mine()
      })
      setTimeout(keepChoice, lasts)
    },

    /** The user wants to write: the templates are what he waits for. */
    settle: (): void => store.setState({settled: true}),

    show(tab: Tab): void {
      if (tab === 'mine') askMine?.()
      store.setState({tab})
    },

    toggleUnread(): void {
      store.setState(({readState}) => ({readState: readState ? '' : '1'}))
      void askAnew('other')
    },

    async readAll(): Promise<Answer> {
      const reply = await ReportApi.reportAllReady({userId: ReportSessionStore.userInfo.userId})
      if (reply.done) AppEvents.$emit('allReportsRead')
      return reply
    },
    /** All were marked as read, here or on another page. */
    takeAllRead: (): void => void askAnew('other'),

    /** Narrows a tab, or widens it again. */
    filter(tab: Tab, filter?: ReportFeedFilter): void {
      store.setState(({filters}) => ({filters: {...filters, [tab]: filter}}))
      void askAnew(tab)
    },

    /** A report was opened: lists of unread ones are shorter now. */
    renew(): void {
      if (now().tab === 'other') void lists.other.renew()
    },

    /** The user has sent a report, which a filter might hide. */
    showSent(): void {
      store.setState(({filters}) => ({tab: 'mine', filters: {...filters, mine: undefined}}))
      void askAnew('mine')
    },

    /** The user has sent one, and sees it elsewhere. */
    takeSent: (): void => void askAnew('mine'),
  }
}

export type Feed = ReturnType<typeof createFeed>

export const useFeed = (feed: Feed): State =>
  useStore(
    feed.store,
    useShallow(now => now),
  )
