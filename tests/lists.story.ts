import {expect, test} from './trial'

const pending = 'getAllCurrentUserTaskListV2'
const submitted = 'selectProcessInstanceV2'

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

test('tabs are turned by a swipe, also one that begins on a row', async ({phone}) => {
  await phone.open('workApproval')
  await phone.sees('已审批')
  const {mouse} = phone.page
  const swipe = async (from: number, to: number) => {
    await phone.page.waitForTimeout(300)
    await mouse.move(from, 300)
    await mouse.down()
    await mouse.move(to, 304, {steps: 6})
    await mouse.up()
  }
  const tab = (name: RegExp) => phone.in().getByRole('tab', {name})
  await swipe(320, 80)
  await expect(tab(/已审批/)).toHaveAttribute('aria-selected', 'true')
  await swipe(80, 320)
  await expect(tab(/待审批/)).toHaveAttribute('aria-selected', 'true')
})

test('whoever has a long name stands in line with the others, and apart from the time', async ({phone}) => {
  const name = '亚历山大·康斯坦丁诺维奇·弗拉基米罗夫（外聘顾问）'
  const rename = (path: string, who: string) =>
    phone.page.route(`**/${path}*`, async route => {
      const response = await route.fetch()
      await route.fulfill({response, body: (await response.text()).replaceAll(who, name)})
    })
  const place = async (text: string | RegExp) => (await (await phone.top(text)).boundingBox())!
  await rename('affiche/getList', '王建国')
  await phone.open('GroupNoticeList')
  expect((await place(name)).x).toBe((await place('林晓彤')).x)

  await phone.home()
  await rename('getCommentsInfoByTypeId', '宋佳音')
  await phone.open('reportDetail', {reportTypeId: 7998})
  const said = await place(name)
  expect((await place(/^[\d-]+ [\d:]+$/)).x).toBeGreaterThan(said.x + said.width)
  await phone.page.unrouteAll()
})
