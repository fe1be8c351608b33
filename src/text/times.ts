import {textOf} from './json'

const two = (value: number): string => String(value).padStart(2, '0')
const minute = 60_000
const day = 86_400_000

/** A time as a feed shows it: today "HH:mm", this year "MM-DD HH:mm", before that "YYYY-MM-DD"; empty for none. */
export function relativeTime(ms: number, now = Date.now()): string {
  if (!ms) return ''
  const time = new Date(ms)
  const today = new Date(now)
  const clock = `${two(time.getHours())}:${two(time.getMinutes())}`
  const date = `${two(time.getMonth() + 1)}-${two(time.getDate())}`
  if (time.getDate() === today.getDate() && now - ms < day) return clock
  if (time.getFullYear() === today.getFullYear()) return `${date} ${clock}`
  return `${time.getFullYear()}-${date}`
}

/** For a time of this year. Only within a month is the day before "昨天". */
export const daysAgo = (time: Date, today: Date): number =>
  time.getMonth() === today.getMonth() ? today.getDate() - time.getDate() : -1

/** A message's time; empty for none. */
export function messageTime(ms: number, now = Date.now()): string {
  if (!ms) return ''
  const time = new Date(ms)
  const today = new Date(now)
  const clock = `${two(time.getHours())}:${two(time.getMinutes())}`
  const date = `${time.getMonth() + 1}月${two(time.getDate())}日 ${clock}`
  if (time.getFullYear() !== today.getFullYear()) return `${time.getFullYear()}年${date}`
  const ago = daysAgo(time, today)
  return ago === 0 ? clock : ago === 1 ? `昨天 ${clock}` : date
}

/** "YYYY-MM-DD HH:mm:ss" as clocks in China show it, whatever the phone's time zone; empty for what is no time. */
export function chinaTime(ms: number): string {
  const time = new Date(ms + 8 * 3_600_000)
  return Number.isNaN(time.getTime()) ? '' : time.toISOString().slice(0, 19).replace('T', ' ')
}

/** How long ago it was by a clock in China, "YYYY-MM-DD HH:mm:ss"; the date where that is more than a day. */
export function agoText(time: string, now = Date.now()): string {
  const age = now - chinaDate(time).getTime()
  if (Number.isNaN(age)) return ''
  const [date = ''] = time.split(' ')
  const [year, month, days] = date.split('-')
  if (age >= 0 && new Date(now).getFullYear() > Number(year)) return date
  if (age > day) return `${month}月${days}日`
  if (age < 5 * minute) return '刚刚'
  return age > 60 * minute ? `${Math.floor(age / (60 * minute))}小时前` : `${Math.floor(age / minute)}分钟前`
}

/** Minutes and seconds, "02:05"; an hour is sixty minutes. */
export function duration(ms: number): string {
  const seconds = Math.floor(ms / 1000)
  return `${two(Math.floor(seconds / 60))}:${two(seconds % 60)}`
}

const written =
  /^\s*(\d{4})[-/](\d\d?)(?:[-/](\d\d?))?(?:[T ]+(\d\d?):(\d\d)(?::(\d\d)(?:\.(\d{1,3})\d*)?)?)?\s*(?:(Z)|([+-]\d\d):?(\d\d))?\s*$/i

/**
 * A time as servers write it: ms, also as a text, a date, or "YYYY-MM-DD HH:mm:ss" with more or less of it. Where it names
 * no zone that is the phone's, unless it is `usually` another. Engines differ in what else they read, so all of it becomes
 * the one form that each of them knows.
 */
export function dateOf(time: Date | string | number, usually = ''): Date {
  if (typeof time !== 'string') return new Date(time)
  if (/^\d{11,}$/.test(time)) return new Date(Number(time))
  const parts = written.exec(time)
  if (!parts) return new Date(NaN)
  const [, year, month = '', days = '1', hours = '0', minutes = '0', seconds = '0', ms = '', utc, zone, zoneMinutes] = parts
  const [date, clock] = [
    [month, days],
    [hours, minutes, seconds],
  ].map(list => list.map(part => part.padStart(2, '0')))
  const offset = utc ? 'Z' : zone ? `${zone}:${zoneMinutes}` : usually
  return new Date(`${year}-${date!.join('-')}T${clock!.join(':')}.${ms.padEnd(3, '0')}${offset}`)
}

/** A time that servers write by a clock in China. */
export const chinaDate = (time: string | number): Date => dateOf(time, '+08:00')

/** Local time by one of the patterns that the office screens use; empty for what is no time, or another pattern. */
export function formatTime(time: Date | string | number | null | undefined, pattern = ''): string {
  if (time === null || time === undefined || time === '') return ''
  const date = dateOf(time)
  if (Number.isNaN(date.getTime())) return ''
  const year = String(date.getFullYear()).padStart(4, '0')
  const [month, days] = [two(date.getMonth() + 1), two(date.getDate())]
  const minutes = `${two(date.getHours())}:${two(date.getMinutes())}`
  const patterns: Record<string, string> = {
    '': `${year}-${month}-${days} ${minutes}:${two(date.getSeconds())}`,
    'yyyy-mm-dd hh:mm': `${year}-${month}-${days} ${minutes}`,
    'yyyy-mm-dd': `${year}-${month}-${days}`,
    'yyyy-mm': `${year}-${month}`,
    'mm-dd': ` ${month}:${days}`,
    'hh:mm': ` ${minutes}`,
    yyyy: year,
    'dd.mm hh:mm': `${month}.${days} ${minutes}`,
    'dd-mm hh:mm': `${month}-${days} ${minutes}`,
  }
  return patterns[pattern] ?? ''
}

/** A foreign record's time, written by a pattern; empty where there is none. */
export const readTime = (value: unknown, pattern?: string): string =>
  formatTime(typeof value === 'number' ? value : textOf(value), pattern)

export const daysLater = (days: number, from: Date): Date => new Date(from.getFullYear(), from.getMonth(), from.getDate() + days)

/** The day with which a week begins. */
export const mondayOf = (date: Date): Date => daysLater(-((date.getDay() + 6) % 7), date)

/** The same day some months earlier; a day that the month lacks runs on into the next one. */
export function monthsBefore(months: number, from = new Date()): Date {
  return new Date(from.getFullYear(), from.getMonth() - months, from.getDate())
}
