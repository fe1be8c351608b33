import {create} from 'zustand'

/*
 * The host's pages that this package draws right now. They all live at once; the user sees the one that was
 * launched or touched last.
 */

export type Page = {
  id: number
  /** What the back key does on this page. */
  back: () => void
}

const usePages = create<{pages: readonly Page[]}>(() => ({pages: []}))
let lastId = 0

export const newPageId = (): number => (lastId += 1)

export function openPage(page: Page): () => void {
  usePages.setState(({pages}) => ({pages: [...pages, page]}))
  return () => usePages.setState(({pages}) => ({pages: pages.filter(other => other !== page)}))
}

export function touchPage(id: number): void {
  const {pages} = usePages.getState()
  const page = pages.find(other => other.id === id)
  if (page && page !== pages.at(-1)) usePages.setState({pages: [...pages.filter(other => other !== page), page]})
}

/** The host has closed a page, but keeps it for its next launch. */
export function sinkPage(id: number): void {
  const isIt = (page: Page) => page.id === id
  usePages.setState(({pages}) => ({pages: [...pages.filter(isIt), ...pages.filter(page => !isIt(page))]}))
}

export const frontPage = (): Page | undefined => usePages.getState().pages.at(-1)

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
 * The same, but the host can show a page without a word, so those below the front don't wait longer than it takes to
 * go one after another.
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

export const useIsFrontPage = (id: number): boolean => usePages(({pages}) => pages.at(-1)?.id === id)
