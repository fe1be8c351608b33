import {keyOf, mediaRows, messagesIn} from './messages'

test('pictures stand four to a row, under the week and the months', () => {
  const times = [
    '2026-03-01T23:00', // the Sunday that ends this week
    '2026-02-23T00:00', // its Monday
    '2026-02-22T23:59',
    ...Array<string>(4).fill('2026-02-03T10:00'),
    '2025-02-03T10:00',
  ]
  const messages = messagesIn(times.map(time => ({createTime: new Date(time).getTime(), body: 'no JSON'})))
  const rows = mediaRows(messages, new Date('2026-03-01T12:00').getTime())
  expect(rows.map(row => ('title' in row ? row.title : row.media.length))).toEqual([
    '本周',
    2,
    '2026年02月',
    4,
    1,
    '2025年02月',
    1,
  ])
})

test.each([
  ['https://a.example.com/1.jpg', true],
  ['data:image/png;base64,iVBO', true],
  ['file:///data/secret', false],
])('a picture at %s can be opened: %s', (url, opens) => {
  expect(messagesIn([{body: JSON.stringify({url})}])[0]!.file.url).toBe(opens ? url : '')
})

test('messages without an id are told apart, so that lists show each of them', () => {
  const messages = messagesIn([{createTime: 2}, {createTime: 1}, {msid: 'a'}, {createTime: 1, body: '好'}])
  expect(new Set(messages.map(keyOf)).size).toBe(4)
})
