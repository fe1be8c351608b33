import {agoText, chinaTime, dateOf, duration, formatTime, messageTime, monthsBefore, relativeTime} from './times'

test.each([
  ['ten minutes ago', '2026-03-05T09:50:00', '09:50'],
  ['yesterday', '2026-03-04T23:10:00', '03-04 23:10'],
  ['the same day a month ago', '2026-02-05T10:30:00', '02-05 10:30'],
  ['last year', '2025-12-31T23:59:00', '2025-12-31'],
])('a time of %s', (_, time, shown) => {
  expect(relativeTime(new Date(time).getTime(), new Date('2026-03-05T10:00:00').getTime())).toBe(shown)
})

test.each([
  ['today', '2026-03-01T09:05', '09:05'],
  ['the last day of the month before', '2026-02-28T09:05', '2月28日 09:05'],
  ['later this month', '2026-03-02T09:05', '3月02日 09:05'],
  ['last year', '2025-03-01T09:05', '2025年3月01日 09:05'],
  ['unknown time', 0, ''],
])('a message of %s', (_, time, shown) =>
  expect(messageTime(time ? new Date(time).getTime() : 0, new Date('2026-03-01T10:00').getTime())).toBe(shown),
)

test.each([
  ['in the future', '2026-03-05 10:00:01', '刚刚'],
  ['almost five minutes ago', '2026-03-05 09:55:01', '刚刚'],
  ['an hour ago', '2026-03-05 09:00:00', '60分钟前'],
  ['a day ago', '2026-03-04 10:00:00', '24小时前'],
  ['before that', '2026-03-04 09:59:59', '03月04日'],
  ['last year', '2025-12-31 23:59:59', '2025-12-31'],
])('what was %s', (_, time, shown) => expect(agoText(time, Date.parse('2026-03-05T10:00+08:00'))).toBe(shown))

test.each([
  ['2026-08-29 12:00:00', [2026, 8, 29, 12, 0, 0]],
  ['2026/08/29 12:05:07', [2026, 8, 29, 12, 5, 7]],
  ['2026-8-9 7:05', [2026, 8, 9, 7, 5, 0]],
  ['2026-08-29T12:00:00.123456', [2026, 8, 29, 12, 0, 0]],
  ['2026-08-29', [2026, 8, 29, 0, 0, 0]],
  ['2026-08', [2026, 8, 1, 0, 0, 0]],
  [String(new Date(2026, 7, 29, 12).getTime()), [2026, 8, 29, 12, 0, 0]],
])('the date %s is read by the phone’s clock', (text, [year, month, ...rest]) =>
  expect(dateOf(text)).toEqual(new Date(year!, month! - 1, ...(rest as [number]), text.includes('.') ? 123 : 0)),
)

test.each(['2026-08-29T04:00:00Z', '2026-08-29T12:00:00.000+0800', '2026-08-29 12:00:00+08:00'])('the zone of %s counts', text =>
  expect(dateOf(text).getTime()).toBe(Date.UTC(2026, 7, 29, 4)),
)

test.each(['', 'soon', '2026-13-01', '12:00', '2026-08-29 25:00'])('"%s" is no date', text =>
  expect(dateOf(text).getTime()).toBeNaN(),
)

test('a time for the servers is that of China', () => expect([0, 1e300].map(chinaTime)).toEqual(['1970-01-01 08:00:00', '']))

test.each([
  [14_000, '00:14'],
  [125_500, '02:05'],
  [3_725_000, '62:05'],
])('%i ms last %s', (ms, shown) => expect(duration(ms)).toBe(shown))

test('times of the office screens', () => {
  expect(formatTime('2024-03-05 07:08:09')).toBe('2024-03-05 07:08:09')
  expect(formatTime(new Date(2024, 2, 5), 'mm-dd')).toBe(' 03:05')
  expect([formatTime(''), formatTime(1, 'dd')]).toEqual(['', ''])
})

test.each([
  ['2023-08-31', 6, '2023-03-03'],
  ['2024-08-31', 6, '2024-03-02'],
  ['2024-02-29', 12, '2023-03-01'],
])('%s less %i months is %s', (day, months, earlier) => {
  expect(formatTime(monthsBefore(months, new Date(`${day}T12:00:00`)), 'yyyy-mm-dd')).toBe(earlier)
})
