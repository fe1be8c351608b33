import {withoutLast} from './Composer'

test.each([
  ['你好[点赞]', '你好'],
  ['你好[未知]', '你好[未知'],
  ['好\n', '好'],
  ['好😀', '好'],
  ['好👍🏽', '好'],
  ['好👨‍👩‍👧‍👦', '好'],
  ['🇨🇳🇯🇵', '🇨🇳'],
  ['', ''],
])('what is taken out of %j leaves %j', (text, left) => {
  expect(withoutLast(`${text}后面`, text.length)).toEqual({text: `${left}后面`, at: left.length})
})
