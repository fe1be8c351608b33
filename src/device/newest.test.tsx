import {DeviceEventEmitter} from 'react-native'
import {act, create} from 'react-test-renderer'
import {useHostAnswer} from './newest'

test('the host’s answer goes to the screen that asked, and else to the newest one', async () => {
  const heard: string[] = []
  const asks: Record<string, () => void> = {}
  function Screen({name}: {name: string}) {
    const ask = useHostAnswer<string>('Answer', answer => heard.push(`${name} ${answer}`))
    return <Offer name={name} ask={ask} />
  }
  function Offer({name, ask}: {name: string; ask: () => void}) {
    Object.assign(asks, {[name]: ask})
    return null
  }
  let older: ReturnType<typeof create> | undefined
  await act(async () => {
    older = create(<Screen name="older" />)
  })
  await act(async () => void create(<Screen name="newer" />))
  const send = (answer: string) => act(async () => DeviceEventEmitter.emit('Answer', answer))
  await send('1')
  asks.older!()
  await send('2')
  asks.newer!()
  await send('3')
  asks.older!()
  await act(async () => older?.unmount())
  await send('4')
  expect(heard).toEqual(['newer 1', 'older 2', 'newer 3', 'newer 4'])
})
