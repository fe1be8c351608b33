const two = (value: number): string => String(value).padStart(2, '0')
const day = 86_400_000

/** A time as a feed shows it: today "HH:mm", this year "MM-DD HH:mm", before that "YYYY-MM-DD". */
export function relativeTime(ms: number, now = Date.now()): string {
  const time = new Date(ms)
  const today = new Date(now)
  const clock = `${two(time.getHours())}:${two(time.getMinutes())}`
  const date = `${two(time.getMonth() + 1)}-${two(time.getDate())}`
  if (time.getDate() === today.getDate() && now - ms < day) return clock
  if (time.getFullYear() === today.getFullYear()) return `${date} ${clock}`
  return `${time.getFullYear()}-${date}`
}

/** "YYYY-MM-DD HH:mm:ss" as clocks in China show it, whatever the phone's time zone. */
export const chinaTime = (ms: number): string =>
  new Date(ms + 8 * 3_600_000).toISOString().slice(0, 19).replace('T', ' ')

/** Minutes and seconds, "02:05"; an hour is sixty minutes. */
export function duration(ms: number): string {
  const seconds = Math.floor(ms / 1000)
  return `${two(Math.floor(seconds / 60))}:${two(seconds % 60)}`
}
