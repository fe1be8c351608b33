import {create} from 'zustand'

/*
 * The host's pages that this package draws right now. They all live at once; the user sees the one that was
 * launched or touched last.
 */

type HostPage = {
  id: number
  /** What the back key does on this page. */
  back: () => void
  /** The host has closed it, but keeps it for its next launch. */
  isKept?: boolean
  isTouched?: boolean
}

const usePages = create<{pages: readonly HostPage[]}>(() => ({pages: []}))
let lastId = 0

export const newPageId = (): number => (lastId += 1)

const change = (to: (pages: readonly HostPage[]) => readonly HostPage[]) => usePages.setState(({pages}) => ({pages: to(pages)}))
const without = (id: number, pages: readonly HostPage[]) => pages.filter(page => page.id !== id)
const pageBy = (id: number): HostPage | undefined => usePages.getState().pages.find(page => page.id === id)

export function openPage(page: HostPage): () => void {
  change(pages => [...pages, page])
  return () => change(pages => without(page.id, pages))
}

const touchHearers = new Set<(id: number) => void>()

/** Hears each touch of a page, and each launch that shows it again. */
export function onTouch(hear: (id: number) => void): () => void {
  touchHearers.add(hear)
  return () => void touchHearers.delete(hear)
}

export function touchPage(id: number): void {
  touchHearers.forEach(hear => hear(id))
  const page = pageBy(id)
  if (page && (frontPage() !== page || !page.isTouched))
    change(pages => [...without(id, pages), {...page, isKept: false, isTouched: true}])
}

/** The host has closed a page, but keeps it for its next launch. */
export function sinkPage(id: number): void {
  const page = pageBy(id)
  if (page) change(pages => [{...page, isKept: true}, ...without(id, pages)])
}

const frontOf = (pages: readonly HostPage[]): HostPage | undefined => pages.findLast(({isKept}) => !isKept)

export const frontPage = (): HostPage | undefined => frontOf(usePages.getState().pages)

/** Whether the user can still come to see the page. */
export function isOpenPage(id: number): boolean {
  const page = pageBy(id)
  return page !== undefined && !page.isKept
}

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

export const useIsFrontPage = (id: number): boolean => usePages(({pages}) => frontOf(pages)?.id === id)
