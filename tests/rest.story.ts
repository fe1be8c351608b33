import {expect, test} from './trial'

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
  await phone.page.getByText('取消').click()
  await phone.tap('选择图片或视频')
  await phone.emit('CircleEventAlbum', {type: 2, paths: []})
  await phone.sees('图片2')
  await phone.seesNot('图片3')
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
