import {create} from 'zustand'

/*
 * The host's pages that this package draws right now. They all live at once; the user sees the one that was
 * launched or touched last.
 */

type HostPage = {
  id: number
  /** What the back key does on this page. */
  back: () => void
}

const usePages = create<{pages: readonly HostPage[]}>(() => ({pages: []}))
/** Pages that the host has closed, but keeps for their next launch. */
const kept = new Set<number>()
let lastId = 0

export const newPageId = (): number => (lastId += 1)

export function openPage(page: HostPage): () => void {
  usePages.setState(({pages}) => ({pages: [...pages, page]}))
  return () => usePages.setState(({pages}) => ({pages: pages.filter(other => other !== page)}))
}

const touchHearers = new Set<(id: number) => void>()

/** Hears each touch of a page, and each launch that shows it again. */
export function onTouch(hear: (id: number) => void): () => void {
  touchHearers.add(hear)
  return () => void touchHearers.delete(hear)
}

export function touchPage(id: number): void {
  touchHearers.forEach(hear => hear(id))
  const wasKept = kept.delete(id)
  const {pages} = usePages.getState()
  const page = pages.find(other => other.id === id)
  if (page && (wasKept || page !== pages.at(-1))) usePages.setState({pages: [...pages.filter(other => other !== page), page]})
}

/** The host has closed a page, but keeps it for its next launch. */
export function sinkPage(id: number): void {
  kept.add(id)
  const isIt = (page: HostPage) => page.id === id
  usePages.setState(({pages}) => ({pages: [...pages.filter(isIt), ...pages.filter(page => !isIt(page))]}))
}

const frontOf = (pages: readonly HostPage[]): HostPage | undefined => pages.findLast(({id}) => !kept.has(id))

export const frontPage = (): HostPage | undefined => frontOf(usePages.getState().pages)

/** Whether the user can still come to see the page. */
export const isOpenPage = (id: number): boolean => !kept.has(id) && usePages.getState().pages.some(page => page.id === id)

/** Runs `act` as soon as the page is in front, which may be now. The result gives it up. */
export function whenInFront(id: number, act: () => void): () => void {
  if (frontPage()?.id === id) {
    act()
    return () => undefined
  }
  const off = usePages.subscribe(() => {
    if (frontPage()?.id !== id) return
    off()
    act()
  })
  return off
}

const pause = 2000

/**
 * Runs `act` when the page is in front, or when its turn has come: the host can show a page without a word, so those
 * below the front don't wait longer than it takes to go one after another.
 */
export function inTurnOf(id: number, act: () => void): () => void {
  const place = [...usePages.getState().pages].reverse().findIndex(page => page.id === id)
  const timer = setTimeout(() => {
    off()
    act()
  }, place * pause)
  const off = whenInFront(id, () => {
    clearTimeout(timer)
    act()
  })
  return () => {
    clearTimeout(timer)
    off()
  }
}

export const useIsFrontPage = (id: number): boolean => usePages(({pages}) => frontOf(pages)?.id === id)
