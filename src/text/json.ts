/** What a foreign text holds, or undefined where it isn't JSON. Never throws. */
export function parseJson(text: unknown): unknown {
  if (typeof text !== 'string' || text === '') return undefined
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** A foreign record, or an empty one in its place. */
export const recordOf = (value: unknown): Record<string, unknown> => (isRecord(value) ? value : {})

/** The records of a foreign list; whatever else stands in it is left out. */
export const recordsOf = (value: unknown): Record<string, unknown>[] => (Array.isArray(value) ? value.filter(isRecord) : [])

/** The texts of a foreign list. */
export const textsOf = (value: unknown): string[] => (Array.isArray(value) ? value.filter(text => typeof text === 'string') : [])

export const numberOf = (value: unknown): number => {
  const number = Number(value)
  return Number.isFinite(number) ? number : 0
}

export const textOf = (value: unknown): string => (typeof value === 'string' ? value : '')

/** A text or an id, which may come as a number. */
export const wordOf = (value: unknown): string => (typeof value === 'number' ? String(value) : textOf(value))

/** An id as it came: whoever gave it as a number gets a number back. */
export const idOf = (value: unknown): number | string => (typeof value === 'number' ? value : textOf(value))
