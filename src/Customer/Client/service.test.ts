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
jest.mocked(send).mockImplementation(async ({path}) => {
  const data = path.includes('ticketLogin') ? {access_token: 't', userInfo: {openId: 'me'}} : []
  return {status: 200, body: {code: 10200, data}}
})

const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms)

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
])('%s: the phase is “%s”, and a text has gone out to “%s”', async (happens, phase, reader) => {
  const chat = createChat(client)
  const service = createService(chat, api(chat.http, clientCalls))
  chat.attend()
  await chat.launch({token: 'host', ticket: 'once'})
  const line = Line.all.at(-1)!
  line.accepts()
  for (const event of happens.split(' ')) {
    await events[event as keyof typeof events](line, service)
    await pass()
  }
  expect(service.useService.getState().phase).toBe(phase)
  expect(line.sent.map(({body}) => readers[body.type!] ?? '').join('')).toBe(reader)
})
