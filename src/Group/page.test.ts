import {GroupDataCache} from './GroupDataCache'
import {readLaunch, scenes} from './launch'
import {removeMembers} from './Members/joining'
import {packages} from './packages'
import {createGroupPage} from './page'

type Reply = {status: number; body: unknown}
const mockSend = jest.fn<Promise<Reply>, [{path: string; query?: {id: string}}]>()
jest.mock('../http/send', () => ({send: (request: {path: string}) => mockSend(request)}))

const mockDevice: Record<string, unknown> = {groupDataList: {'me kept': {teamId: 'kept', name: '旧友', question: '几楼'}}}
jest.mock('../device/storage', () => ({
  stored: (key: string) => mockDevice[key],
  storeLater: (key: string, value: () => unknown) => ({later: () => (mockDevice[key] = value())}),
}))

const answer = (data: unknown): Reply => ({status: 200, body: {code: 10200, data}})
const launch = (groupId: string, userId = 'me') => readLaunch({token: userId, userId, groupId}, scenes.group)
const open = (groupId: string, userId?: string) => createGroupPage(launch(groupId, userId), packages.main)

test('a kept group shows without a network, to its user only, and stays beside others', async () => {
  mockSend.mockRejectedValue(new Error('no network'))
  const pages = [open('kept'), open('kept', 'somebody else')]
  expect(await Promise.all(pages.map(page => page.load()))).toEqual(['请求失败', '请求失败'])
  expect(pages.map(page => GroupDataCache.get(page.launch)?.name)).toEqual(['旧友', undefined])
  expect(GroupDataCache.get(pages[0]!.launch)?.question).toBeUndefined()

  mockDevice.groupDataList = {'me other': {}}
  mockSend.mockResolvedValue(answer({teamId: 'new'}))
  await open('new').load()
  expect(Object.keys(mockDevice.groupDataList as object)).toEqual(['me other', 'me kept', 'me new'])
})

test('a late answer for another group changes that group alone', async () => {
  let late: (reply: Reply) => void = () => {}
  mockSend.mockImplementation(async ({query}) =>
    query?.id === 'a' ? new Promise(resolve => (late = resolve)) : answer({teamId: 'b', name: 'B'}),
  )
  const slow = open('a').load()
  await open('b').load()
  late(answer({teamId: 'a', name: 'A'}))
  await slow
  expect(['a', 'b'].map(id => GroupDataCache.get(launch(id))?.name)).toEqual(['A', 'B'])
  expect(GroupDataCache.get(launch('a', 'somebody else'))).toBeUndefined()
})

test('an answer from before a change does not undo it', async () => {
  const answers = ['旧', '旧', '新'].map(name => answer({teamId: 'c', name}))
  mockSend.mockImplementation(async () => answers.shift()!)
  const page = open('c')
  await page.load()
  const loaded = page.load()
  page.accept({name: '新', question: '几楼'})
  await loaded
  expect(GroupDataCache.get(page.launch)).toMatchObject({name: '新', question: '几楼'})
})

test('hidden names are looked up each time, and stay known until then', async () => {
  const groupMemberList = [
    {userId: 1, userName: '陈**** '},
    {userId: '2', userName: '王芳'},
  ]
  let userName = '陈晨'
  mockSend.mockImplementation(async ({path}) =>
    answer(path.includes('getById') ? {teamId: 'd', groupMemberList} : [{userId: 1, userName}]),
  )
  const page = open('d')
  const first = () => GroupDataCache.get(page.launch)?.groupMemberList[0]?.userName
  await page.load()
  await new Promise(setImmediate)
  expect(first()).toBe('陈晨')
  userName = '陈辰'
  await page.load()
  expect(first()).toBe('陈晨')
  await new Promise(setImmediate)
  expect(first()).toBe('陈辰')
})

test.each([
  ['was made', 1, true],
  ['was not made', 0, false],
])('where the answer is lost, the group tells that a change %s', async (_, allBanned, done) => {
  mockSend.mockImplementation(async ({path}) => {
    if (path.includes('getById')) return answer({teamId: 'e', allBanned})
    throw new Error('lost')
  })
  const page = open('e')
  const asked = page.api.allBanned({teamId: 'e', allBanned: 1})
  expect(await page.settled(asked, now => now.allBanned === 1)).toMatchObject({done})
  expect(GroupDataCache.get(page.launch)?.allBanned).toBe(allBanned)
})

test.each([
  ['has gone', [{userId: 'me'}], true],
  ['is still there', [{userId: 'me'}, {userId: 'a'}], false],
  ['may be there, as it lists nobody', null, false],
])('where the answer to a removal is lost, the group tells that the member %s', async (_, groupMemberList, done) => {
  mockSend.mockImplementation(async ({path}) => {
    if (path.includes('getById')) return answer({teamId: 'f', owner: 'me', groupMemberList})
    throw new Error('lost')
  })
  const page = open('f')
  await page.load()
  const group = GroupDataCache.get(page.launch)!
  expect(await removeMembers(page, group, [{userId: 'a', userName: 'A'}])).toMatchObject({done})
})
