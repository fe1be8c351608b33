import type {Answer} from '../http/envelope'
import {createPager} from '../ui/lists/pager'
import type {Core} from './core'
import {addOlder, cutOff, joinNewest, messageOf, runOf, within, type Run} from './messages'
import type {ImMessageRecord, ImSessionRecord} from './records'
import type {View} from './view'

type To = (list: ImMessageRecord[]) => ImMessageRecord[]

/**
 * What was said in each dialog. The phone holds one unbroken run that ends with the newest message. Where a lost line
 * may have cut it, the newest page of history is asked for until it has come; older ones are asked for by the user.
 */
export function createTalks({profile, store, me, calls, on}: Core, {isInSight}: View) {
  const {keyOfDialog} = profile
  const runs = new Map<string, Run>()
  /** The dialogs whose newest messages may be missing. */
  const behind = new Set<string>()
  const heldIn = (key: string) => store.getState().messages[key] ?? []
  /**
   * Before a page of history has come, messages may be missing among those that were heard. Where the user alone asks for
   * history, they are all that there is to see, and stay.
   */
  const runIn = (key: string): Run => runs.get(key) ?? (profile.only ? runOf(heldIn(key)) : {begins: 0, cut: 0})

  function change(key: string, to: To): void {
    const {messages} = store.getState()
    const list = heldIn(key)
    const next = within(to(list), runs.get(key))
    if (next !== list) store.setState({messages: {...messages, [key]: next}})
  }

  const keys = () => Object.keys(store.getState().messages)

  function createHistory(dialog: ImSessionRecord) {
    const key = keyOfDialog(dialog)
    let isQuiet = false
    const pager = createPager<number, Answer<ImMessageRecord[]>>({
      load: lastId => calls.history({dialog, me, lastId: lastId ?? undefined}),
      take({done, lost, message, data}, lastId) {
        if (!done) {
          if (!isQuiet) profile.toast(lost ? '网络错误,请稍后重试!' : message)
          return undefined
        }
        const page = data.map(messageOf)
        const [list, run] = (lastId === null ? joinNewest : addOlder)(heldIn(key), page, runIn(key))
        runs.set(key, run)
        change(key, () => list)
        if (lastId === null) {
          behind.delete(key)
          on.caughtUp(dialog)
        }
        // After a page of notices alone the very same one would come again.
        return {next: run.begins || undefined, ended: page.length < profile.fullPage || run.begins === (lastId ?? 0)}
      },
    })
    const hasFailed = () => pager.store.getState().state === 'failed'
    async function first(): Promise<void> {
      await pager.first()
      // Whoever only wanted to see older messages can ask for them once more.
      if (hasFailed() && !behind.has(key)) pager.reset()
    }
    return {
      ...pager,
      first,
      /** Older pages follow the newest one. */
      more: async () => {
        if (!hasFailed()) await pager.more()
      },
      /** Asks once more for the newest page, and says nothing where it fails again. */
      async insist(): Promise<void> {
        if (!hasFailed() || pager.store.getState().loading) return
        isQuiet = true
        await first()
        isQuiet = false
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
    runs.set(key, cutOff(heldIn(key), runIn(key)))
    // What is on its way may be older than that.
    histories.get(key)?.reset()
  }

  return {
    change,
    historyOf,
    cut,
    changeAll: (to: To): void => keys().forEach(key => change(key, to)),
    cutAll: (): void => keys().forEach(cut),
    /** whether something is held: what still has to be sent may have arrived */
    isBegun: (dialog: ImSessionRecord): boolean => heldIn(keyOfDialog(dialog)).length > 0,

    /** Whether the user has read a dialog: its newest messages are in sight, and none of them is missing. */
    isRead(dialog: ImSessionRecord): boolean {
      const key = keyOfDialog(dialog)
      return isInSight(key) && !behind.has(key)
    },

    /** Asks for the newest messages. Until they have come, they count as missing. */
    catchUp(dialog: ImSessionRecord): void {
      behind.add(keyOfDialog(dialog))
      const {store, first, pull} = historyOf(dialog)
      // Above a talk that is there already, a line that says so would push it down.
      void (store.getState().state === 'ready' ? pull() : first())
    },

    /** Forgets what a dialog shows, but nothing that still has to be sent; its history can be asked for again. */
    clear(dialog: ImSessionRecord): void {
      const key = keyOfDialog(dialog)
      histories.get(key)?.reset()
      behind.delete(key)
      runs.delete(key)
      change(key, list => list.filter(({sending}) => sending))
    },

    /** Screens go on with the histories that they have. */
    reset(): void {
      histories.forEach(history => history.reset())
      for (const known of [runs, behind]) known.clear()
    },
  }
}

export type Talks = ReturnType<typeof createTalks>
