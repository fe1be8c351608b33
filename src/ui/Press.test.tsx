import {act, create, type ReactTestRenderer} from 'react-test-renderer'
import {Word} from './Press'

beforeAll(() => void jest.useFakeTimers())

test.each([
  ['at once on what has come under the finger', 'other', 130, 5, 1],
  ['at once on the same control', 'same', 130, 5, 2],
  ['at once elsewhere', 'other', 130, 80, 2],
  ['a moment later', 'other', 300, 5, 2],
])('of two taps, the second one %s, so many count', async (_, control, pause, distance, count) => {
  const tapped = jest.fn()
  let page: ReactTestRenderer | undefined
  await act(async () => void (page = create(<Word onPress={tapped}>删除</Word>)))
  // React Native's own, inside of ours.
  const {onPress} = page!.root.findAll(({props}) => props.onPress && props.accessibilityRole === 'button')[0]!.props
  onPress({currentTarget: 'same', nativeEvent: {pageX: 100, pageY: 100}})
  jest.advanceTimersByTime(pause)
  onPress({currentTarget: control, nativeEvent: {pageX: 100, pageY: 100 + distance}})
  expect(tapped).toHaveBeenCalledTimes(count)
  await act(async () => page?.unmount())
  jest.advanceTimersByTime(1000)
})
