import {dayText, expect, test} from './trial'

test.beforeEach(async ({phone}) => {
  await phone.open('MyApp')
  await phone.tap('查找聊天记录')
})

test('words lead to their place in the chat, and only the last one counts', async ({phone, company}) => {
  await company.trouble('searchMsg', {delay: 900})
  await phone.type('合同')
  await expect.poll(() => company.requests('searchMsg')).toHaveLength(1)
  await phone.type('(03)')
  await phone.sees(/^共 \d+ 条与 “\(03\)” 相关的记录$/)
  await phone.page.waitForTimeout(900)
  await expect(phone.find('合同编号是 HT-2026(03)，别写错了。').first()).toBeVisible()
  await phone.seesNot('合同盖好章了，快递今天寄出。')

  await company.trouble('searchMsg', {drop: true})
  await phone.type('钥匙')
  await phone.tap('重试')
  await phone.tap('谁有会议室的钥匙？')
  await phone.hostShows('▶')
  await phone.back()
  await phone.sees('群类型')
})

test('on a small phone, too, a lost search is tried again above the keyboard', async ({partner: phone, company}) => {
  await phone.page.setViewportSize({width: 320, height: 568})
  await phone.open('MyApp')
  await phone.tap('查找聊天记录')
  await company.trouble('searchMsg', {drop: true})
  await phone.type('钥匙')
  await phone.sees('重试')
  const keys = (await phone.page.locator('#keyboard').boundingBox())!
  const again = (await phone.find('重试').boundingBox())!
  expect(again.y + again.height).toBeLessThan(keys.y)
})

test("a year of somebody's messages loads to its end", async ({phone, company}) => {
  await phone.tap('群员')
  await phone.type('高远', '搜索')
  await phone.sees('共搜索 1 条联系人结果')
  await phone.tap('高远航')
  await phone.sees('共 20 条与 “高远航” 相关的记录')
  for (let turn = 0; turn < 12; turn += 1) await phone.scroll(3000)
  await expect.poll(async () => (await company.last('searchMsg')).body.endTime).not.toBe('')
  const ended = async () => {
    await phone.scroll(3000)
    return (await company.requests('searchMsg')).length
  }
  await expect.poll(ended).toBeGreaterThan(3)
  const {body} = await company.last('searchMsg')
  expect(body).toMatchObject({fidList: ['u1017'], sid: 'g1001', scene: 2})
})

test('pictures, films and files open, also beside one that cannot be read', async ({phone}) => {
  await phone.tap('照片')
  await phone.sees('无法显示的照片')
  await phone
    .find(/^照片，/)
    .nth(1)
    .click()
  await phone.hostShows('2 / ')
  await phone.back()
  await phone.tap('返回')
  await phone.tap('视频')
  await phone
    .find(/^视频，/)
    .first()
    .click()
  await expect(phone.page.locator('#host video')).toBeVisible()
  await phone.back()
  await phone.tap('返回')
  await phone.tap('文件')
  await phone.tap(/^报价单.xlsx$/)
  expect((await phone.calls('onFileBubbleClick'))[0]![1]).toBe('报价单.xlsx')
})

test('the day that was tapped last leads to its first message', async ({phone, company}) => {
  await phone.tap('日期')
  const dayBefore = (days: number) => dayText(Date.now() - days * 86_400_000)
  const first = await phone.holdAnswer('searchMsg')
  await phone.tap(dayBefore(2))
  await phone.sees('正在加载中...')
  await phone.tap(dayBefore(1))
  await phone.hostShows('▶')
  first.arrives()
  await phone.page.waitForTimeout(500)
  const {body} = await company.last('searchMsg')
  expect(body.startTime).toBeGreaterThan(Date.now() - 2 * 86_400_000)
  expect(await phone.calls('toChatMessage')).toHaveLength(1)
})

test('a single chat is searched by the phone', async ({phone, company}) => {
  await phone.home()
  await phone.open('UserSetting')
  await phone.tap('查找聊天记录')
  await phone.seesNot('群员')
  await phone.type('合同')
  await phone.sees(/“合同” 相关的记录/)
  await phone.type('')
  await phone.tap('照片')
  await phone
    .find(/^照片，/)
    .first()
    .click()
  await phone.hostShows('1 / ')
  expect(await company.requests('searchMsg')).toHaveLength(0)
  expect((await phone.calls('searchC2CMsgRecordList')).slice(0, 2)).toEqual([
    [1, '合同', 1, 20, 'u1002'],
    [2, '', 1, 40, 'u1002'],
  ])
})
