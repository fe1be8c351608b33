import {on} from '../device/host'
import {newestHears} from '../device/newest'

/**
 * The launch event of one component. Its host page hears it from the moment the host asks for the component,
 * which is before anything of the page is drawn: an event that comes too early is kept for the page. Of several
 * pages of one component only the newest hears the event.
 */
export function launchChannel<Payload>(event: string) {
  const pages = newestHears<Payload>(event)
  let listening = false
  let expected = false
  let kept: {payload: Payload} | undefined

  return {
    /** The host asks for a new page. */
    expect(): void {
      expected = true
      if (pages.heard()) kept = undefined
      if (listening) return
      listening = true
      on<Payload>(event, payload => {
        if (expected || !pages.heard()) kept = {payload}
      })
    },

    listen(listener: (payload: Payload) => void): () => void {
      expected = false
      const stop = pages.listen(listener)
      if (kept) listener(kept.payload)
      kept = undefined
      return stop
    },
  }
}
