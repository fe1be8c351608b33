import {expect, test} from './trial'

const pending = 'getAllCurrentUserTaskListV2'
const approved = 'queryApprovedListByMobileV2'
const submitted = 'selectProcessInstanceV2'
const month = '仅显示近一个月的已审批单，自定义筛选可查看更多审批单。'
const noNetwork = '网络连接失败,请退出重试'

test('a ticket is traded once, and its token opens the inbox', async ({phone, company}) => {
  await phone.open('workApproval', {login: 'ticket'})
  await phone.sees('·23')
  expect(await company.requests('api_create_ticket_token')).toHaveLength(1)
  const {headers, body} = await company.last(pending)
  expect(headers.authorization).toMatch(/^Bearer .+\..+\..+/)
  expect(body).toMatchObject({sysUserId: 'u1001', userId: 's10017', page: 1, size: 10, orderType: 1})
  const bar = await phone.find('审批').boundingBox()
  expect(bar!.y).toBeGreaterThanOrEqual(24)
})

test('where nothing waits, what was handled is shown, of which whoever has left hears nothing', async ({phone}) => {
  await phone.open('workApproval', {user: '司马青'})
  await phone.sees(month)
  await expect(phone.in().getByRole('tab', {name: '已审批'})).toHaveAttribute('aria-selected', 'true')
  await phone.seesNot(month)
  const rows = await phone.holdAnswer(approved)
  await phone.pull()
  await rows.made()
  await phone.back()
  await phone.seesNot('审批')
  rows.arrives()
  await phone.page.waitForTimeout(500)
  expect(await phone.calls('show')).toHaveLength(0)
})

test('what is chosen while a slow line logs the user in is asked for once he is there', async ({phone, company}) => {
  const login = await phone.holdAnswer('api_create_ticket_token')
  await phone.open('approvalHome', {login: 'ticket'})
  await phone.tap('已审批')
  await phone.tap('排序')
  await phone.tap('最早')
  await phone.tap('确定')
  await phone.pull()
  await phone.sees('数据加载中...')
  expect(await company.requests('/workflow/')).toHaveLength(0)
  login.arrives()
  await phone.sees('审批通过')
  expect((await company.last(approved)).body).toMatchObject({orderType: 7, sysUserId: 'u1001'})
})

test('a word that was typed before is looked for among what was handled, too', async ({phone, company}) => {
  await company.trouble(pending, {delay: 1000})
  await phone.open('workApproval', {user: '司马青'})
  await phone.tap('搜索')
  await phone.type('付款')
  await expect.poll(() => company.requests(approved)).toHaveLength(1)
  await phone.page.keyboard.press('Enter')
  await phone.sees('清除关键词')
  expect((await company.last(approved)).body.keyWord).toBe('付款')
})

test('a page that failed is asked for again, up to the last row', async ({phone, company}) => {
  await phone.open('workApproval')
  await phone.sees('·23')
  await company.trouble(pending, {status: 500})
  const scrollsTo = (text: string) =>
    expect(async () => {
      await phone.scroll(-300)
      await phone.scroll(4000)
      await expect(phone.find(text)).toBeVisible({timeout: 300})
    }).toPass()
  await scrollsTo(noNetwork)
  await scrollsTo('--没有更多数据了--')
  const pages = (await company.requests(pending)).map(request => request.body.page)
  expect(pages).toEqual([1, 2, 2, 3])
})

test('an approval is agreed to from the list, inside an organisation and outside', async ({phone, company}) => {
  await phone.open('workApproval')
  await phone.sees('·23')
  await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002'], orgs: ['org-7', null]})
  await phone.pull()
  await phone.sees('·2')
  await phone.tap('同意')
  await phone.sees('已同意')
  await phone.sees('·1')
  const first = await company.last('task/agree')
  expect(first.body.operator).toMatchObject({memberId: 'm10013', openUserId: 'o10019', businessKey: 'cbjlwxizibef'})
  await phone.tap('同意')
  await expect.poll(() => company.requests('task/agree')).toHaveLength(2)
  expect((await company.last('task/agree')).body.operator).toMatchObject({memberId: '', openUserId: ''})
})

test('whoever agrees from the list is told where that is refused, or the approval waits for somebody else by now', async ({
  phone,
  company,
}) => {
  await phone.open('workApproval')
  await phone.sees('·23')
  await company.act('', 'keepWaiting', {ids: ['p1001'], orgs: [null]})
  await phone.pull()
  await expect(phone.find('同意')).toHaveCount(1)
  await company.trouble('task/agree', {code: 10300})
  await phone.tap('同意')
  await phone.sees('服务暂不可用')
  await company.act('林晓彤', 'takeOver', {id: 'p1001'})
  await phone.tap('同意')
  await phone.sees('当前无法同意该审批')
})

test('an approval that waits for somebody else by now has left the list when the user comes back from it', async ({
  phone,
  company,
}) => {
  await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002'], orgs: [null, null]})
  await phone.open('workApproval')
  await phone.sees('·2')
  await company.act('林晓彤', 'takeOver', {id: 'p1001'})
  await phone.tap(/^赵明轩/)
  await phone.sees('审批流程')
  await phone.back()
  await phone.sees('·1')
  await phone.seesNot(/^赵明轩/)
})

for (const deed of ['read', 'urged']) {
  test(`an application that was decided meanwhile shows so in the list, too, once its applicant has ${deed} it`, async ({
    phone,
    company,
  }) => {
    await company.act('', 'keepWaiting', {ids: ['p1059'], orgs: [null]})
    await phone.open('approvalSubmitted')
    await phone.sees('催办')
    await company.act('', 'keepAs', {id: 'p1059', form: 'newer', state: 2, endTime: Date.now()})
    if (deed === 'read') {
      await phone.tap('陈志远的入职审批')
      await phone.sees('审批拒绝')
      await phone.back()
    } else {
      await phone.tap('催办')
      await phone.tap('通知催办')
      await phone.tap('确定')
      await phone.sees('该任务已被处理')
    }
    await phone.sees('排序')
    await phone.seesNot('催办')
  })
}

test('hasty taps agree once', async ({phone, company}) => {
  await phone.open('workApproval')
  await phone.sees('·23')
  await company.act('', 'keepWaiting', {ids: ['p1001'], orgs: [null]})
  await phone.pull()
  await expect(phone.find('同意')).toHaveCount(1)
  const answer = await phone.holdAnswer('task/agree')
  const word = await phone.top('同意')
  await word.click()
  await word.click({force: true})
  answer.arrives()
  await phone.sees('已同意')
  expect(await company.requests('task/agree')).toHaveLength(1)
})

test('a late second tap doesn’t agree to the approval that has come up under it', async ({phone, company}) => {
  await phone.page.route(`**/${pending}`, async route => {
    const response = await route.fetch()
    const body = await response.json()
    // All cards are equally high.
    for (const record of body.data.records) record.partContents = []
    await route.fulfill({response, json: body})
  })
  await phone.open('workApproval')
  // The second tap comes as soon as the next row stands there.
  await (
    await phone.top('同意')
  ).evaluate(word => {
    const {x, y} = word.getBoundingClientRect()
    const watch = new MutationObserver(() => {
      if (word.isConnected) return
      watch.disconnect()
      ;(document.elementFromPoint(x + 10, y + 10) as HTMLElement).click()
    })
    watch.observe(document.body, {childList: true, subtree: true})
  })
  await phone.tap('同意')
  await phone.sees('·22')
  await phone.tap('同意')
  await phone.sees('·21')
  const agreed = [...(await company.requests('task/agree')), ...(await company.requests('completeTaskApp'))]
  expect(agreed).toHaveLength(2)
  await phone.page.unrouteAll()
})

test('two taps beside a drawer put it away, and don’t agree to the approval below it', async ({phone, company}) => {
  await phone.open('workApproval')
  await phone.sees('·23')
  await phone.scroll(100)
  await phone.page.waitForTimeout(300)
  const {x, y} = (await (await phone.top('同意')).boundingBox())!
  const place = {x: x + 10, y: y + 10}
  await phone.tap('排序')
  await phone.sees('最早')
  // A moment after it came, the drawer can be put away. The second tap comes just after it has gone.
  await phone.page.waitForTimeout(500)
  await phone
    .find('关闭')
    .first()
    .evaluate((ground, {x, y}) => {
      const tap = () =>
        document.elementFromPoint(x, y)!.dispatchEvent(new MouseEvent('click', {bubbles: true, clientX: x, clientY: y}))
      const watch = new MutationObserver(() => {
        if (ground.isConnected) return
        watch.disconnect()
        setTimeout(tap, 60)
      })
      watch.observe(document.body, {childList: true, subtree: true})
    }, place)
  await phone.page.mouse.click(place.x, place.y)
  await phone.seesNot('最早')
  await phone.page.waitForTimeout(500)
  expect((await company.requests()).filter(({path}) => /agree$|completeTaskApp/.test(path))).toHaveLength(0)
})

test('filter, order and keyword work together', async ({phone, company}) => {
  await phone.open('workApproval')
  await phone.tap('已提交')
  await phone.sees('催办')
  await phone.tap('筛选')
  await phone.tap('财务业务')
  await phone.tap('已完成')
  await phone.tap('确定')
  await phone.sees('清除筛选')
  await phone.tap('排序')
  await phone.tap('最早')
  await phone.tap('确定')
  await phone.tap('搜索')
  await phone.type('申请')
  await phone.page.keyboard.press('Enter')
  await expect
    .poll(async () => (await company.last('selectProcessInstanceV2')).body)
    .toMatchObject({businessKey: 'line-2', flowType: 3, type: 3, orderType: 5, keyWord: '申请', sysUserId: 'u1001'})
  await phone.tap('清除筛选')
  await expect
    .poll(async () => (await company.last('selectProcessInstanceV2')).body)
    .toMatchObject({businessKey: '', flowType: 0, type: 0, orderType: 5, keyWord: null})

  // What was searched for is offered again after a restart, also where a slow line has yet to log the user in.
  await phone.restart()
  const login = await phone.holdAnswer('api_create_ticket_token')
  await phone.open('approvalSubmitted', {login: 'ticket'})
  await phone.tap('搜索')
  await phone.sees('历史搜索')
  login.arrives()
  await phone.tap('申请')
  await expect.poll(async () => (await company.last('selectProcessInstanceV2')).body.keyWord).toBe('申请')
})

test('a late answer for another filter never shows', async ({phone, company}) => {
  await phone.open('approvalSubmitted')
  await phone.sees('催办')
  await company.trouble('selectProcessInstanceV2', {delay: 1200})
  await phone.pull()
  await phone.tap('搜索')
  await phone.type('没有这样的审批')
  await phone.page.keyboard.press('Enter')
  await phone.sees('暂无内容')
  await phone.page.waitForTimeout(1400)
  await phone.sees('暂无内容')
})

test('copied approvals: unread ones alone, read when opened, all read at once', async ({phone, company}) => {
  await phone.open('approvalCopyToMy')
  await phone.sees('已读')
  const unread = await phone.holdAnswer('getCCList')
  await phone.tap('只看未读')
  await phone.sees('正在加载中...')
  unread.arrives()
  await expect.poll(async () => (await company.last('getCCList')).body.dealType).toBe(0)
  await phone.seesNot('已读')
  await expect.poll(() => phone.find('未读').count()).toBeGreaterThan(1)
  await phone.tap('审批中')
  await phone.back()
  await expect(phone.find('已读')).toHaveCount(1)
  await phone.tap('批量已读')
  await phone.sees('批量已读成功')
  await phone.sees('暂无内容')
})

test('a business page opens with a ticket and closes itself, and what was decided there waits no more', async ({
  phone,
  company,
}) => {
  await phone.open('workApproval')
  await phone.sees('·23')
  await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002'], orgs: [null, null], pages: true})
  await phone.pull()
  await phone.sees('·2')
  const ticket = 'api_create_ticket_redirect_token'
  const other = await phone.holdAnswer(ticket)
  await phone.tap(/^林晓彤/)
  await phone.sees('正在加载中...')
  await other.made()
  const last = await phone.holdAnswer(ticket)
  await phone.tap(/^赵明轩/)
  await last.made()
  other.arrives()
  last.arrives()
  await phone.sees('审批详情')
  const page = phone.in().frameLocator('iframe')
  await expect(page.getByText('业务单据 p1001')).toBeVisible()
  await company.act('', 'keepWaiting', {ids: ['p1002'], orgs: [null]})
  await page.getByText('关闭页面').click()
  await phone.sees('·1')
  await phone.seesNot('审批详情')
})

test('figures come for the range that was chosen while a slow line logged the user in', async ({phone, company}) => {
  const login = await phone.holdAnswer('api_create_ticket_token')
  await phone.open('approvalStatistics', {login: 'ticket'})
  await phone.tap('近7天')
  login.arrives()
  await phone.sees(/审批总数：\d/)
  expect((await company.requests('rankingList')).map(({query}) => query.dateType)).toEqual(['2'])
})

test('of two quick changes of the range the last one counts', async ({phone, company}) => {
  await phone.open('approvalStatistics')
  await phone.sees('审批总数：44')
  await company.trouble('queryApprovalCountByMe', {delay: 900})
  await phone.tap('近7天')
  await phone.tap('当天')
  await phone.sees('审批总数：4')
  await phone.page.waitForTimeout(1200)
  await phone.sees('审批总数：4')
})

for (const [name, text] of [
  ['approvalHome', '发起审批'],
  ['approvalSubmitted', '我提交的'],
  ['approvalCopyToMy', '抄送我的'],
  ['approvalStatistics', '数据总览'],
] as const) {
  test(`${name} is a page of its own, which the back key closes`, async ({phone}) => {
    await phone.open(name)
    await phone.sees(text)
    await phone.back()
    await expect.poll(() => phone.calls('goBack')).toHaveLength(1)
  })
}

test('the home screen leads everywhere and is as it was afterwards', async ({phone, company}) => {
  await phone.open('approvalHome')
  await phone.sees('·23')
  for (const [entry, text] of [
    ['我提交的', '排序'],
    ['抄送我的', '只看未读'],
    ['审批统计', '数据总览'],
  ] as const) {
    await phone.tap(entry)
    await phone.sees(text)
    await phone.swipeBack()
    await phone.sees('发起审批')
  }
  expect(await company.requests(pending)).toHaveLength(1)
})

for (const [component, list] of [
  ['approvalHome', '我提交的'],
  ['workApproval', '已提交'],
] as const) {
  test(`${component}: what waits for its own applicant waits no more when it is taken back`, async ({phone, company}) => {
    await company.act('', 'keepWaiting', {ids: ['p1001', 'p1059'], orgs: [null, null]})
    await company.act('陈志远', 'takeOver', {id: 'p1059'})
    await phone.open(component)
    await phone.sees('·2')
    await phone.tap(list)
    await phone.tap('撤销')
    await phone.type('不需要了', '请输入撤销理由')
    await phone.find('撤销').last().click()
    await phone.tap('确定')
    await phone.sees('排序')
    if (component === 'approvalHome') await phone.back()
    await phone.sees('·1')
  })
}

test('when the servers are gone, the rows stay', async ({phone, company}) => {
  await phone.open('workApproval')
  await phone.sees('同意')
  await company.trouble(pending, {drop: true})
  await phone.pull()
  await phone.sees(noNetwork)
  await phone.sees('同意')
  await phone.sees('·23')
  expect(await company.requests(approved)).toHaveLength(0)
})

test('a search without a result stays where it was made', async ({phone}) => {
  await phone.open('workApproval')
  await phone.sees('同意')
  await phone.tap('搜索')
  await phone.type('没有这样的审批')
  await phone.page.keyboard.press('Enter')
  await phone.sees('暂无内容')
  await expect(phone.in().getByRole('tab', {name: '待审批'})).toHaveAttribute('aria-selected', 'true')
})

test('an approval that was agreed to is gone at once', async ({phone, company}) => {
  await phone.open('workApproval')
  await phone.sees('·23')
  await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002'], orgs: [null, null]})
  await phone.pull()
  await phone.sees('·2')
  const anew = await phone.holdAnswer(pending)
  await phone.tap('同意')
  await phone.sees('已同意')
  await expect(phone.find('同意')).toHaveCount(1)
  anew.arrives()
})

test('a quick confirmation keeps the business line that was set', async ({phone, company}) => {
  await phone.open('approvalSubmitted')
  await phone.tap('筛选')
  await phone.tap('财务业务')
  await phone.tap('确定')
  await phone.sees(/，财务业务/)
  const lines = await phone.holdAnswer('getChannel*')
  await phone.tap('筛选')
  await phone.tap('确定')
  lines.arrives()
  await phone.sees(/，财务业务/)
  await expect.poll(() => company.requests(submitted)).toHaveLength(3)
  expect((await company.last(submitted)).body.businessKey).toBe('line-2')
})

test('figures that didn’t come are said to be missing, and the tab brings them', async ({phone, company}) => {
  const lost = '网络连接失败，点击重试'
  await phone.open('approvalStatistics')
  await phone.sees('审批总数：44')
  await company.trouble('queryApprovalCountByMe', {drop: true})
  await company.trouble('rankingList', {drop: true})
  await phone.tap('近7天')
  await expect(phone.find(lost)).toHaveCount(2)
  await phone.sees('审批总数：--')
  await phone.seesNot('暂无内容')
  await phone.tap('近7天')
  await phone.sees(/审批总数：\d/)
  await phone.seesNot(lost)
})
