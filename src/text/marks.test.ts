import {markWord} from './marks'

test.each([
  ['a.b', '.', 'a[.]b'],
  ['axb', '.', 'axb'],
  ['合同,合同', '合同', '[合同],[合同]'],
  ['合同', '', '合同'],
])('in "%s" the word "%s" stands at %s', (text, word, marked) => {
  expect(
    markWord(text, word)
      .map(piece => (piece.marked ? `[${piece.text}]` : piece.text))
      .join(''),
  ).toBe(marked)
})
