import {createChat} from '../../chat/chat'
import {Line} from '../../chat/fakeLine'
import {client} from '../../chat/profiles'
import {ImMessageType as Type} from '../../chat/records'
import {api} from '../../http/api'
import {send} from '../../http/send'
import {clientCalls} from './api'
import {createService} from './service'

jest.mock('../../http/send')
jest.useFakeTimers()
/** what the server has of the talk, oldest first */
let history: object[] = []
jest.mocked(send).mockImplementation(async ({path}) => {
  const answers = {ticketLogin: {access_token: 't', userInfo: {openId: 'me'}}, 'customer/list': history}
  const data = Object.entries(answers).find(([call]) => path.includes(call))?.[1] ?? []
  return {status: 200, body: {code: 10200, data}}
})

beforeEach(() => jest.clearAllTimers())

const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms)

async function accepted(): Promise<Line> {
  const line = Line.all.at(-1)!
  line.accepts()
  await pass()
  return line
}

/** A customer has just come. */
async function connected() {
  const chat = createChat(client)
  const service = createService(chat, api(chat.http, clientCalls))
  chat.attend()
  await chat.launch({token: 'host', ticket: 'once'})
  return {chat, service, line: await accepted()}
}

/** What can happen to a customer who has just come. */
const events = {
  writes: (_: Line, service: ReturnType<typeof createService>) => service.sendText('你好'),
  calls: (_: Line, service: ReturnType<typeof createService>) => service.call(),
  robot: (line: Line) => line.gives({type: Type.GET_SNO}),
  queue: (line: Line) => line.gives({type: Type.PERSONNEL_RECEPTION, state: 0, groupId: 'g1'}),
  agent: (line: Line) => line.gives({type: Type.PERSONNEL_RECEPTION, state: 1, fid: 'a1'}),
  nobody: (line: Line) => line.gives({}, Type.WORK_TIME_NO_CUSTOMER),
  silence: () => pass(5000),
  ended: (line: Line) => line.gives({type: Type.END_SESSION}),
  lost: (line: Line) => line.onclose(),
}

/** For whom a text is, by its type. */
const readers: Record<number, string> = {[Type.ROBOT_MESSAGE]: 'the robot', [Type.NORMAL_MESSAGE]: 'a person'}

test.each([
  ['writes robot', 'robot', 'the robot'],
  ['writes silence', 'robot', 'the robot'],
  ['writes queue', 'queue', 'a person'],
  ['writes agent', 'agent', 'a person'],
  // The service refuses it.
  ['writes nobody', 'ended', 'the robot'],
  ['writes lost', 'unknown', ''],
  ['robot calls nobody writes', 'robot', 'the robot'],
  ['agent calls silence writes', 'agent', 'a person'],
  ['agent calls ended writes queue', 'queue', 'a person'],
  ['agent ended writes robot', 'robot', 'the robot'],
  ['agent robot writes', 'robot', 'the robot'],
  ['agent ended lost', 'ended', ''],
  ['robot writes ended silence', 'ended', 'the robot'],
])('%s: the phase is “%s”, and a text has gone out to “%s”', async (happens, phase, reader) => {
  const {service, line} = await connected()
  for (const event of happens.split(' ')) {
    await events[event as keyof typeof events](line, service)
    await pass()
  }
  expect(service.useService.getState().phase).toBe(phase)
  expect(line.sent.map(({body}) => readers[body.type!] ?? '').join('')).toBe(reader)
})

test('a text after the end of a session asks for the next one, also where the service was asked just before', async () => {
  const {service, line} = await connected()
  events.robot(line)
  service.sendText('你好')
  const before = line.got(Type.PERSONNEL_RECEPTION).length
  events.ended(line)
  service.sendText('还有')
  expect(line.got(Type.PERSONNEL_RECEPTION)).toHaveLength(before + 1)
})

test('a customer who comes back to his agent sees what was said there, has read it only then, and can rate it', async () => {
  const {chat, service, line} = await connected()
  history = [{flowId: 'f1', id: 1, sno: 's7', type: Type.NORMAL_MESSAGE, ftype: 1, body: '{"content":"已发货"}'}]
  line.gives({type: Type.TOKEN_CHECK, hasValidSession: true})
  // He writes before he has heard who serves.
  service.sendText('谢谢')
  line.gives({type: Type.PERSONNEL_RECEPTION, state: 1, fid: 'a1', sid: 7, sno: 's7'})
  chat.see(service.current())
  const read = () => line.got(Type.OPEN_WINDOW).filter(({sid}) => sid === 7)
  expect(read()).toEqual([])
  await pass()
  expect(chat.store.getState().messages[client.keyOfDialog({})]).toMatchObject([
    {type: Type.PERSONNEL_RECEPTION},
    {body: '{"content":"谢谢"}'},
    {id: 1},
  ])
  expect(read()).toHaveLength(1)
  // The robot that comes next isn't the one to be rated.
  line.gives({type: Type.GET_SNO, sno: 's8'})
  expect(service.useService.getState().served).toBe('s7')
})

test('a customer who comes back and gets an agent can’t rate him before they have talked', async () => {
  const {service, line} = await connected()
  line.gives({type: Type.TOKEN_CHECK, hasValidSession: true})
  events.agent(line)
  await pass()
  expect(service.useService.getState().served).toBeUndefined()
})

test('an agent’s last answer stands there when the chat is opened again after the end of his session', async () => {
  const {chat, service, line} = await connected()
  service.begin({})
  events.agent(line)
  line.gives({flowId: 'f1', id: 1, type: Type.NORMAL_MESSAGE, ftype: 1, body: '{"content":"已退款"}'})
  events.ended(line)
  service.begin({})
  expect(chat.store.getState().messages[client.keyOfDialog({})]).toContainEqual(expect.objectContaining({id: 1}))
})

const question = {id: 3, title: '怎么退货？', answer: '点“申请退货”。'}
const bothHalves = [
  {ftype: 0, repositoryId: 3, body: '{"content":"怎么退货？"}'},
  {ftype: 1, repositoryId: 3, body: '{"content":"点“申请退货”。"}'},
]

test('a question is answered, though its line was lost before the server’s copy came', async () => {
  const {service, line} = await connected()
  events.robot(line)
  void service.ask(question)
  history = line.got(Type.REPOSITORY_MESSAGE).map(asked => ({...asked, id: 1}))
  line.onclose()
  await pass(client.heartbeat)
  const next = await accepted()
  expect([...history, ...next.got(Type.REPOSITORY_MESSAGE)]).toMatchObject(bothHalves)
})

test('a shortcut’s question that is sent again is answered', async () => {
  const {chat, service, line} = await connected()
  service.askAtOnce(question)
  line.onclose()
  await pass(client.heartbeat)
  const next = await accepted()
  events.robot(next)
  const [asked] = Object.values(chat.store.getState().messages)[0]!
  chat.repeat(service.current(), asked!)
  next.gives({...next.got(Type.REPOSITORY_MESSAGE)[0], id: 1})
  expect(next.got(Type.REPOSITORY_MESSAGE)).toMatchObject(bothHalves)
})

test('a token that has run out while the line stood is renewed when the chat is opened again, once', async () => {
  const {chat, service} = await connected()
  const launch = {token: 'host', ticket: 'another'}
  const lines = Line.all.length
  await chat.launch(launch)
  const newLines = async (by: object, refusals: number) => {
    for (const _ of Array(refusals)) {
      jest.mocked(send).mockResolvedValueOnce({status: 200, body: {code: 10500, message: 'refused'}})
    }
    service.begin(by)
    await pass()
    return Line.all.length - lines
  }
  // Where the channel lacks a setting, the token is as good as before.
  expect(await newLines(launch, 1)).toBe(0)
  expect(await newLines(launch, 2)).toBe(1)
  // The page below begins once more, and its ticket is spent.
  expect(await newLines({token: 'host', ticket: 'once'}, 2)).toBe(1)
})
