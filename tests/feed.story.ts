import type {HomeInitParams} from '../src/Circle/records'
import {expect, test} from './trial'

const other = 'e4b92f17c6a84d3095d1f8a07b62c3ee'

test('the feed opens with the newest posts and goes on to the last one', async ({phone, company}) => {
  await phone.open('circle')
  await phone.sees('失物招领：前台有一把黑色雨伞和一副蓝牙耳机。')
  const {body, headers} = await company.last('feed/getList')
  const {token, blocId} = await phone.page.evaluate(() => trial.session as HomeInitParams)
  expect(body).toEqual({startId: null, blocId})
  expect(headers.authorization).toBe(`Bearer ${token}`)
  await expect.poll(() => phone.calls('handleRedHot')).toContainEqual([0])

  await expect(async () => {
    await phone.scroll(4000)
    await expect(phone.find('没有更多了~')).toBeVisible({timeout: 200})
  }).toPass()
  const pages = (await company.requests('feed/getList')).map(request => request.body.startId)
  expect(pages.slice(0, 4)).toEqual([null, 3144, 3084, 3024])
  // The last post doesn't stay under the button.
  const top = async (name: string) => (await phone.find(name).boundingBox())!.y
  await expect(async () => {
    await phone.scroll(4000)
    expect(await top('没有更多了~')).toBeLessThan(await top('发说说'))
  }).toPass()
})

test('posts are still new to whoever has left before they came', async ({phone, company}) => {
  const isClosed = () => expect(phone.in().locator('.page')).toHaveCount(0)
  await phone.open('circle')
  await phone.sees('失物招领：前台有一把黑色雨伞和一副蓝牙耳机。')
  await phone.back()
  await isClosed()
  // Its time is told in seconds.
  await phone.page.waitForTimeout(1100)
  await company.act('林晓彤', 'post', {content: '新的一天'})
  const posts = await phone.holdAnswer('feed/getList')
  await phone.open('circle')
  await posts.made()
  await expect.poll(async () => (await phone.calls('handleRedHot')).at(-1)).toEqual([1])
  await phone.back()
  await isClosed()
  const arrived = phone.page.waitForResponse('**/feed/getList')
  posts.arrives()
  await (await arrived).finished()
  await phone.page.waitForTimeout(300)
  expect((await phone.calls('handleRedHot')).at(-1)).toEqual([1])
})

test('a colleague’s older posts, known from his page, don’t stand in the feed until it has come so far', async ({
  phone,
  company,
}) => {
  await phone.open('circle')
  await phone.tap('马晓东的头像')
  await phone.sees(/^把上半年的客户反馈/)
  await phone.back()
  const pages = () => company.requests('feed/getList')
  await expect(async () => {
    await phone.scroll(2000)
    expect((await pages()).length).toBeGreaterThan(1)
  }).toPass()
  // The next page has come in below what is on show, so that the end is no longer near.
  await phone.page.waitForTimeout(2500)
  expect(await pages()).toHaveLength(2)
})

test('a colleague’s letters can be pressed while his photograph comes', async ({phone}) => {
  const people = await phone.holdAnswer('getNewUsernamesByIds*')
  await phone.open('circle')
  const avatar = phone.find('马晓东的头像')
  await avatar.click({trial: true})
  await avatar.hover()
  await phone.page.mouse.down()
  people.arrives()
  await avatar.locator('img').waitFor({state: 'attached'})
  await phone.page.mouse.up()
  await phone.sees(/^把上半年的客户反馈/)
})

test('another company takes the place of the first at once, and late answers change nothing', async ({phone, company}) => {
  await phone.open('circle')
  await phone.sees('马晓东')
  const first = (await phone.page.evaluate(() => trial.session)) as HomeInitParams
  await company.trouble('feed/getList', {delay: 1500})
  await phone.emit('CircleInitParams', first)
  await company.trouble('checkNewFeed', {delay: 1500})
  await phone.emit('CircleInitParams', {...first, blocId: other})
  await phone.seesNot('马晓东')
  await phone.sees('戴维宁')
  await phone.page.waitForTimeout(1800)
  await phone.seesNot('马晓东')
  expect(Object.values(await phone.kept('talkList')).length).toBe(20)
})

test('a post’s page goes with its company', async ({phone}) => {
  await phone.open('circle')
  await phone.tap(/^失物招领/)
  await phone.sees('说说详情')
  const session = (await phone.page.evaluate(() => trial.session)) as HomeInitParams
  await phone.emit('CircleInitParams', {...session, blocId: other})
  await phone.sees('戴维宁')
  await phone.seesNot('说说详情')

  await phone.tap(/^到港的第二批货/)
  await phone.tap('戴维宁的头像')
  await phone.sees('动态')
  await phone.emit('CircleInitParams', session)
  await phone.back()
  await phone.sees('马晓东')
  await phone.seesNot('说说详情')
})

test('without a network the stored posts stay', async ({phone, company}) => {
  await phone.open('circle')
  await phone.sees('马晓东')
  await company.trouble('feed/getList', {drop: true})
  await phone.pull()
  await phone.hostShows('网络错误3')
  await phone.sees('马晓东')
})

test('pictures that a broken line has lost come with the next answer', async ({phone, company}) => {
  const film = [{url: '/storage/clip.mp4', width: 640, height: 200, duration: 6000, progress: 100}]
  await company.act('林晓彤', 'post', {content: '傍晚的海边', fileList: JSON.stringify(film)})
  await phone.page.route('**/storage/**', route => route.abort())
  await phone.open('circle')
  const picture = (await phone.top('图片1')).locator('img')
  await expect(picture).toHaveAttribute('src', /fail_image/)
  const still = phone.find('播放视频').locator('img[src*=snapshot]').first()
  await expect(still).not.toBeAttached()
  await phone.page.unrouteAll()
  await phone.pull()
  await expect(picture).toHaveAttribute('src', /scenes/)
  await expect(still).toBeAttached()
})

test('a comment rides on the keyboard and then stands on its card', async ({phone, company}) => {
  await phone.open('circle')
  await phone.tapTwice('评论')
  const send = phone.find('发表')
  await expect.poll(async () => (await send.boundingBox())?.y).toBeLessThan(407)
  await phone.type('收到，马上去拿')
  await phone.tapTwice('发表')
  await phone.sees(/陈志远:.*收到，马上去拿/)
  expect(await company.requests('comment/add')).toHaveLength(1)
  expect((await company.last('comment/add')).body).toEqual({
    feedId: 3201,
    feedType: 1,
    content: '收到，马上去拿',
    commentId: 0,
  })
})

for (const [why, text, trouble, toast] of [
  ['too long', '长'.repeat(151), undefined, '评论内容过长'],
  ['refused', '好的', {code: 10500}, '服务暂不可用'],
  ['unanswered', '好的', {drop: true}, '网络错误'],
] as const) {
  test(`a comment that was ${why} is offered again`, async ({phone, company}) => {
    if (trouble) await company.trouble('comment/add', trouble)
    await phone.open('circle')
    await phone.tap('评论')
    await phone.type(text)
    await phone.tap('发表')
    await phone.hostShows(toast)
    expect(await company.requests('comment/add')).toHaveLength(trouble ? 1 : 0)
    await phone.tap('评论')
    await expect(phone.in().locator(':focus')).toHaveValue(text)
  })
}

test('hasty taps on a heart count once', async ({phone, company}) => {
  await phone.open('circle')
  const heart = await phone.top('点赞')
  const before = Number(await heart.textContent())
  const answer = await phone.holdAnswer('like/cancel*')
  await heart.click()
  await phone.page.waitForTimeout(1100)
  await heart.click()
  answer.arrives()
  await expect(heart).toHaveText(String(before - 1))
  expect(await company.requests('/like/')).toHaveLength(1)
})

test('the hearts of two posts can be tapped one right after the other', async ({phone, company}) => {
  const greeting = {content: '大家早上好'}
  for (const colleague of ['林晓彤', '王建国']) await company.act(colleague, 'post', greeting)
  await phone.open('circle')
  await expect(phone.find(greeting.content)).toHaveCount(2)
  for (const which of [0, 1]) await phone.find('点赞').nth(which).click()
  await expect.poll(() => company.requests('/like/')).toHaveLength(2)
})

test('a like counts once, also when the list comes anew before its answer', async ({phone}) => {
  await phone.open('circle')
  const heart = await phone.top('点赞')
  const before = Number(await heart.textContent())
  const answer = await phone.holdAnswer('like/cancel*')
  await heart.click()
  await expect(heart).toHaveAttribute('aria-busy', 'true')
  await answer.made()
  await phone.pull()
  await expect(heart).toHaveText(String(before - 1))
  answer.arrives()
  await expect(heart).not.toHaveAttribute('aria-busy', 'true')
  await expect(heart).toHaveText(String(before - 1))
})

test('what the user does while the first page is late stays on it', async ({phone}) => {
  await phone.open('circle')
  await phone.sees('点赞')
  await expect.poll(() => phone.kept('talkList')).toBeTruthy()
  await phone.home()
  const page = await phone.holdAnswer('feed/getList')
  await phone.open('circle')
  const heart = await phone.top('点赞')
  await page.made()
  const before = Number(await heart.textContent())
  await heart.click()
  await expect(heart).toHaveText(String(before - 1))
  await phone.tap('评论')
  await phone.type('马上到')
  await phone.tap('发表')
  await phone.sees(/陈志远:.*马上到/)
  page.arrives()
  await expect.poll(async () => (await phone.calls('handleRedHot')).length).toBeGreaterThan(2)
  await phone.sees(/陈志远:.*马上到/)
  await expect(heart).toHaveText(String(before - 1))
})

test('a comment and a heart whose answers are lost count once', async ({phone, company}) => {
  await phone.open('circle')
  const heart = await phone.top('点赞')
  const before = Number(await heart.textContent())
  await phone.loseAnswer('like/cancel*')
  await heart.click()
  await expect(heart).toHaveText(String(before - 1))

  await phone.loseAnswer('comment/add')
  await phone.tap('评论')
  await phone.type('马上到')
  await phone.tap('发表')
  await phone.hostShows('网络错误')
  await phone.tap('评论')
  await phone.tap('发表')
  await phone.sees(/陈志远:.*马上到/)
  expect(await company.requests('comment/add')).toHaveLength(1)

  // While the drawer still slides away, it would go by the wrong clock.
  await expect(phone.in().getByText('发表', {exact: true})).toHaveCount(0)
  await company.trouble('feed/getById', {drop: true})
  await phone.setClock(-5 * 3_600_000)
  await phone.tap('评论')
  await phone.type('已经拿到')
  await phone.tap('发表')
  await phone.sees(/陈志远:.*已经拿到/)
})

test('whoever has cleared a comment that got no answer can write the same words once more', async ({phone, company}) => {
  await phone.open('circle')
  await phone.loseAnswer('comment/add')
  await phone.tap('评论')
  await phone.type('收到')
  await phone.tap('发表')
  await phone.hostShows('网络错误')
  await phone.tap('评论')
  await phone.type('')
  await phone.back()
  await phone.seesNot('发表')
  await phone.tap('评论')
  await expect(phone.in().locator(':focus')).toHaveValue('')
  await phone.type('收到')
  await phone.tap('发表')
  await phone.sees(/陈志远:.*收到/)
  expect(await company.requests('comment/add')).toHaveLength(2)
})

test('a comment stands once, also when the list comes anew before its answer', async ({phone, company}) => {
  await phone.open('circle')
  const before = Number(await (await phone.top('评论')).textContent())
  const answer = await phone.holdAnswer('comment/add')
  await phone.tap('评论')
  await phone.type('马上到')
  await phone.tap('发表')
  await answer.made()
  await phone.sees('正在发表...')
  await phone.pull()
  await phone.sees(/陈志远:.*马上到/)
  await company.trouble('feed/getById', {drop: true})
  answer.arrives()
  await phone.seesNot('正在发表...')
  await expect(phone.find(/陈志远:.*马上到/)).toHaveCount(1)
  await expect(await phone.top('评论')).toHaveText(String(before + 1))
})

test('a login that is lost closes its own page, and nothing of it stays on the device', async ({phone, company}) => {
  await phone.open('circle')
  await phone.sees('马晓东')
  await expect.poll(() => phone.kept('talkList')).toBeTruthy()
  await company.trouble('feed/getList', {code: 41001, delay: 1500})
  await phone.pull()
  await phone.open('workApproval')
  await expect.poll(() => phone.kept('talkList')).toBeNull()
  await phone.sees('审批')
  await phone.back()
  await expect.poll(() => phone.calls('back')).toHaveLength(1)
  await phone.page.waitForTimeout(5500)
  expect([await phone.kept('talkList'), await phone.kept('fileList')]).toEqual([null, null])
})

for (const [when, leave] of [
  ['the feed is closed', 'home'],
  ['nobody has opened it since the phone was started', 'restart'],
] as const) {
  test(`when the host logs out the posts leave the device, though ${when}`, async ({phone}) => {
    await phone.open('circle')
    await phone.sees('马晓东')
    await expect.poll(() => phone.kept('talkList')).toBeTruthy()
    await phone[leave]()
    await phone.open('workApproval')
    await phone.sees('审批')
    await phone.emit('CircleClear')
    expect(await phone.kept('talkList')).toBeNull()
  })
}

test('the development server has paths of its own', async ({phone, company}) => {
  await phone.open('circle', {env: 1, blocId: 'abc'})
  await expect.poll(() => company.requests('/circle/feed/getList')).toHaveLength(1)
  expect((await company.last('getList')).path).toBe('/circle/feed/getList')
})

test('two quick taps open one person’s page', async ({phone}) => {
  await phone.open('circle')
  const photo = await phone.top('马晓东的头像')
  await photo.evaluate((button: HTMLElement) => [1, 2].forEach(() => button.click()))
  await phone.sees('喜欢')
  await phone.back()
  await phone.sees('Korvu')
})

test('a quick tap on a second post leaves the first one’s page as it is', async ({phone}) => {
  await phone.open('circle')
  await phone.tap(/^失物招领/)
  // A busy phone hears of it only when the page is there.
  await phone
    .in()
    .getByText(/^今天的晚霞/)
    .dispatchEvent('click')
  await phone.sees('说说详情')
  await phone.sees(/^失物招领/)
})

test('two quick taps close one page, not the one below it too', async ({phone}) => {
  await phone.open('circle')
  await phone.sees('Korvu')
  await phone.open('workApproval')
  await phone.sees('审批')
  await phone.find('返回').evaluate((button: HTMLElement) => [1, 2].forEach(() => button.click()))
  await phone.sees('Korvu')
  expect(await phone.calls('goBack')).toHaveLength(1)
})

test('the second of two quick taps goes to no page that has come up under it, though a busy phone hears of it late', async ({
  phone,
}) => {
  await phone.open('workApproval')
  await phone.sees('审批')
  await phone.open('approvalSubmitted')
  await phone.sees('我提交的')
  const control = phone.find('返回')
  await control.click({trial: true})
  const {x, y} = (await control.boundingBox())!
  await phone
    .in()
    .locator('body')
    .evaluate(body => {
      // The phone is busy with what comes up.
      const pages = () => body.querySelectorAll('.page').length
      const before = pages()
      const watch = new MutationObserver(() => {
        if (pages() === before) return
        watch.disconnect()
        const end = Date.now() + 600
        while (Date.now() < end);
      })
      watch.observe(body, {childList: true, subtree: true})
    })
  const {mouse} = phone.page
  await mouse.move(x + 10, y + 10)
  const first = [mouse.down(), mouse.up()]
  await phone.page.waitForTimeout(100)
  await Promise.all([...first, mouse.down(), mouse.up()])
  await phone.sees('审批')
  expect(await phone.calls('goBack')).toHaveLength(1)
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
