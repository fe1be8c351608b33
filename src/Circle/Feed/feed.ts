import {createStore, useStore} from 'zustand'
import {call} from '../../device/host'
import {store, stored} from '../../device/storage'
import {Failure} from '../../http/envelope'
import {numberOf} from '../../text/json'
import {chinaTime} from '../../text/times'
import {createPager} from '../../ui/lists/pager'
import {CircleFeedApi, CircleNewFeedApi} from '../api'
import {CircleUtils} from '../CircleUtils'
import {throughGate} from '../gate'
import {nextNewPostCheck} from '../redDot'
import {CircleMedia, CircleSession, circleBegun, ownerNow} from '../session'
import {TalkStore} from '../TalkStore'
import {firstFeedPage} from './firstPage'

const fullPage = 20
const nothing = {from: 0, to: 0}

const showRedDot = (count: number): void => call('CircleModule', 'handleRedHot', count)

/** Feeds that are open right now, on as many pages of the host. They share the posts and the check for new ones. */
let openFeeds = 0

export type FeedSettings = {
  /** posts that are missing from a page of the server are taken out */
  prunes?: boolean
  /** what a failed load shows; without it only a failed first page shows something */
  failureText?: string
}

/** One feed on a host page: its pages, the host's session and the red dot for new posts. */
export function createFeed({prunes = true, failureText}: FeedSettings = {}) {
  let shownCompany: string | undefined
  /** The server's pages have brought all posts between these two. Without a first page both are 0. */
  const reached = createStore(() => nothing)

  const pager = createPager({
    whose: ownerNow,
    start: 1,
    asksPastEnd: true,
    async load(startId: number | null) {
      const before = TalkStore.all()
      const ask = startId === null ? firstFeedPage() : CircleFeedApi.listFeed({startId, blocId: CircleSession.blocId})
      return {...(await ask), before}
    },
    take({done, lost, message, data, timestamp, before}, startId) {
      if (!done) {
        if (lost) throw new Failure({message})
        CircleUtils.showToast(message)
        return undefined
      }
      store('redHotDate', chinaTime(numberOf(timestamp) || Date.now()))
      showRedDot(0)
      const first = startId === null
      const {rows, size} = data
      const oldest = rows.at(-1)
      if (!oldest) return {ended: !first}
      const {from, to} = reached.getState()
      // After a pull, or without a first page, older posts are on show already, and are read once more.
      const barren = !first && oldest.id < startId && oldest.id >= to && rows.every(({id}) => TalkStore.get(id))
      const ended = size < fullPage
      const range = {from: ended ? 0 : oldest.id, below: startId ?? Infinity}
      // A record without an id may be any of the posts that seem to be missing.
      if (prunes && rows.length === size) TalkStore.mergePage(rows, range, before)
      else TalkStore.addPosts(rows, before)
      // Where no post is missing, whoever has gone down while a first page was on its way keeps his place.
      const hasGap = first && oldest.id > from
      reached.setState({from: first ? rows[0]!.id : from, to: ended ? 0 : hasGap ? oldest.id : Math.min(to, oldest.id)})
      return {next: oldest.id, ended, barren}
    },
    failed(startId) {
      const first = startId === null
      const text = failureText ?? (first ? '网络错误3' : undefined)
      if (text) CircleUtils.showToast(text)
      const newest = first ? TalkStore.initTalkData() : undefined
      // After a lost pull the list goes on where it was.
      return reached.getState().from ? undefined : newest
    },
  })

  /** Tells the host how many posts are newer than the last page that was loaded. */
  async function checkNewFeed(): Promise<void> {
    const isMine = circleBegun()
    const loadedAt = stored('redHotDate')
    nextNewPostCheck.schedule(() => void checkNewFeed())
    const reply = await CircleNewFeedApi.checkNewFeed({
      blocId: CircleSession.blocId,
      newFeedTime: loadedAt,
    })
    // A page that came meanwhile has shown those posts, and they may be another company's by now.
    if (reply.done && isMine() && loadedAt === stored('redHotDate')) showRedDot(reply.data)
  }

  return {
    pager: throughGate(pager),
    reached,

    stop(): void {
      if (shownCompany !== undefined) openFeeds -= 1
      // What is still on its way counts as unread, and its failure would be taken for the next page's.
      pager.reset()
      if (openFeeds === 0) nextNewPostCheck.cancel()
    },

    /** Somebody is logged in: for the first time, anew, or for another company. */
    open(): void {
      const company = CircleSession.blocId
      if (shownCompany === undefined) {
        CircleMedia.restore()
        // Another feed goes on behind its last post, and would never ask again for those before it.
        if (openFeeds === 0) TalkStore.getTalkDataFirstPage()
        openFeeds += 1
      }
      const otherCompany = shownCompany !== undefined && company !== shownCompany
      shownCompany = company
      if (otherCompany) {
        pager.reset()
        reached.setState(nothing)
      }
      void pager.first()
      // The time of the last page is that of the former company.
      if (!otherCompany) void checkNewFeed()
    },
  }
}

export type Feed = ReturnType<typeof createFeed>

/**
 * The posts on show, the newest first. Older ones may be known from the last time or from somebody's page: they wait until
 * the feed has come so far, or all between would be missing.
 */
export function usePostIds({reached}: Feed): number[] {
  const oldest = useStore(reached, ({to}) => to)
  return TalkStore.useIds().filter(id => id >= oldest)
}
