import {silenced, withOnTop} from './dialogs'
import {recruiter} from './profiles'

const row = (name: string) => ({fid: name, state: name === 'silent' ? 4 : 1})
const names = (rows: {fid?: string}[]) => rows.map(({fid}) => fid).join(' ')

test.each([
  ['a', 'b a silent'],
  ['b', 'a b silent'],
])('%s falls silent', (name, expected) => {
  const rows = ['a', 'b', 'silent'].map(row)
  expect(names(silenced(rows, rows.find(({fid}) => fid === name)!))).toBe(expected)
})

test('a recruiter’s system messages stay on top', () =>
  expect(names(withOnTop(['0', 'a'].map(row), row('b'), recruiter.isPinned))).toBe('0 b a'))
