import type {Request} from '../../http/send'
import {ApprovalSessionStore} from '../session'
import {comment} from './around'

const mockSaid = [{createStaffId: 's1', content: '收到'}]
let mockLost: boolean
const mockSend = jest.fn()
jest.mock('../../http/send', () => ({
  async send({path}: Request) {
    if (path.endsWith('getProcessComment')) return {status: 200, body: {code: 10200, data: mockSaid}}
    mockSend()
    if (mockLost) throw new Error('no answer')
    return {status: 200, body: {code: 10200, data: null}}
  },
}))
jest.mock('../../ui/overlays/overlays', () => ({toastOfNow: () => jest.fn()}))

test('the same words that were said before don’t pass for a comment that was lost, though the page didn’t know them', async () => {
  ApprovalSessionStore.set({userInfo: {...ApprovalSessionStore.userInfo, staffId: 's1'}})
  const written = {}
  const say = () => comment('p1', '收到', written, undefined)
  mockLost = true
  expect(await say()).toBe(false)
  mockLost = false
  expect([await say(), mockSend.mock.calls.length]).toEqual([true, 2])
})
