import {picturesOf} from './pictures'

const picture = (flowId: string, body: string) => ({flowId, type: 10002, body})
const text = (flowId: string) => ({flowId, type: 10001, body: 'hello'})

test('a conversation gives its pictures and where to begin', () => {
  const messages = [text('1'), picture('2', '{"url":"a"}'), text('3'), picture('4', '{}'), picture('5', 'not JSON')]
  expect(picturesOf(messages, '4')).toEqual({pictures: [{url: 'a'}, {url: ''}, {url: ''}], index: 1})
  expect(picturesOf(messages, '1').index).toBe(0)
})
