/** Whatever can be chosen. Two entries that share a key are the same one. */
export type Entry = {readonly keys: readonly string[]}

export type Limits = {
  /** how many may be chosen; with 1 each choice replaces the one before it */
  most: number
  /** whether a choice beyond `most` is passed over; otherwise it stands, and the user hears of it at the end */
  strict: boolean
  /** who stands in the lists but can't be chosen, such as those who are members already */
  barred: readonly Entry[]
}

/** `barred`: nobody there can be chosen */
export type Tick = 'on' | 'off' | 'barred'

function among(entries: readonly Entry[]) {
  const known = new Set(entries.flatMap(({keys}) => keys))
  return {
    has: ({keys}: Entry): boolean => keys.some(key => known.has(key)),
    add: ({keys}: Entry): void => keys.forEach(key => known.add(key)),
  }
}

/** Adds one, a department or a whole level. Who is chosen already keeps their place. */
export function choose<Some extends Entry>(
  chosen: readonly Some[],
  entries: readonly Some[],
  {most = Infinity, strict = false, barred = []}: Partial<Limits> = {},
): readonly Some[] {
  const passedOver = among([...barred, ...chosen])
  const added: Some[] = []
  for (const entry of entries) {
    if (passedOver.has(entry)) continue
    passedOver.add(entry)
    added.push(entry)
  }
  if (added.length === 0) return chosen
  const next = most > 1 ? [...chosen, ...added] : added
  return strict && next.length > most ? chosen : next
}

/** Servers may name somebody twice. */
export const eachOnce = <Some extends Entry>(entries: readonly Some[]): readonly Some[] => choose([], entries)

export function takeOut<Some extends Entry>(chosen: readonly Some[], entries: readonly Entry[]): readonly Some[] {
  const gone = among(entries)
  return chosen.filter(entry => !gone.has(entry))
}

/**
 * Tells how a row is ticked that stands for one entry, or for all of a department or level. Make it once for a
 * choice and ask it for every row.
 */
export function ticksOf(chosen: readonly Entry[], barred: readonly Entry[]): (entries: readonly Entry[]) => Tick {
  const on = among(chosen)
  const shut = among(barred)
  return entries => {
    const free = entries.filter(entry => !shut.has(entry))
    if (free.length === 0) return 'barred'
    return free.every(on.has) ? 'on' : 'off'
  }
}
