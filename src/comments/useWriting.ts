import type {ReactNode} from 'react'
import {useDrawer} from '../ui/overlays/drawers'
import {useWaiting} from '../ui/overlays/waiting'

/** What a drawer gets in which a comment is written. */
export type Writing = {
  /** stands there at first */
  text: string
  /** whoever clears the text has given it up */
  giveUp: () => void
  /** tells whether it arrived */
  send: (text: string) => Promise<boolean>
  close: () => void
}

/** `sendOnce` knows a comment again by `written`, however often it is sent. */
export type SendWritten = (text: string, written: object) => Promise<boolean>

/** Comments that aren't known to have arrived, by their writer and what they are about. */
const unsent = new Map<string, {text: string; failed: boolean}>()

/**
 * `write([userId, 'post', id], send)` opens the drawer. A text that doesn't arrive stands there again when it is next
 * opened for the same: `about` names the writer too, so that nobody else sees it.
 */
export function useWriting(draw: (writing: Writing) => ReactNode, options?: Parameters<typeof useDrawer>[1]) {
  const open = useDrawer<void, [Omit<Writing, 'close'>]>((close, writing) => draw({...writing, close}), options)
  const waitFor = useWaiting('正在发表...')

  return (about: readonly (string | number)[], send: SendWritten): void => {
    const key = about.join(' ')
    const last = unsent.get(key)
    void open({
      // Offered while it is on its way, it would be sent twice.
      text: last?.failed ? last.text : '',
      giveUp() {
        if (unsent.get(key)?.failed) unsent.delete(key)
      },
      async send(text) {
        const before = unsent.get(key)
        // Who writes the same words after others, or after he has cleared them, means a further comment.
        const written = before?.text === text ? before : {text, failed: false}
        unsent.set(key, written)
        written.failed = false
        const arrived = await waitFor(send(text, written))
        written.failed = !arrived
        // Another one may have been written meanwhile.
        if (!arrived) unsent.set(key, written)
        else if (unsent.get(key) === written) unsent.delete(key)
        return arrived
      },
    })
  }
}
