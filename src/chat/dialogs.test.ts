import {rowAfter, silenced, withOnTop} from './dialogs'
import {recruiter} from './profiles'

const row = (name: string) => ({fid: name, state: name === 'silent' ? 4 : 1})
const names = (rows: {fid?: string}[]) => rows.map(({fid}) => fid).join(' ')

test.each([
  ['a', 'b a silent'],
  ['b', 'a b silent'],
])('%s falls silent', (name, expected) => {
  const rows = ['a', 'b', 'silent'].map(row)
  expect(
    names(
      silenced(
        rows,
        rows.find(({fid}) => fid === name)!,
      ),
    ),
  ).toBe(expected)
})

test.each([
  ['{"content":"hello"}', 'hello'],
  ['{"content":138}', '138'],
  ['{"content":"two\nlines"}', 'two\nlines'],
  ['no JSON', 'no JSON'],
  ['{}', 'before'],
])('a row shows the last words: %s', (body, words) =>
  expect(rowAfter({content: 'before'}, {flowId: 'f', type: 10001, body}, {unread: false, texts: ['content']}).content).toBe(
    words,
  ),
)

test('a recruiter’s system messages stay on top', () =>
  expect(names(withOnTop(['0', 'a'].map(row), row('b'), recruiter.isPinned))).toBe('0 b a'))
