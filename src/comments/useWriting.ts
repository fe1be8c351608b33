import type {ReactNode} from 'react'
import {useDrawer} from '../ui/overlays/drawers'
import {useWaiting} from '../ui/overlays/waiting'

/** What a drawer gets in which a comment is written. */
export type Writing = {
  /** stands there at first */
  text: string
  /** tells whether it arrived */
  send: (text: string) => Promise<boolean>
  close: () => void
}

/** Texts that have not arrived, by their writer and what they are about. */
const unsent = new Map<string, string>()

/**
 * `write([userId, 'post', id], send)` opens the drawer. A text that doesn't arrive stands there again when it is next
 * opened for the same: `about` names the writer too, so that nobody else sees it.
 */
export function useWriting(draw: (writing: Writing) => ReactNode, options?: Parameters<typeof useDrawer>[1]) {
  const open = useDrawer<void, [Omit<Writing, 'close'>]>((close, writing) => draw({...writing, close}), options)
  const waitFor = useWaiting('正在发表...')

  return (about: readonly (string | number)[], send: Writing['send']): void => {
    const key = about.join(' ')
    void open({
      text: unsent.get(key) ?? '',
      async send(text) {
        // Offered while it is on its way, it would be sent twice.
        unsent.delete(key)
        const arrived = await waitFor(send(text))
        if (!arrived) unsent.set(key, text)
        return arrived
      },
    })
  }
}
