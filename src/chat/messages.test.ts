import {giveUp, join, markRead, receive} from './messages'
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
  ['an older page, which goes below', ['b', 5, 'a'], Infinity, [3, 4, 5], 'b 5 a 4 3', 3],
  ['an older page with an own text that the server had all along', ['b', 5, 'a', 4, 3], Infinity, [1, 'b'], '5 a 4 3 b 1', 1],
  ['what the phone has offered stays before the answer to it', [9, 'offer'], Infinity, [8, 9], '9 offer 8', 8],
])('a page of history joins: %s', (_, held, to, page, expected, from) => {
  // What stands in a page has a number: the one after its older neighbour's.
  const known = page.map((name, at) => ({...message(name), id: typeof name === 'number' ? name : Number(page[at - 1]) + 0.5}))
  const [joined, stretch] = join(held.map(message), known, {from: 1, to})
  expect([names(joined), stretch]).toEqual([expected, {from, to: Infinity}])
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
  expect(join(list, late, {from: 1, to: 2})[0].map(({markread}) => markread)).toEqual([1, 0])
})

test('a message that didn’t arrive can’t have been read', () =>
  expect(markRead([message('a'), message(1)]).map(({markread}) => markread)).toEqual([undefined, 1]))
