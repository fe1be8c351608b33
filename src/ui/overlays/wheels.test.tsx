import {useEffect, useEffectEvent} from 'react'
import {act, create, type ReactTestInstance, type ReactTestRenderer} from 'react-test-renderer'
import {OverlayHost} from './OverlayHost'
import {useDay} from './wheels'

test.each([
  ['1955-05-31', undefined],
  ['2088-02-29', undefined],
  ['2019-12-31', '2020-01-01'],
])('the day %s is held: it stands on the wheels, and stays where nobody turns them', async (day, from) => {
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
  await act(async () => confirm?.props.onPress({nativeEvent: {}}))
  expect(take).toHaveBeenCalledWith(day)
  await act(async () => page?.unmount())
})
