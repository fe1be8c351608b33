import {Text} from 'react-native'
import {act, create, type ReactTestRenderer} from 'react-test-renderer'
import {OverlayHost} from './OverlayHost'
import {overlays} from './overlays'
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
