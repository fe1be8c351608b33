import {dayLabel} from './dayLabel'

const now = new Date(2026, 5, 1, 12)

test.each<[written: string | number | undefined, label: string, now?: Date]>([
  ['2026-06-01 09:05:00', '9:05'],
  [new Date(2026, 5, 1, 9, 5).getTime(), '9:05'],
  [String(new Date(2026, 5, 1, 9, 5).getTime()), '9:05'],
  ['2026-06-01 23:59:00', '昨天', new Date(2026, 5, 2, 12)],
  // The day before lies in another month.
  ['2026-05-31 23:59:00', '5月31日'],
  ['2026-05-30 10:00:00', '5月30日'],
  ['2023-05-06 10:00:00', '2023年5月6日'],
  [undefined, ''],
  ['soon', 'soon'],
])('%s reads %s', (written, label, at = now) => expect(dayLabel(written, at)).toBe(label))
