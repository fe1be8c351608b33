import {NativeModules} from 'react-native'
import {fakePage} from '../../../tests/fakePage'
import {showDay} from './opening'

const day = [{msid: '2', toId: 'g'}, {msid: '1', toId: 'g'}, {}]

test.each<[string, object, told: string | undefined, shown: string[][], wanted?: boolean]>([
  ['the earliest message of a day', {code: 10200, data: day}, undefined, [['1', 'g']]],
  ['nothing to somebody who has left', {code: 10200, data: day}, undefined, [], false],
  ['nothing of a silent day', {code: 10200, data: []}, '没有该天的聊天记录', []],
  ['nothing after a refusal', {code: 500, data: null}, '请求错误', []],
])('the chat shows %s', async (_, reply, told, shown, wanted = true) => {
  const toChatMessage = jest.fn()
  NativeModules.ToastExample = {toChatMessage}
  expect(await showDay(fakePage({searchMsg: async () => reply}), 0, () => wanted)).toBe(told)
  expect(toChatMessage.mock.calls).toEqual(shown)
})
