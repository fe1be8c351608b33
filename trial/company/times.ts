export const hour = 3_600_000
export const day = 24 * hour

/** A time as the company's servers write it: by the clock in China, wherever they run. */
export const timeText = (ms: number): string => new Date(ms + 8 * hour).toISOString().slice(0, 19).replace('T', ' ')
export const dayText = (ms: number): string => timeText(ms).slice(0, 10)
