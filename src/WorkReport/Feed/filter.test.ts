import {peopleIn} from '../../people/person'
import {additionsOf, chipText, nothingChosen, type ReportFeedFilter, type Tab} from './filter'

beforeEach(() => jest.useFakeTimers({now: new Date('2026-03-10T09:30:00')}))

const lastWeek = {dateJoinStart: '2026-03-03 09:30:00', dateJoinEnd: '2026-03-10 23:59:59'}
const days = ['2026-03-01', '2026-03-02'] as const
const templates = [{code: 't1', name: '日报'}]
const people = peopleIn('reportStaff', [{userId: 'u2'}])

test.each<[Tab, Partial<ReportFeedFilter> | undefined, object]>([
  ['other', undefined, lastWeek],
  ['mine', undefined, {}],
  ['mine', {}, lastWeek],
  [
    'other',
    {readState: '2', days, people},
    {readState: '2', dateJoinStart: '2026-03-01 00:00:00', dateJoinEnd: '2026-03-02 23:59:59', reportUserIds: ['u2']},
  ],
  ['mine', {templates, people}, {templateIds: ['t1'], recipients: ['u2'], ...lastWeek}],
])('reports of the tab "%s" with the filter %j', (tab, filter, asked) =>
  expect(additionsOf(tab, filter && {...nothingChosen, ...filter})).toEqual(asked),
)

test('the seven days go on with the clock', () => {
  additionsOf('other', undefined)
  jest.setSystemTime(new Date('2026-03-11T00:00:10'))
  expect(additionsOf('other', undefined)).toEqual({dateJoinStart: '2026-03-04 00:00:10', dateJoinEnd: '2026-03-11 23:59:59'})
})

test('west of China reports of its day are asked for, too', () => {
  jest.setSystemTime(new Date('2026-03-11T00:00:10'))
  jest.spyOn(Date.prototype, 'getDate').mockReturnValue(10)
  expect(additionsOf('other', undefined)).toMatchObject({dateJoinEnd: '2026-03-11 23:59:59'})
})

test('a chip names what was chosen', () =>
  expect(chipText({...nothingChosen, templates, emergency: 3, days})).toBe('日报+紧急+2026-03-01 00:00:00-2026-03-02 23:59:59'))
