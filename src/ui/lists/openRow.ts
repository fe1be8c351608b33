import {onTouch} from '../overlays/pages'

/* One row at most is swiped open, in all lists. */

let close: (() => void) | undefined
let touchBeside: ReturnType<typeof setTimeout> | undefined

export function closeOpenRow(): void {
  close?.()
  close = undefined
}

/** A row opens, and any other one closes. */
export function openRow(closeIt: () => void): void {
  if (close !== closeIt) close?.()
  close = closeIt
}

// A finger that comes down on the page closes the open row, unless it is on it.
onTouch(() => {
  if (close) touchBeside = setTimeout(closeOpenRow)
})

export function touchRow(closeIt: () => void): void {
  if (close === closeIt) clearTimeout(touchBeside)
}
