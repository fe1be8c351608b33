import {claim, store, stored} from './storage'

const mockRoom = 95
const mockDevice = new Map<string, string>()
jest.mock('react-native-mmkv', () => ({
  createMMKV: () => ({
    getString: (key: string) => mockDevice.get(key),
    remove: (key: string) => mockDevice.delete(key),
    set(key: string, value: string) {
      const others = [...mockDevice].filter(([other]) => other !== key)
      if ([...others.flat(), key, value].join('').length > mockRoom) throw new Error('full')
      mockDevice.set(key, value)
    },
  }),
}))

test('on a full device, too, nobody finds what belongs to another user', () => {
  claim('talkList', 'one')
  store('talkList', {1: 'x'.repeat(60)})
  claim('talkList', 'another')
  store('talkList', {2: 'theirs'})
  claim('talkList', 'one')
  expect(stored('talkList')).toEqual({})
})
