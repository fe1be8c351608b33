import {expect, test} from './trial'

const word = '周五下午三点在三楼会议室开会，请带上<样品> & 报价。'

test('a notice with two pictures is written, read, changed and pinned', async ({phone, company}) => {
  await phone.open('GroupNoticeList')
  await phone.tap('写公告')
  await phone.tap('发表')
  await phone.hostShows('请输入内容')
  await phone.type(word, '填写公告，1-2000字')
  await phone.tap('添加图片')
  await phone.page.getByLabel('照片3', {exact: true}).click()
  await phone.page.getByLabel('照片5', {exact: true}).click()
  await phone.tapOnHost('完成(2/9)')
  await phone.sees('图片2')

  await company.trouble('/storage/bucket', {status: 500})
  await phone.tap('发表')
  await phone.hostShows('请求失败')
  expect(await company.requests('affiche/save')).toHaveLength(0)
  await phone.tapTwice('发表')
  await phone.hostShows('发表成功')
  await phone.sees(word)
  expect(await company.requests('affiche/save')).toHaveLength(1)

  await phone.home()
  await phone.open('MyApp', {user: '刘思雨'})
  await phone.sees(word)
  await phone.tap('群公告')
  await phone.tap(word)
  await expect(phone.find('公告图片')).toHaveCount(2)
  await phone.seesNot('编辑公告')

  await phone.home()
  await phone.open('GroupNoticeList')
  await phone.sees('1人已读')
  await phone.tap(word)
  await phone.sees('2人已读')
  await phone.tap('编辑公告')
  await phone.tap('删除图片1')
  await phone.type('会议取消', '填写公告，1-2000字')
  // Whoever changes it once more at once goes on with what it says now.
  const changed = await phone.holdAnswer('affiche/getById*')
  await phone.tap('发表')
  await phone.hostShows('修改成功')
  await changed.made()
  await phone.seesNot('编辑公告')
  changed.arrives()
  await phone.sees('会议取消')
  await expect(phone.find('公告图片')).toHaveCount(1)
  await phone.tap('返回')

  await phone.swipeRow('会议取消')
  await phone.find('置顶').and(phone.in().getByRole('button')).click()
  await phone.hostShows('置顶成功')
  await expect.poll(async () => (await (await phone.top('会议取消')).boundingBox())?.y).toBeLessThan(200)
})

test('a notice like an earlier one goes out, though the first try found no network', async ({phone, company}) => {
  const write = async () => {
    await phone.tap('写公告')
    await phone.type('请今天下班前提交周报', '填写公告，1-2000字')
    await phone.tap('发表')
  }
  await phone.open('GroupNoticeList')
  await write()
  await phone.sees('请今天下班前提交周报')
  await phone.page.route('**/affiche/*', route => route.abort())
  await write()
  await phone.hostShows('请求失败')
  await phone.page.unroute('**/affiche/*')
  await phone.tap('发表')
  await expect(phone.find('请今天下班前提交周报')).toHaveCount(2)
  expect(await company.requests('affiche/save')).toHaveLength(2)
})

test('a notice is signed before it can be read, and shows who has', async ({phone}) => {
  await phone.open('GroupNoticeList', {user: '李佳宁'})
  // She hasn't proved who she is.
  const toSign = '签署公告方可阅读公告内容，请添加电子签名'
  await phone.tap(toSign)
  await phone.tapOnHost('完成认证')
  await phone.refuse('go2PostSignActivity')
  await phone.tap(toSign)
  await phone.tapOnHost('提交签名')
  await phone.tap(toSign)
  await phone.tapOnHost('提交签名')
  await phone.tap('公告详情')
  await phone.sees(/^新品保密协议/)
  await phone.sees('我的签名')
  await phone.tap('7人已读')
  await phone.sees('未读(20)')
  await phone.tap('已读(7)')
  await phone.sees('李佳宁')
  // It stays while there is no network.
  await phone.page.route('**/affiche/getById*', route => route.abort(), {times: 1})
  await phone.back()
  await phone.sees('请求失败')
  await phone.sees(/^新品保密协议/)
})

test('from the chat a notice leads to its signature, unless it is left before', async ({phone, company}) => {
  await phone.open('GroupDetail', {noticeId: 203})
  await phone.sees('请先签署公告~')
  // The chat no longer points at it.
  await expect.poll(() => company.requests('clearNotice')).toHaveLength(1)
  await phone.back()
  await phone.open('GroupDetail', {noticeId: 203})
  await phone.sees('请先签署公告~')
  // Nor does its signature come over another page.
  await phone.open('MyApp')
  await phone.sees('群类型')
  await phone.page.waitForTimeout(1600)
  expect(await phone.calls('go2PostSignActivity')).toHaveLength(0)
  await phone.back()
  await phone.tapOnHost('提交签名')
  await phone.sees('签署成功')
  await phone.sees(/^新品保密协议/)
  expect(await phone.calls('go2PostSignActivity')).toHaveLength(1)
})

test('whoever thinks better of a notice to be signed sends nothing', async ({phone, company}) => {
  await phone.open('GroupNoticeList')
  await phone.tap('写公告')
  await phone.type('保密协议', '填写公告，1-2000字')
  const sign = phone.find('签署可读').and(phone.in().getByRole('switch'))
  await sign.click()
  await phone.tap('发表')
  await phone.tap('取消')
  await expect(sign).toHaveAttribute('aria-checked', 'false')
  expect(await company.requests('affiche/save')).toHaveLength(0)
})

test('a notice that the host closes is gone on with later; whoever goes back himself begins anew', async ({phone}) => {
  const text = phone.in().getByPlaceholder('填写公告，1-2000字')
  const open = async () => {
    await phone.open('GroupNoticeList')
    await phone.tap('写公告')
  }
  await open()
  await text.fill('周六上午九点，三号场')
  await phone.home()
  await open()
  await expect(text).toHaveValue('周六上午九点，三号场')
  await phone.tap('发表')
  await phone.sees('周六上午九点，三号场')
  for (const _ of ['once it is out', 'once it was given up']) {
    await phone.tap('写公告')
    await expect(text).toHaveValue('')
    await text.fill('周日')
    await phone.backFromWriting()
  }
})

test('a notice that somebody else has deleted leaves the list, too', async ({phone, partner}) => {
  await phone.open('GroupNoticeList')
  await phone.sees(/^参会人员/)
  await partner.open('GroupNoticeList', {user: '林晓彤'})
  await partner.swipeRow(/^参会人员/)
  await partner.find('删除').and(partner.in().getByRole('button')).click()
  await partner.hostShows('删除成功')
  await phone.tap(/^参会人员/)
  await phone.sees('该公告已被删除~')
  await phone.back()
  await phone.sees(/^发布会定于/)
  await phone.seesNot(/^参会人员/)
})

test('whoever comes back from the notices reads the last of them in the settings, which open with it next time', async ({
  phone,
  partner,
  company,
}) => {
  await phone.open('MyApp')
  await phone.sees(/^参会人员/)
  await partner.open('GroupNoticeList', {user: '林晓彤'})
  await partner.swipeRow(/^参会人员/)
  await partner.find('删除').and(partner.in().getByRole('button')).click()
  await partner.hostShows('删除成功')
  await phone.tap('群公告')
  await phone.sees(/^发布会定于/)
  await phone.back()
  await phone.sees('签署公告')

  await phone.home()
  await company.trouble('getLastAffiche', {drop: true})
  await phone.open('MyApp')
  await phone.sees('签署公告')
})

test('two notices are changed without waiting for the first', async ({phone, company}) => {
  await phone.open('GroupNoticeList')
  await company.trouble('affiche/top', {delay: 2500})
  for (const [notice, action] of [
    [/^发布会定于/, '取消置顶'],
    [/^参会人员/, '置顶'],
  ] as const) {
    await phone.swipeRow(notice)
    await phone.find(action).and(phone.in().getByRole('button')).click()
  }
  await expect.poll(async () => (await company.requests('affiche/top')).map(({body}) => body.top)).toEqual([0, 1])
})

test('two quick taps take one file out of a notice', async ({phone}) => {
  await phone.open('GroupNoticeList')
  await phone.tap(/参会人员名单/)
  await phone.tap('编辑公告')
  await phone.tapTwice('删除季度总结.pdf')
  await phone.seesNot('季度总结.pdf')
  await phone.sees('会议纪要.txt')
})

test('a list that cannot be loaded says so, and an empty one too', async ({phone, company}) => {
  await company.trouble('affiche/getList', {status: 502})
  await phone.open('GroupNoticeList', {groupId: 'g1005'})
  await phone.sees('请求失败')
  await company.trouble('affiche/getList', {code: 500})
  await phone.tap('重试')
  await phone.sees('服务暂不可用')
  await phone.tap('重试')
  await phone.sees('暂无群公告~')
})
