import {expect, test} from './trial'

/* Odd moments: answers that don't come, come late, or come for somebody else. */

const submitted = 'selectProcessInstanceV2'
const pending = 'getAllCurrentUserTaskListV2'

test('a lost first page of another order leaves no old rows, and is asked for again by a tap', async ({phone, company}) => {
  await phone.open('approvalSubmitted')
  await phone.sees('催办')
  await company.trouble(submitted, {drop: true})
  await phone.tap('排序')
  await phone.tap('最早')
  await phone.tap('确定')
  await phone.sees('重试')
  await phone.seesNot('催办')
  await phone.tap('重试')
  await phone.sees('催办')
  const asked = (await company.requests(submitted)).map(({body}) => [body.page, body.orderType])
  expect(asked).toEqual([
    [1, 1],
    [1, 5],
    [1, 5],
  ])
})

test('what waits for the user can be pulled after a failed first load', async ({phone, company}) => {
  await company.trouble(pending, {status: 500})
  await phone.open('workApproval')
  await phone.sees('重试')
  await phone.pull()
  await phone.sees('同意')
})

test('a lost next page says so at the list’s end, and a tap brings it', async ({phone, company}) => {
  await phone.open('workApproval')
  await phone.sees('·23')
  await company.trouble(pending, {drop: true})
  // The last rows may still be on their way to the screen.
  await expect(async () => {
    await phone.scroll(4000)
    await expect(phone.find('网络连接失败，点击重试')).toBeVisible({timeout: 500})
  }).toPass()
  await phone.tap('网络连接失败，点击重试')
  await phone.seesNot(/点击重试$/)
  expect((await company.requests(pending)).slice(0, 3).map(({body}) => body.page)).toEqual([1, 2, 2])
})

test('a feed that was refused isn’t shown as empty, and is asked for again by a tap', async ({phone, company}) => {
  await company.trouble('feed/getList', {code: 10500})
  await phone.open('circle')
  await phone.hostShows('服务暂不可用')
  await phone.seesNot('暂无数据')
  await phone.tap('重试')
  await phone.sees('马晓东')
})

test('two messages at once stand under one another', async ({phone, company}) => {
  await company.trouble(pending, {code: 10500})
  await company.trouble('notice/count', {status: 404})
  await phone.open('workApproval')
  const messages = [phone.find('服务暂不可用').last(), phone.find('服务器开小差了')]
  await expect(async () => {
    const [one, other] = await Promise.all(messages.map(message => message.boundingBox({timeout: 500})))
    expect(Math.abs(one!.y - other!.y)).toBeGreaterThan(one!.height)
  }).toPass({intervals: [50]})
})

test('rows in another order begin at the top', async ({phone}) => {
  await phone.open('approvalSubmitted')
  await phone.sees('催办')
  const topmost = async () => (await (await phone.top('催办')).boundingBox())?.y
  await expect(async () => {
    await phone.scroll(900)
    expect(await topmost()).toBeLessThan(0)
  }).toPass()
  await phone.tap('排序')
  await phone.tap('最早')
  await phone.tap('确定')
  await expect.poll(topmost).toBeGreaterThan(0)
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

test('a sheet keeps its head above the keyboard', async ({phone}) => {
  await phone.open('workApproval')
  await phone.tap('筛选')
  await phone.tap('所属岗位')
  await expect(phone.page.locator('#keyboard')).toBeVisible()
  await expect(phone.find('重置')).toBeInViewport()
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

test('a post deleted on its own page is gone from every list, also where somebody else was quicker', async ({phone, company}) => {
  const mine = [
    await company.act('陈志远', 'post', {content: '第一条说说'}),
    await company.act('陈志远', 'post', {content: '第二条说说'}),
  ]
  await phone.open('circle')
  await phone.sees('马晓东')
  await phone.show('PersonInfo', {userId: 'u1001'})
  for (const [at, text] of ['第一条说说', '第二条说说'].entries()) {
    await phone.tap(text)
    await phone.sees('说说详情')
    if (at === 1) await company.act('', 'delete', mine[at]!)
    await phone.tap('更多')
    await phone.tap('删除')
    await phone.sees('动态')
    await phone.seesNot(text)
  }
})

test('a comment that didn’t arrive is offered to its writer alone', async ({phone, company}) => {
  await company.trouble('comment/add', {drop: true})
  await phone.open('circle')
  await phone.tap('评论')
  await phone.type('只有我知道')
  await phone.tap('发表')
  await phone.hostShows('网络错误')
  await phone.open('circle', {user: '司马青'})
  await phone.tap('评论')
  await expect(phone.in().locator(':focus')).toHaveValue('')
})

test('a comment that is on its way isn’t offered to be sent once more', async ({phone}) => {
  const answer = await phone.holdAnswer('comment/add')
  await phone.open('circle')
  await phone.tap('评论')
  await phone.type('只说一次')
  await phone.tap('发表')
  await phone.sees('正在发表...')
  await phone.tap('评论')
  await expect(phone.in().locator(':focus')).toHaveValue('')
  answer.arrives()
})

test('pictures that arrive after a lost login aren’t noted on the device', async ({phone, company}) => {
  await phone.open('circle')
  await phone.sees('马晓东')
  await company.act('', 'logOut')
  await phone.page.route('**/storage/**', async route => {
    await phone.page.waitForTimeout(1500)
    await route.continue()
  })
  await phone.scroll(600)
  await phone.scroll(-900)
  await phone.pull()
  await expect.poll(async () => (await phone.calls('back')).length).toBeGreaterThan(0)
  await phone.page.waitForTimeout(7500)
  expect(await phone.kept('fileList')).toBeNull()
  await phone.page.unroute('**/storage/**')
})

test('a post doesn’t go out under the company that comes while its picture is sent, and stays as it was written', async ({
  phone,
  company,
}) => {
  await phone.open('circle')
  await phone.tap('发说说')
  await phone.type('给老同事们的话')
  await phone.tap('选择图片或视频')
  await phone.tap('图片')
  await phone.page.getByLabel('照片1', {exact: true}).click()
  await phone.page.getByText('完成(1/9)').click()
  await phone.sees('图片1')
  const picture = await phone.holdAnswer('storage/bucket')
  await phone.tap('发布')
  await phone.sees('上传第1张照片')
  await phone.open('circle', {blocId: 'another'})
  picture.arrives()
  await phone.hostShows('账号或企业已切换，请重新发布')
  await phone.back()
  await expect(phone.in().getByPlaceholder('写点什么吧')).toHaveValue('给老同事们的话')
  await phone.sees('图片1')
  expect(await company.requests('feed/add')).toHaveLength(0)
})

test('posts that the device kept are shown to their own reader alone', async ({phone, company}) => {
  await phone.open('circle')
  await phone.sees('马晓东')
  await expect.poll(() => phone.kept('talkList')).toBeTruthy()
  for (const [user, sees] of [
    ['陈志远', phone.sees],
    ['司马青', phone.seesNot],
  ] as const) {
    await phone.restart()
    await company.trouble('feed/getList', {drop: true, times: 2})
    await phone.open('circle', {user})
    await phone.hostShows('网络错误3')
    await sees('马晓东')
  }
})

test('two date wheels that stop together both count', async ({phone}) => {
  await phone.open('approvalSubmitted')
  await phone.tap('筛选')
  await phone.tap('开始时间')
  await phone.sees('选择开始时间')
  // The last month and the last day that there are, both at once.
  await phone
    .in()
    .locator('body')
    .evaluate(body => {
      for (const label of ['月', '日']) {
        const wheel = body.querySelector(`[aria-label="${label}"]`)!
        const list = [...wheel.querySelectorAll('*')].find(
          one => one.scrollHeight > one.clientHeight + 44 && getComputedStyle(one).overflowY !== 'visible',
        )!
        list.scrollTop = 44 * 1
      }
    })
  await phone.page.waitForTimeout(500)
  await (await phone.find('确定').all()).at(-1)!.click()
  await expect(phone.find('开始时间')).toHaveText(/-02-02$/)
})
