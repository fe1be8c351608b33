import {createGate} from '../tasks/gate'
import type {Pager} from '../ui/lists/pager'

const gap = 1000

/** One gate for all loads at a list's end. */
const isLetThrough = createGate(gap)

/** Loads at a list's end pass the gate. One that it refuses comes after the gap, or the list would stand still. */
export function throughGate<Paged extends Pager>(pager: Paged): Paged {
  let later: ReturnType<typeof setTimeout> | undefined
  async function more(): Promise<void> {
    clearTimeout(later)
    if (isLetThrough()) await pager.more()
    else later = setTimeout(more, gap)
  }
  return {...pager, more}
}
