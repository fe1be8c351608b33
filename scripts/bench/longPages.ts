// Pages with much on them, as somebody has them who has used the app for long.
import type {Frame} from 'playwright-core'
import type {CheapPhone} from './phone.ts'

export const customer = '薛宝儿'
export const manyPosts = 1000
export const manyMessages = 1000
export const manyMembers = 500

const answerTime = 150

/** The trial's company, for whoever prepares a page. */
export function companyAt(url: string) {
  async function post(path: string, body: object, headers = {}): Promise<any> {
    const reply = await fetch(url + path, {
      method: 'POST',
      headers: {'content-type': 'application/json', ...headers},
      body: JSON.stringify(body),
    })
    return reply.json()
  }
  return {
    post,
    reset: () => post('/trial/reset', {}),
    act: (act: object) => post('/trial/act', act),
    answerSlowly: () => post('/trial/trouble', {path: '/', delay: answerTime, times: 1e9}),
    session: async () => (await fetch(`${url}/trial/session`)).json(),
  }
}

export type Company = ReturnType<typeof companyAt>

/** The feed as somebody sees it who has scrolled for very long. */
export async function openLongFeed(phone: CheapPhone, company: Company): Promise<{feed: Frame; newestPost: string}> {
  await company.reset()
  await company.act({does: 'fillFeed', count: manyPosts})
  const {token, blocId} = await company.session()
  const talkList: Record<string, {id: number; content: string}> = {}
  for (let startId: number | null = null, more = true; more;) {
    const authorization = `Bearer ${token}`
    const {data} = await company.post('/im-circle/circle/feed/getList', {startId, blocId}, {authorization})
    for (const talk of data) talkList[talk.id] = talk
    startId = data.at(-1)?.id
    more = data.length > 0
  }
  // Without an answer, also to a second try, the feed shows all that the device has kept.
  await company.post('/trial/trouble', {path: 'feed/getList', drop: true, times: 2})
  await company.answerSlowly()
  const feed = await phone.switchOn({talkList})
  await phone.page().evaluate(() => trial.open('circle'))
  await phone.page().waitForTimeout(3000)
  return {feed, newestPost: Object.values(talkList).at(-1)!.content}
}

/** A talk in which somebody has gone up to the first word. */
export async function openLongTalk(phone: CheapPhone, company: Company): Promise<Frame> {
  await company.reset()
  await company.act({as: customer, does: 'fillTalk', count: manyMessages})
  const frame = await phone.switchOn()
  const page = phone.page()
  await page.evaluate(() => trial.open('customerServer'))
  await frame.getByText(customer, {exact: true}).click()
  await page.mouse.move(180, 300)
  while ((await frame.getByText('第 1 条消息', {exact: true}).count()) === 0) {
    await page.mouse.wheel(0, -5000)
    await page.waitForTimeout(50)
  }
  return frame
}

/** The members of the largest group. */
export async function openLongMembers(phone: CheapPhone, company: Company): Promise<Frame> {
  await company.reset()
  const frame = await phone.switchOn()
  await phone.page().evaluate(() => trial.open('MyApp', {groupId: 'g1006'}))
  await frame.getByText(`${manyMembers}个成员`).click()
  await phone.page().waitForTimeout(3000)
  return frame
}

/** An application of 30 fields, with the keyboard at one of them. */
export async function openLongForm(phone: CheapPhone, company: Company): Promise<Frame> {
  await company.reset()
  await company.act({does: 'lengthen', id: 'template-9', fields: 14})
  const form = await phone.switchOn()
  await phone.page().evaluate(() => trial.open('approvalLaunchList'))
  await form.getByLabel('入职审批', {exact: true}).click()
  await form.getByLabel('个人简介', {exact: true}).click()
  await phone.page().waitForTimeout(3000)
  return form
}
