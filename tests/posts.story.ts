import type {Route} from '@playwright/test'
import {expect, test} from './trial'

const me = {userId: 'u1001', name: '陈志远'}

test('a post with three pictures goes up one by one and stands first', async ({phone, company}) => {
  await phone.open('circle')
  await phone.tap('发说说')
  await phone.type('今天和团队一起爬山')
  await phone.tap('选择图片或视频')
  await phone.tap('图片')
  for (const picture of ['照片3', '照片1', '照片2']) await phone.page.getByLabel(picture, {exact: true}).click()
  await phone.tapOnHost('完成(3/9)')
  const lines = ['上传第1张照片', '上传第2张照片', '上传第3张照片']
  const answers: {arrives: () => void}[] = []
  // The last one holds the first answer.
  for (const _ of lines) answers.push(await phone.holdAnswer('storage/bucket'))
  await phone.tap('发布')
  for (const line of lines) {
    await phone.sees(line)
    answers.pop()?.arrives()
  }
  await phone.hostShows('发布成功')
  await phone.sees('Korvu')
  await phone.sees('今天和团队一起爬山')

  const uploads = await company.requests('/storage/bucket')
  const {body} = await company.last('feed/add')
  expect(body).toMatchObject({content: '今天和团队一起爬山', visible: 3})
  expect(JSON.parse(body.fileList).map((file: {url: string}) => file.url)).toEqual(
    uploads.map(upload => `${company.url}/storage/${upload.body.key}`),
  )
  expect(JSON.parse(body.fileList).map((file: {height: number}) => file.height)).toEqual([900, 1200, 800])
})

test('whoever has gone down the feed sees the post that he writes there', async ({phone}) => {
  await phone.open('circle')
  await phone.sees('Korvu')
  await phone.sees('马晓东')
  await phone.scroll(1500)
  await phone.tap('发说说')
  await phone.type('今天食堂有红烧肉')
  await phone.tap('发布')
  await phone.sees('Korvu')
  await expect(phone.find('今天食堂有红烧肉')).toBeInViewport()
})

test('a refused picture stops the post, which then goes out once and whole', async ({phone, company}) => {
  await phone.open('circle')
  await phone.tap('发说说')
  await phone.type('春天来了')
  await phone.tap('选择图片或视频')
  await phone.tap('图片')
  for (const picture of ['照片1', '照片2']) await phone.page.getByLabel(picture, {exact: true}).click()
  await phone.tapOnHost('完成(2/9)')
  await phone.sees('图片2')
  await company.trouble('/storage/bucket', {delay: 1})
  await company.trouble('/storage/bucket', {code: 10403})
  await phone.tap('发布')
  await phone.hostShows('网络错误')
  await phone.sees('图片2')
  await phone.tap('发布')
  await phone.sees('Korvu')
  expect(await company.requests('feed/add')).toHaveLength(1)
  expect(JSON.parse((await company.last('feed/add')).body.fileList)).toHaveLength(2)
})

test('a post is gone on with after a lost login has closed the page, and given up by going back', async ({phone, company}) => {
  await phone.open('circle')
  await phone.tap('发说说')
  await phone.type('春天来了')
  await phone.tap('选择图片或视频')
  await phone.tap('图片')
  await phone.page.getByLabel('照片1', {exact: true}).click()
  await phone.tapOnHost('完成(1/9)')
  await phone.sees('图片1')
  await company.act('', 'logOut')
  await phone.tap('发布')
  await expect.poll(() => phone.calls('back')).toHaveLength(1)
  await phone.open('circle')
  await phone.tap('发说说')
  await phone.sees('图片1')
  await phone.tap('发布')
  await phone.sees('Korvu')
  await phone.sees('春天来了')
  const text = phone.in().getByPlaceholder('写点什么吧')
  for (const _ of ['once it is out', 'once it was given up']) {
    await phone.tap('发说说')
    await expect(text).toHaveValue('')
    await text.fill('周五的分享会')
    await phone.backFromWriting()
  }
})

test('a video post is played by the host', async ({phone}) => {
  await phone.open('circle')
  await phone.tap('发说说')
  await phone.type('傍晚的风')
  await phone.tap('选择图片或视频')
  await phone.tap('视频')
  await phone.page.getByLabel('视频1').click()
  await phone.sees('00:06')
  await phone.tap('发布')
  await phone.sees('Korvu')
  await phone.tap('播放视频')
  expect((await phone.calls('prevVideoJs'))[0]?.[0]).toMatch(/\/storage\/circle\/\w{32}\.mp4$/)
})

for (const [text, toast] of [
  ['    ', '请输入内容~'],
  ['你好', '内容不能少于4个字符~'],
]) {
  test(`"${text}" is no post`, async ({phone, company}) => {
    await phone.open('circle')
    await phone.tap('发说说')
    await phone.type(text!)
    await phone.tap('发布')
    await phone.hostShows(toast!)
    expect(await company.requests('feed/add')).toHaveLength(0)
  })
}

test('a post that is still on its way is there once, though its writer goes back and publishes it again', async ({
  phone,
  company,
}) => {
  await phone.open('circle')
  await phone.tap('发说说')
  await phone.type('今天下午三点开会')
  const first = await phone.holdAnswer('feed/add')
  await phone.tap('发布')
  await first.made()
  // Until the keyboard has gone, the key is for the keyboard.
  await phone.sees('上传中')
  await phone.back()
  await phone.seesNot('上传中')
  await phone.tap('发布')
  await phone.sees('上传中')
  first.arrives()
  await phone.sees('Korvu')
  await phone.sees('今天下午三点开会')
  expect(await company.requests('feed/add')).toHaveLength(1)
})

test('a text that was written for one company isn’t published in another', async ({phone, company}) => {
  await phone.open('circle')
  await phone.tap('发说说')
  await phone.type('明天上午停电检修')
  const session = await phone.page.evaluate(() => trial.session as object)
  await phone.emit('CircleInitParams', {...session, blocId: 'e4b92f17c6a84d3095d1f8a07b62c3ee'})
  await expect.poll(() => company.requests('feed/getList')).toHaveLength(2)
  await phone.tap('发布')
  await phone.sees('当前公司已切换，请重新打开页面')
  expect(await company.requests('feed/add')).toHaveLength(0)
})

test('with nine pictures no tenth can be picked, and without any the text goes out', async ({phone, company}) => {
  await phone.open('circle')
  await phone.tap('发说说')
  await phone.type('字'.repeat(1001))
  const pick = async (count: number) => {
    const paths = Array.from({length: count}, (_, at) => ({url: `/storage/scenes/${at + 1}.jpg`, width: 1, height: 1}))
    await phone.emit('CircleEventAlbum', {type: 1, paths})
    await phone.back()
  }
  await phone.tap('选择图片或视频')
  await phone.tap('图片')
  await pick(10)
  await phone.hostShows('可选择图片不可超出9张哦~')
  await phone.moment()
  await phone.tap('选择图片或视频')
  await pick(9)
  await phone.sees('图片9')
  await phone.tap('选择图片或视频')
  expect(await phone.calls('pictureSelector')).toEqual([[9], [9]])
  for (let left = 9; left > 0; left -= 1) await phone.tap('删除图片1')
  await phone.tap('发布')
  await phone.sees('Korvu')
  expect((await company.last('feed/add')).body).toMatchObject({content: '字'.repeat(1000), fileList: ''})
})

test('a heart is the same everywhere', async ({phone}) => {
  await phone.open('circle')
  await phone.sees('点赞')
  const heart = await phone.top('点赞')
  const before = Number(await heart.textContent())
  await heart.click()
  await expect(heart).toHaveText(String(before - 1))
  await phone.tap('马晓东的头像')
  await phone.sees('动态')
  const sameHeart = await phone.top('点赞')
  await expect(sameHeart).toHaveText(String(before - 1))
  await sameHeart.click()
  await expect(sameHeart).toHaveText(String(before))
  await phone.tap('失物招领：前台有一把黑色雨伞和一副蓝牙耳机。')
  await phone.sees('说说详情')
  await expect(phone.find('点赞').last()).toHaveText(` ${before}`)
})

test('comments that couldn’t be loaded are asked for again below those that are known', async ({phone, company}) => {
  await phone.open('circle')
  await phone.sees('马晓东')
  await company.trouble('comment/getList', {drop: true})
  await phone.tap('失物招领：前台有一把黑色雨伞和一副蓝牙耳机。')
  await phone.tap(/点击重试$/)
  await phone.seesNot(/点击重试$/)
  const count = await phone
    .in()
    .getByText(/^评论 \(\d+\)$/)
    .textContent()
  await expect(phone.in().getByText('回复', {exact: true})).toHaveCount(Math.min(10, Number(count!.match(/\d+/)![0])))
})

test('comments come ten at a time, and a reply names whom it answers', async ({phone, company}) => {
  await phone.open('circle')
  await phone.sees('马晓东')
  for (let number = 1; number <= 24; number += 1) {
    await company.act('林晓彤', 'comment', {id: 3201, content: `第${number}条`})
  }
  await phone.tap('失物招领：前台有一把黑色雨伞和一副蓝牙耳机。')
  await phone.sees('第24条')
  await phone.tap('回复')
  await phone.type('谢谢')
  await phone.tap('发表')
  const [reply, older] = [await phone.top(`${me.name} 回复 林晓彤`), await phone.top('第24条')]
  expect((await reply.boundingBox())!.y).toBeLessThan((await older.boundingBox())!.y)
  expect((await company.last('comment/add')).body).toMatchObject({feedType: 2, toUname: '林晓彤', feedId: 3201})
  await phone.tap('回复')
  await phone.hostShows('不能回复自己')

  await expect(async () => {
    await phone.scroll(3000)
    await expect(phone.find('第1条')).toBeVisible({timeout: 200})
  }).toPass()
  const pages = (await company.requests('comment/getList')).map(request => request.body.current)
  expect([...new Set(pages)]).toEqual([1, 2, 3])

  // They are still there for whoever comes back from other pages that show the post.
  await phone.scroll(-9000)
  await phone.tap('马晓东的头像')
  await phone.tap(/^失物招领/)
  await phone.sees('说说详情')
  await phone.back()
  await phone.sees('动态')
  await phone.back()
  await expect(async () => {
    await phone.scroll(3000)
    await expect(phone.find('第1条')).toBeVisible({timeout: 200})
  }).toPass({timeout: 5000})

  // Whoever writes from down there sees what he has written.
  await phone.tap('写评论...')
  await phone.type('都看完了')
  await phone.tap('发表')
  for (const text of ['都看完了', /^失物招领/]) await expect(phone.find(text)).toBeInViewport()
})

test('a star stays that was tapped while its post still loaded, or couldn’t be taken back', async ({phone, company}) => {
  await phone.open('circle')
  await phone.sees('马晓东')
  await company.act('林晓彤', 'favourite', {id: 3201})
  const post = await phone.holdAnswer('feed/getById*')
  await phone.tap(/^失物招领/)
  await post.made()
  const star = await phone.top('收藏')
  await star.click()
  await expect(star).toHaveText('1')
  post.arrives()
  await phone.sees('说得好')
  await phone.page.waitForLoadState('networkidle')
  await expect(star).toHaveText('2')

  for (const path of ['favorite/delete', 'feed/getById']) await company.trouble(path, {drop: true})
  await star.click()
  await phone.sees('网络错误')
  await expect(star).toHaveText('2')
})

test('a star is there when its post is opened again on a slow line', async ({phone}) => {
  await phone.open('circle')
  await phone.tap(/^失物招领/)
  await phone.tap('收藏')
  await expect(phone.find('收藏')).toHaveText('1')
  await phone.back()
  const post = await phone.holdAnswer('feed/getById*')
  await phone.tap(/^失物招领/)
  await post.made()
  await expect(phone.find('收藏')).toHaveText('1')
  post.arrives()
})

test('a post that has lost its star is gone from the user’s favourites, which stay as far down as he was', async ({
  phone,
  company,
}) => {
  await phone.open('circle')
  await phone.sees('Korvu')
  await phone.show('PersonInfo', {userId: me.userId})
  await phone.tap('喜欢')
  await phone.tap(/^本周培训安排/)
  await phone.tap('收藏')
  await expect(phone.find('收藏')).toHaveText('0')
  await phone.back()
  await phone.sees(/^公司篮球赛决赛/)
  await phone.seesNot(/^本周培训安排/)
  // A star that is given back at once leaves the post there.
  await phone.tap(/^公司篮球赛决赛/)
  for (const stars of ['0', '1']) {
    await phone.tap('收藏')
    await expect(phone.find('收藏')).toHaveText(stars)
  }
  await phone.back()
  await phone.sees(/^公司篮球赛决赛/)
  expect(await company.requests('favorite/getList')).toHaveLength(1)
})

for (const deed of ['opened', 'liked'])
  test(`a post that is gone leaves the feed once it is ${deed}`, async ({phone, company}) => {
    const lost = '失物招领：前台有一把黑色雨伞和一副蓝牙耳机。'
    await phone.open('circle')
    await phone.sees('马晓东')
    await company.act('', 'delete', {id: 3201})
    await phone.tap(deed === 'opened' ? lost : '点赞')
    await phone.hostShows('该说说已被删除')
    await phone.sees('Korvu')
    await phone.seesNot(lost)
  })

test('owners delete their posts and write who they are', async ({phone, company}) => {
  const {id} = await company.act(me.name, 'post', {content: '这是我的说说'})
  await phone.open('circle')
  await phone.tap('这是我的说说')
  await phone.tap(`${me.name}的头像`)
  await phone.tap('你还没填写个人简介，点击可添加')
  await phone.type('  ')
  await phone.tap('发布')
  await phone.hostShows('请输入内容~')
  await phone.type('认真工作', '请填写...')
  await phone.tap('发布')
  await phone.sees('认真工作')
  await phone.tap('更多')
  await phone.tap('删除')
  await phone.hostShows('删除成功')
  await phone.seesNot('这是我的说说')
  expect((await company.last('feed/delete')).query).toEqual({id: String(id)})
  // The page below shows the deleted post, so it is passed over.
  await phone.tap('返回')
  await phone.sees('Korvu')
})

test('a person’s page shows what it has, and tries the rest again', async ({phone, company}) => {
  await company.trouble('getUserList', {drop: true})
  await company.trouble('getStaffCompInfoV2', {drop: true})
  await phone.open('circle')
  await phone.sees('马晓东')
  await phone.show('PersonInfo', {userId: me.userId})
  await phone.sees('网络错误')
  await phone.seesNot('网络错误，点击重试')
  await phone.tap('喜欢')
  await phone.sees('评论')
  // Whatever code comes with it, who somebody is counts.
  const otherCode = async (route: Route) => {
    const response = await route.fetch()
    await route.fulfill({response, json: {...(await response.json()), code: 200}})
  }
  await phone.page.route('**/getStaffCompInfoV2*', otherCode, {times: 1})
  await phone.tap('加载失败，点击重试')
  await phone.sees('销售一部 · 客户经理')
})

test('the second tab of a person’s page begins under the title bar, and says that it loads as soon as it is pulled', async ({
  phone,
}) => {
  await phone.open('circle')
  await phone.sees('马晓东')
  await phone.show('PersonInfo', {userId: me.userId})
  await phone.tap('喜欢')
  await phone.sees('评论')
  await phone.page.route(/getUserList|favorite.getList/, () => {})
  // What the tab holds begins under the title bar.
  const tab = await phone.top('喜欢')
  await expect.poll(async () => (await tab.boundingBox())!.y).toBeLessThan(100)
  await expect(async () => {
    await phone.scroll(-1000)
    await phone.pull()
    await expect(phone.in().locator('.page:not([inert])').getByRole('progressbar')).toBeInViewport({timeout: 1000})
  }).toPass()
  await phone.page.unrouteAll()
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
  await phone.tapOnHost('完成(1/9)')
  await phone.sees('图片1')
  const picture = await phone.holdAnswer('storage/bucket')
  await phone.tap('发布')
  await phone.sees('上传第1张照片')
  await phone.open('circle', {blocId: 'another'})
  picture.arrives()
  await phone.hostShows('账号或公司已切换，请重新发布')
  await phone.back()
  await expect(phone.in().getByPlaceholder('写点什么吧')).toHaveValue('给老同事们的话')
  await phone.sees('图片1')
  expect(await company.requests('feed/add')).toHaveLength(0)
})

test('a post on a dead connection can be left by the back key, and its text stays', async ({phone, company}) => {
  await phone.open('circle')
  await phone.tap('发说说')
  await phone.type('地铁里没有信号')
  await company.trouble('feed/add', {delay: 20_000})
  await phone.tap('发布')
  await phone.sees('上传中')
  await phone.back()
  await phone.seesNot('上传中')
  await expect(phone.in().getByPlaceholder('写点什么吧')).toHaveValue('地铁里没有信号')
  await phone.tap('发布')
  await phone.hostShows('发布成功')
})

test('a picture that others couldn’t see is refused when it is picked', async ({phone}) => {
  await phone.open('circle')
  await phone.tap('发说说')
  await phone.tap('选择图片或视频')
  await phone.tap('图片')
  const paths = ['1.jpg', '2.heic', '3.WEBP'].map(name => ({url: `/storage/scenes/${name}`, width: 1, height: 1}))
  await phone.emit('CircleEventAlbum', {type: 1, paths})
  await phone.hostShows('暂不支持该图片格式')
  // Whoever then picks nothing keeps the pictures.
  await phone.tapOnHost('取消')
  await phone.tap('选择图片或视频')
  await phone.emit('CircleEventAlbum', {type: 2, paths: []})
  await phone.sees('图片2')
  await phone.seesNot('图片3')
})

test('two quick taps open one viewer, and one picker', async ({phone}) => {
  const tapTwice = async (text: string) =>
    (await phone.top(text)).evaluate((button: HTMLElement) => [1, 2].forEach(() => button.click()))
  await phone.open('circle')
  await tapTwice('图片1')
  await phone.back()
  await phone.tap('发说说')
  await phone.tap('选择图片或视频')
  await phone.tap('视频')
  await phone.page.getByLabel('视频1').click()
  await phone.sees('00:06')
  await phone.moment()
  await tapTwice('选择图片或视频')
  expect([await phone.calls('prevBigImg'), await phone.calls('videoSelector')]).toMatchObject([{length: 1}, {length: 2}])
})
