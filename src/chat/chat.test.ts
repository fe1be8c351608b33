import {AppState, DeviceEventEmitter} from 'react-native'
import * as host from '../device/host'
import {Failure} from '../http/envelope'
import {send} from '../http/send'
import {recordOf} from '../text/json'
import {createChat, entered} from './chat'
import {contentOf} from './content'
import {Line} from './fakeLine'
import {sendPicked} from './media'
import {agent, candidate, client, recruiter} from './profiles'
import type {FullProfile} from './reactions'
import type {ImMessageRecord, ImSessionRecord} from './records'

jest.mock('../http/send')
jest.useFakeTimers()

const customer: ImSessionRecord = {fid: 'c1', toId: 'me', channelNo: 'web', sid: 7, sno: 's7'}
const written = (id: number, more?: object) => ({
  ...customer,
  flowId: `f${id}`,
  id,
  type: 10001,
  body: '{"content":"hello"}',
  ftype: 0,
  ...more,
})

/** what the server has of a talk, oldest first */
let history: ImMessageRecord[]
/** how many requests for history get no answer */
let failures: number
let dialogs: object[]
/** who logs in next */
let person: string
/** What the answers wait for, in order. */
let waits: {login: Promise<void>[]; history: Promise<void>[]; dialogs: Promise<void>[]}
beforeEach(() => {
  jest.clearAllTimers()
  Line.all = []
  history = []
  failures = 0
  dialogs = [customer]
  person = 'me'
  waits = {login: [], history: [], dialogs: []}
  jest.mocked(send).mockImplementation(async ({path, query}) => {
    const {lastId} = recordOf(query)
    const data = {
      login: {token: 't', access_token: 't', userInfo: {id: person, openId: person}},
      history: history.filter(({id}) => !lastId || Number(id) < Number(lastId)).slice(-20),
      dialogs,
    }
    const call = path.includes('ticketLogin') ? 'login' : path.includes('message') ? 'history' : 'dialogs'
    await waits[call].shift()
    if (call === 'history' && failures-- > 0) throw new Error('no network')
    return {status: 200, body: {code: 10200, data: data[call]}}
  })
})

const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms)
const newest = () => Line.all.at(-1)!

async function connected(profile: FullProfile = agent) {
  const chat = createChat(profile)
  const leave = chat.attend()
  await chat.launch({token: 'host', ticket: 'once'})
  newest().accepts()
  await pass()
  const messages = (): ImMessageRecord[] => Object.values(chat.store.getState().messages)[0] ?? []
  return {chat, leave, messages, line: newest(), state: () => chat.store.getState()}
}

test('a text whose copy got lost is offered again, and stands there once when the server had it', async () => {
  const {chat, messages, line} = await connected()
  chat.enter(customer)
  chat.say('text', customer, {content: 'one'})
  chat.say('text', customer, {content: 'two'})
  const [one, two] = line.got(10001)
  line.onclose()
  expect(messages().map(({sending}) => sending?.at)).toEqual([0, 0])

  history = [{...one!, id: 1}]
  await pass(agent.heartbeat)
  jest.mocked(send).mockClear()
  newest().accepts()
  await pass()
  expect(jest.mocked(send).mock.calls.filter(([{path}]) => path.includes('message'))).toHaveLength(1)
  expect(messages().map(({id, sending}) => [id, sending?.at])).toEqual([
    [undefined, 0],
    [1, undefined],
  ])

  const lost = messages()[0]!
  chat.repeat(customer, lost)
  chat.repeat(customer, lost)
  expect(newest().got(10001)).toEqual([two])
})

test('a text that has arrived doesn’t stand in the list as unsent, though its writer left before its copy got lost', async () => {
  const {chat, messages, line} = await connected()
  chat.enter(customer)
  chat.say('text', customer, {content: 'one'})
  chat.leave(customer)
  line.onclose()
  expect(messages()[0]!.sending).toMatchObject({at: 0})
  history = [{...line.got(10001)[0]!, id: 1}]
  await pass(agent.heartbeat)
  newest().accepts()
  await pass()
  expect(messages()).toMatchObject([{id: 1}])
  expect(messages()[0]!.sending).toBeUndefined()
})

test('a client who is logged in anew sees that his last text has arrived', async () => {
  const {chat, line, messages} = await connected(client)
  chat.say('text', client.only!, {content: 'one'})
  history = [{...line.got(10001)[0]!, id: 1}]
  await chat.launch({token: 'another', ticket: 'once'})
  newest().accepts()
  await pass()
  expect(messages()).toMatchObject([{id: 1}])
})

test('a text to the robot has arrived when the server copies it', async () => {
  const {chat, messages, line, state} = await connected(client)
  chat.say('text', state().open!, {content: 'one'}, {type: 10009})
  line.gives({...line.got(10009)[0], id: 1})
  expect(messages()).toMatchObject([{id: 1, type: 10009}])
  expect(messages()[0]!.sending).toBeUndefined()
})

test.each([
  ['the server refuses', (line: Line, {flowId}: ImMessageRecord) => line.gives({type: 10001, flowId}, 10400)],
  ['another phone ends the login of', (line: Line) => line.gives({type: 30004})],
])('a text that %s is offered again at once', async (_, happens) => {
  const {chat, line, messages} = await connected()
  chat.say('text', customer, {content: 'one'})
  happens(line, messages()[0]!)
  expect(messages()[0]!.sending!.at).toBe(0)
})

test('a customer’s message is never offered to be sent, whatever it says of itself', async () => {
  const {line, messages} = await connected()
  line.gives(written(1, {sending: {at: 0}}))
  expect(messages()[0]!.sending).toBeUndefined()
})

test('a text that the server never copies is offered again while the line holds', async () => {
  const {chat, messages, line} = await connected()
  chat.say('text', customer, {content: 'one'})
  await pass(agent.heartbeat - 1)
  line.gives({type: 9002})
  expect(messages()[0]!.sending!.at).toBeGreaterThan(0)
  await pass(1)
  expect(messages()[0]!.sending!.at).toBe(0)
})

test.each([agent, recruiter, candidate])('a message that comes twice is shown and counted once', async profile => {
  const {line, messages, state} = await connected(profile)
  const message = written(1, {ftype: 1 - profile.ftype})
  line.gives(message)
  line.gives(message)
  expect(messages()).toHaveLength(1)
  expect(state().dialogs[0]!.unreadCount).toBe(1)
})

test('a silent line is left for a new one, whatever it still reports', async () => {
  const {line, state} = await connected()
  line.gives({type: 9002})
  await pass(agent.heartbeat)
  expect(line.got(9002)).toHaveLength(2)
  await pass(agent.heartbeat)
  expect(state().connection).toBe('connecting')
  newest().accepts()
  line.onclose()
  expect(state().connection).toBe('connected')
})

test('a text that can’t go out stays where it was written, and calls for a new line', async () => {
  const {chat, line, messages} = await connected()
  line.onclose()
  expect(chat.say('text', customer, {content: 'hello'})).toBe(false)
  expect(messages()).toEqual([])
  expect(Line.all).toHaveLength(2)
})

test('a lost line is tried again soon, then less and less often, and soon again after one that has carried a heartbeat', async () => {
  await connected()
  const comesAfter = async (pause: number) => {
    const lines = Line.all.length
    newest().onclose()
    await pass(pause - 1)
    expect(Line.all).toHaveLength(lines)
    await pass(1)
    expect(Line.all).toHaveLength(lines + 1)
  }
  for (const pause of [2000, 4000, 8000, 16_000, agent.heartbeat, agent.heartbeat]) await comesAfter(pause)
  newest().accepts()
  newest().gives({type: 9002})
  await comesAfter(2000)
})

test('a try in vain that the user calls for puts off no other', async () => {
  const {chat, line} = await connected()
  line.onclose()
  await pass(1999)
  chat.say('text', customer, {content: 'hello'})
  newest().onclose()
  await pass(1)
  expect(Line.all).toHaveLength(3)
})

test('the next try is due in time also where the phone’s clock was set back', async () => {
  const {line} = await connected()
  line.onclose()
  await pass(agent.heartbeat)
  newest().accepts()
  jest.setSystemTime(Date.now() - 3_600_000)
  newest().onclose()
  await pass(agent.heartbeat)
  expect(Line.all).toHaveLength(3)
})

test.each([
  ['closed', (line: Line) => line.onclose()],
  ['silent', () => {}],
])('a %s line is left alone until somebody looks again', async (_, happens) => {
  const {chat, line, leave} = await connected()
  leave()
  happens(line)
  await pass(10 * agent.heartbeat)
  expect(Line.all).toHaveLength(1)
  chat.attend()
  expect(Line.all).toHaveLength(2)
})

test.each([
  ['a refused token', (line: Line) => line.onmessage({data: '{"code":10401,"message":"expired"}'}), true],
  ['a login elsewhere', (line: Line) => line.gives({type: 30004}), false],
])('%s ends it until the next launch', async (_, happens, beforeAccepted) => {
  const {chat, line, state} = await connected()
  if (beforeAccepted) {
    line.onclose()
    await pass(agent.heartbeat)
    newest().onopen()
  }
  happens(newest())
  const lines = Line.all.length
  chat.attend()
  chat.say('text', customer, {content: 'hello'})
  await pass(10 * agent.heartbeat)
  expect(state().connection).toBe('none')
  expect(Line.all).toHaveLength(lines)

  await chat.launch({token: 'host', ticket: 'another'})
  expect(Line.all).toHaveLength(lines + 1)
})

test('a token that has run out while the line stood is renewed by the next launch, but not by one that is said again', async () => {
  const {chat} = await connected()
  const launch = async (ticket: string) => {
    jest.mocked(send).mockResolvedValueOnce({status: 200, body: {code: 10401, message: 'expired'}})
    await chat.launch({token: 'host', ticket})
    await pass()
  }
  await launch('once')
  expect(Line.all).toHaveLength(1)
  chat.store.setState({list: 'known'})
  await launch('another')
  expect(Line.all).toHaveLength(2)
})

test('coming back, the app asks at once whether the line still stands', async () => {
  const {line} = await connected()
  const [, change] = jest.mocked(AppState.addEventListener).mock.calls.at(-1)!
  change('background')
  change('active')
  expect(line.got(9002)).toHaveLength(2)
  // Nobody answers.
  await pass(8000)
  expect(newest()).not.toBe(line)
})

test.each([
  [candidate, 'CustomerModule', '你已在别出登录'],
  [agent, 'CommModule', '你已在别处登录'],
])('a login elsewhere is told in the words of this side, and lasts until the next launch', async (profile, module, text) => {
  const asked = jest.spyOn(host, 'call')
  const {chat, line, state} = await connected(profile)
  line.gives({type: 30004})
  expect(asked).toHaveBeenLastCalledWith(module, 'show', text)
  expect(state().isTakenOver).toBe(true)
  await chat.launch({token: 'host', ticket: 'another'})
  expect(state().isTakenOver).toBe(false)
  // The same launch once more doesn't throw the other phone out.
  newest().gives({type: 30004})
  jest.mocked(send).mockResolvedValueOnce({status: 200, body: {code: 10401, message: 'spent'}})
  await chat.launch({token: 'host', ticket: 'another'})
  expect(state().connection).toBe('none')
})

test('however often somebody taps “发送” without a line, the host says so once at a time', async () => {
  const asked = jest.spyOn(host, 'call')
  const {chat, line} = await connected(candidate)
  line.onclose()
  asked.mockClear()
  const taps = async (after: number) => {
    await pass(after)
    chat.explain(customer)
    return asked.mock.calls.length
  }
  expect([await taps(0), await taps(100), await taps(2000)]).toEqual([1, 1, 2])
})

test('an own picture can be looked at, though the host names it by its path alone', async () => {
  const {chat, line, messages} = await connected(candidate)
  void sendPicked(chat, 'pictures', customer)
  DeviceEventEmitter.emit('CutomerEventImages', {images: [{uri: '/pictures/100%.jpg'}]})
  await pass()
  line.gives({...messages()[0], id: 1, body: '{"url":"https://files/1.jpg"}'})
  expect(contentOf(messages()[0]!).url).toBe('file:///pictures/100%25.jpg')
})

test('pictures that were picked together arrive in their order, but none waits long for one that is stuck', async () => {
  const {chat, line} = await connected(candidate)
  const stored: ((file: {url: string}) => void)[] = []
  const upload = () => new Promise<{url: string}>(done => stored.push(done))
  void sendPicked({...chat, upload}, 'pictures', customer)
  DeviceEventEmitter.emit('CutomerEventImages', {images: ['/1.jpg', '/2.jpg', '/3.jpg', '/4.jpg'].map(uri => ({uri}))})
  await pass()
  stored[1]!({url: 'second'})
  await pass()
  stored[0]!({url: 'first'})
  stored[3]!({url: 'fourth'})
  await pass()
  const arrived = () => line.got(10002).map(message => contentOf(message).url)
  expect(arrived()).toEqual(['first', 'second'])
  await pass(10_000)
  expect(arrived()).toEqual(['first', 'second', 'fourth'])
})

test('a client who comes back still talks with the same agent', async () => {
  const {chat, line, state} = await connected(client)
  line.gives({type: 20001, state: 1, fid: 'a1', sid: 7, sno: 's7', channelNo: 'web'})
  line.gives({type: 10007, ftype: 1, flowId: 'hello'})
  chat.leave(customer)
  expect(state().open).toMatchObject({toId: 'a1', sid: 7, sno: 's7'})
})

test('two chats of one package never hear each other', async () => {
  const served = await connected(client)
  const serving = await connected(agent)
  serving.line.gives(written(1))
  expect(served.messages()).toEqual([])
  serving.line.gives({type: 30004})
  expect(served.state().connection).toBe('connected')
})

test.each(['answered', 'failed'])('of two logins only the newest counts, when the other is %s late', async ending => {
  const chat = createChat(agent)
  let end = () => {}
  waits.login = [new Promise<void>((done, fail) => (end = ending === 'failed' ? fail : done))]
  const first = chat.launch({token: 'one', ticket: '1'})
  await chat.launch({token: 'two', ticket: '2'})
  end()
  expect(await first).toBe(true)
  expect(Line.all).toHaveLength(1)
})

test('pages hear that another user has come, also where he was launched twice', async () => {
  const chat = createChat(agent)
  await chat.launch({token: 'one', ticket: '1'})
  const heard = jest.fn()
  chat.bus.$on(entered, heard)
  person = 'another'
  let answer = () => {}
  waits.login = [Promise.resolve(), new Promise<void>(done => (answer = done))]
  const launches = ['2', '3'].map(ticket => chat.launch({token: 'two', ticket}))
  await pass()
  answer()
  for (const launched of launches) expect(await launched).toBe(true)
  expect(heard.mock.calls).toEqual([[true]])
})

test('of several launches the newest one counts for all their pages', async () => {
  const chat = createChat(agent)
  const answers = [0, 1, 2].map(() => Promise.withResolvers<void>())
  waits.login = answers.map(({promise}) => promise)
  const launch = (ticket: string) => chat.launch({token: 'host', ticket})
  const launches = [launch('1'), launch('2')]
  answers[0]!.resolve()
  await pass()
  launches.push(launch('3'))
  answers[1]!.resolve()
  await pass()
  answers[2]!.reject(new Error())
  for (const launched of launches) expect(await launched).toBeInstanceOf(Failure)
})

test('whoever goes to another company and straight back stays in the first one', async () => {
  const {chat} = await connected()
  const {promise, resolve} = Promise.withResolvers<void>()
  waits.login = [promise]
  person = 'another'
  const launches = ['other', undefined].map(companyId => chat.launch({token: 'host', ticket: String(companyId), companyId}))
  resolve()
  expect(await Promise.all(launches)).toEqual([true, true])
  expect(chat.me.userId).toBe('me')
})

test('whoever comes back from another company is in the first one, though its ticket is spent', async () => {
  const {chat} = await connected()
  person = 'another'
  await chat.launch({token: 'another', ticket: 'another', companyId: 'other'})
  expect(chat.me.userId).toBe('another')
  await chat.launch({token: 'host', ticket: 'once'})
  expect(chat.me.userId).toBe('me')
})

test('a launch that the host says once more leaves the login that there is', async () => {
  const chat = createChat(agent)
  jest.mocked(send).mockClear()
  const launch = () => chat.launch({token: 'host', ticket: 'once'})
  await Promise.all([launch(), launch()])
  newest().accepts()
  newest().onclose()
  await launch()
  // One without a ticket can't log in anybody either.
  await chat.launch({token: 'host'})
  expect(jest.mocked(send).mock.calls.filter(([{path}]) => path.includes('ticketLogin'))).toHaveLength(1)
  expect(chat.me.userId).toBe('me')
})

test('a launch without a network leaves the chat to come back by itself', async () => {
  const {chat, line, state} = await connected()
  line.onclose()
  waits.login = [Promise.reject(new Error())]
  expect(await chat.launch({token: 'host', ticket: 'another'})).toBe(true)
  await pass(agent.heartbeat)
  newest().accepts()
  expect(state().connection).toBe('connected')
})

test('two launches without a network leave the login that there is', async () => {
  const {chat, state} = await connected()
  waits.login = [Promise.reject(new Error()), Promise.reject(new Error())]
  const launches = ['one', 'two'].map(companyId => chat.launch({token: 'host', ticket: companyId, companyId}))
  await Promise.all(launches)
  expect(state()).toMatchObject({connection: 'connected', dialogs: [{fid: 'c1'}]})
})

test('whoever is somebody else in another company sees nothing of the last one there', async () => {
  const {chat, line, messages, state} = await connected()
  line.gives(written(1))
  // The company's own rules.
  chat.store.setState({reorder: false, recallMinutes: 0})
  person = 'another'
  dialogs = []
  await chat.launch({token: 'host', ticket: 'another', companyId: 'other'})
  newest().accepts()
  expect(messages()).toEqual([])
  expect(state()).toMatchObject({reorder: true, recallMinutes: 2})
})

test.each([null, 7, {token: 't'}, {token: 't', userInfo: 7}])('a login that is answered by %j has failed', async answer => {
  const chat = createChat(agent)
  jest.mocked(send).mockResolvedValue({status: 200, body: {code: 10200, data: answer}})
  expect(await chat.launch({token: 'host', ticket: 'once'})).toEqual(new Failure({message: '登录失败'}))
  expect(chat.store.getState()).toMatchObject({list: 'lost', connection: 'none'})
})

test('after a login elsewhere, a launch without a network leaves nobody logged in, and what was typed', async () => {
  const {chat, line, state} = await connected()
  chat.draft(customer, 'half a text')
  line.gives({type: 30004})
  waits.login = [Promise.reject(new Error())]
  await chat.launch({token: 'host', ticket: 'another'})
  expect(chat.me.userId).toBe('')
  expect(state()).toMatchObject({list: 'lost', dialogs: [], connection: 'none'})
  await chat.launch({token: 'host', ticket: 'another'})
  expect(Object.values(state().drafts)).toEqual(['half a text'])
})

test('what comes late for a former user reaches nobody', async () => {
  const {chat, messages} = await connected()
  let answer = () => {}
  waits.history = [new Promise<void>(done => (answer = done))]
  history = [written(1)]
  chat.enter(customer)
  const upload = chat.prepare('picture', customer, {url: 'file', progress: 0})
  person = 'another'
  await chat.launch({token: 'another', ticket: 'another'})
  newest().accepts()

  answer()
  await pass()
  upload.show({url: 'file', progress: 100})
  upload.send({url: 'stored'})
  expect(messages()).toEqual([])
  expect(newest().got(10002)).toEqual([])
})

test('what ends while its writer is logged out is offered to him when he is back', async () => {
  const {chat, messages} = await connected()
  const [stored, lost] = [0, 1].map(() => chat.prepare('picture', customer, {url: 'file'}))
  person = 'another'
  await chat.launch({token: 'another', ticket: '2'})
  stored!.send({url: 'stored'})
  lost!.fail(() => {})
  expect(messages()).toEqual([])

  person = 'me'
  await chat.launch({token: 'host', ticket: '3'})
  newest().accepts()
  expect(messages().map(({fid, sending}) => [fid, sending?.at])).toEqual([
    ['me', 0],
    ['me', 0],
  ])
  chat.repeat(customer, messages()[1]!)
  expect(newest().got(10002)).toMatchObject([{fid: 'me', body: '{"url":"stored"}'}])
})

test('what was written and not sent waits for its writer, and shows to nobody else', async () => {
  const {chat, line, messages, state} = await connected()
  chat.draft(customer, 'half a text')
  chat.say('text', customer, {content: 'one'})
  const upload = chat.prepare('picture', customer, {url: 'file'})
  line.onclose()

  waits.login = [Promise.reject(new Error())]
  expect(await chat.launch({token: 'renewed', ticket: '2'})).toBeInstanceOf(Failure)
  expect(state()).toMatchObject({drafts: {}, messages: {}})
  await chat.launch({token: 'renewed', ticket: '3'})
  newest().accepts()
  upload.show({url: 'file'})
  upload.send({url: 'stored'})
  expect(Object.values(state().drafts)).toEqual(['half a text'])
  expect(messages().map(({type}) => type)).toEqual([10002, 10001])
  expect(newest().got(10002)).toHaveLength(1)

  person = 'another'
  await chat.launch({token: 'another', ticket: '4'})
  expect(state()).toMatchObject({drafts: {}, messages: {}})
})

test.each([
  ['was emptied', ', and the rest'],
  ['wasn’t, since he typed just then', 'half a text, and the rest'],
])('whoever is logged in anew while he writes keeps the whole text, once, where the field %s', async (_, typed) => {
  const {chat, state} = await connected()
  chat.draft(customer, 'half a text')
  const launched = chat.launch({token: 'renewed', ticket: 'another'})
  chat.draft(customer, typed)
  await launched
  expect(Object.values(state().drafts)).toEqual(['half a text, and the rest'])
})

test('what somebody writes while he is being logged in stays there, also where that takes a second try', async () => {
  const chat = createChat(client)
  const drafts = () => Object.values(chat.store.getState().drafts)
  const {promise, reject} = Promise.withResolvers<void>()
  waits.login = [promise]
  const launch = {token: 'host', ticket: 'once'}
  const launched = chat.launch(launch)
  chat.draft(client.only!, 'half a text')
  reject(new Error())
  await launched
  // The host may have opened the page anew.
  const again = chat.launch({...launch, ticket: 'another'})
  expect(drafts()).toEqual(['half a text'])
  await again
  expect(drafts()).toEqual(['half a text'])
  void chat.launch({token: 'another', ticket: 'once'})
  expect(drafts()).toEqual([])
})

test.each([
  ['the agent', {ftype: 1, fid: 'me', toId: 'c1'}],
  ['the customer', {ftype: 0, fid: 'c1', toId: 'me'}],
  ['somebody', {toId: 'c1'}],
])('a conversation that %s ended leaves the list', async (_, by) => {
  const {line, state} = await connected()
  line.gives({type: 20006, channelNo: 'web', ...by})
  expect(state().dialogs).toEqual([])
})

test('a customer who waits too long is marked, whichever side the warning names', async () => {
  const {line, state} = await connected()
  line.gives({type: 30005, channelNo: 'web', fid: 'c1', ftype: 1})
  expect(state().dialogs[0]!.state).toBe(2)
})

test('only an answer ends a customer’s waiting', async () => {
  const {line, state} = await connected()
  const fromAgent = {ftype: 1, fid: 'me', toId: 'c1'}
  line.gives({type: 30005, channelNo: 'web', fid: 'c1'})
  line.gives(written(1, {...fromAgent, type: 10004}))
  expect(state().dialogs[0]!.state).toBe(2)
  line.gives(written(2, fromAgent))
  expect(state().dialogs[0]!.state).toBe(1)
})

test.each([
  [recruiter, 10061, 'for the recruiter'],
  [recruiter, 10050, 'for the recruiter'],
  [candidate, 10061, 'for both'],
])('a recommendation and its result are news in the list, in the words for this side', async (profile, type, words) => {
  const {line, state} = await connected(profile)
  const body = {content: 'for both', recruiterText: 'for the recruiter', recommendText: 'for the candidate'}
  line.gives(written(1, {type, ftype: 1, body: JSON.stringify(body)}))
  expect(state().dialogs[0]).toMatchObject({content: words, unreadCount: 1})
})

test.each([
  [10001, 0],
  [10051, 10051],
])('a row’s label goes when its dialog was seen, unless the card is the last message: %s', async (last, type) => {
  const {chat, line, state} = await connected(recruiter)
  line.gives(written(1, {type: 10051}))
  line.gives(written(2, {type: last}))
  expect(state().dialogs[0]!.type).toBe(10051)
  chat.enter(customer)
  chat.leave(customer)
  expect(state().dialogs[0]!.type).toBe(type)
})

test('a customer who comes while the chat connects is in the list', async () => {
  const chat = createChat(agent)
  await chat.launch({token: 'host', ticket: 'once'})
  await pass()
  dialogs = [{...customer, fid: 'c2'}, customer]
  waits.dialogs = [pass(1)]
  newest().accepts()
  newest().gives({...customer, type: 20001, fid: 'c3'})
  await pass(1)
  expect(chat.store.getState().dialogs.map(({fid}) => fid)).toEqual(['c3', 'c2', 'c1'])
})

test('the first list of dialogs shows at once, and none that is older than what has happened since', async () => {
  const chat = createChat(agent)
  const fids = () => chat.store.getState().dialogs.map(({fid}) => fid)
  let answer = () => {}
  waits.dialogs = [Promise.resolve(), new Promise<void>(done => (answer = done))]
  await chat.launch({token: 'host', ticket: 'once'})
  dialogs = [customer, {...customer, fid: 'c2'}, {...customer, fid: 'c3'}]
  newest().accepts()
  await pass()
  expect(fids()).toEqual(['c1'])

  newest().gives({type: 20004, ftype: 1, toId: 'c1', channelNo: 'web'})
  newest().gives({type: 20006, ftype: 1, toId: 'c2', channelNo: 'web'})
  answer()
  await pass()
  expect(fids()).toEqual(['c3'])
  expect(chat.canSend(customer)).toBe(false)
})

test('a list of dialogs that didn’t come is asked for again', async () => {
  const {chat, line, state} = await connected()
  dialogs = [{...customer, fid: 'c2'}]
  waits.dialogs = [Promise.reject(new Error())]
  await chat.refresh()
  expect(state().list).toBe('lost')
  line.gives({type: 9002})
  await pass()
  expect(state()).toMatchObject({list: 'known', dialogs: [{fid: 'c2'}]})
})

test('while the newest messages are missing the talk says so, and nobody hears that it was read', async () => {
  const {chat, line, state} = await connected()
  const talk = () => chat.historyOf(customer).store.getState().state
  failures = 2
  chat.enter(customer)
  chat.see(customer)
  await pass()
  expect(talk()).toBe('failed')
  line.gives(written(2))
  await pass()
  expect([talk(), line.got(20002)]).toEqual(['failed', []])

  history = [written(1), written(2)]
  line.gives({type: 9002})
  await pass()
  expect([talk(), line.got(20002)]).toMatchObject(['ready', [{id: 0}]])
  expect(Object.values(state().messages)[0]).toHaveLength(2)
})

test('a dialog that another page covered is read once it can be seen again', async () => {
  const {chat, line, state} = await connected()
  const other = {...customer, fid: 'c2', sid: 9}
  const unread = () => state().dialogs[0]!.unreadCount
  chat.enter(customer)
  chat.see(customer)()
  chat.enter(other)
  chat.see(other)()
  line.gives(written(1))
  chat.leave(other)
  await pass()
  expect([unread(), line.got(20002)]).toEqual([1, []])
  chat.see(customer)
  expect([unread(), line.got(20002)]).toMatchObject([0, [{sid: 7}]])
  chat.leave(customer)
  expect(state().open).toBeUndefined()
})

test('whoever leaves a dialog before its messages have come still has them to read', async () => {
  dialogs = [{...customer, unreadCount: 2}]
  const {chat, line, state} = await connected(recruiter)
  waits.history = [pass(5000)]
  chat.enter(customer)
  const cover = chat.see(customer)
  line.gives(written(3))
  cover()
  chat.leave(customer)
  await pass(5000)
  expect([state().dialogs[0]!.unreadCount, line.got(20002)]).toEqual([3, []])
})

test('a dialog that two pages show stays on screen when one of them goes', async () => {
  const {chat, line, state} = await connected()
  const [below, above] = [{}, {}]
  chat.enter(customer, below)
  const cover = chat.see(customer)
  chat.enter(customer, above)
  chat.see(customer)
  cover()
  chat.leave(customer, above)
  await pass()
  line.gives(written(1))
  expect(state().dialogs[0]!.unreadCount).toBe(0)
  expect(line.got(20002).at(-1)).toMatchObject({id: 1})
})

test('the dialog on top is read also after a new login, for which the one below it may enter last', async () => {
  const {chat, line, messages} = await connected()
  const other = {...customer, fid: 'c2', sid: 9}
  const [below, above] = [{}, {}]
  chat.enter(other, below)
  chat.enter(customer, above)
  chat.see(customer)
  line.onclose()
  await chat.launch({token: 'renewed', ticket: 'another'})
  newest().accepts()
  history = [written(1)]
  chat.enter(customer, above)
  chat.enter(other, below)
  await pass()
  expect(messages()).toMatchObject([{id: 1}])
  newest().gives(written(2))
  expect(newest().got(20002).at(-1)).toMatchObject({sid: 7, id: 2})
})

test('what a session’s end has kept back goes into the next session', async () => {
  const {chat, line, messages} = await connected()
  const upload = chat.prepare('picture', customer, {url: 'file'})
  chat.say('text', customer, {content: 'one'})
  const [text] = messages()
  line.gives({type: 10001, flowId: text!.flowId}, 10400)
  line.gives({...customer, type: 20001, sid: 8, sno: 's8'})
  upload.send({url: 'stored'})
  chat.repeat(customer, text!)
  expect(line.got(10002)).toMatchObject([{sid: 8, sno: 's8'}])
  expect(line.got(10001)).toMatchObject([{sid: 7}, {sid: 8, sno: 's8', flowId: text!.flowId}])
})

test('a customer who comes back is answered in the new session, with all that he has said elsewhere', async () => {
  const {chat, line, messages, state} = await connected()
  chat.enter(customer)
  chat.see(customer)
  line.gives({...customer, type: 20006})
  history = [written(5)]
  line.gives({...customer, type: 20001, sid: 8, sno: 's8'})
  await pass()
  expect(messages()).toMatchObject([{id: 5}])
  line.gives(written(1, {sid: 8}))
  expect(line.got(20002).at(-1)).toMatchObject({sid: 8, sno: 's8', id: 1})
  expect(state().open).toMatchObject({sid: 8, sno: 's8'})
})

test.each([20004, 20006])('what ends a customer’s last session (%s) leaves the next one alone', async type => {
  const {line, state} = await connected()
  line.gives({...customer, type: 20001, sid: 8})
  line.gives({...customer, type, ftype: 1, toId: 'c1'})
  expect(state()).toMatchObject({dialogs: [{sid: 8}], handedOn: []})
})

test('a customer who came back while the line was lost is answered in the new session', async () => {
  const {chat, line} = await connected()
  chat.enter(customer)
  chat.see(customer)
  line.onclose()
  dialogs = [{...customer, sid: 8, sno: 's8'}]
  await pass(agent.heartbeat)
  newest().accepts()
  await pass()
  newest().gives(written(1, {sid: 8}))
  expect(newest().got(20002).at(-1)).toMatchObject({sid: 8, sno: 's8', id: 1})
})

test.each([
  ['in a new session', {sid: 8, sno: 's8'}, () => {}],
  ['from a colleague', {}, (line: Line) => line.gives({type: 20004, ftype: 1, toId: 'c1', channelNo: 'web'})],
])('a customer who comes back %s while the line is lost hears that he was read', async (_, session, happens) => {
  const {chat, line} = await connected()
  chat.enter(customer)
  chat.see(customer)
  happens(line)
  line.onclose()
  dialogs = [{...customer, ...session}]
  // What he has said comes before the list that has him.
  let answer = () => {}
  waits.dialogs = [new Promise<void>(done => (answer = done))]
  await pass(agent.heartbeat)
  newest().accepts()
  await pass()
  answer()
  await pass()
  expect(newest().got(20002).at(-1)).toMatchObject({sid: 7, ...session, id: 0})
})

test('the customer hears that he was read, also when his dialog was opened before the chat was connected', async () => {
  const chat = createChat(agent)
  await chat.launch({token: 'host', ticket: 'once'})
  chat.attend()
  chat.enter(customer)
  chat.see(customer)
  newest().accepts()
  await pass()
  expect(newest().got(20002)).toMatchObject([{sid: 7, id: 0}])
})

test('a message that comes while nobody can look is read once somebody does', async () => {
  const {chat, line, leave, state} = await connected(client)
  chat.see(state().open!)
  line.gives(written(1, {ftype: 1}))
  leave()
  line.gives(written(2, {ftype: 1}))
  expect(line.got(20002)).toMatchObject([{id: 0}, {id: 1}])
  chat.attend()
  expect(line.got(20002)).toMatchObject([{id: 0}, {id: 1}, {id: 0}])
})

test.each([recruiter, candidate])('a notice of the system stands in its open dialog', async profile => {
  const {chat, line, messages} = await connected(profile)
  chat.enter(customer)
  line.gives(written(1, {type: 10070}))
  expect(messages()).toHaveLength(1)
})

test('customers stay apart, also where id and channel read the same together', async () => {
  const {line, state} = await connected()
  line.gives(written(1, {fid: '51', channelNo: '11'}))
  line.gives(written(2, {fid: '511', channelNo: '1'}))
  expect(Object.values(state().messages)).toMatchObject([[{fid: '51'}], [{fid: '511'}]])
})

test.each(['__proto__', 'constructor'])('a dialog is kept whatever the server calls it: %s', async sid => {
  const {line, messages} = await connected(recruiter)
  line.gives(written(1, {sid}))
  expect(messages()).toHaveLength(1)
})

test('of an odd message only what can be read is kept', async () => {
  const {line, messages} = await connected()
  line.gives(written(1, {type: '10001', fname: 7, favatar: null, channelNo: 'web'}))
  expect(messages()).toMatchObject([{type: 10001, fname: '7'}])
  expect(messages()[0]).not.toHaveProperty('favatar')
})

test('what the server has against a frame is said in words, whatever it sends', async () => {
  const asked = jest.spyOn(host, 'call')
  const {line} = await connected()
  for (const errorMsg of ['会话已结束', {a: 1}])
    line.onmessage({data: JSON.stringify({code: 10400, errorMsg, body: {type: 10001}})})
  expect(asked.mock.calls.slice(-2).map(([, , text]) => text)).toEqual(['会话已结束', '操作失败'])
})

test('notices without any mark are lines of their own', async () => {
  const {line, messages} = await connected()
  const tip = {type: 30020, ftype: 0, fid: 'c1', channelNo: 'web'}
  line.gives({...tip, body: '{"content":"one"}'})
  line.gives({...tip, body: '{"content":"two"}'})
  expect(messages()).toHaveLength(2)
})

test('nothing goes to a customer who was handed on, until he is handed back', async () => {
  const asked = jest.spyOn(host, 'call')
  const {chat, line, messages} = await connected()
  const upload = chat.prepare('picture', customer, {url: 'file'})
  line.gives({type: 20004, ftype: 1, fid: 'me', toId: 'c1', channelNo: 'web'})
  upload.send({url: 'stored'})
  expect(asked).toHaveBeenLastCalledWith('CommModule', 'show', '会话已转交，图片未发送')
  expect(chat.say('text', customer, {content: 'hello'})).toBe(false)
  expect(messages().map(({sending}) => sending?.at)).toEqual([0])
  chat.repeat(customer, messages()[0]!)
  expect(asked).toHaveBeenLastCalledWith('CommModule', 'show', '会话已转交')

  line.gives({...customer, type: 20001})
  chat.repeat(customer, messages()[0]!)
  expect(line.got(10002)).toHaveLength(1)
})

test('nothing goes to a customer who was handed on after a new login either', async () => {
  const {chat, line} = await connected()
  const upload = chat.prepare('picture', customer, {url: 'file'})
  line.gives({type: 20004, ftype: 1, fid: 'me', toId: 'c1', channelNo: 'web'})
  dialogs = []
  await chat.launch({token: 'renewed', ticket: 'another'})
  newest().accepts()
  await pass()
  upload.send({url: 'stored'})
  expect(newest().got(10002)).toEqual([])
  expect(chat.say('text', customer, {content: 'hello'})).toBe(false)
})

test('a customer who is handed back while his talk is on screen is read there, with all that he has said elsewhere', async () => {
  const {chat, line, messages} = await connected()
  chat.enter(customer)
  chat.see(customer)
  line.gives(written(1))
  line.gives({type: 20004, ftype: 1, fid: 'me', toId: 'c1', channelNo: 'web'})
  history = [written(1), written(2)]
  line.gives({...customer, type: 20001})
  await pass()
  line.gives(written(3))
  expect(messages().map(({id}) => id)).toEqual([3, 2, 1])
  expect(line.got(20002).at(-1)).toMatchObject({id: 3})
})

test('what was missed while the line was lost is there when its dialog is opened', async () => {
  const {chat, line, messages} = await connected()
  line.gives(written(1))
  line.onclose()
  await pass(agent.heartbeat)
  newest().accepts()
  newest().gives(written(3))
  history = [written(3)]
  chat.enter(customer)
  await pass()
  history = [written(1), written(2)]
  await chat.historyOf(customer).more()
  expect(messages().map(({id}) => id)).toEqual([3, 2, 1])
})

test('a first page that was on its way while the line was lost leaves no gap in a talk that is opened later', async () => {
  const {chat, line, messages} = await connected()
  const {promise, resolve} = Promise.withResolvers<void>()
  history = [written(1)]
  waits.history = [promise]
  chat.enter(customer)
  chat.leave(customer)
  line.onclose()
  await pass(agent.heartbeat)
  newest().accepts()
  resolve()
  await pass()
  newest().gives(written(30))
  history = Array.from({length: 30}, (_, at) => written(at + 1))
  chat.enter(customer)
  await pass()
  expect(messages().map(({id}) => id)).toEqual(
    history
      .slice(-20)
      .reverse()
      .map(({id}) => id),
  )
})

test('a client who asks for history in vain can ask once more, and nothing counts as missing', async () => {
  const {chat, messages} = await connected(client)
  const talk = chat.historyOf(client.only!)
  history = [written(1)]
  failures = 1
  await talk.more()
  expect(talk.store.getState().state).toBe('waiting')
  await talk.more()
  expect(messages()).toHaveLength(1)
})

test('a talk that began with a notice ends there', async () => {
  const {chat} = await connected()
  history = [written(1, {type: 30020}), written(2)]
  chat.enter(customer)
  await pass()
  const talk = chat.historyOf(customer)
  await talk.more()
  expect(talk.store.getState().ended).toBe(true)
})

test('an old message that the server repeats leaves no gap in a talk that is opened later', async () => {
  const {chat, line, messages} = await connected()
  history = Array.from({length: 40}, (_, at) => written(at + 1))
  line.gives(history[3]!)
  line.gives(history[39]!)
  chat.enter(customer)
  await pass()
  expect(messages().map(({id}) => id)).toEqual(
    history
      .slice(-20)
      .reverse()
      .map(({id}) => id),
  )
})

test('what was taken back keeps its place among the messages', async () => {
  const {chat, line, messages} = await connected()
  chat.enter(customer)
  chat.say('text', customer, {content: 'one'})
  const own = {...line.got(10001)[0]!, id: 1}
  line.gives(own)
  await chat.recall(customer, messages()[0]!)
  expect(messages()).toMatchObject([{type: 10004, id: 1, isText: true}])
  line.onclose()
  history = [{...own, type: 10004}, ...Array.from({length: 25}, (_, at) => written(at + 2))]
  await pass(agent.heartbeat)
  newest().accepts()
  await pass()
  expect(messages().map(({id}) => id)).toEqual(
    history
      .slice(-20)
      .reverse()
      .map(({id}) => id),
  )
})

test('a message that was taken back shows so, though the answer got lost', async () => {
  const {chat, line, messages} = await connected()
  chat.say('text', customer, {content: 'one'})
  const own = {...line.got(10001)[0]!, id: 1}
  line.gives(own)
  history = [{...own, type: 10004}]
  failures = 1
  await chat.recall(customer, messages()[0]!)
  expect(messages()).toMatchObject([{type: 10004, isText: true}])
})

test('whatever gets lost on the way, a talk ends up as the server has it', async () => {
  let seed = 1
  const chance = (share: number) => (seed = (seed * 16_807) % 2_147_483_647) < share * 2_147_483_647
  const {chat, state} = await connected()
  const other = {...customer, fid: 'c2'}
  const shown = () => state().messages[agent.keyOfDialog(customer)] ?? []
  let isHeard = true
  async function renewLine() {
    newest().onclose()
    await pass(agent.heartbeat)
    newest().accepts()
    isHeard = true
    await pass()
  }
  async function lendPhone(time: number) {
    for (person of ['another', 'me']) {
      await chat.launch({token: `${person} ${time}`, ticket: `${person} ${time}`})
      newest().accepts()
      if (chance(0.5)) newest().gives(history.find(() => chance(0.01)) ?? history[0]!)
      if (chance(0.5)) newest().gives(history.at(-1)!)
    }
    isHeard = true
    chat.enter(customer)
  }
  chat.enter(customer)
  for (let id = 1; id < 3000; id += 1) {
    const offered = chance(0.1) && shown().find(({sending}) => sending?.at === 0)
    if (offered) chat.repeat(customer, offered)
    const isOwn = offered || (chance(0.4) && chat.say('text', customer, {content: 'own'}))
    const message = {...(isOwn ? newest().got(10001).at(-1)! : written(id)), id}
    history.push(message)
    if (chance(0.02)) isHeard = false
    if (isHeard) newest().gives(message)
    const repeated = chance(0.05) && history.find(() => chance(0.01))
    if (repeated) newest().gives(repeated)
    const own = chance(0.02) && shown().find(one => one.id && one.ftype === agent.ftype)
    if (own) await chat.recall(customer, own)
    if (chance(0.01)) failures = 3
    if (chance(0.01)) await lendPhone(id)
    if (chance(0.02)) await renewLine()
    if (chance(0.02)) {
      chat.leave(customer)
      chat.enter(other)
      if (chance(0.5)) await renewLine()
      chat.leave(other)
      chat.enter(customer)
    }
    if (chance(0.02)) void chat.historyOf(customer).more()
    if (chance(0.5)) await pass()
    if (!chance(0.01)) continue

    failures = 0
    await renewLine()
    newest().gives({type: 9002})
    await pass()
    const held = shown()
      .flatMap(one => (one.id ? [one.id] : []))
      .reverse()
    const last = new Map(history.map(one => [one.flowId, one.id]))
    expect(held).toEqual([...last.values()].sort((one, two) => Number(one) - Number(two)).slice(-held.length))
  }
})
