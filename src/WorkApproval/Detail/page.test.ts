import type {Request} from '../../http/send'
import {createApprovalPage} from './page'

type Reply = {code: number; message?: string; data: unknown}

/** Each detail waits for the test; all other calls answer at once. */
let mockDetails: Record<string, (reply?: Reply) => void> = {}
const mockReplies: Record<string, unknown> = {
  type: 'bpmn',
  getAllCurrentUserTaskListV2: {
    records: ['p1', 'p1', 'p2', 'p3'].map(processInstanceId => ({processInstanceId, startType: 'bpmn'})),
  },
}
jest.mock('../../http/send', () => ({
  async send({path, body}: Request) {
    const call = path.split('/').at(-1)!
    const reply = {code: 10200, data: mockReplies[call] ?? null}
    if (call !== 'detail') return {status: 200, body: reply}
    const {processId} = body as {processId: string}
    return {status: 200, body: await new Promise(resolve => (mockDetails[processId] = resolve))}
  },
}))
jest.mock('../../ui/overlays/overlays', () => ({toastOfNow: () => jest.fn()}))

const detail = (name: string): Reply => ({code: 10200, data: {processName: name}})
// What has come is drawn a moment later.
const settled = () => new Promise(resolve => setTimeout(() => setTimeout(resolve)))

async function opened(id: string) {
  const page = createApprovalPage()
  void page.open(id)
  await settled()
  const answer = async (of: string, reply: Reply = detail(of)) => {
    mockDetails[of]!(reply)
    await settled()
  }
  return {page, answer, shown: () => [page.now().approval.id, page.now().approval.content?.name, page.now().loading]}
}

beforeEach(() => {
  mockDetails = {}
})

test('an answer for an approval that was left behind changes nothing', async () => {
  const {page, answer, shown} = await opened('p1')
  expect(page.move('after')).toBe(true)
  await settled()
  await answer('p2')
  await answer('p1')
  expect(shown()).toEqual(['p2', 'p2', false])
})

test.each(['bpmn', ''])('the list says that the engine is “%s”, and the server has the last word', async startType => {
  const {page, answer, shown} = await opened('p1')
  void page.open('p2', startType)
  await settled()
  await answer('p2')
  expect(shown()).toEqual(['p2', 'p2', false])
})

test('the next approval begins with nothing of the one before', async () => {
  const {page, answer} = await opened('p1')
  await answer('p1')
  await page.favour(true)
  expect(page.now().approval).toMatchObject({favourite: true, neighbours: {after: {id: 'p2'}}})
  page.move('after')
  const {id, favourite, buttons, content, neighbours} = page.now().approval
  expect([id, favourite, buttons, content, neighbours]).toEqual(['p2', false, [], undefined, undefined])
})

test('loaded anew, an approval is still a favourite', async () => {
  const {page, answer} = await opened('p1')
  await answer('p1')
  await page.favour(true)
  page.done('p1')
  await settled()
  await answer('p1')
  expect(page.now().approval.favourite).toBe(true)
})

test('the waiting sign ends when an approval can’t be read, and the page knows why until it is asked for again', async () => {
  const {page, answer, shown} = await opened('p1')
  expect(shown()[2]).toBe(true)
  await answer('p1', {code: 10500, message: '审批不存在', data: null})
  expect(shown()).toEqual(['p1', undefined, false])
  expect(page.now().approval.failure?.message).toBe('审批不存在')
  page.done('p1')
  expect(page.now().approval.failure).toBeUndefined()
})

test('after an action the page goes on only from the approval that was acted on', async () => {
  const {page, answer, shown} = await opened('p1')
  await answer('p1')
  page.done('p9', 'p2')
  page.done('p9')
  expect(shown()[0]).toBe('p1')
  page.done('p1', 'p2')
  expect(shown()[0]).toBe('p2')
})

test('the page goes on also where it doesn’t know any more what comes next', async () => {
  const {page, shown} = await opened('p7')
  page.done('p7', 'p8')
  expect(shown()[0]).toBe('p8')
})

test('a link leads back to where it was followed, also after a reload', async () => {
  const {page, answer, shown} = await opened('p1')
  void page.follow('p7')
  await settled()
  await answer('p7')
  page.done('p7')
  expect(page.leaveLink()).toBe(true)
  expect(shown()[0]).toBe('p1')
  expect(page.leaveLink()).toBe(false)
})
