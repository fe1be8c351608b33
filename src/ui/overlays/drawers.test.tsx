import {useEffect, useEffectEvent} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {act, create, type ReactTestInstance, type ReactTestRenderer} from 'react-test-renderer'
import {useDrawer} from './drawers'
import {OverlayHost} from './OverlayHost'

const isSeen = (drawn: ReactTestInstance | null): boolean =>
  drawn === null || (StyleSheet.flatten(drawn.props.style)?.opacity !== 0 && isSeen(drawn.parent))

test('a drawer comes without waiting for its layout event, which a busy phone brings late', async () => {
  jest
    .mocked((View.prototype as unknown as {measure: (tell: (...box: number[]) => void) => void}).measure)
    .mockImplementation(tell => tell(0, 0, 375, 200))
  function Form() {
    const open = useDrawer(() => <Text>紧急</Text>)
    const ask = useEffectEvent(() => void open())
    useEffect(() => ask(), [])
    return null
  }
  let page: ReactTestRenderer | undefined
  await act(async () => {
    page = create(
      <OverlayHost page={1}>
        <Form />
      </OverlayHost>,
    )
  })
  expect(isSeen(page!.root.findByType(Text))).toBe(true)
  await act(async () => page?.unmount())
})
