import {chatNameOf} from './chatName'

test.each([
  [' 项目群 ', '一二 三四', '项目群'],
  [' ', '一二 三四', '一二、三四'],
  ['', '一二三四 一二三四 一二三四五六', '一二三四、一二三四、一二三四五六'],
  ['', '一二 一二 一二三 一二三四五 一二三', '一二、一二、一二三...'],
])('a chat typed as "%s" with %s', (typed, names, shown) =>
  expect(
    chatNameOf(
      typed,
      names.split(' ').map(name => ({name})),
    ),
  ).toBe(shown),
)
