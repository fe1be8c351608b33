import {additionsOf, chipText, type ReportFeedFilter, type Tab} from './filter'

beforeEach(() => jest.useFakeTimers({now: new Date('2026-03-10T09:30:00')}))

const lastWeek = {dateJoinStart: '2026-03-03 09:30:00', dateJoinEnd: '2026-03-10 23:59:59'}
const march = {dateJoinStart: '2026-03-01 00:00:00', dateJoinEnd: '2026-03-02 23:59:59'}

test.each<[Tab, ReportFeedFilter | undefined, object]>([
  ['other', undefined, lastWeek],
  ['mine', undefined, {}],
  ['mine', {}, lastWeek],
  ['other', {readState: '2', ...march}, {readState: '2', ...march}],
  ['mine', {templateId: ['t1'], recipient: ['u2']}, {templateIds: ['t1'], recipients: ['u2'], ...lastWeek}],
])('reports of the tab "%s" with the filter %j', (tab, filter, asked) => expect(additionsOf(tab, filter)).toEqual(asked))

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
  expect(chipText({templateId: ['t1'], templateName: '日报', emergency: 3, emergencyText: '紧急', ...march})).toBe(
    '日报+紧急+2026-03-01 00:00:00-2026-03-02 23:59:59',
  ))
