import type {Pager} from '../ui/lists/pager'
import {CircleUtils} from './CircleUtils'

const gap = 1000

/** Loads at a list's end pass the circle's gate. One that it refuses comes after the gap, or the list would stand still. */
export function throughGate<Paged extends Pager>(pager: Paged): Paged {
  let later: ReturnType<typeof setTimeout> | undefined
  async function more(): Promise<void> {
    clearTimeout(later)
    await CircleUtils.stopMove(pager.more, gap, () => {
      later = setTimeout(more, gap)
    })
  }
  return {...pager, more}
}
