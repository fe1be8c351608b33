import {expect, test} from './trial'

const pending = 'getAllCurrentUserTaskListV2'

test('two messages at once stand under one another', async ({phone, company}) => {
  await company.trouble(pending, {code: 10500})
  await company.trouble('notice/count', {status: 404})
  const apart = phone.standApart('服务暂不可用', '服务器开小差了')
  await phone.open('workApproval')
  await apart
})

test('whoever has left pages whose line is dead reads nothing of it on the next one', async ({phone}) => {
  const {promise: lost, resolve: breaks} = Promise.withResolvers<void>()
  await phone.page.route(/workflow|getOtherReport|getList|ticketLogin/, route => lost.then(() => route.abort()))
  for (const [component, title] of [
    ['workApproval', '审批'],
    ['workReport', '工作汇报'],
    ['circle', 'Korvu'],
    ['customer', '客服'],
  ] as const) {
    await phone.open(component)
    await phone.sees(title)
    await phone.back()
    await expect(phone.in().locator('.page')).toHaveCount(0)
  }
  await phone.open('reportManageTeam')
  await phone.sees('我创建的')
  breaks()
  await phone.page.waitForTimeout(500)
  expect([await phone.find(/网络/).count(), ...(await phone.calls('show'))]).toEqual([0])
  await phone.page.unrouteAll()
})

test('a success can be read beside a longer message', async ({phone, company}) => {
  await company.act('', 'keepWaiting', {ids: ['p1001'], orgs: [null]})
  await phone.open('workApproval')
  const apart = phone.standApart('已同意', '仅显示近一个月的已审批单，自定义筛选可查看更多审批单。')
  await phone.tap('同意')
  await apart
})

test('a sheet keeps its head above the keyboard', async ({phone}) => {
  await phone.open('workApproval')
  await phone.tap('筛选')
  await phone.tap('所属岗位')
  await expect(phone.page.locator('#keyboard')).toBeVisible()
  await expect(phone.find('重置')).toBeInViewport()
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
