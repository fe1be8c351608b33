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

/**
 * Hands the launches of one page first to its frame and then to its first screen. One that comes before the screen
 * listens is kept for it.
 */
export function pageLaunches<Launch>() {
  const frame = new Set<(launch: Launch) => void>()
  const screen = new Set<(launch: Launch) => void>()
  let kept: {launch: Launch} | undefined

  return {
    deliver(launch: Launch): void {
      frame.forEach(listener => listener(launch))
      kept = screen.size === 0 ? {launch} : undefined
      screen.forEach(listener => listener(launch))
    },
    toFrame(listener: (launch: Launch) => void): () => void {
      frame.add(listener)
      return () => frame.delete(listener)
    },
    toScreen(listener: (launch: Launch) => void): () => void {
      screen.add(listener)
      if (kept) listener(kept.launch)
      kept = undefined
      return () => screen.delete(listener)
    },
  }
}
