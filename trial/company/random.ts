/** Numbers that look random and are the same in every run. */
export function seeded(seed: number) {
  let state = seed * 2654435761 + 1
  const next = (): number => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
  const below = (limit: number): number => Math.floor(next() * limit)
  return {
    next,
    below,
    between: (from: number, to: number): number => from + below(to - from + 1),
    pick: <Item>(items: readonly Item[]): Item => items[below(items.length)]!,
    chance: (part: number): boolean => next() < part,
  }
}

export type Random = ReturnType<typeof seeded>
