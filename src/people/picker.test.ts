import {createDirectory, keptDirectory, type Department, type Questions} from './directory'
import {peopleIn, type Person} from './person'
import {createPicker} from './picker'
import {pickers, type PickerSettings} from './settings'

const records = (ids: string) => ids.split(' ').map(id => ({id, userId: id}))
const people = (ids: string): Person[] => peopleIn('staff', records(ids))
const department = (departmentId: string): Department => ({
  keys: [`department ${departmentId}`],
  companyId: 'c',
  departmentId,
  name: '',
  total: 2,
})

const inside: Record<string, string> = {sales: 'a b', service: 'b c'}

type Told = Partial<Questions> & {given?: string; most?: number}

/** A picker whose directory answers what the test says. */
function open(settings: PickerSettings, {given = '', most, ...questions}: Told = {}) {
  const everyone: Questions['everyone'] = async levels =>
    levels.flatMap(({departmentId}) => peopleIn(settings.people, records(inside[departmentId]!)))
  const picker = createPicker({
    settings,
    directory: createDirectory({everyone, ...questions}),
    given: people(given),
    barred: people('member'),
    most,
  })
  return {picker, chosen: async () => (await picker.people()).map(({staffId, userId}) => staffId || userId).join(' ')}
}

const failed = () => Promise.reject(new Error('refused'))

test.each<[string, Questions['details']]>([
  ['fails', failed],
  ['is short', async () => people('y')],
])('given people stay when the answer about them %s', async (_, details) => {
  const {picker, chosen} = open(pickers.staff, {details, given: 'x y'})
  await picker.complete()
  expect(await chosen()).toBe('x y')
})

test('who was taken out stays out when a late answer names them', async () => {
  let answer: (named: Person[]) => void = () => {}
  const later = () => new Promise<Person[]>(resolve => (answer = resolve))
  const {picker, chosen} = open(pickers.staff, {details: later, everyone: later, given: 'a x'})

  const completed = picker.complete()
  picker.correct(people('x'))
  answer(people('a x'))
  await completed
  const tapped = picker.tapDepartment(department('sales'), 'off')
  picker.correct(people('a'))
  answer(people('a b'))
  await tapped
  expect(await chosen()).toBe('b')
})

test('whoever was ticked and is still to be named is handed back too', async () => {
  let answer: (named: Person[]) => void = () => {}
  const {picker, chosen} = open(pickers.staff, {everyone: () => new Promise(resolve => (answer = resolve)), given: 'x'})
  void picker.tapDepartment(department('sales'), 'off')
  const handedBack = chosen()
  answer(people('a b'))
  expect(await handedBack).toBe('x a b')
})

test('a department or a level comes and goes with its own people only', async () => {
  const {picker, chosen} = open(pickers.staff, {given: 'x'})
  const level = department('service')
  const rows = {departments: [], people: []}
  await picker.tapDepartment(department('sales'), 'off')
  await picker.tapAll(level, rows, 'off')
  expect(await chosen()).toBe('x a b c')
  await picker.tapAll(level, rows, 'on')
  expect(await chosen()).toBe('x a')
})

test('where one is wanted, a department of several takes nobody’s place', async () => {
  const {picker, chosen} = open(pickers.staff, {given: 'x', most: 1})
  await picker.tapDepartment(department('sales'), 'off')
  await picker.tapAll(department('service'), {departments: [], people: []}, 'off')
  expect(await chosen()).toBe('x')
})

test('a department chosen itself is told in people at the end, and can be refused there', async () => {
  const {picker, chosen} = open(pickers.newMembers)
  const rows = {departments: [department('sales')], people: peopleIn('chatUser', records('b member'))}
  await picker.tapAll(department(''), rows, 'off')
  expect(await chosen()).toBe('b a')

  const refusing = open(pickers.newMembers, {everyone: failed})
  await refusing.picker.tapDepartment(department('sales'), 'off')
  await expect(refusing.chosen()).rejects.toThrow('refused')
})

test('a question that failed is asked again', async () => {
  const everyone = jest.fn().mockImplementationOnce(failed).mockResolvedValue(people('a'))
  const {picker, chosen} = open(pickers.staff, {everyone})
  await picker.tapDepartment(department('sales'), 'off')
  await picker.tapDepartment(department('sales'), 'off')
  expect(await chosen()).toBe('a')
})

test.each([
  ['staff', 1, true, true],
  ['candidates', 1, false, false],
  ['candidates', 50, false, true],
  ['reportStaff', 500, true, false],
  ['reportStaff', 500, false, true],
] as const)('"全选" for %s, at most %i, departments below: %p', (name, most, below, offered) => {
  const {picker} = open(pickers[name], {most})
  expect(picker.offersAll({departments: below ? [department('sales')] : [], people: []})).toBe(offered)
})

test('a picker that is opened again doesn’t wait for people whom the line has lost', async () => {
  const frequent = jest.fn(async () => people('a')).mockReturnValueOnce(new Promise(() => undefined))
  const opened = keptDirectory({frequent}, () => 'me')
  void opened()
    .ask('frequent')
    .catch(() => undefined)
  expect(await opened().ask('frequent')).toEqual(people('a'))
})
