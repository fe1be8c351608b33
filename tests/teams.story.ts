import {expect, test, type Phone} from './trial'

/* Report teams and their rules, as their leader and other members see them. */

/** Opens a team's page on the phone of one of its members. */
async function openTeam(phone: Phone, user: string, team: string, tab = '我加入的'): Promise<void> {
  await phone.home()
  await phone.open('reportManageTeam', {user})
  await phone.tap(tab)
  await phone.tap(team)
  await phone.sees('团队信息')
}

/** Fills in a new team with one member. */
async function writeTeam(phone: Phone, name: string): Promise<void> {
  await phone.tap('新建团队')
  await phone.type(name, '请输入团队名称')
  await phone.tap('添加')
  await phone.tap('林晓彤')
  await phone.tap('确定(1)')
  await phone.sees('1个成员')
}

test('a team is made with members, an administrator and quick rules, by one of two taps', async ({phone, company}) => {
  await phone.open('reportManageTeam')
  await phone.tap('新建团队')
  await phone.tap('确定')
  await phone.sees('请填写团队名称')
  await phone.type('春季攻坚', '请输入团队名称')
  await phone.tap('添加')
  await phone.type('周雅琴', '姓名/手机号')
  await phone.tap('周雅琴')
  await phone.type('吴海涛', '姓名/手机号')
  await phone.tap('吴海涛')
  await phone.tap('确定(2)')
  await phone.sees('2个成员')
  await phone.tap('团队管理')
  await phone.tap('0人')
  await phone.tap('添加群管理员')
  await phone.tap('周雅琴')
  await phone.tap('确定')
  await phone.sees('移除周雅琴')
  await phone.back()
  await phone.sees('1人')
  await phone.back()
  await phone.tap('快捷引用')
  await phone.tap('日报')
  await phone.tap('确定')
  await phone.sees('1条规则')
  await company.trouble('team/add', {delay: 400})
  await phone.tapTwice('确定')
  await phone.tap('春季攻坚')
  await phone.sees('3个成员')
  expect(await company.requests('team/add')).toHaveLength(1)
  const {body} = await company.last('team/add')
  expect(body.reportTeamMembers.map((one: any) => [one.memberUserName, one.manager])).toEqual([
    ['周雅琴', 1],
    ['吴海涛', 0],
  ])
  expect(body.taskList).toMatchObject([{templateId: 't1', commitDate: '周一,周二,周三,周四,周五'}])
  expect(body.taskList[0].id).toBeUndefined()
})

test('a team that the server never heard of is made by the next tap, also beside one of the same name', async ({
  phone,
  company,
}) => {
  await phone.open('reportManageTeam')
  await writeTeam(phone, '华东项目组')
  await company.trouble('team/add', {drop: true})
  await phone.tap('确定')
  await phone.sees('网络连接失败,请退出重试')
  await phone.tap('确定')
  await phone.sees('新建团队')
  await expect(phone.find('华东项目组')).toHaveCount(2)
  // One that was made without an answer is there for whoever turns back.
  await writeTeam(phone, '春季攻坚')
  await phone.loseAnswer('team/add')
  await phone.tap('确定')
  await phone.sees('网络连接失败,请退出重试')
  await phone.back()
  await phone.sees('春季攻坚')
})

test('what the leader changes, an administrator sees; after a hand-over each has the other’s part', async ({phone, company}) => {
  await phone.open('reportManageTeam')
  await phone.tap('华东项目组')
  await phone.tap('团队名称')
  await phone.type('华南项目组')
  await phone.tap('确定')
  await phone.sees('修改成功')
  await phone.tap('添加')
  await phone.type('何俊', '姓名/手机号')
  await phone.tap('何俊')
  await phone.tap('确定(10)')
  await phone.sees('10个成员')
  await phone.tap('删除')
  await phone.type('138', '请输入姓名/手机号码')
  await phone.tap('王建国')
  await phone.type('张', '请输入姓名/手机号码')
  await phone.tap('张伟')
  await phone.tap('删除')
  await phone.sees('8个成员')
  const {body} = await company.last('team/update')
  expect(body).toMatchObject({leaderUserId: 'u1001', syncIm: 0, taskList: [], taskToRuleBaseList: []})
  expect(body.reportTeamMembers[1]).toMatchObject({
    memberUserName: '林晓彤',
    manager: 1,
    memberPosition: expect.stringMatching(/./),
  })

  await phone.tap('团队管理')
  await phone.tap('管理员')
  await phone.tap('添加群管理员')
  await phone.tap('赵明轩')
  await phone.tap('确定')
  await phone.sees('移除赵明轩')
  await phone.back()
  await phone.sees('2人')
  await phone.tap('转让团队')
  await phone.tap('林晓彤')
  await phone.tap('确定')
  await phone.sees('转让成功')
  await phone.back()
  await phone.back()
  await phone.sees('退出团队')
  await phone.seesNot('团队管理')

  await openTeam(phone, '林晓彤', '华南项目组', '我创建的')
  await phone.sees('8个成员')
  await phone.tap('团队管理')
  await phone.sees('1人')
  await phone.back()
  await phone.sees('解散团队')
  await phone.tap('解散团队')
  await phone.tap('确定')
  await phone.sees('解散成功')
  await phone.seesNot('华南项目组')
  await phone.home()
  await phone.open('reportManageTeam')
  await phone.tap('我加入的')
  await phone.sees('产品周会')
  await phone.seesNot('华南项目组')
})

test('a refused change says why, and the team stays as it is', async ({phone, company}) => {
  await phone.open('reportManageTeam')
  await phone.tap('华东项目组')
  await phone.tap('团队名称')
  await phone.type('')
  await phone.tap('确定')
  await phone.sees('团队名称不能为空')
  await phone.sees('华东项目组')
  await company.trouble('team/update', {drop: true})
  await phone.tap('删除')
  await phone.tap('张伟')
  await phone.tap('删除')
  await phone.sees('网络连接失败,请退出重试')
  await phone.sees('9个成员')
  // It is said once, also where the team couldn't be read before the change.
  await company.trouble('team/getDetail', {drop: true})
  await phone.tap('团队名称')
  await phone.tap('确定')
  await phone.sees('网络连接失败,请退出重试')
  expect(await phone.find(/^网络连接失败/).count()).toBeLessThan(2)
})

test('rules are written, taken from the base, changed and deleted, down to the last one', async ({phone, company}) => {
  test.slow()
  const savedRules = async () => {
    const {body} = await company.last('team/update')
    return [...body.taskList, ...body.taskToRuleBaseList].map(({templateName, commitDate, endDate}: any) => [
      templateName,
      commitDate,
      endDate,
    ])
  }
  await phone.open('reportManageTeam')
  await phone.tap('华东项目组')
  await phone.tap('汇报规则')
  await phone.tap('添加规则')
  await phone.tap('新建规则')
  await phone.tap('选择汇报模板')
  await phone.tap('月报')
  await phone.tap('保存')
  await phone.sees('请选择提交日期')
  await phone.tap('提交日期')
  await phone.tap('本月22日')
  await phone.tap('确定')
  await phone.tap('添加')
  await phone.tap('张伟')
  await phone.tap('确定')
  await phone.sees('张伟')
  await phone.type('记得写月报', '请输入')
  await phone.page.keyboard.press('Enter')
  await phone.tapTwice('保存')
  await phone.tap('添加规则')
  await phone.tap('从规则库选取')
  await phone.tap('日报')
  await phone.tap('周报')
  await phone.tap('下周一中午前')
  await phone.tap('确定')
  await phone.sees('次周一,截止时间12点')
  await phone.back()
  await phone.sees('修改成功')
  await phone.sees('3条规则')
  // With the one of another team they can be taken over.
  await phone.sees('4条')
  expect(await savedRules()).toEqual([
    ['日报', '周一,周二,周三,周四,周五', '20点'],
    ['月报', '本月22日', '24点'],
    ['下周一中午前', '次周一', '12点'],
  ])
  expect((await company.last('team/update')).body.taskList[1].remindContent).toBe('记得写月报')

  await phone.tap('汇报规则')
  for (const left of [2, 1, 0]) {
    await phone.tap('更多')
    await phone.tap('删除')
    await phone.tap('确定')
    await expect(phone.find('更多')).toHaveCount(left)
  }
  await phone.sees('暂无汇报规则')
  await phone.back()
  await phone.sees('0条规则')
  // It shows before the server has taken it, and the next user doesn't send it.
  await expect.poll(() => company.requests('deleteTask')).toHaveLength(3)
  await openTeam(phone, '林晓彤', '华东项目组')
  await phone.sees('0条规则')
})

test('a new team’s rules wait for their templates, which nobody has asked for yet', async ({phone}) => {
  await phone.open('reportManageTeam')
  await phone.tap('新建团队')
  await phone.tap('汇报规则')
  const templates = await phone.holdAnswer('queryAllTemplateV2*')
  await phone.tap('添加规则')
  await phone.tap('新建规则')
  await templates.made()
  // What is chosen for a day would stand in a rule for a week.
  await phone.seesNot('提交日期')
  templates.arrives()
  await phone.sees('提交日期')
  await phone.back()
  await phone.tap('添加规则')
  await phone.tap('从规则库选取')
  await phone.tap('可次日补交')
  await phone.tap('确定')
  await phone.sees('跨一天')
  await phone.back()
  await phone.sees('1条规则')
})

test('a plain member looks at a team and leaves it', async ({phone}) => {
  await openTeam(phone, '李佳宁', '华东项目组')
  await phone.seesNot('添加')
  await phone.seesNot('快捷引用')
  await phone.tap('汇报规则')
  await phone.seesNot('添加规则')
  await phone.tap('日报')
  await phone.sees('规则详情')
  await phone.tap('提交截止时间')
  await phone.seesNot('确定')
  await phone.seesNot('保存')
  await phone.back()
  await phone.back()
  await phone.tap('退出团队')
  await phone.tap('确定')
  await phone.sees('退出成功')
  await phone.seesNot('华东项目组')
})

test('a team that was found by a word and left is no longer there', async ({phone}) => {
  await phone.open('reportSearchPage')
  await phone.type('产品周会', '搜索')
  await phone.tap('产品周会')
  await phone.tap('退出团队')
  await phone.tap('确定')
  await phone.sees('退出成功')
  await phone.sees('没有搜索内容~')
})

test('calendar and statistics log in by a ticket and lead to the screens of the app', async ({phone, company}) => {
  await phone.open('reportSchedule')
  const page = phone.in().frameLocator('.page:not([inert]) iframe')
  await expect(page.getByText('陈志远的汇报日历')).toBeVisible()
  await page.getByText('写日报').nth(1).dblclick()
  await phone.seesNot('汇报日历')
  await phone.back()
  await phone.sees('汇报日历')

  await phone.home()
  await phone.open('reportStatistics')
  await page.getByText('统计详情').click()
  await phone.seesNot('汇报统计')
  await page.getByText('返回统计').click()
  await phone.sees('汇报统计')
  await page.getByText('统计详情').click()
  await phone.seesNot('汇报统计')
  await phone.emit('InitReportStatisticsParams', {})
  await phone.sees('汇报统计')

  await phone.home()
  await company.trouble('redirect_token', {code: 1})
  await phone.open('reportSchedule')
  await phone.sees('服务暂不可用')
  await phone.seesNot('加载失败')
  await phone.tap('重试')
  await expect(page.getByText('陈志远的汇报日历')).toBeVisible()

  await phone.home()
  await openTeam(phone, '陈志远', '华东项目组', '我创建的')
  await phone.tap('团队汇报')
  await expect(page.getByText('华东项目组 日报')).toBeVisible()
})

test('a calendar that was opened from the feed shows what was written from it', async ({phone}) => {
  await phone.open('workReport')
  await phone.tap('汇报日历')
  const toWrite = phone.in().frameLocator('.page:not([inert]) iframe').getByText('写日报')
  await toWrite.first().hover()
  const days = await toWrite.count()
  await toWrite.first().click()
  await phone.in().getByRole('textbox', {name: '今日完成工作', exact: true}).fill('补交')
  await phone.tap('提交')
  await phone.sees('汇报日历')
  await expect(toWrite).toHaveCount(days - 1)
})

test('a link opens its page though the line has lost the ticket for another one', async ({phone}) => {
  await phone.open('workReport')
  const lost = await phone.holdAnswer('api_create_ticket_redirect_token')
  await phone.tap('汇报统计')
  await lost.made()
  await phone.tapTwice('汇报日历')
  const page = phone.in().frameLocator('.page:not([inert]) iframe')
  await expect(page.getByText('陈志远的汇报日历')).toBeVisible()
  lost.arrives()
  await phone.back()
  await phone.sees('只看未读')
})

test('a page is saved from the title bar, closes, and the feed asks for its links anew', async ({phone, company}) => {
  await phone.open('workReport')
  await phone.sees('汇报日历')
  const before = (await company.requests('getUserMsgConfig')).length
  await phone.show('WebViewPage', {title: '编辑应用', url: `${company.url}/editApps`})
  await expect(phone.in().frameLocator('.page:not([inert]) iframe').getByText('拖动调整顺序')).toBeVisible()
  await phone.tap('保存')
  await phone.seesNot('编辑应用')
  await expect.poll(async () => (await company.requests('getUserMsgConfig')).length).toBe(before + 1)
})

test('the host names the teams whose statistics are shown', async ({phone}) => {
  await phone.open('teamStatisics', {teamNames: '产品 & 设计', dateStart: '2026-12-01 00:00:00', dateEnd: '2026-12-07 23:59:59'})
  const page = phone.in().frameLocator('.page:not([inert]) iframe')
  await expect(page.getByText('产品 & 设计 日报')).toBeVisible()
  await expect(page.getByText('2026-12-01 至 2026-12-07')).toBeVisible()
})
