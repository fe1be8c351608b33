import {useEffect, useEffectEvent} from 'react'
import {act, create, type ReactTestInstance, type ReactTestRenderer} from 'react-test-renderer'
import {OverlayHost} from './OverlayHost'
import {useDay} from './wheels'

const rowHeight = 44

test.each([
  ['1955-05-31', undefined, undefined, '1955-05-31'],
  ['2088-02-29', undefined, undefined, '2088-02-29'],
  ['2019-12-31', '2020-01-01', undefined, '2019-12-31'],
  ['2024-05-31', undefined, 3, '2024-05-03'],
])('the day %s is held, the earliest is %s, and the wheel still turns to %s: %s is taken', async (day, from, to, taken) => {
  const take = jest.fn()
  function Form() {
    const pickDay = useDay()
    const ask = useEffectEvent(() => void pickDay({title: '', day, from}).then(take))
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
  let confirm: ReactTestInstance | null | undefined = page?.root.findAll(({props}) => props.children === '确定')[0]
  while (confirm && !confirm.props.onPress) confirm = confirm.parent
  const [days] = page!.root.findAll(({props}) => props.accessibilityLabel === '日')
  const [wheel] = days!.findAll(({props}) => props.onScroll)
  if (to) await act(async () => wheel!.props.onScroll({nativeEvent: {contentOffset: {y: (to - 1) * rowHeight}}}))
  await act(async () => confirm?.props.onPress({nativeEvent: {}}))
  await act(() => new Promise(resolve => setTimeout(resolve, 150)))
  expect(take).toHaveBeenCalledWith(taken)
  await act(async () => page?.unmount())
})
