import {daysLater, formatTime, mondayOf} from '../text/times'
import type {Cycle} from './records'

/** The time that a report is about: the day by which the server files it, and how users read it. */
export type Period = {date: string; shown: string}
export type Week = [monday: string, sunday: string]

const dayText = (date: Date): string => formatTime(date, 'yyyy-mm-dd')

export function weekOf(date: Date): Week {
  const monday = mondayOf(date)
  return [dayText(monday), dayText(daysLater(6, monday))]
}

export function periodOf(cycle: Cycle | '', date: Date): Period {
  const day = dayText(date)
  const month = day.slice(0, 7)
  if (cycle === 3) return {date: `${month}-28`, shown: month}
  return {date: day, shown: cycle === 2 ? weekOf(date).join(' - ') : day}
}

/** The weeks that a report can be written for, the oldest first. */
export const weeksToChoose = (today: Date): Week[] => Array.from({length: 26}, (_, at) => weekOf(daysLater(7 * (at - 25), today)))

/** A week that is over is filed under its Friday. */
export function periodOfWeek([monday, sunday]: Week, today: Date): Period {
  const friday = dayText(daysLater(-2, new Date(`${sunday}T00:00`)))
  const isOver = dayText(today) >= sunday
  return {date: isOver ? friday : dayText(today), shown: `${monday} - ${sunday}`}
}

export type Span = {startTime: string; endTime: string}

const written = /(\d{4})\D(\d\d?)(?:\D(\d\d?))?/g

/** From when to when a period lasts. Pages and servers write it differently, such as "2024.03.04-2024.03.10". */
export function spanOf(cycle: Cycle | '', shown: string): Span | undefined {
  const [first, last = first] = [...shown.matchAll(written)].map(
    ([, year, month, day]) => new Date(Number(year), Number(month) - 1, Number(day ?? 1)),
  )
  if (!cycle || !first || !last) return undefined
  const [from, to] = {
    1: [first, first],
    2: [first, last],
    3: [new Date(first.getFullYear(), first.getMonth(), 1), new Date(first.getFullYear(), first.getMonth() + 1, 0)],
  }[cycle] as [Date, Date]
  return {startTime: `${dayText(from)} 00:00:00`, endTime: `${dayText(to)} 23:59:59`}
}
