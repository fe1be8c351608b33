import type {Answer} from '../http/envelope'
import type {Core} from './core'
import type {ImSessionRecord} from './records'
import type {Talks} from './talks'

type Rows = ImSessionRecord[]

/**
 * The list of a chat's dialogs, as the server gives it. The first answer shows at once, and none gives way to an older
 * one. What has moved since a list was asked for is known better here.
 */
export function createDialogList({profile, store, me, calls, on}: Core, {isRead}: Talks) {
  const {keyOfDialog, isPinned} = profile
  /** Lists are numbered in the order in which they were asked for. */
  let newest = 0
  let shown = 0
  let failed: number | undefined
  /** the newest list that was on its way when a dialog moved */
  const moves = new Map<string, number>()

  const seen = (rows: Rows): Rows => rows.map(row => (isRead(row) ? {...row, unreadCount: 0} : row))

  /** `number` is the list's. */
  function show(list: Rows, number: number): void {
    const {dialogs, open, handedOn} = store.getState()
    const hasMoved = (row: ImSessionRecord) => (moves.get(keyOfDialog(row)) ?? 0) >= number
    // A customer who came back while the line was lost has a new session, in which he is answered.
    const renewed = (held: ImSessionRecord) =>
      list.find(row => keyOfDialog(row) === keyOfDialog(held) && Number(row.sid) > Number(held.sid)) ?? held
    const present = open && renewed(open)
    const rows = [...dialogs.filter(hasMoved).map(renewed), ...list.filter(row => !hasMoved(row))]
    const elsewhere = handedOn.filter(key => !rows.some(row => keyOfDialog(row) === key))
    store.setState({
      dialogs: seen([...rows.filter(isPinned), ...rows.filter(row => !isPinned(row))]),
      handedOn: elsewhere,
      open: present,
    })
    // Whoever has come back may have been read before that was known here, and was told nothing.
    if (present !== open || elsewhere.length < handedOn.length) on.seen()
  }

  /** A quiet one says nothing where it fails: it is asked for again without the user. Gives the answer of one that has failed. */
  async function load(isQuiet = false): Promise<Answer | undefined> {
    if (store.getState().list === 'lost' && !isQuiet) store.setState({list: 'waiting'})
    if (!calls.dialogs) return undefined
    const mine = (newest += 1)
    const reply = await calls.dialogs(me)
    if (mine <= shown) return undefined
    if (reply.done) {
      shown = mine
      store.setState({list: 'known', why: ''})
      show(reply.data, mine)
    } else if (mine === newest) {
      failed = mine
      store.setState({list: 'lost', why: reply.message})
      if (!isQuiet) profile.toast(reply.message)
      return reply
    }
    return undefined
  }

  return {
    load,
    /** A dialog's row came, changed or left, which a list that is on its way may not know. */
    moved: (key: string): unknown => moves.set(key, newest),

    /** The dialog on screen has been read. */
    see: (): void => store.setState(({dialogs}) => ({dialogs: seen(dialogs)})),

    /** Asks once more for a list that has failed. */
    async insist(): Promise<void> {
      if (failed === newest) await load(true)
    },

    /** Whatever is on its way is for somebody else. */
    reset(): void {
      shown = newest
      failed = undefined
      moves.clear()
    },
  }
}

export type DialogList = ReturnType<typeof createDialogList>
