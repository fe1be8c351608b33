import {expect, test} from './trial'

test('people and a whole department join a group in one go, also those found by a search', async ({phone, company}) => {
  await phone.open('MyApp')
  await phone.tap('邀请')
  await phone.tap('远山科技')
  await phone.tap('总经理办公室')
  await phone.tap('打开行政部')
  await phone.tap('徐艺璇')
  await phone.tap('组织架构')
  await phone.tap('搜索')
  await phone.type('张可')
  await phone.tap('张可馨')
  await phone.tap('已选择:2人,1部门(含子部门)')
  await phone.tap('删除徐艺璇')
  await phone.tap('确定(2)')
  await phone.sees('34个成员')
  const {groupMembers} = (await company.last('member/saveMember')).body
  expect(groupMembers).toHaveLength(7)
  expect(groupMembers[0]).toMatchObject({userName: '张可馨', departmentName: '产品规划组'})
})
