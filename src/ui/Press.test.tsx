import {View} from 'react-native'
import {act, create, type ReactTestRenderer} from 'react-test-renderer'
import {Word} from './Press'

let time = 0
jest.spyOn(performance, 'now').mockImplementation(() => time)

// What the first tap changes is there soon, or half a second later on a slow phone. Crosses repeat what they do.
test.each([
  ['on what has come there', '确定', '确定 发送', 500, 100, 5, 0],
  ['on what has been uncovered', '确定 发送', '发送', 500, 100, 5, 0],
  ['on it once it could be seen', '确定 发送', '发送', 500, 550, 5, 1],
  ['on what has been uncovered, by a finger that slipped', '确定 发送', '发送', 500, 100, 30, 0],
  ['on its neighbour, where nothing has changed', '确定 发送', '确定 发送', 500, 100, 30, 1],
  ['elsewhere', '确定 发送', '发送', 500, 100, 80, 1],
  ['on the next cross', '×林 ×王', '×王', 50, 250, 5, 1],
  ['on what is no cross', '×林 发送', '发送', 50, 250, 5, 0],
  ['on the next cross by a twitch', '×林 ×王', '×王', 50, 80, 5, 0],
])('of two taps, the second one made %s counts as it was meant', async (_, first, then, draws, pause, distance, count) => {
  const [hit, next] = [first.split(' ')[0]!, then.split(' ').at(-1)!]
  const tapped = jest.fn()
  let page: ReactTestRenderer | undefined
  const show = (words: string) =>
    act(async () => {
      const drawn = (
        <View>
          {words.split(' ').map(word => (
            <Word key={word} repeats={word.startsWith('×')} onPress={() => tapped(word)}>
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
  tap(hit, 100)
  time += 130
  tap(hit, 100)
  time += draws
  await show(then)
  time += pause
  tap(next, 100 + distance)
  expect(tapped.mock.calls.flat()).toEqual([hit, hit, ...Array(count).fill(next)])
  await act(async () => page?.unmount())
})

test('a screen reader means what it has read out, and holds back no finger after it', async () => {
  const tapped = jest.fn()
  let page!: ReactTestRenderer
  await act(async () => {
    page = create(
      <View>
        <Word onPress={() => tapped('读')}>读</Word>
        <Word onPress={() => tapped('按')}>按</Word>
      </View>,
    )
  })
  const [read, touched] = page.root.findAll(({props}) => props.onPress && props.accessibilityRole === 'button')
  read!.props.onPress({nativeEvent: {}, timeStamp: Date.now()})
  time += 1000
  touched!.props.onPress({nativeEvent: {pageX: 100, pageY: 100, timestamp: time}})
  expect(tapped.mock.calls.flat()).toEqual(['读', '按'])
  await act(async () => page.unmount())
})
