import type {Answer} from '../http/envelope'
import {createPager} from '../ui/lists/pager'
import type {Core} from './core'
import {join, messageOf, newestId, within, type Stretch} from './messages'
import type {ImMessageRecord, ImSessionRecord} from './records'
import type {View} from './view'

type To = (list: ImMessageRecord[]) => ImMessageRecord[]

/**
 * What was said in each dialog. The phone holds an unbroken stretch of it, which grows by whatever is heard. Once something
 * may have been missed, the stretch has an end, until the newest page of history has come. Older pages are asked for by the
 * user.
 */
export function createTalks({profile, store, me, calls, on}: Core, {isInSight}: View) {
  const {keyOfDialog} = profile
  const heldIn = (key: string) => store.getState().messages[key] ?? []

  const stretches = new Map<string, Stretch>()
  /**
   * Before a page of history has come, messages may be missing among those that were heard. Where the user alone asks for
   * history, they are all that there is to see, and stay.
   */
  const unasked: Stretch = {from: 0, to: profile.only ? Infinity : 0}
  const stretchIn = (key: string): Stretch => stretches.get(key) ?? unasked

  /** More may have been said than is held. Whatever was missing before still is. */
  function end(key: string): void {
    const {from, to} = stretchIn(key)
    stretches.set(key, {from, to: Math.min(to, newestId(heldIn(key)))})
  }

  function change(key: string, to: To): void {
    const {messages} = store.getState()
    const list = heldIn(key)
    const next = within(to(list), stretchIn(key))
    if (next !== list) store.setState({messages: {...messages, [key]: next}})
  }

  function createHistory(dialog: ImSessionRecord) {
    const key = keyOfDialog(dialog)
    let isQuiet = false
    const pager = createPager<number, Answer<ImMessageRecord[]>>({
      // The user can ask for the first page, too, where nobody else does.
      start: profile.only && 0,
      load: lastId => calls.history({dialog, me, lastId: lastId || undefined}),
      take({done, lost, message, data}, lastId) {
        if (!done) {
          if (!isQuiet) profile.toast(lost ? '网络错误,请稍后重试!' : message)
          return undefined
        }
        const [list, stretch] = join(heldIn(key), data.map(messageOf), stretchIn(key))
        stretches.set(key, stretch)
        change(key, () => list)
        if (!lastId) on.caughtUp(dialog)
        // After a page of notices alone the very same one would come again.
        return {next: stretch.from || undefined, ended: data.length < profile.fullPage || stretch.from === (lastId ?? 0)}
      },
    })

    const hasFailed = () => pager.store.getState().state === 'failed'
    async function retry(quietly: boolean): Promise<void> {
      if (pager.store.getState().loading) return
      isQuiet = quietly
      await pager.first()
      isQuiet = false
    }
    return {
      ...pager,
      /** Older pages follow the newest one. */
      more: () => (hasFailed() ? retry(false) : pager.more()),
      /** Asks for the newest page, unless one is on its way, and says nothing where it fails. */
      renew: () => retry(true),
      /** Does so where it hasn't come. */
      insist: async () => {
        if (hasFailed()) await retry(true)
      },
    }
  }
  const histories = new Map<string, ReturnType<typeof createHistory>>()

  /** A dialog's history, page by page. */
  function historyOf(dialog: ImSessionRecord) {
    const key = keyOfDialog(dialog)
    const history = histories.get(key) ?? createHistory(dialog)
    histories.set(key, history)
    return history
  }

  /** Something may have been said that wasn't heard here. */
  function cut(key: string): void {
    end(key)
    // What is on its way may be older than that.
    histories.get(key)?.reset()
  }

  return {
    change,
    historyOf,
    cut,
    changeAll: (to: To): void => Object.keys(store.getState().messages).forEach(key => change(key, to)),
    cutAll: (): void => [...histories.keys()].forEach(cut),
    /** What the list of dialogs calls unsent may have arrived. */
    lookForUnsent: (): void =>
      histories.forEach((history, key) => {
        if (heldIn(key).some(({sending}) => sending?.at === 0)) void history.renew()
      }),
    /** whether something is held: what still has to be sent may have arrived */
    isBegun: (dialog: ImSessionRecord): boolean => heldIn(keyOfDialog(dialog)).length > 0,

    /** Whether the user has read a dialog: its newest messages are in sight, and none of them is missing. */
    isRead(dialog: ImSessionRecord): boolean {
      const key = keyOfDialog(dialog)
      return isInSight(key) && stretchIn(key).to === Infinity
    },

    /** Asks for the newest messages. Until they have come, they count as missing. */
    catchUp(dialog: ImSessionRecord): void {
      end(keyOfDialog(dialog))
      const {store, first, pull} = historyOf(dialog)
      // Above a talk that is there already, a line that says so would push it down.
      void (store.getState().state === 'ready' ? pull() : first())
    },

    /** Forgets what a dialog shows, but nothing that still has to be sent; its history can be asked for again. */
    clear(dialog: ImSessionRecord): void {
      const key = keyOfDialog(dialog)
      histories.get(key)?.reset()
      stretches.delete(key)
      change(key, list => list.filter(({sending}) => sending))
    },

    /** Screens go on with the histories that they have. */
    reset(): void {
      histories.forEach(history => history.reset())
      stretches.clear()
    },
  }
}

export type Talks = ReturnType<typeof createTalks>
