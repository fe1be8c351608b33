import type {Pager} from '../ui/lists/pager'

const gap = 1000
let last = 0

/**
 * One gate for all loads at a list's end and all likes: of two asks within the gap only the first is let
 * through. A failed action doesn't count.
 */
export async function letThrough(action: () => unknown, refused?: () => void): Promise<void> {
  const now = Date.now()
  if (Math.abs(now - last) <= gap) return refused?.()
  const before = last
  last = now
  try {
    await action()
  } catch (error) {
    if (last === now) last = before
    throw error
  }
}

/** Loads at a list's end pass the gate. One that it refuses comes after the gap, or the list would stand still. */
export function throughGate<Paged extends Pager>(pager: Paged): Paged {
  let later: ReturnType<typeof setTimeout> | undefined
  async function more(): Promise<void> {
    clearTimeout(later)
    await letThrough(pager.more, () => {
      later = setTimeout(more, gap)
    })
  }
  return {...pager, more}
}
