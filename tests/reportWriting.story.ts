import type {Route} from '@playwright/test'
import {expect, test, type Phone} from './trial'

/* Reports are written, kept meanwhile, and sent. */

const fill = (phone: Phone, field: string, text: string) => phone.in().getByRole('textbox', {name: field, exact: true}).fill(text)

/** Picks a file, or pictures, with the phone's own picker. */
async function attach(phone: Phone, field: string, file: string): Promise<void> {
  const host = phone.page.locator('#host')
  await phone.press(phone.in().getByRole('button', {name: field, exact: true}))
  await phone.tap(file.startsWith('照片') ? '图片' : '文件')
  await host.getByRole('button', {name: file, exact: true}).click()
  if (file.startsWith('照片')) await host.getByRole('button', {name: /完成|确定/}).click()
}

async function choose(phone: Phone, field: string, ...options: string[]): Promise<void> {
  await phone.press(phone.in().getByRole('button', {name: field, exact: true}))
  for (const option of options) await phone.tap(option)
}

const kept = 'cacheYqReport'
const sent = 'report/addReport'
const contentOf = ({body}: {body: any}): any[] => JSON.parse(body.templateContent)

test('a draft is kept while it is written; text, people and files are back when it is opened again', async ({phone, company}) => {
  await phone.open('reportSort', {templateId: 't1'})
  await fill(phone, '今日完成工作', '完成接口联调')
  await expect.poll(() => company.requests(kept)).toHaveLength(1)
  await phone.sees(/^草稿，上次保存时间: 20/)
  await attach(phone, '附件', '会议纪要.txt')
  await phone.sees('会议纪要.txt')
  await phone.tap('删除林晓彤')
  await phone.back()
  await expect.poll(() => company.requests(kept)).toHaveLength(2)

  // The host may leave open what is written.
  await phone.open('reportSort', {templateId: ''})
  await phone.tap('写汇报')
  await phone.tap('日报')
  await expect(phone.in().getByRole('textbox', {name: '今日完成工作'})).toHaveValue('完成接口联调')
  await phone.sees('会议纪要.txt')
  await phone.seesNot('林晓彤')
  await phone.sees('王建国')
})

test('every kind of field is filled in, and the report stands first for its author and for who gets it', async ({
  phone,
  company,
}) => {
  test.slow()
  await phone.open('workReport')
  await phone.tap('写汇报')
  await phone.tap('项目日报')
  await fill(phone, '项目名称', '智慧园区二期')
  await fill(phone, '今日进展', '完成机房验收\n整理问题清单')
  await fill(phone, '风险说明', '空调到货延迟')
  await fill(phone, '投入工时', '7.5')
  await fill(phone, '产生费用', '320')
  await choose(phone, '进度状态', '提前')
  await choose(phone, '项目阶段', '测试')
  await choose(phone, '参与部门', '客户服务部 热线', '产品部', '确定')
  await choose(phone, '预计完成日期', '确定')
  await choose(phone, '开始日期', '确定')
  await phone.tap('提交')
  await phone.sees(/驻场时间不能为空\s请选择汇报人/)
  expect(await company.requests(sent)).toHaveLength(0)
  await choose(phone, '结束日期', '确定')
  await attach(phone, '现场照片', '照片1')
  await attach(phone, '验收文件', '季度总结.pdf')
  await phone.in().getByRole('textbox', {name: '项目名称'}).scrollIntoViewIfNeeded()
  await expect(phone.find('发送给谁')).not.toBeInViewport()
  await phone.tap('提交')
  await expect(phone.find('发送给谁')).toBeInViewport({ratio: 1})
  await phone.tap('添加')
  await phone.type('林晓彤', '姓名/手机号')
  await phone.tap('林晓彤')
  await phone.tap('确定(1)')
  await phone.tap('紧急程度')
  await phone.tap('紧急')
  await phone.tap('同步到聊天')
  await phone.tapTwice('提交')
  await phone.sees('提交成功')
  await phone.sees(/智慧园区二期/)
  await expect(phone.find('我的汇报')).toHaveCSS('font-weight', /^(700|bold)$/)

  expect(await company.requests(sent)).toHaveLength(1)
  const request = await company.last(sent)
  expect(request.body).toMatchObject({emergency: 3, isSendImMsg: true, imTeamOrUserList: [{toId: 'u1002', scence: 1}]})
  const values = contentOf(request).map(({fieldVal}) => fieldVal)
  expect(values.slice(0, 8)).toEqual([
    '智慧园区二期',
    '完成机房验收\n整理问题清单',
    '空调到货延迟',
    '7.5',
    '320',
    '提前',
    '测试',
    '产品部 客户服务部 热线',
  ])
  expect(values.slice(10).map(files => files.length)).toEqual([1, 1])

  await phone.home()
  await phone.open('workReport', {user: '林晓彤'})
  await expect(await phone.top(/的项目日报$/)).toHaveText('陈志远的项目日报')
})

test('a recalled report is changed and sent again', async ({phone, company}) => {
  await phone.open('workReport')
  await phone.tap('我的汇报')
  await phone.sees('已撤回')
  const recalled = phone.in().getByRole('button', {name: '陈志远的日报'}).filter({hasText: '已撤回'}).first()
  await recalled.click()
  await fill(phone, '今日完成工作', '更正：面试候选人 5 位')
  await phone.tap('返回')
  await expect.poll(async () => (await company.requests('updateYqReport')).map(({body}) => body.state)).toEqual([0])
  await recalled.click()
  await expect(phone.in().getByRole('textbox', {name: '今日完成工作'})).toHaveValue('更正：面试候选人 5 位')
  await phone.tap('提交')
  await phone.sees('提交成功')
  await phone.sees(/更正：面试候选人 5 位/)
  await phone.seesNot('已撤回')
  expect((await company.last('updateYqReport')).body).toMatchObject({state: 2, id: expect.anything()})
})

test('another template begins a report of its own, and the recalled one stays as it was left', async ({phone, company}) => {
  await phone.open('workReport')
  await phone.tap('我的汇报')
  await phone.tap('筛选')
  await phone.tap('日报')
  await phone.tap('确定')
  await phone.sees('清除筛选')
  await phone.press(phone.in().getByRole('button', {name: '陈志远的日报'}).filter({hasText: '已撤回'}).first())
  await fill(phone, '今日完成工作', '还没写完')
  await phone.in().getByRole('button', {name: '日报', exact: true}).last().click()
  await phone.tap('周报')
  await fill(phone, '本周工作总结', '按期上线')
  await fill(phone, '下周工作计划', '回访客户')
  await phone.tap('提交')
  await phone.sees(/按期上线/)
  await phone.sees('已撤回')
  expect((await company.last(sent)).body).toMatchObject({templateId: 't2', commitCycle: 2})
  expect((await company.last(sent)).body.id).toBeUndefined()
  const changes = await company.requests('updateYqReport')
  expect(changes.map(one => [one.body.state, contentOf(one)[0].fieldVal])).toEqual([[0, '还没写完']])
})

test('people who got a report together are chosen again, and their flow is deleted', async ({phone, company}) => {
  await phone.open('reportSort', {templateId: 't1'})
  await fill(phone, '今日完成工作', '完成')
  await phone.tap('删除林晓彤')
  await phone.tap('提交')
  await phone.hostShows('提交成功')
  await expect.poll(() => company.requests(sent)).toHaveLength(1)
  await phone.home()
  await phone.open('reportSort', {templateId: 't1'})
  await phone.tap('删除王建国')
  await phone.tap('快捷方式')
  await phone.tap('确定')
  await phone.sees('请勾选!')
  await phone.tap(/王建国、/)
  await phone.tap('确定')
  await phone.sees('删除王建国')
  await phone.tap('快捷方式')
  await phone.tap('管理')
  await phone.tap(/王建国、/)
  await phone.tap('删除')
  await phone.tap('确定')
  await phone.sees('删除成功')
  await phone.sees('暂无快捷流程数据')
})

test('whoever expects the report is added by a tap on the word at his picture', async ({phone}) => {
  await phone.open('reportSort', {templateId: 't3'})
  await phone.tap('清空')
  await phone.tap('确定')
  // The question has gone.
  await (await phone.top('王建国')).click({trial: true})
  const word = phone.in().getByText('添加', {exact: true}).last()
  const {x, y, height} = (await word.boundingBox())!
  // A browser knows no wider place to tap: there, only what covers the picture counts.
  await phone.page.mouse.click(x + 5, y + height - 3)
  await phone.sees('已添加')
  await phone.sees('删除王建国')
})

test('a report waits for its files, and a refusal leaves all as it was', async ({phone, company}) => {
  await phone.open('reportSort', {templateId: 't1'})
  await fill(phone, '今日完成工作', '完成接口联调')
  await company.trouble('storage/bucket', {delay: 1500})
  await attach(phone, '附件', '报价单.csv')
  await company.trouble(sent, {code: 1})
  await phone.tap('提交')
  await phone.sees('服务暂不可用')
  expect(contentOf(await company.last(sent)).at(-1).fieldVal).toMatchObject([{name: '报价单.csv'}])
  await fill(phone, '明日工作计划', '上线')
  await phone.tap('返回')
  await expect.poll(async () => (await company.requests(kept)).map(one => contentOf(one)[1].fieldVal)).toContain('上线')
})

test('what fails after its page was left is named, and can be sent later', async ({phone}) => {
  await phone.open('workReport')
  await phone.tap('写汇报')
  await phone.tap('日报')
  await fill(phone, '今日完成工作', '完成接口联调')
  const takeAnother = async () => {
    await phone.in().getByRole('button', {name: '日报', exact: true}).last().click()
    await phone.tap('周报')
    await phone.sees('本周工作总结')
  }
  for (const [end, leave, told] of [
    [route => route.fulfill({json: {code: 1, message: '已截止'}}), takeAnother, /^“日报”尚未提交.*\s已截止$/],
    [route => route.abort(), phone.back, /^“日报”未收到提交结果/],
  ] as [(route: Route) => Promise<void>, () => Promise<void>, RegExp][]) {
    const left = Promise.withResolvers<void>()
    await phone.page.route(`**/${sent}`, route => left.promise.then(() => end(route)), {times: 1})
    await phone.tap('提交')
    await leave()
    left.resolve()
    await phone.sees(told)
    if (leave === takeAnother) await phone.back()
    await phone.tap('写汇报')
    await phone.tap('日报')
  }
  await phone.tap('提交')
  await phone.sees('提交成功')
})

test('a report that is opened once more is the same one, and is sent from both pages', async ({phone, company}) => {
  await phone.open('reportSort', {templateId: 't1'})
  await fill(phone, '今日完成工作', '完成接口联调')
  await phone.open('reportSort', {templateId: 't1'})
  await expect(phone.in().locator('.page:not([inert])').getByRole('textbox', {name: '今日完成工作'})).toHaveValue('完成接口联调')
  const field = phone.in().locator('.page:not([inert])').getByRole('textbox', {name: '明日工作计划'})
  await field.click()
  const answer = await phone.holdAnswer(sent)
  await phone.in().getByRole('button', {name: '提交'}).last().click()
  await expect(field).not.toBeFocused()
  await expect(field).toHaveCSS('pointer-events', 'none')
  answer.arrives()
  await expect(phone.in().getByRole('textbox', {name: '今日完成工作'})).toHaveValue('')
  await fill(phone, '明日工作计划', '上线')
  await phone.back()
  await expect.poll(() => company.requests(kept)).toHaveLength(1)
  expect(contentOf(await company.last(kept))[0].fieldVal).toBe('')
})

test('a report from the calendar is about its day and goes back there; the feed below has it too', async ({phone, company}) => {
  await phone.open('workReport', {user: '李佳宁'})
  await phone.tap('我的汇报')
  await phone.sees('李佳宁的日报')
  await phone.open('reportSchedule', {user: '李佳宁'})
  const page = phone.in().frameLocator('.page:not([inert]) iframe')
  const toWrite = page.getByText('写日报')
  await toWrite.last().hover()
  const days = await toWrite.count()
  await toWrite.last().click()
  await phone.sees('陈志远')
  await fill(phone, '今日完成工作', '补交')
  await phone.tap('提交')
  await phone.sees('汇报日历')
  await expect(toWrite).toHaveCount(days - 1)
  const {body} = await company.last(sent)
  expect(body.copiers).toContainEqual({copierUserId: 'u1001', copierUserName: '陈志远'})
  expect(Date.now() - Date.parse(body.reportDate)).toBeGreaterThan(86_400_000)
  await phone.back()
  await phone.sees(/补交$/)
})

test('a ticket says what is written and for which day, also beside a token, and the feeds hear of the report', async ({
  phone,
  company,
}) => {
  await phone.open('workReport')
  await phone.tap('我的汇报')
  await phone.sees('陈志远的日报')
  await phone.scroll(1200)
  const reportDate = new Date(Date.now() - 2 * 86_400_000).toISOString().slice(0, 10)
  const {ticket} = await company.act('陈志远', 'makeTicket', {opens: {id: 't2', h5Type: 'reportSchedule', reportDate}})
  await phone.open('reportSort', {ticket})
  await fill(phone, '本周工作总结', '按期上线')
  await fill(phone, '下周工作计划', '回访客户')
  await phone.tap('提交')
  await expect(phone.find(/按期上线/)).toBeInViewport()
  expect((await company.last(sent)).body).toMatchObject({templateId: 't2', reportDate})
})

test('business figures follow the switch and lead to their page; a refusal stands in their place', async ({phone}) => {
  await phone.open('reportSort', {templateId: 't5'})
  await phone.sees('70')
  await phone.tap('含下属')
  await phone.seesNot('70')
  await phone.tap('查看行为')
  await expect(phone.in().frameLocator('.page:not([inert]) iframe').getByText('仅自己')).toBeVisible()
  await phone.sees('陈志远本周行为')
  await phone.home()
  const refusal = await phone.holdAnswer('business/crmReport')
  await phone.open('reportSort', {templateId: 't5', user: '王建国'})
  await phone.tap('查看行为')
  refusal.arrives()
  await phone.sees('您还没有客户管理系统的账号')
})

test('who may notify the user is chosen; a refused switch goes back', async ({phone, company}) => {
  await phone.open('reportSetting')
  await phone.tap('删除')
  await phone.tap('李佳宁')
  await phone.type('张', '搜索')
  await phone.tap('张伟')
  await phone.sees('选中: 2人')
  await phone.tap('确定')
  await phone.sees('删除成功')
  await phone.sees('2个成员')
  const main = phone.in().getByRole('switch', {name: '汇报通知', exact: true})
  await company.trouble('updateState', {code: 1})
  await main.click()
  await phone.sees('服务暂不可用')
  await expect(main).toBeChecked()
  await main.click()
  await phone.seesNot('2个成员')
  await main.click()
  await phone.sees('2个成员')
  await phone.sees('12个成员')
})

test('what was made though its answer was lost isn’t made once more', async ({phone, company}) => {
  const sendsTwice = async (path: string, button: string) => {
    await phone.loseAnswer(path)
    await phone.tap(button)
    await phone.sees('网络连接失败,请退出重试')
    await phone.tap(button)
  }
  await phone.open('workReport')
  await phone.tap('写汇报')
  await phone.tap('日报')
  await fill(phone, '今日完成工作', '完成接口联调')
  await sendsTwice('addReport', '提交')
  await phone.tap('陈志远的日报')
  await phone.sees('完成接口联调')
  await phone.tap('请输入评论内容...')
  await phone.type('收到')
  await sendsTwice('addCommentsInfo', '发送')
  await phone.seesNot('发送')
  await expect(phone.find('收到')).toHaveCount(1)
  await phone.tap('更多')
  await phone.tap('创建群聊')
  await phone.loseAnswer('saveGroup')
  for (const wanted of ['网络连接失败,请退出重试', '更多']) {
    await phone.tap('确定')
    await phone.sees(/并成为群主吗？$/)
    await phone.in().getByRole('button', {name: '确定'}).last().click()
    await phone.sees(wanted)
  }

  await phone.home()
  await phone.open('reportManageTeam')
  await phone.tap('新建团队')
  await phone.type('春季攻坚', '请输入团队名称')
  await phone.tap('添加')
  await phone.tap('林晓彤')
  await phone.tap('确定(1)')
  await phone.sees('1个成员')
  await phone.loseAnswer('team/add')
  await phone.tap('确定')
  await phone.sees('网络连接失败,请退出重试')
  await phone.tap('添加')
  await phone.tap('王建国')
  await phone.tap('确定(2)')
  await phone.type('夏季攻坚', '请输入团队名称')
  await phone.tap('确定')
  await phone.tap('夏季攻坚')
  await phone.sees('3个成员')
  for (const path of [sent, 'addCommentsInfo', 'saveGroup', 'team/add']) expect(await company.requests(path)).toHaveLength(1)
})
