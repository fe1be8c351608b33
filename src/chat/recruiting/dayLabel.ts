import {dateOf, daysAgo} from '../../text/times'

/** The time above a message: by the clock today, else "昨天" or the day. */
export function dayLabel(written: string | number | undefined, now = new Date()): string {
  if (!written) return ''
  const time = dateOf(written)
  if (Number.isNaN(time.getTime())) return String(written)
  const day = `${time.getMonth() + 1}月${time.getDate()}日`
  if (time.getFullYear() !== now.getFullYear()) return `${time.getFullYear()}年${day}`
  const ago = daysAgo(time, now)
  if (ago === 0) return `${time.getHours()}:${String(time.getMinutes()).padStart(2, '0')}`
  return ago === 1 ? '昨天' : day
}
