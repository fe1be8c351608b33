import {addOlder, giveUp, joinNewest, markRead, oldestId, receive} from './messages'
import type {ImMessageRecord} from './records'

/** A number is a message that the server knows, a letter one that only this phone does. */
const message = (name: number | string): ImMessageRecord =>
  typeof name === 'number'
    ? {flowId: `${name}`, type: 10001, id: name}
    : {flowId: name, type: 10001, sending: {at: 5}}

const names = (list: ImMessageRecord[]) => list.map(({flowId}) => flowId).join(' ')

test.each([
  ['the first page of a dialog in which something was written already', ['a'], [1, 2, 3], 'a 3 2 1'],
  ['a page that overlaps', ['b', 4, 'a', 3, 2, 1], [2, 3, 4, 5], '5 b 4 a 3 2 1'],
  ['a page that overtook newer messages', [6, 5, 2, 1], [2, 3, 4], '6 5 4 3 2 1'],
  ['a page that leaves a gap: the older part is asked for again', [9, 2, 'a', 1], [5, 6, 7, 8, 9], 'a 9 8 7 6 5'],
  ['an empty page', ['a', 1], [], 'a 1'],
])('the newest page joins: %s', (_, held, page, expected) =>
  expect(names(joinNewest(held.map(message), page.map(message)))).toBe(expected))

test('an older page goes below, also when it overlaps', () => {
  const list = addOlder(['b', 5, 'a'].map(message), [3, 4, 5].map(message))
  expect(names(list)).toBe('b 5 a 4 3')
  expect(oldestId(list)).toBe(3)
  expect(names(addOlder(list, [message(1), {...message('b'), id: 2}]))).toBe('5 a 4 3 b 1')
})

test("the server's copy settles a message, and leaves an own picture as it is on the phone", () => {
  const picture = {flowId: 'p', type: 10002, body: 'local', sending: {at: 5}}
  const [settled] = receive([picture], {flowId: 'p', type: 10002, id: 7, body: 'remote', markread: 0})
  expect(settled).toEqual({flowId: 'p', type: 10002, id: 7, body: 'local', markread: 0})
  expect(giveUp([settled!], 9)).toEqual([settled])
})

test('a page that was on its way while the other side read takes no mark back', () => {
  const list = markRead([message(2), message(1)], 2)
  const late = [1, 2].map(name => ({...message(name), markread: 0}))
  expect(joinNewest(list, late).map(({markread}) => markread)).toEqual([1, 0])
})

test('a message that didn’t arrive can’t have been read', () =>
  expect(markRead([message('a'), message(1)]).map(({markread}) => markread)).toEqual([undefined, 1]))
