import {View} from 'react-native'
import {act, create, type ReactTestRenderer} from 'react-test-renderer'
import {Word} from './Press'

let time = 0
jest.spyOn(performance, 'now').mockImplementation(() => time)

// The phone is slow: what the first tap changes is there half a second later.
test.each([
  ['on what has come there', '确定', '确定 发送', 100, 5, 0],
  ['on what has been uncovered', '确定 发送', '发送', 100, 5, 0],
  ['on it once it could be seen', '确定 发送', '发送', 550, 5, 1],
  ['elsewhere', '确定 发送', '发送', 100, 80, 1],
])('of two taps, the second one made %s counts as it was meant', async (_, first, then, pause, distance, count) => {
  const tapped = jest.fn()
  let page: ReactTestRenderer | undefined
  const show = (words: string) =>
    act(async () => {
      const drawn = (
        <View>
          {words.split(' ').map(word => (
            <Word key={word} onPress={() => tapped(word)}>
              {word}
            </Word>
          ))}
        </View>
      )
      if (page) page.update(drawn)
      else page = create(drawn)
    })
  // React Native's own, inside of ours.
  const tap = (word: string, y: number) =>
    page!.root
      .findAll(({props}) => props.onPress && props.accessibilityRole === 'button')
      .find(button => button.findAll(({props}) => props.children === word).length > 0)!
      .props.onPress({nativeEvent: {pageX: 100, pageY: y, timestamp: time}})

  time += 1000
  await show(first)
  time += 1000
  tap('确定', 100)
  time += 130
  tap('确定', 100)
  time += 500
  await show(then)
  time += pause
  tap('发送', 100 + distance)
  expect(tapped.mock.calls.flat()).toEqual(['确定', '确定', ...Array(count).fill('发送')])
  await act(async () => page?.unmount())
})
