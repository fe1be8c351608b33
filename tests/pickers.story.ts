import {expect, test} from './trial'

test('in a company of 600, those on screen are handed back and nobody else', async ({phone, company}) => {
  await phone.open('reportManageTeam')
  await phone.tap('新建团队')
  await phone.type('新人培训', '请输入团队名称')
  await phone.tap('添加')
  await phone.tap('王建国')
  await phone.tap('远山科技')
  await phone.sees('总经理办公室')
  await expect(phone.find('联系人')).toBeInViewport({ratio: 1})
  // It is asked for as soon as the finger is down, and once more if that failed before the finger is up.
  await company.trouble('yqSysDepartmentInfo', {status: 500, delay: 500})
  await phone.tap('打开产品部')
  await phone.tap('重试')
  await phone.sees('产品规划组')
  await phone.tap('远山科技')
  await phone.tap('总经理办公室')
  await phone.sees('已选择:7人')
  // Slow answers for a shorter word never replace those for the whole one.
  await company.trouble('imSearch', {delay: 600})
  await phone.type('张', '姓名/手机号')
  await phone.type('张可馨', '姓名/手机号')
  await phone.tap('张可馨')
  await phone.tap('清除')
  await phone.tap('总经理办公室')
  await phone.sees('已选择:2人')
  await phone.tap('总经理办公室')
  await phone.tap('已选择:8人')
  await phone.tap('删除王建国')
  await phone.tap('删除方明')
  await phone.sees('已选6人')
  await phone.tap('确定(6)')
  await phone.tap('确定(6)')
  await phone.sees('6个成员')
  await phone.tap('确定')
  await phone.sees('新人培训')
  const {body} = await company.last('team/add')
  const names = body.reportTeamMembers.map((one: any) => one.memberUserName)
  expect(names).toEqual(['张可馨', '段海波', '姜志强', '毛一鸣', '谭晓燕', '彭诗涵'])
})

for (const [where, component, steps, chosen] of [
  ['a team', 'reportManageTeam', ['新建团队', '添加'], '已选择:6人'],
  ['a group', 'MyApp', ['邀请'], '已选择:0人,1部门(含子部门)'],
  ['those who get a report', 'reportSelectContact', [], '已选择:8人'],
] as const) {
  test(`the back key leads up the departments, where somebody is chosen for ${where}`, async ({phone}) => {
    await phone.open(component)
    for (const step of [...steps, '远山科技', '总经理办公室', '打开产品部']) await phone.tap(step)
    await phone.sees('产品规划组')
    await phone.back()
    await phone.sees('总经理办公室')
    await phone.back()
    await phone.sees('我的企业')
    await phone.sees(chosen)
  })
}

test('the back key leads out of a search for people, and those who were found stay chosen', async ({phone}) => {
  await phone.open('reportSelectContact')
  await phone.type('张可馨', '姓名/手机号')
  await phone.tap('张可馨')
  await phone.back()
  await phone.sees('我的企业')
  await phone.sees('已选择:3人')
})

test('people and a whole department join a group in one go, also those found by a search', async ({phone, company}) => {
  await phone.open('MyApp')
  await phone.tap('邀请')
  await phone.tap('远山科技')
  await phone.tap('总经理办公室')
  await phone.tap('打开行政部')
  await phone.tap('徐艺璇')
  await phone.tap('组织架构')
  await phone.tap('搜索')
  await phone.type('张三丰')
  await phone.sees('暂无数据')
  await company.trouble('imSearch', {delay: 600})
  await phone.type('张可')
  await phone.seesNot('暂无数据')
  await phone.tap('张可馨')
  await phone.tap('已选择:2人,1部门(含子部门)')
  await phone.tap('删除徐艺璇')
  await phone.tap('确定(2)')
  await phone.sees('34个成员')
  const {groupMembers} = (await company.last('member/saveMember')).body
  expect(groupMembers).toHaveLength(7)
  expect(groupMembers[0]).toMatchObject({userName: '张可馨', departmentName: '产品规划组'})
})

test('whom a report is shared with is chosen on a page of its own, out of the user’s company', async ({phone}) => {
  await phone.open('reportSelectContact')
  await phone.sees('已选择:2人')
  await phone.sees('远山科技')
  await phone.seesNot('临江商贸')
  await phone.tap('林晓彤')
  await phone.tap('刘思雨')
  await phone.tap('李佳宁')
  await phone.tap('确定(3)')
  await expect.poll(() => phone.calls('closeOtherActivity')).toHaveLength(1)
})
