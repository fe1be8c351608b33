import {DeviceEventEmitter} from 'react-native'
import {createHostSwitch} from './hostSwitch'

const answer = async (worked: boolean) => {
  DeviceEventEmitter.emit('pinned', {state: worked ? 'success' : 'fail'})
  await new Promise(setImmediate)
}

test.each<[string, boolean[], boolean]>([
  ['accepts both', [true, true], false],
  ['refuses the last', [true, false], true],
  ['refuses the first', [false, true], false],
  ['refuses both', [false, false], false],
])('switched on and off again, it shows what the host has when that %s', async (_, answers, on) => {
  const asked: boolean[] = []
  const pin = createHostSwitch('pinned', false, next => asked.push(next))
  void pin.press()
  void pin.press()
  await answer(answers[0]!)
  expect(pin.store.getState().on).toBe(false)
  await answer(answers[1]!)
  expect(asked).toEqual([true, false])
  expect(pin.store.getState().on).toBe(on)
})

test("a late answer to another page's switch says nothing of this one", async () => {
  const [closed, open] = [1, 2].map(() => createHostSwitch('pinned', false, () => {}))
  void closed!.press()
  void open!.press()
  await answer(false)
  expect(open!.store.getState().on).toBe(true)
  await answer(true)
  expect([closed, open].map(pin => pin!.store.getState().on)).toEqual([false, true])
})
