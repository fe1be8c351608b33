import type {ReactNode} from 'react'
import {useDrawer} from '../ui/overlays/drawers'
import {useWaiting} from '../ui/overlays/waiting'

/** What a drawer gets in which a comment is written. */
export type Writing = {
  /** stands there at first */
  text: string
  /** what has been written so far stands there again; whoever clears it has given it up */
  keep: (text: string) => void
  /** tells whether it arrived */
  send: (text: string) => Promise<boolean>
  close: () => void
}

/** `sendOnce` knows a comment again by `written`, however often it is sent. */
export type SendWritten = (text: string, written: object) => Promise<boolean>

/** What has been written, by its writer and what it is about. */
const drafts = new Map<string, string>()
/** Comments that aren't known to have arrived. */
const unsent = new Map<string, {text: string; failed: boolean}>()

/**
 * `write([userId, 'post', id], send)` opens the drawer. It closes easily, such as with the keyboard: a text that wasn't
 * sent, or didn't arrive, stands there again when it is next opened for the same. `about` names the writer too, so that
 * nobody else sees it.
 */
export function useWriting(draw: (writing: Writing) => ReactNode, options?: Parameters<typeof useDrawer>[1]) {
  const open = useDrawer<void, [Omit<Writing, 'close'>]>((close, writing) => draw({...writing, close}), options)
  const waitFor = useWaiting('正在发表...')

  return (about: readonly (string | number)[], send: SendWritten): void => {
    const key = about.join(' ')
    void open({
      text: drafts.get(key) ?? '',
      keep(text) {
        drafts.set(key, text)
        if (text === '' && unsent.get(key)?.failed) unsent.delete(key)
      },
      async send(text) {
        const before = unsent.get(key)
        // Who writes the same words after others, or after he has cleared them, means a further comment.
        const written = before?.text === text ? before : {text, failed: false}
        unsent.set(key, written)
        written.failed = false
        // Offered while it is on its way, it would be sent twice.
        drafts.delete(key)
        const arrived = await waitFor(send(text, written))
        written.failed = !arrived
        // Another one may have been written meanwhile.
        if (!arrived) {
          unsent.set(key, written)
          if (!drafts.get(key)) drafts.set(key, text)
        } else if (unsent.get(key) === written) unsent.delete(key)
        return arrived
      },
    })
  }
}
