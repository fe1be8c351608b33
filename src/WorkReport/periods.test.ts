import {periodOf, periodOfWeek, spanOf, weekOf, weeksToChoose} from './periods'
import type {Cycle} from './records'

const day = (text: string) => new Date(`${text}T12:00`)

test.each<[Cycle, string, string, string]>([
  [1, '2024-03-10', '2024-03-10', '2024-03-10'],
  [2, '2024-03-10', '2024-03-10', '2024-03-04 - 2024-03-10'],
  [3, '2024-02-29', '2024-02-28', '2024-02'],
])('cycle %i on %s', (cycle, today, date, shown) => {
  expect(periodOf(cycle, day(today))).toEqual({date, shown})
})

test.each([
  ['2024-03-06', '2024-03-06', '2024-03-06'],
  ['2024-03-10', '2024-03-10', '2024-03-08'],
  ['2024-03-01', '2024-03-06', '2024-03-01'],
])('the week of %s, chosen on %s, is filed under %s', (inWeek, today, date) => {
  expect(periodOfWeek(weekOf(day(inWeek)), day(today)).date).toBe(date)
})

test('the weeks to choose end with the present one', () => {
  const weeks = weeksToChoose(day('2024-03-10'))
  expect([weeks.length, weeks[24], weeks[25]]).toEqual([26, ['2024-02-26', '2024-03-03'], ['2024-03-04', '2024-03-10']])
})

test.each<[Cycle | '', string, string?, string?]>([
  [1, '2024-03-04 星期一', '2024-03-04', '2024-03-04'],
  [2, '2024-03-04 - 2024-03-10', '2024-03-04', '2024-03-10'],
  [2, '2024.03.04-2024.03.10', '2024-03-04', '2024-03-10'],
  [3, '2024-02', '2024-02-01', '2024-02-29'],
  [3, '2024年2月', '2024-02-01', '2024-02-29'],
  ['', '2024-02'],
])('cycle %s written as %s', (cycle, shown, from = '', to = '') => {
  expect(spanOf(cycle, shown)).toEqual(from ? {startTime: `${from} 00:00:00`, endTime: `${to} 23:59:59`} : undefined)
})
