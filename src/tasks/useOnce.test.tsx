import {act, create} from 'react-test-renderer'
import {useOnce} from './useOnce'

test('an action doesn’t begin again before it is done', async () => {
  const ends: (() => void)[] = []
  let run = (): void => undefined
  function Button() {
    const [press] = useOnce(() => new Promise<void>(resolve => ends.push(resolve)))
    return <Offer press={press} />
  }
  function Offer({press}: {press: () => void}) {
    run = press
    return null
  }
  await act(async () => void create(<Button />))
  await act(async () => {
    run()
    run()
  })
  expect(ends).toHaveLength(1)
  await act(async () => ends[0]!())
  await act(async () => run())
  expect(ends).toHaveLength(2)
})
