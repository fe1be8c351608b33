import {on} from '../device/host'
import {isRecord} from '../text/json'

/** What the host sends with a launch. */
export type Sent = Record<string, unknown>

type Take = (sent: Sent) => void

type Hearer = {
  take: Take
  /** its own event is still to come */
  waits: boolean
  since: number
}

/** Launch event -> the open pages that hear it, in the order in which the host asked for them. */
const pages = new Map<string, Hearer[]>()

/** A page whose event hasn't come by then, in ms, may never get one, and doesn't take another page's. */
const patience = 10_000

/**
 * Hears a launch event for a page from the moment the host asks for the page. An event goes to the page that has
 * waited longest for its own, but not for too long; where none waits, to the newest page. Components may share an event.
 * What isn't a record is no launch.
 */
export function hearLaunches(event: string, take: Take): () => void {
  if (!pages.has(event)) {
    pages.set(event, [])
    on(event, sent => {
      const open = pages.get(event)!
      const isDue = ({waits, since}: Hearer) => waits && Math.abs(Date.now() - since) < patience
      const to = open.find(isDue) ?? open.findLast(({waits}) => waits) ?? open.at(-1)
      if (!to || !isRecord(sent)) return
      to.waits = false
      to.take(sent)
    })
  }
  const own = {take, waits: true, since: Date.now()}
  pages.set(event, [...pages.get(event)!, own])
  return () =>
    void pages.set(
      event,
      pages.get(event)!.filter(other => other !== own),
    )
}
