import {onFront} from '../device/front'
import type {Core} from './core'
import type {ImSessionRecord} from './records'

/** What the user has before him: pages of the host come and go on a chat, and may lie above each other. */
export function createView({profile, store, on}: Core) {
  const {keyOfDialog} = profile
  /** The screens that draw a dialog, the one in sight last: a further page of the host covers the one before. */
  let rooms: {screen: object; dialog: ImSessionRecord}[] = []

  /** the lists that show their dialog's newest messages, with its key */
  const lists = new Map<object, string>()

  const pages = new Set<object>()
  let inFront = true
  let watched = false
  function look(): void {
    const now = inFront && pages.size > 0
    if (now === watched) return
    watched = now
    on.watched(now)
  }
  onFront(now => {
    inFront = now
    look()
  })

  return {
    isShown: (): boolean => pages.size > 0,
    /** whether the user has the newest messages of a dialog before him */
    isInSight: (key: string): boolean => watched && [...lists.values()].includes(key),

    /** A dialog's newest messages are on screen, until the result is called. */
    see(dialog: ImSessionRecord): () => void {
      const list = {}
      lists.set(list, keyOfDialog(dialog))
      on.seen()
      return () => void lists.delete(list)
    },

    /** A page is there, until the result is called. */
    attend(): () => void {
      const page = {}
      pages.add(page)
      look()
      return () => {
        pages.delete(page)
        look()
      }
    },

    /** Each login has all screens enter once more, in any order: those that were there keep their places. */
    enter(dialog: ImSessionRecord, screen: object = dialog): void {
      const held = rooms.find(room => room.screen === screen)
      if (held) held.dialog = dialog
      else rooms.push({screen, dialog})
      if (rooms.at(-1)?.screen === screen) on.opened(dialog)
    },

    /** The user turns away from a dialog. The only one stays, with whoever serves there. */
    leave(dialog: ImSessionRecord, screen: object = dialog): void {
      rooms = rooms.filter(room => room.screen !== screen)
      const {open, messages, dialogs} = store.getState()
      const key = keyOfDialog(dialog)
      const below = rooms.at(-1)?.dialog
      if (profile.only || !open || keyOfDialog(open) !== key || (below && keyOfDialog(below) === key)) return
      // The row's label spoke of a card that has been seen, unless nothing came after it.
      const isPast = (row: ImSessionRecord) => keyOfDialog(row) === key && row.type !== messages[key]?.[0]?.type
      store.setState({open: undefined, dialogs: dialogs.map(row => (isPast(row) ? {...row, type: 0} : row))})
      // Its partner may have come back since it was opened.
      if (below) on.opened(dialogs.find(row => keyOfDialog(row) === keyOfDialog(below)) ?? below)
    },
  }
}

export type View = ReturnType<typeof createView>
