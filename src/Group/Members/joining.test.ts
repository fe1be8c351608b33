import {fakePage} from '../../../tests/fakePage'
import {readGroup, type Group} from '../group'
import {GroupDataCache} from '../GroupDataCache'
import {scenes} from '../launch'
import {packages} from '../packages'
import {addMembers, foundGroup, pickNewMembers, startGroup} from './joining'

const members = 'ABCD'.split('').map(userId => ({userId, userName: userId}))
const group = (fields: Partial<Group> = {}): Group => ({
  ...readGroup({groupMemberList: members}, packages.main),
  ...fields,
})

test.each<[string, object | undefined, {groupType: number} | undefined]>([
  ['says that all are colleagues', {code: 10200, data: true}, {groupType: 3}],
  ['says that some are not', {code: 10200, data: false}, {groupType: 1}],
  ['is refused', {code: 500, message: '无权限'}, undefined],
  ['needs a company that is missing', undefined, {groupType: 1}],
])('when the check of members %s', async (_, check, made) => {
  const groupCreate = jest.fn(async () => ({code: 10200}))
  const page = fakePage(
    {groupCreate, isExistsByRootCompanyId: async () => check},
    check ? {rootCompanyId: 'c'} : {token: 'without a company'},
  )
  await foundGroup(page, group(), '')
  const sent = made && [[expect.objectContaining({group: expect.objectContaining({...made, name: 'A,B,C...'})})]]
  expect(groupCreate.mock.calls).toEqual(sent ?? [])
})

test('nobody is added while a department cannot be read, and the user hears why', async () => {
  const saveGroupMember = jest.fn(async () => ({code: 10200}))
  const getListByDepartmentIds = jest.fn()
  const page = fakePage({saveGroupMember, getListByDepartmentIds})
  const picker = pickNewMembers(page, group())
  const sales = {keys: ['department 1'], companyId: 'c', departmentId: '1', name: '销售部', total: 2}
  picker.tap('off', [sales])
  const add = () => addMembers(page, group({teamId: 'g'}), picker)

  getListByDepartmentIds.mockRejectedValueOnce(new Error('status 502'))
  expect(await add()).toEqual({done: false, message: '请求失败'})
  getListByDepartmentIds.mockResolvedValueOnce({code: 500, message: '稍后再试', data: []})
  expect(await add()).toEqual({done: false, message: '稍后再试'})
  expect(saveGroupMember).not.toHaveBeenCalled()

  const data = [
    {userId: 'A', userName: 'A'},
    {userId: 'E', userName: 'E'},
  ]
  getListByDepartmentIds.mockResolvedValueOnce({code: 10200, data})
  await add()
  expect(saveGroupMember).toHaveBeenCalledWith(
    expect.objectContaining({groupMembers: [expect.objectContaining({userId: 'E', groupId: 'g'})]}),
  )
})

test("a group of colleagues lists its own company, and the search goes through the user's", async () => {
  const [getCompEssentialTree2, getAllCompanyStaffInfoV5] = [jest.fn(), jest.fn()]
  const page = fakePage({getCompEssentialTree2, getAllCompanyStaffInfoV5}, {rootCompanyId: 'own'})
  const {directory} = pickNewMembers(page, group({groupType: 3, companyId: 'theirs'}))
  await directory.ask('companies')
  await directory.ask('search', '王')
  expect(getCompEssentialTree2).toHaveBeenCalledWith('theirs')
  expect(getAllCompanyStaffInfoV5).toHaveBeenCalledWith(expect.objectContaining({companyOpenId: 'own'}))
})

test('picker and search page add the same people once', async () => {
  const saveGroupMember = jest.fn(async () => ({code: 10200}))
  const page = fakePage({saveGroupMember})
  const picker = pickNewMembers(page, group())
  const add = () => addMembers(page, group({teamId: 'g'}), picker)
  await Promise.all([add(), add()])
  expect(saveGroupMember).toHaveBeenCalledTimes(1)
})

test('groups begun in two single chats without an id stay apart', () => {
  const pages = ['a', 'b'].map(toId => fakePage({}, {toId}, scenes.single))
  pages.forEach(startGroup)
  const others = pages.map(({launch}) => GroupDataCache.get(launch)?.groupMemberList[1]?.userId)
  expect(others).toEqual(['a', 'b'])
})
