import {expect, test} from './trial'

const pending = 'getAllCurrentUserTaskListV2'

test('two messages at once stand under one another', async ({phone, company}) => {
  await company.trouble(pending, {code: 10500})
  await company.trouble('notice/count', {status: 404})
  const apart = phone.standApart('服务暂不可用', '服务器开小差了')
  await phone.open('workApproval')
  await apart
})

test('whoever has left a page whose line is dead hears of it once', async ({phone}) => {
  const {promise: lost, resolve: breaks} = Promise.withResolvers<void>()
  await phone.page.route('**/workflow/**', route => lost.then(() => route.abort()))
  const counting = phone.page.waitForRequest('**/notice/count')
  await phone.open('workApproval')
  await counting
  await phone.back()
  await phone.seesNot('审批')
  breaks()
  await phone.hostShows('网络连接失败,请退出重试')
  await phone.page.waitForTimeout(300)
  expect(await phone.calls('show')).toHaveLength(1)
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
