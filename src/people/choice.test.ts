import {choose, takeOut, ticksOf, type Entry, type Limits} from './choice'

/** Each word is somebody, and each of its letters a key. */
const those = (words: string): Entry[] =>
  words
    .split(' ')
    .filter(Boolean)
    .map(word => ({keys: word.split('')}))
const words = (entries: readonly Entry[]): string => entries.map(({keys}) => keys.join('')).join(' ')

type Case = [why: string, chosen: string, more: string, then: string, limits?: Partial<Omit<Limits, 'barred'>>]

test.each<Case>([
  ['adds at the end', 'a b', 'c', 'a b c'],
  ['knows somebody by any key, within the added too', 'ax b', 'xy c cd', 'ax b c'],
  ['passes over who is barred', 'a', 'm b', 'a b'],
  ['lets a single choice replace the last', 'a', 'b', 'b', {most: 1}],
  ['keeps a single choice that is tapped by another row', 'a', 'a', 'a', {most: 1}],
  ['lets too many stand until the end', 'a b', 'c', 'a b c', {most: 2}],
  ['stops at the most', 'a b', 'c', 'a b', {most: 2, strict: true}],
])('choosing %s', (_, chosen, more, then, limits = {}) => {
  const next = choose(those(chosen), those(more), {barred: those('m'), ...limits})
  expect(words(next)).toBe(then)
})

test('taking out leaves those who share no key', () => {
  expect(words(takeOut(those('ax b c'), those('x c d')))).toBe('b')
})

test.each([
  ['a', 'on'],
  ['a b', 'on'],
  ['a c', 'off'],
  ['a m', 'on'],
  ['m', 'barred'],
  ['', 'barred'],
])('with a and b chosen and m barred, a row for "%s" is %s', (row, tick) => {
  expect(ticksOf(those('a b'), those('m'))(those(row))).toBe(tick)
})
