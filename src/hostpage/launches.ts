import {on} from '../device/host'

type Hearer = {
  /** its own event is still to come */
  waits: boolean
  take: (sent: unknown) => void
}

/** Launch event -> the open pages that hear it, in the order in which the host asked for them. */
const pages = new Map<string, (Hearer & {since: number})[]>()

/** A page whose event hasn't come by then, in ms, may never get one, and doesn't take another page's. */
const patience = 10_000

/**
 * Hears a launch event for a page from the moment the host asks for the page. An event goes to the page that has
 * waited longest for its own, but not for too long; where none waits, to the newest page. Components may share an event.
 */
export function hearLaunches(event: string, page: Hearer): () => void {
  if (!pages.has(event)) {
    pages.set(event, [])
    on(event, sent => {
      const open = pages.get(event)!
      const isDue = ({waits, since}: (typeof open)[number]) => waits && Date.now() - since < patience
      const to = open.find(isDue) ?? open.findLast(({waits}) => waits) ?? open.at(-1)
      if (!to || sent === undefined || sent === null) return
      to.waits = false
      to.take(sent)
    })
  }
  const own = {...page, since: Date.now()}
  pages.set(event, [...pages.get(event)!, own])
  return () =>
    void pages.set(
      event,
      pages.get(event)!.filter(other => other !== own),
    )
}
