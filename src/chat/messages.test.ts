import {addOlder, giveUp, joinNewest, markRead, receive, runOf} from './messages'
import type {ImMessageRecord} from './records'

/** A number is a message that the server knows, a letter one that only this phone does. */
const message = (name: number | string): ImMessageRecord =>
  typeof name === 'number' ? {flowId: `${name}`, type: 10001, id: name} : {flowId: name, type: 10001, sending: {at: 5}}

const names = (list: ImMessageRecord[]) => list.map(({flowId}) => flowId).join(' ')

test.each([
  ['the first page of a dialog in which something was written already', ['a'], 0, [1, 2, 3], 'a 3 2 1', 1],
  ['a page that overlaps', ['b', 4, 'a', 3, 2, 1], 4, [2, 3, 4, 5], '5 b 4 a 3 2 1', 1],
  ['a page that overtook newer messages', [6, 5, 2, 1], 6, [2, 3, 4], '6 5 4 3 2 1', 1],
  ['a page that leaves a gap: the older part is asked for again', [9, 2, 'a', 1], 2, [5, 6, 7, 8, 9], 'a 9 8 7 6 5', 5],
  ['a page that only reaches what has come since the line was lost', [7, 6, 5, 1], 1, [5, 6, 7], '7 6 5', 5],
  ['an own text that the server had all along', ['a', 1], 1, [3, 'a', 4], '4 a 3', 3],
  ['an empty page', ['a', 1], 1, [], 'a 1', 1],
])('the newest page joins: %s', (_, held, cut, page, expected, begins) => {
  // What stands in a page has a number: the one after its older neighbour's.
  const known = page.map((name, at) => ({...message(name), id: typeof name === 'number' ? name : Number(page[at - 1]) + 0.5}))
  const list = held.map(message)
  const [joined, run] = joinNewest(list, known, {...runOf(list), cut})
  expect([names(joined), run]).toEqual([expected, {begins}])
})

test('what the phone has offered stays before the answer to it', () => {
  const list = [message(9), {flowId: 'offer', type: 100050}]
  expect(names(joinNewest(list, [message(8), message(9)], runOf(list))[0])).toBe('9 offer 8')
})

test('an older page goes below, also when it overlaps', () => {
  const held = ['b', 5, 'a'].map(message)
  const [list, run] = addOlder(held, [3, 4, 5].map(message), runOf(held))
  expect([names(list), run.begins]).toEqual(['b 5 a 4 3', 3])
  expect(names(addOlder(list, [message(1), {...message('b'), id: 2}], run)[0])).toBe('5 a 4 3 b 1')
})

test.each([
  ['frames that overtook each other', [], [3, 1, 2], '3 2 1'],
  ['an own text that the server took after others', [2, 'a', 1], [{...message('a'), id: 3}], 'a 2 1'],
  ['two copies of one text, the older one last', [1], [{...message('a'), id: 3}, 2, {...message('a'), id: 0.5}], 'a 2 1'],
])('messages stand in the order of the server: %s', (_, held, heard, expected) => {
  const come = heard.map(one => (typeof one === 'number' ? message(one) : one))
  expect(names(come.reduce(receive, held.map(message)))).toBe(expected)
})

test('a late copy brings nothing back that was recalled', () => {
  const recalled = {...message(1), type: 10004, body: 'recalled'}
  expect(receive([recalled], {...message(1), body: 'text'})).toEqual([recalled])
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
  expect(joinNewest(list, late, runOf(list))[0].map(({markread}) => markread)).toEqual([1, 0])
})

test('a message that didn’t arrive can’t have been read', () =>
  expect(markRead([message('a'), message(1)]).map(({markread}) => markread)).toEqual([undefined, 1]))
