import {createServer, type Server} from 'node:http'
import type {AddressInfo} from 'node:net'
import {anyAnswer, api, post} from './api'
import {noNetwork, type ApiEnvelope} from './envelope'
import {serverTime} from './serverTime'
import {isGone, settled} from './settled'
import {createToastingHttp} from './toastingHttp'
import {createTokenHttp} from './tokenHttp'
import {uploadFields} from './upload'

type Seen = {method?: string; url?: string; headers: Record<string, unknown>; body: string}

let server: Server
let address = ''
const seen: Seen[] = []
let answer: {status: number; body: string; headers?: object} = {status: 200, body: '{"code":10200,"data":1}'}

beforeAll(async () => {
  server = createServer((request, response) => {
    let body = ''
    request.on('data', text => (body += text))
    request.on('end', () => {
      seen.push({method: request.method, url: request.url, headers: request.headers, body})
      response.writeHead(answer.status, {'content-type': 'application/json', ...answer.headers}).end(answer.body)
    })
  }).listen(0)
  await new Promise(resolve => server.once('listening', resolve))
  address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
})
afterAll(() => server.close())

const last = () => seen.at(-1)!

test.each([
  ['postFormByToken', {a: 1}, 'application/json', '{"a":1}'],
  ['putFormByToken', {a: 1}, 'application/x-www-form-urlencoded', 'a=1'],
] as const)('%s sends its body as the servers know it', async (operation, body, type, text) => {
  const http = createTokenHttp({baseURL: () => address, token: () => 'secret'})
  await http[operation]('/x', body, {headers: {Authorization: 'other'}})
  expect(last()).toMatchObject({body: text, headers: {authorization: 'Bearer secret'}})
  expect(last().headers['content-type']).toContain(type)
  expect(last().headers.contenttype).toBe('application/x-www-form-urlencoded; charset=UTF-8')
})

test('a form is deleted with all that its servers expect', async () => {
  const http = createTokenHttp({baseURL: () => address, token: () => 'secret', besideToken: {staffId: ''}})
  await http.deleteFormByToken('/x', {teamId: 'g'})
  const headers = {authorization: 'Bearer secret', staffid: '', contenttype: expect.stringContaining('form')}
  expect(last()).toMatchObject({method: 'DELETE', url: '/x?teamId=g', headers})
})

test.each([
  ['another code', 200, '{"code":41001}', true],
  ['another status', 500, '{"code":10200}', false],
  ['no envelope', 200, 'hello', false],
])('with %s an operation resolves or rejects', async (_, status, body, resolves) => {
  answer = {status, body}
  const codes: number[] = []
  const http = createTokenHttp({baseURL: () => address, token: () => '', onReply: ({code}) => codes.push(code)})
  const done = await http.getJsonByToken('/x').then(
    () => true,
    () => false,
  )
  expect([done, codes.length === 1]).toEqual([resolves, resolves])
})

test('a phone whose clock is wrong knows the servers’ time', async () => {
  const now = Date.now() - 600_000
  answer = {status: 200, body: '{"code":10200}', headers: {date: new Date(now).toUTCString()}}
  await createTokenHttp({baseURL: () => address, token: () => ''}).get('/x')
  expect(Math.abs(serverTime() - now)).toBeLessThan(5000)
})

test.each([
  [200, '{"code":10300}', true, []],
  [201, '{"code":10200}', true, []],
  [202, '{"code":10200,"message":"等一下"}', false, ['等一下']],
  [404, '{"code":1,"message":"没有"}', false, ['没有']],
  [200, '{"code":1}', false, ['Error']],
  [200, '{"code":1,"message":{}}', false, ['Error']],
  [403, '{"message":"没有权限"}', false, ['没有权限']],
  [204, '', true, []],
  [500, '{"code":1,"message":"坏了"}', false, [noNetwork]],
])('status %i with %s is told to the user, not to the caller', async (status, body, arrives, toasts) => {
  answer = {status, body}
  const told: string[] = []
  const http = createToastingHttp({
    host: () => `${address}/api`,
    token: () => '',
    timeout: 1000,
    accepts: [10200, 10300],
    toast: () => text => told.push(text),
  })
  const reply = await http.post('workflow/x')
  expect([reply && 'code' in reply, told]).toEqual([arrives, toasts])
  expect(last()).toMatchObject({url: '/api/workflow/x', body: '{}', headers: {authorization: 'Bearer'}})
  expect(last().headers.cookie).toBeUndefined()
})

test.each([
  [{code: 10200}, [true, ''], [true, '']],
  [{code: 1, message: '没有'}, [false, '没有'], [true, '没有']],
  [{code: 1}, [false, '网络错误'], [true, '']],
  [undefined, [false, ''], [false, '']],
  [new Error('no network'), [false, '网络错误'], [false, '网络错误']],
])('the row of a call says whether %p is a good answer', async (reply, strict, lenient) => {
  const client = {post: () => (reply instanceof Error ? Promise.reject(reply) : Promise.resolve(reply as ApiEnvelope))}
  const calls = api(client, {strict: post<void>('/x'), lenient: anyAnswer(post<void>('/x'))})
  const answers = [await calls.strict(), await calls.lenient()]
  expect(answers.map(({done, message}) => [done, message])).toEqual([strict, lenient])
})

test.each([
  ['has it no longer', true, {code: 41001}],
  ['still has it', false, {code: 10200}],
  ['can’t be asked either', false, undefined],
])('a deletion that got no answer, where the server %s, is done: %s', async (_, done, there) => {
  const client = {post: async (path: string) => (path === 'find' ? (there as ApiEnvelope) : undefined)}
  const {remove, find} = api(client, {remove: post<void>('remove'), find: post<void>('find')})
  expect(await settled(remove(), () => isGone(find()))).toMatchObject({done})
})

test('a file’s name in the storage is random but for its folder and ending', () => {
  const policy = {host: '', dir: 'circle/', expire: 1, policy: 'p', accessId: 'a', callback: 'c', signature: 's'}
  const fields = uploadFields(policy, '/photos/a.b.jpg')
  expect(fields.key).toMatch(/^circle\/[A-Za-z2-8]{32}\.jpg$/)
  expect(Object.keys(fields)).toEqual(['key', 'policy', 'OSSAccessKeyId', 'success_action_status', 'callback', 'signature'])
})
