import {StyleSheet, Text, View} from 'react-native'
import {act, create, type ReactTestInstance, type ReactTestRenderer} from 'react-test-renderer'
import {Word} from '../Press'
import {OverlayHost} from './OverlayHost'
import {overlays, overlaysOn} from './overlays'
import {openPage} from './pages'

test('a message has its whole time from when it is drawn, and once more when it is said again', async () => {
  jest.useFakeTimers()
  const close = openPage({id: 1, back: () => undefined})
  let page: ReactTestRenderer | undefined
  const count = () => page!.root.findAllByType(Text).length
  const after = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
  overlays.toast('网络连接失败')
  await after(2000)
  await act(async () => void (page = create(<OverlayHost page={1}>{null}</OverlayHost>)))
  await after(1400)
  await act(async () => overlays.toast('网络连接失败'))
  await after(1400)
  expect(count()).toBe(1)
  await after(1000)
  expect(count()).toBe(0)
  await act(async () => page?.unmount())
  close()
  jest.useRealTimers()
})

const takesTaps = (drawn: ReactTestInstance | null): boolean =>
  drawn === null || (StyleSheet.flatten(drawn.props.style)?.pointerEvents !== 'none' && takesTaps(drawn.parent))

test('the second of two slow taps answers no question that has come up by then', async () => {
  jest.useFakeTimers()
  jest
    .mocked((View.prototype as unknown as {measure: (tell: (...box: number[]) => void) => void}).measure)
    .mockImplementation(tell => tell(0, 0, 290, 150))
  let page: ReactTestRenderer | undefined
  await act(async () => void (page = create(<OverlayHost page={2}>{null}</OverlayHost>)))
  const {open} = overlaysOn(() => 2)
  await act(async () => {
    open({draw: () => <Text>置顶</Text>})
    open({draw: () => <Text>确定</Text>, asks: true})
  })
  // Here whatever comes up stands still at once.
  const ready = () => page!.root.findAllByType(Text).map(takesTaps)
  await act(() => jest.advanceTimersByTimeAsync(150))
  expect(ready()).toEqual([true, false])
  await act(() => jest.advanceTimersByTimeAsync(100))
  expect(ready()).toEqual([true, true])
  await act(async () => page?.unmount())
  jest.useRealTimers()
})

test('a second tap that slips neither answers what has just come up nor closes it', async () => {
  jest.useFakeTimers()
  jest
    .mocked((View.prototype as unknown as {measure: (tell: (...box: number[]) => void) => void}).measure)
    .mockImplementation(tell => tell(0, 0, 375, 150))
  const answer = jest.fn()
  const {open} = overlaysOn(() => 3)
  const more = () => void open({draw: () => <Word onPress={answer}>创建群聊</Word>})
  let page!: ReactTestRenderer
  await act(async () => {
    page = create(
      <OverlayHost page={3}>
        <Word onPress={more}>更多</Word>
      </OverlayHost>,
    )
  })
  const tap = async (pageY: number, at: number, after: number) => {
    await act(() => jest.advanceTimersByTimeAsync(after))
    const button = page.root.findAll(({props}) => props.onPress && props.accessibilityRole === 'button')[at]!
    await act(async () => button.props.onPress({nativeEvent: {pageX: 100, pageY, timestamp: performance.now()}}))
  }
  const [opener, ground, first] = [0, 1, 2]
  await tap(600, opener, 1000)
  await tap(630, ground, 300)
  await tap(570, first, 100)
  expect(answer).not.toHaveBeenCalled()
  await tap(570, first, 200)
  expect(answer).toHaveBeenCalledTimes(1)
  await act(async () => page.unmount())
  jest.useRealTimers()
})
