import {createHostSwitch} from './hostSwitch'

test.each<[string, boolean[], boolean]>([
  ['accepts both', [true, true], false],
  ['refuses the last', [true, false], true],
  ['refuses the first', [false, true], false],
  ['refuses both', [false, false], false],
])('switched on and off again, it shows what the host has when that %s', (_, answers, on) => {
  const asked: boolean[] = []
  const pin = createHostSwitch(false, next => asked.push(next))
  pin.press()
  pin.press()
  pin.answered(answers[0]!)
  expect(pin.store.getState().on).toBe(false)
  pin.answered(answers[1]!)
  expect(asked).toEqual([true, false])
  expect(pin.store.getState().on).toBe(on)
})
