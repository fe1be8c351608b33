import {expect, test} from './trial'

test.beforeEach(async ({phone}) => {
  await phone.open('circle')
  await phone.sees('Korvu')
})

const name = '填写圈子名称(3~12个字)'
const introduction = '请填写圈子介绍，10~500个文字…'

test('a new circle is checked line by line, numbered and kept', async ({phone}) => {
  await phone.show('CircleCreate')
  const refused = async (text: string) => {
    await phone.tap('下一步')
    await phone.hostShows(text)
  }
  await refused('圈子名称限制在3~12个字')
  await phone.type('摄影圈', name)
  await refused('未选择所属分类')
  await phone.tap('职场')
  await phone.type('九个字的圈子介绍啊', introduction)
  await refused('圈子介绍限制在10~500个字')
  await phone.type('一起记录生活中的瞬间', introduction)
  await refused('请阅读服务声明后并勾选')
  await phone.in().getByText('我已阅读并同意').click()

  for (let number = 0; number < 3; number += 1) {
    await phone.tap('下一步')
    await phone.tap('完成')
    await phone.sees('摄影圈·圈主')
    await phone.back()
    await phone.back()
  }
  const circles = await phone.kept('circleList')
  expect(circles.map((circle: {circleId: number}) => circle.circleId)).toEqual([102, 101, 103])
  expect(circles[0]).toMatchObject({circleName: '摄影圈', departmentName: '职场', isJoin: true, circleMember: 1})
})

test('who may see a post is told to the opener', async ({phone}) => {
  await phone.page.evaluate(() => {
    const told: number[] = []
    Object.assign(window, {told})
    trial.show('ExhibitionScope', {circleType: 3, setCircleType: (scope: number) => told.push(scope)})
  })
  await phone.tap('广场可见')
  await phone.sees('Korvu')
  expect(await phone.page.evaluate(() => (window as unknown as {told: number[]}).told)).toEqual([3, 0])
})

test('two quick taps choose once, and leave the draft below', async ({phone}) => {
  await phone.tap('发说说')
  await phone.type('写了一半')
  await phone.show('ExhibitionScope')
  await phone.tapTwice('广场可见')
  await phone.seesNot('公开范围')
  await expect(phone.in().getByPlaceholder('写点什么吧')).toHaveValue('写了一半')
})

test('two quick taps make one circle', async ({phone}) => {
  const draft = {id: 1, name: '科技', circleName: '摄影圈', circleIntroduce: '一起记录生活中的瞬间', circleHeadImg: ''}
  await phone.show('CircleSetup', draft)
  await phone.sees('完成')
  // Both reach the same screen, as on a phone that is busy.
  await phone.find('完成').evaluate((button: HTMLElement) => [1, 2].forEach(() => button.click()))
  await phone.sees('摄影圈·圈主')
  expect(await phone.kept('circleList')).toHaveLength(1)
})

test('sample circles are taken out of the choice, and a drawer shows what is left', async ({phone}) => {
  await phone.show('CircleList')
  await phone.tap('不理解人就无法理解什么是设计')
  await phone.tap('已选择:1个圈子')
  await phone.sees('已选圈子')
  await expect(phone.find('不理解人就无法理解什么是设计')).toHaveCount(4)
  await phone.back()
  await phone.seesNot('已选圈子')
  await phone.sees('同步到圈子')
})

test('the older feed keeps what was deleted elsewhere, and writes comments on the page', async ({phone, company}) => {
  await phone.show('Home')
  await phone.sees('曾祥瑞')
  await company.act('', 'delete', {id: 3198})
  await phone.tap('评论')
  await phone.type('  ')
  await phone.tap('发表')
  await phone.hostShows('评论内容不能为空')
  expect((await company.last('comment/add')).body.content).toBe('  ')
  await phone.pull()
  await phone.sees('曾祥瑞')
})
