import {expect, test} from './trial'

/* What pages that are open side by side have of their own, and what they share. */

const submitted = 'selectProcessInstanceV2'

test('a launch and a search stay in the page that they were meant for', async ({phone, company}) => {
  await phone.open('approvalSubmitted')
  await phone.sees('催办')
  await phone.open('approvalSubmitted')
  await expect.poll(() => company.requests(submitted)).toHaveLength(2)
  await phone.sees('催办')
  await phone.tap('搜索')
  await phone.type('没有这样的审批')
  await phone.page.keyboard.press('Enter')
  await phone.sees('暂无内容')
  await phone.back()
  await phone.sees('催办')
  expect(await company.requests(submitted)).toHaveLength(3)
})

test('a login that takes long counts with a newer one', async ({phone, company}) => {
  await company.trouble('api_create_ticket_token', {delay: 1500})
  await phone.open('workApproval', {login: 'ticket'})
  await phone.open('approvalStatistics')
  await phone.sees('数据总览')
  await phone.back()
  await phone.sees('同意')
})

test('a login that failed is mended by the next launch', async ({phone, company}) => {
  await company.trouble('api_create_ticket_token', {code: 1})
  await phone.open('approvalStatistics', {login: 'ticket'})
  await phone.sees('服务暂不可用')
  await phone.sees('重试')
  expect(await company.requests('queryApprovalCountByMe')).toHaveLength(0)
  const session = await phone.page.evaluate(async () => (await fetch('/trial/session')).json())
  await phone.emit('InitApprovalStatisticsParams', {env: '2', ...session})
  await phone.sees('审批总数：44')
})

test('another user finds no page as the last one left it', async ({phone, company}) => {
  await phone.open('approvalSubmitted')
  await phone.tap('搜索')
  await phone.sees('历史搜索')
  await phone.open('approvalStatistics', {user: '司马青'})
  await phone.sees('数据总览')
  await phone.back()
  await phone.sees('我提交的')
  await phone.seesNot('历史搜索')
  const {authorization} = (await company.last('queryApprovalCountByMe')).headers
  await expect.poll(async () => (await company.last(submitted)).headers.authorization).toBe(authorization)
})

test('what a page asks before it is drawn is asked once, for the right user', async ({phone, company}) => {
  await company.trouble('queryApprovalCountByMe', {delay: 300})
  await phone.open('approvalStatistics')
  await phone.sees('审批总数：44')
  expect(await company.requests('queryApprovalCountByMe')).toHaveLength(1)
  await phone.open('approvalStatistics', {user: '司马青'})
  await phone.sees(/审批总数：\d/)
  // The page below asks anew for the new user.
  await expect.poll(() => company.requests('queryApprovalCountByMe')).toHaveLength(3)
  const [first, ...others] = (await company.requests('queryApprovalCountByMe')).map(({headers}) => headers.authorization)
  expect(new Set(others).size).toBe(1)
  expect(others).not.toContain(first)
})

test('a refusal that comes after the page has closed is said by the host', async ({phone, company}) => {
  await phone.open('workApproval')
  await phone.sees('同意')
  await company.trouble('completeTaskApp', {code: 10500})
  const answer = await phone.holdAnswer('completeTaskApp')
  await phone.tap('同意')
  await answer.made()
  await phone.back()
  await expect(phone.in().locator('.page')).toHaveCount(0)
  answer.arrives()
  await phone.hostShows('服务暂不可用')
})

test('nobody acts on another company’s approvals until the new ones come', async ({phone}) => {
  await phone.open('approvalSubmitted')
  await phone.sees('催办')
  const {userInfo, ...session} = await phone.page.evaluate(async () => (await fetch('/trial/session')).json())
  const answer = await phone.holdAnswer(submitted)
  await phone.emit('InitApprovalMySubmittedParams', {env: '2', ...session, userInfo: {...userInfo, companyId: 'another'}})
  await phone.sees('数据加载中...')
  await phone.seesNot('催办')
  answer.arrives()
  await phone.sees('催办')
})

test('an answer that is on its way to one user is never the next one’s', async ({phone, company}) => {
  await company.trouble('rankingList', {delay: 3000})
  await phone.open('approvalStatistics')
  await expect.poll(() => company.requests('rankingList')).toHaveLength(1)
  await phone.open('approvalStatistics', {user: '司马青'})
  // Both pages ask for her.
  await expect.poll(() => company.requests('rankingList')).toHaveLength(3)
})

test('a screen that breaks can be left by the title bar and by the key', async ({phone}) => {
  await phone.open('approvalSubmitted')
  await phone.sees('催办')
  for (const leave of [() => phone.tap('返回'), phone.back]) {
    await phone.show('SearchPage')
    await phone.sees('页面出错了')
    await leave()
    await phone.sees('催办')
  }
})

test('odd records leave a page whole', async ({phone}) => {
  const odd = (path: string, change: (data: any) => void) =>
    phone.page.route(
      `**/${path}`,
      async route => {
        const response = await route.fetch()
        const body = await response.json()
        change(body.data)
        await route.fulfill({response, json: body})
      },
      {times: 1},
    )
  await phone.page.evaluate(() => localStorage.setItem('mmkv.default\\talkList', '{"1":null}'))
  await odd('feed/getList', posts => {
    Object.assign(posts[0], {userName: 7, createTime: {}, commentList: [null]})
    posts[1] = null
  })
  await phone.open('circle')
  await phone.sees('7')
  await odd('selectProcessInstanceV2', ({records}) => {
    Object.assign(records[0], {applyPeople: {}, partContents: {a: 1}, startTime: {}, runUsers: 3})
    records[1] = null
  })
  await phone.open('approvalSubmitted')
  await phone.sees('催办')
  await odd('team/list', teams => {
    teams[0].name = null
    teams.push(null)
  })
  await odd('team/getDetail', ({taskList}) => Object.assign(taskList[0], {commitDate: null, startDate: null, endDate: null}))
  await phone.open('reportManageTeam')
  await phone.tap('9人')
  await phone.tap('2条规则')
  await phone.tap('日报')
  await phone.tap('提交日期')
  await phone.sees('周六')
})

test('a picture goes to the chat in which it was asked for, not to one whose picker was left', async ({phone, company}) => {
  await company.act('', 'receive', {by: 'agent'})
  await phone.open('customer', {user: '方圆', channelNo: 'web', login: 'ticket'})
  await phone.tap('更多')
  await phone.tap('图片')
  await phone.tapOnHost('取消')
  await phone.open('customerServer', {login: 'ticket'})
  await phone.tap('薛宝儿')
  await phone.tap('更多')
  await phone.tap('图片')
  await phone.page.getByLabel('照片1', {exact: true}).click()
  await phone.tapOnHost('完成(1/9)')
  await phone.sees('图片消息')
  await phone.page.waitForTimeout(1000)
  await expect(phone.in().getByLabel('图片消息')).toHaveCount(1)
})

test('a component that is opened twice at once is two pages, and each gets its launch', async ({phone}) => {
  await phone.page.evaluate(() => Promise.all([1, 2].map(() => trial.open('workReport'))).then(() => undefined))
  for (const open of [2, 1]) {
    await phone.sees('汇报日历')
    await expect(phone.in().locator('.page')).toHaveCount(open)
    await phone.back()
  }
  await expect(phone.in().locator('.page')).toHaveCount(0)
})

test('whoever sets the phone’s clock back can go on', async ({phone, company}) => {
  await phone.open('circle')
  for (const [likes, clock] of [
    [1, 0],
    [2, -3_600_000],
  ] as const) {
    await phone.setClock(clock)
    await phone.tap('点赞')
    await expect.poll(() => company.requests('/like/')).toHaveLength(likes)
  }
  await phone.open('customerServer', {login: 'ticket'})
  await phone.tap('薛宝儿')
  for (const [texts, clock] of [
    [2, 0],
    [3, -3_600_000],
  ] as const) {
    await phone.setClock(clock)
    await phone.type('马上到', '请输入您的问题')
    await phone.tap('发送')
    await expect.poll(() => company.act('薛宝儿', 'countMessages')).toMatchObject({texts})
  }
})

test('a page that can’t be loaded says why, and asks again', async ({phone, company}) => {
  await company.act('', 'keepAs', {id: 'p1001', form: 'newer', orgId: null})
  const why = phone.find('网络连接失败')
  const lose = (path: string, times = 1) => phone.page.route(`**/${path}*`, route => route.abort(), {times})

  // It is asked for before the page is drawn, and by the page once more where that has failed by then.
  await lose('get/bpmn/detail', 9)
  await phone.open('approvalDetails')
  await expect(why).toBeVisible()
  await phone.page.unrouteAll()
  await phone.tap('重试')
  await phone.tap('更多')
  await lose('list/participant')
  await phone.tap('创建群聊')
  await expect(why).toBeVisible()
  await phone.tap('重试')
  await phone.sees('确定(3)')

  await phone.open('approvalLaunchList')
  await lose('getTemplateById')
  await phone.tap('报销申请')
  await expect(why).toBeVisible()
  await phone.tap('重试')
  await phone.sees('提交申请')
})
