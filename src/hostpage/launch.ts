import {on} from '../device/host'

/**
 * The launch event of one component. Its host page hears it from the moment the host asks for the component,
 * which is before anything of the page is drawn: an event that comes too early is kept for the page. Of several
 * pages of one component only the newest hears the event.
 */
export function launchChannel<Payload>(event: string) {
  let off: (() => void) | undefined
  let expected = false
  let kept: {payload: Payload} | undefined
  let listeners: ((payload: Payload) => void)[] = []

  return {
    /** The host asks for a new page. */
    expect(): void {
      expected = true
      if (listeners.length > 0) kept = undefined
      off ??= on<Payload>(event, payload => {
        if (expected || listeners.length === 0) kept = {payload}
        listeners.at(-1)?.(payload)
      })
    },

    listen(listener: (payload: Payload) => void): () => void {
      listeners = [...listeners, listener]
      expected = false
      if (kept) listener(kept.payload)
      kept = undefined
      return () => {
        listeners = listeners.filter(other => other !== listener)
      }
    },
  }
}

export type LaunchChannel<Payload> = ReturnType<typeof launchChannel<Payload>>
