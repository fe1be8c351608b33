import {expect, test} from './trial'

const customer = '薛宝儿'
const field = '请输入您的问题'

test.beforeEach(async ({phone}) => {
  await phone.open('customerServer', {login: 'ticket'})
  await phone.sees(customer)
})

test('an agent sees who waits, answers with an emoji, and sees that it was read', async ({phone, company}) => {
  await phone.sees('陈志远')
  await phone.sees('在线')
  await phone.tap(customer)
  await phone.type('马上到', field)
  await phone.in().getByPlaceholder(field).press('Home')
  await phone.tap('表情')
  await phone.tap('[点赞]')
  // He goes on behind the emoji.
  await phone.tap('键盘')
  await phone.page.keyboard.type('我')
  await phone.tapTwice('发送')
  await phone.sees('我马上到')
  await phone.seesNot('业务归档')
  await phone.sees('[点赞]')
  await phone.sees('未读')
  await company.act(customer, 'readAnswers')
  await phone.seesNot('未读')
})

test('pictures and files stand there at once and go out once', async ({phone, company}) => {
  await phone.tap(customer)
  await company.trouble('/storage/bucket', {delay: 1000, times: 2})
  await phone.tap('更多')
  await phone.tap('图片')
  await phone.page.getByLabel('照片1', {exact: true}).click()
  await phone.page.getByLabel('照片2', {exact: true}).click()
  await phone.tapOnHost('完成(2/9)')
  await expect(phone.find('图片消息')).toHaveCount(2)
  await phone.tap('文件')
  await phone.tapOnHost('报价单.csv')
  await phone.sees('报价单.csv')
  await expect(phone.find('未读')).toHaveCount(3)
  expect(await company.act(customer, 'countMessages')).toMatchObject({pictures: 2, files: 1})
})

test('a file that could not be stored is offered again', async ({phone, company}) => {
  await phone.tap(customer)
  await company.trouble('/storage/bucket', {status: 500})
  await phone.tap('更多')
  await phone.tap('文件')
  await phone.tapOnHost('报价单.csv')
  await phone.hostShows('文件发送失败')
  await phone.tap('返回')
  await phone.sees('未发送')
  await phone.tap('[文件]')
  await phone.tapTwice('重新发送')
  await phone.sees('未读')
  expect(await company.act(customer, 'countMessages')).toMatchObject({files: 1})
})

test('an own text is taken back and written anew', async ({phone, company}) => {
  const text = '写错了，请您稍等，我马上去问一下仓库的同事'
  await phone.tap(customer)
  await phone.type(text, field)
  await phone.tap('发送')
  await phone.sees('未读')
  await phone.hold(text)
  const recalled = await phone.holdAnswer('message/recall/*')
  await phone.tapTwice('撤回')
  await phone.sees('正在加载中...')
  recalled.arrives()
  await phone.tap('重新编辑')
  expect(await company.requests('message/recall')).toHaveLength(1)
  const input = phone.in().getByPlaceholder(field)
  await expect(input).toHaveValue(text)
  // All of it can be read.
  await expect.poll(() => input.evaluate(({scrollHeight, clientHeight}) => scrollHeight - clientHeight)).toBe(0)
  await phone.tap('表情')
  await phone.tap('[委屈]')
  await expect(input).toHaveValue(`${text}[委屈]`)
  await phone.tap('返回')
  await phone.sees('撤回了一条消息')
})

test('a thousand older messages come page by page, the place is kept, and a new one counts as read once it is seen', async ({
  phone,
  company,
}) => {
  await company.act(customer, 'fillTalk', {count: 1000})
  await phone.tap(customer)
  await phone.sees('第 1000 条消息')
  await expect(async () => {
    await phone.scroll(-1500)
    await expect(phone.find('第 940 条消息')).toHaveCount(1, {timeout: 200})
  }).toPass()
  const read = phone.find('第 940 条消息')
  await read.scrollIntoViewIfNeeded()
  await company.act(customer, 'ask', {content: '还在吗'})
  await phone.sees('新消息')
  await expect(read).toBeInViewport()
  expect(await company.act(customer, 'countMessages')).toMatchObject({unread: 1})
  await phone.tap('新消息')
  await expect(phone.find('还在吗')).toBeInViewport()
  await expect.poll(() => company.act(customer, 'countMessages')).toMatchObject({unread: 0})
})

test('a talk that doesn’t fill the screen brings its older messages when it is pulled down', async ({phone, company}) => {
  const history = /message\/server\/list/
  await phone.page.route(history, async route => {
    const response = await route.fetch()
    const {data, ...reply} = await response.json()
    await route.fulfill({response, json: {...reply, data: data.slice(-1)}})
  })
  await company.act(customer, 'ask', {content: '还在吗'})
  await phone.tap(customer)
  await phone.sees('还在吗')
  await phone.pull()
  await phone.sees('你好，我昨天下的订单怎么还没发货？')
  await phone.page.unroute(history)
})

test('while the line is gone the title says so, texts stay where they are, and then it goes on', async ({phone, company}) => {
  await phone.tap(customer)
  await phone.sees('您好，很高兴为您服务。')
  await company.act(customer, 'cutLines', {ms: 60_000})
  await phone.sees('(连接失败)')
  await phone.tap('返回')
  await phone.seesNot('您好，很高兴为您服务。')
  await phone.sees('(连接失败)')
  await phone.tap(customer)
  await phone.type('收到', field)
  await phone.tap('发送')
  await phone.hostShows('未连接')
  await expect(phone.in().getByPlaceholder(field)).toHaveValue('收到')
  // The line can be opened again.
  await company.act(customer, 'cutLines')
  await company.act(customer, 'ask', {content: '你还在吗'})
  await expect(async () => {
    await phone.tap('发送')
    await expect(phone.in().getByPlaceholder(field)).toHaveValue('', {timeout: 500})
  }).toPass({timeout: 8000})
  await phone.sees('你还在吗')
  await phone.sees('收到')
  await expect.poll(() => company.requests('onQueueCount')).toHaveLength(2)
})

test('messages that didn’t come are asked for by a tap, and the talk says where they are missing', async ({phone, company}) => {
  const history = 'message/server/list'
  const failed = '加载失败，点击重试'
  await company.act(customer, 'fillTalk', {count: 30})
  await phone.tap(customer)
  await phone.sees('第 30 条消息')
  await company.trouble(history, {status: 500})
  await expect(async () => {
    await phone.scroll(-1500)
    await expect(phone.find(failed)).toHaveCount(1, {timeout: 200})
  }).toPass()
  await phone.page.waitForTimeout(1000)
  expect(await company.requests(history)).toHaveLength(2)
  await phone.tap(failed)
  await phone.sees('第 1 条消息')

  await company.trouble(history, {status: 500, times: 4})
  await company.act(customer, 'cutLines')
  await phone.sees('(连接失败)')
  await company.act(customer, 'ask', {content: '我要取消订单'})
  await phone.type('收到', field)
  await phone.tap('发送')
  await phone.sees(failed)
  await phone.seesNot('我要取消订单')
  await expect(async () => {
    // The last tap may be answered by now.
    if (await phone.find(failed).isVisible()) await phone.find(failed).click({timeout: 500})
    await expect(phone.find('我要取消订单')).toHaveCount(1, {timeout: 500})
  }).toPass()
})

test('a page that is opened without a network shows what is known, and the rest when it is back', async ({phone, company}) => {
  const {token} = await phone.page.evaluate(() => trial.session as {token: string})
  await phone.tap('返回')
  await company.act(customer, 'cutLines', {ms: 1000})
  await company.trouble('ticketLogin', {drop: true})
  await phone.open('customerServer', {login: 'ticket', token})
  await phone.tap(customer)
  await phone.sees('您好，很高兴为您服务。')
})

test('a picture that the network didn’t bring is there once the line is back', async ({phone, company}) => {
  const picture = /scenes\/7\.jpg/
  await phone.page.route(picture, route => route.abort())
  await phone.tap(customer)
  // The first line would bring it, too.
  await expect(phone.in().getByPlaceholder(field)).toBeVisible()
  await phone.seesNot(/连接中/)
  const lost = phone.page.waitForEvent('requestfailed', request => picture.test(request.url()))
  await company.act(customer, 'ask', {kind: 'picture'})
  await lost
  await phone.page.unroute(picture)
  const loaded = phone.page.waitForResponse(response => picture.test(response.url()) && response.ok())
  await company.act(customer, 'cutLines')
  await loaded
})

test('a long screenshot, narrower than a finger, opens by a tap beside it', async ({phone, company}) => {
  await phone.tap(customer)
  await company.act(customer, 'ask', {kind: 'screenshot'})
  const picture = await phone.top('图片消息')
  await picture.click({trial: true})
  const {x, y, width} = (await picture.boundingBox())!
  await phone.page.mouse.click(x + width + 12, y + 40, {delay: 60})
  await phone.sees('图片')
})

test('each conversation keeps what was typed for it', async ({phone}) => {
  await phone.tap(customer)
  await phone.type('半句话', field)
  await phone.tap('返回')
  await phone.tap('叶知秋')
  await expect(phone.in().getByPlaceholder(field)).toHaveValue('')
  await phone.tap('返回')
  await phone.tap(customer)
  await expect(phone.in().getByPlaceholder(field)).toHaveValue('半句话')
})

test('a conversation is handed on, another ended, a third filed', async ({phone, company}) => {
  await phone.swipeRow(customer)
  await phone.tap('转交')
  await phone.tap('转给技能组')
  await phone.tap('投诉建议')
  await phone.tap('取消')
  await phone.tap('转给客服')
  await phone.type('林晓', '搜索客服姓名/手机号')
  await phone.seesNot('王建国')
  await phone.tap('林晓彤')
  await phone.tapTwice('确定')
  await phone.hostShows('转交成功')
  await phone.seesNot(customer)

  await phone.swipeRow('叶知秋')
  await phone.tap('结束会话')
  await phone.tapTwice('确定')
  await phone.hostShows('会话结束成功')
  await phone.seesNot('叶知秋')
  await phone.tap('已结束')
  await phone.sees('叶知秋')

  await phone.tap('对话中')
  await phone.tap('阎锐')
  await phone.tap('更多')
  await phone.tap('业务归档')
  await phone.tap('提交')
  await phone.sees('请选择问题类型')
  await phone.tap('问题类型')
  await phone.tap('发票问题')
  await phone.tap('已解决')
  await phone.tapTwice('提交')
  await phone.seesNot('备注')
  const filed = await company.requests('archived/snapshot')
  expect(filed.map(({body}) => [body.problemDetail, body.result])).toEqual([['发票问题', 1]])
})

test('an agent takes a break, leaves a group, and is told who waits', async ({phone, company}) => {
  // How things stood is said only once he has changed them.
  const before = await phone.holdAnswer('system/personal/info')
  await phone.open('customerServer', {login: 'ticket'})
  await before.made()
  await phone.tap('接待状态')
  await phone.tap('小休')
  await phone.tap('确定')
  await phone.sees('状态切换成功')
  before.arrives()
  await company.act('陈志远', 'notifyAgent', {notice: {type: 30001, operator: 'init', onQueueCount: 12}})
  await phone.sees('12')
  await phone.sees('小休')

  await phone.tap('加签技能组')
  await phone.sees('签出订单咨询')
  await phone.back()
  await phone.seesNot('签出订单咨询')
  await phone.tap('加签技能组')
  await expect(phone.find('签出售后服务')).toBeDisabled()
  await phone.tap('签出订单咨询')
  await phone.tap('确定')
  await phone.seesNot('签出订单咨询')
  expect((await company.last('personal/remove')).body).toEqual({groupId: 12})
})

test('groups that didn’t come are waited for or asked for again, and not said to be none', async ({phone, company}) => {
  await phone.restart()
  await company.trouble('countersignList', {status: 500})
  await phone.open('customerServer', {login: 'ticket'})
  await phone.sees(customer)
  await phone.tap('加签技能组')
  await phone.sees('数据加载中...')
  await phone.back()

  await company.trouble('selectOnlineDialogue', {status: 500})
  await phone.swipeRow(customer)
  await phone.tap('转交')
  await phone.tap('技能组')
  await phone.tap('重试')
  await phone.tap('技术支持')
  await phone.back()
  await phone.sees('李佳宁')
  await phone.seesNot('林晓彤')
})

test('a second phone ends this login, and opening the page again works', async ({phone, company}) => {
  await company.act('陈志远', 'notifyAgent', {notice: {type: 30004}})
  await phone.hostShows('你已在别处登录')
  await phone.open('customerServer', {login: 'ticket'})
  await phone.sees(customer)
  await phone.tap(customer)
  await phone.type('回来了', field)
  await phone.tap('发送')
  await phone.sees('未读')
})

test('a second phone closes the workbench, and not the page that lies over it', async ({phone, company}) => {
  await phone.open('workApproval')
  await phone.sees('待审批')
  await company.act('陈志远', 'notifyAgent', {notice: {type: 30004}})
  await phone.hostShows('你已在别处登录')
  await phone.tap('已审批')
  expect(await phone.calls('back')).toEqual([])
  await phone.tap('返回')
  await expect.poll(() => phone.calls('back')).toHaveLength(1)
  await expect(phone.in().locator('.page')).toHaveCount(0)
})

test('a login that was refused says why, and can be tried again, also in a talk', async ({phone, company}) => {
  await company.trouble('ticketLogin', {code: 10500})
  await phone.open('customerServer', {login: 'ticket', token: 'another'})
  await phone.sees('服务暂不可用')
  await phone.seesNot('暂无会话')
  await phone.tap('重试')
  await phone.tap(customer)
  await phone.type('半句话', field)
  await company.trouble('ticketLogin', {code: 10500})
  const renewed = {token: 'renewed', ...(await company.act('陈志远', 'makeTicket'))}
  const answer = await phone.holdAnswer('ticketLogin')
  await phone.emit('InitCustomerServerParams', renewed)
  await phone.sees('数据加载中...')
  answer.arrives()
  await phone.tap('重试')
  await phone.sees('您好，很高兴为您服务。')
  await expect(phone.in().getByPlaceholder(field)).toHaveValue('半句话')
})

test('whoever may not serve reads whom to ask', async ({phone, company}) => {
  await company.trouble('ticketLogin', {code: 10005})
  await phone.open('customerServer', {login: 'ticket', token: 'another'})
  await phone.sees('对不起，你没有权限”')
  await phone.sees('请联系管理员分配权限')
  await phone.sees('离线')
})

test('a customer who has come back is no longer among the ended ones', async ({phone, company}) => {
  await company.act('叶知秋', 'leaveService')
  await phone.tap('已结束')
  await phone.tap('叶知秋')
  await phone.sees('您好，很高兴为您服务。')
  await company.act('叶知秋', 'comeToService', {channelNo: 'mall'})
  await phone.type('又见面了', field)
  await phone.tap('发送')
  await phone.tap('返回')
  await phone.seesNot('叶知秋')
  await phone.tap('对话中')
  await phone.sees('叶知秋')
})

test('what the robot has said before stands there without the agent’s name, and isn’t his to take back', async ({
  phone,
  partner,
  company,
}) => {
  await partner.open('customer', {user: '方圆', login: 'ticket'})
  await partner.sees('猜你想问')
  await partner.type('你们几点上班', field)
  await partner.tap('发送')
  await partner.sees(/不太理解/)
  await company.act('', 'receive', {by: 'agent'})
  await partner.tap('转人工')
  await phone.tap('方圆')
  await phone.hold(/不太理解/)
  await phone.seesNot('撤回')
  await phone.seesNot('陈志远')
})

test('groups that were signed before are ticked, and stay, and are asked for once', async ({phone, company}) => {
  await company.act('陈志远', 'askForGroups')
  await phone.open('customerServer', {login: 'ticket'})
  await phone.sees('技术支持')
  await phone.open('customerServer', {login: 'ticket'})
  await phone.tap('技术支持')
  await phone.tap('确定')
  await phone.seesNot('选择加签技能组')
  expect((await company.last('personal/edit')).body).toEqual({groupIds: '13,11,12'})
  // The workbenches below have heard of the login, too.
  await phone.back()
  await phone.sees(customer)
  await phone.seesNot('选择加签技能组')
})

test('whoever looks at customers further down keeps his place when others come', async ({phone, company}) => {
  await phone.open('customerServer')
  await phone.sees('阎锐')
  await phone.scroll(400)
  const place = async () => (await phone.find('阎锐').boundingBox())?.y
  await expect.poll(place).toBeLessThan(300)
  const before = await place()
  await company.act('王建国', 'comeToService')
  await phone.sees('王建国')
  expect(await place()).toBeCloseTo(before!, 0)
})
