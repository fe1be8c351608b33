import {act, create, type ReactTestRenderer} from 'react-test-renderer'
import {Word} from './Press'

let time = 0

// A busy phone may hear of both later, and of the second one long after the first.
test.each([
  ['at once on what has come under the finger', 'other', 130, 5, 1],
  ['at once on the same control', 'same', 130, 5, 2],
  ['at once elsewhere', 'other', 130, 80, 2],
  ['a moment later', 'other', 300, 5, 2],
  ['a moment later on what can’t be taken back', 'other', 300, 5, 1, true],
])('of two taps, the second one made %s, so many count', async (_, control, pause, distance, count, final = false) => {
  const tapped = jest.fn()
  let page: ReactTestRenderer | undefined
  const word = (
    <Word final={final} onPress={tapped}>
      删除
    </Word>
  )
  await act(async () => void (page = create(word)))
  // React Native's own, inside of ours.
  const {onPress} = page!.root.findAll(({props}) => props.onPress && props.accessibilityRole === 'button')[0]!.props
  time += 1000
  onPress({currentTarget: 'same', nativeEvent: {pageX: 100, pageY: 100, timestamp: time}})
  onPress({currentTarget: control, nativeEvent: {pageX: 100, pageY: 100 + distance, timestamp: time + pause}})
  expect(tapped).toHaveBeenCalledTimes(count)
  await act(async () => page?.unmount())
})
