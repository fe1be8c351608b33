/*
 * The host's pages that this package draws right now. They all live at once; the user sees the one that was
 * launched or touched last.
 */

export type Page = {
  id: number
  /** What the back key does on this page. */
  back: () => void
}

let pages: Page[] = []
let lastId = 0

export const newPageId = (): number => (lastId += 1)

export function openPage(page: Page): () => void {
  pages = [...pages, page]
  return () => {
    pages = pages.filter(other => other !== page)
  }
}

export function touchPage(id: number): void {
  const page = pages.find(other => other.id === id)
  if (page && page !== pages.at(-1)) pages = [...pages.filter(other => other !== page), page]
}

export const frontPage = (): Page | undefined => pages.at(-1)
