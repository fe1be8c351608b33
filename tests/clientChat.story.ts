import {expect, test} from './trial'

const field = '请输入您的问题'
const me = '方圆'
const open = {user: me, channelNo: 'web', login: 'ticket'}

test('the robot answers, and after three useless answers a person comes, gets a picture and is rated', async ({
  phone,
  company,
}) => {
  await phone.open('customer', open)
  for (const question of ['订单什么时候发货？', '怎么申请退货？', '退款多久到账？']) {
    if (question.startsWith('退款')) await company.act('', 'receive', {by: 'agent'})
    await phone.tap(question)
    await phone.sees('有用')
    // The newest answer is drawn first.
    await phone.find('没用').first().click()
    await phone.seesNot('有用')
  }
  await phone.sees(/为您服务/)
  await company.act('林晓彤', 'answer', {customer: me, content: '请拍一张照片'})
  await phone.tap('更多')
  await phone.tap('图片')
  await phone.page.getByLabel('照片1', {exact: true}).click()
  await phone.tapOnHost('完成(1/9)')
  await phone.sees('图片消息')

  await phone.tapTwice('服务评价')
  await phone.tap('2星')
  await phone.tap('提交')
  await phone.hostShows('请选择评价标签')
  await phone.tap('响应慢')
  await phone.tap('未解决')
  await phone.loseAnswer('saveAppraise')
  await phone.tap('提交')
  await phone.sees('评价成功，感谢您的支持~')
  expect((await company.last('saveAppraise')).body).toMatchObject({starLevel: '2', appraise: '响应慢', solved: 0})

  // The robot that comes next isn't the one to be rated.
  await company.act(me, 'leaveService')
  await company.act('', 'receive', {by: 'robot'})
  await phone.tap('重新连接')
  await phone.sees('订单什么时候发货？')
  await phone.tap('服务评价')
  await phone.hostShows('该会话已评价')
})

test('a text or a question goes to whoever serves by then, also where the service doesn’t say who', async ({phone, company}) => {
  const write = async (text: string) => {
    await phone.type(text, field)
    await phone.tap('发送')
  }
  await phone.open('customer', open)
  await phone.sees('猜你想问')
  // The robot goes on serving, and nothing is said about it.
  await phone.tap('转人工')
  await write('发票')
  await phone.sees('发票可以重新开吗？')
  await expect.poll(() => company.act(me, 'countQuestions')).toEqual({toAgent: 0, toRobot: 1})

  await company.act('', 'receive', {by: 'agent'})
  // Within a second of the first tap another one asks nothing.
  await expect(async () => {
    await phone.tap('转人工')
    await expect(phone.find(/为您服务/)).toBeVisible({timeout: 1500})
  }).toPass()
  await company.act(me, 'leaveService')
  await phone.sees('重新连接')
  await phone.tap('订单什么时候发货？')
  await write('还有一个问题')
  await expect.poll(() => company.act(me, 'countQuestions')).toEqual({toAgent: 2, toRobot: 0})
})

test('a recalled text is added to what was typed while it was fetched', async ({phone, company}) => {
  await company.act('', 'receive', {by: 'agent'})
  await phone.open('customer', open)
  await phone.sees(/为您服务/)
  await phone.type('写错了', field)
  await phone.tap('发送')
  await phone.sees('未读')
  await phone.hold('写错了')
  await phone.tap('撤回')
  await company.trouble('client-customer/message/', {delay: 1000})
  await phone.tap('重新编辑')
  // On a busy machine the text may be there first.
  const input = phone.in().getByPlaceholder(field)
  await input.pressSequentially('请看，')
  await expect(input).toHaveValue(/^(请看，写错了|写错了请看，)$/)
  // Coming once, he is received once.
  await expect(phone.find(/为您服务/)).toHaveCount(1)
})

test('a file opens, however long a finger lies on it', async ({phone, company}) => {
  await company.act('', 'receive', {by: 'agent'})
  await phone.open('customer', open)
  await phone.sees(/为您服务/)
  await company.act(me, 'ask', {kind: 'file'})
  const opened = phone.page.waitForEvent('popup')
  await phone.hold('季度总结.pdf')
  await (await opened).close()
})

test('whoever took a message back stays named when somebody else serves', async ({phone, partner, company}) => {
  await company.act('', 'receive', {by: 'queue'})
  await phone.open('customer', open)
  await phone.sees('排队中，您当前排在队伍第 3 位')
  await company.act('林晓彤', 'takeWaiting', {customer: me})
  await partner.open('customerServer', {user: '林晓彤', login: 'ticket'})
  await partner.tap(me)
  await partner.type('写错了', field)
  await partner.tap('发送')
  await phone.sees('写错了')
  await partner.hold('写错了')
  await partner.tap('撤回')
  await phone.sees('"林晓彤"撤回了一条消息')
  await company.act(me, 'leaveService')
  await phone.tap('重新连接')
  await expect(phone.find(/^排队中/)).toHaveCount(2)
  await company.act('王建国', 'takeWaiting', {customer: me})
  await phone.sees(/王建国/)
  await phone.sees('"林晓彤"撤回了一条消息')
})

test('the place in the queue is told, and a text waits for whoever takes over', async ({phone, company}) => {
  await company.act('', 'receive', {by: 'queue'})
  await phone.open('customer', open)
  await phone.sees('排队中，您当前排在队伍第 3 位')
  await phone.type('有人吗', field)
  await phone.tap('发送')
  await company.act('林晓彤', 'takeWaiting', {customer: me})
  await phone.sees(/林晓彤/)
  expect(await company.act(me, 'countQuestions')).toEqual({toAgent: 1, toRobot: 0})
})

test('at night a message is left, and a refused one keeps its text', async ({phone, company}) => {
  await company.act('', 'receive', {by: 'nobody'})
  await phone.open('customer', open)
  await phone.sees('现在是非工作时间')
  await phone.tap('去留言')
  await phone.type('请明天回电', '请填写留言内容（必填）')
  await phone.type('23800000000', '请填写手机号码（必填）')
  await phone.tap('提交')
  await phone.hostShows('手机号错误')
  await phone.type('13800000000', '请填写手机号码（必填）')
  await company.trouble('submitComment', {code: 10500})
  await phone.tap('提交')
  await phone.hostShows('服务暂不可用')
  const text = phone.in().getByPlaceholder('请填写留言内容（必填）')
  await expect(text).toHaveValue('请明天回电')
  // Whoever goes back meanwhile takes it for sent.
  await company.trouble('submitComment', {code: 10500})
  const refusal = await phone.holdAnswer('submitComment*')
  await phone.tap('提交')
  await refusal.made()
  await phone.tap('返回')
  refusal.arrives()
  await phone.tap('更多')
  await phone.tap('留言')
  await expect(text).toHaveValue('请明天回电')
  await phone.tap('提交')
  await phone.seesNot('请填写留言内容（必填）')
})

test('a message goes to the channel for which it was written, though another one was opened meanwhile', async ({
  phone,
  company,
}) => {
  await company.trouble('ticketLogin', {drop: true})
  await phone.open('customer', open)
  await phone.sees('重试')
  await phone.tap('更多')
  await phone.tap('留言')
  await phone.type('请回电', '请填写留言内容（必填）')
  await phone.type('13800000000', '请填写手机号码（必填）')
  // The login is tried once more.
  await phone.tap('提交')
  await phone.hostShows('未连接成功')
  await expect.poll(() => company.requests('channelQuick')).toHaveLength(1)
  await phone.open('customer', {...open, channelNo: 'mall'})
  await phone.sees('商城客服')
  await phone.back()
  await phone.tap('提交')
  await phone.hostShows('操作成功')
  expect((await company.last('submitComment')).body).toMatchObject({channelNo: 'web', context: '请回电'})
  // Below it stands the talk that there is by now, with the shortcuts of its channel.
  await phone.sees('商城客服')
  const [, ...later] = await company.requests('channelQuick')
  expect(new Set(later.map(({query}) => query.channelNo))).toEqual(new Set(['mall']))
})

test('opened again, a talk with an agent stands there, and one with the robot begins anew, without another login', async ({
  phone,
  company,
}) => {
  const session = {...open, token: 'host'}
  await phone.open('customer', session)
  await phone.tap('订单什么时候发货？')
  await phone.sees('没用')
  await phone.back()
  await phone.open('customer', session)
  await phone.sees('猜你想问')
  await phone.seesNot('没用')
  expect(await company.requests('ticketLogin')).toHaveLength(1)

  // To another login the robot, who serves already, says nothing.
  Object.assign(session, {token: 'another'})
  await phone.open('customer', session)
  await phone.seesNot('猜你想问')
  await phone.sees('猜你想问')

  await company.act('', 'receive', {by: 'agent'})
  await phone.tap('转人工')
  await company.act('林晓彤', 'answer', {customer: me, content: '您好'})
  await phone.sees('您好')
  await phone.back()
  await phone.open('customer', session)
  await phone.sees('您好')
  expect(await company.requests('ticketLogin')).toHaveLength(2)
})

test('a product is sent once, and no longer offered after another page’s login', async ({partner: phone, company}) => {
  const product = {pic: '', desc: ['显示器', '¥1999', '27 英寸']}
  const session = {...open, token: 'host'}
  await phone.page.setViewportSize({width: 320, height: 568})
  await phone.open('customer', {...session, cardInfo: product})
  await phone.sees('猜你想问')
  // On a small phone it gives way to a long text above the keyboard.
  await phone.type('还有货吗？'.repeat(30), field)
  await phone.tap('发送')
  await phone.tapTwice('发给客服')
  await phone.sees('未读')
  await expect(phone.find('显示器')).toHaveCount(1)
  await phone.open('customer', {...session, token: 'another', channelNo: 'mall'})
  await phone.sees('商城客服')
  await phone.back()
  // The first page has begun once more.
  await expect.poll(() => company.requests('configField')).toHaveLength(3)
  await phone.seesNot('发给客服')
})

test('a talk goes on though the page of another customer below it begins anew', async ({phone, company}) => {
  await phone.open('customer', open)
  await phone.sees('猜你想问')
  await phone.open('customer', {...open, user: '林晓彤'})
  await phone.tap('怎么申请退货？')
  await phone.sees('没用')
  await expect.poll(() => company.requests('configField')).toHaveLength(3)
  await phone.sees('没用')
})

test('a customer whose line was lost goes on with the same agent, who isn’t announced again', async ({phone, company}) => {
  await company.act('', 'receive', {by: 'agent'})
  await phone.open('customer', open)
  await phone.sees(/为您服务/)
  await company.act('', 'cutLines')
  await phone.sees('(连接中)')
  await expect(async () => {
    await phone.type('我回来了', field)
    await phone.tap('发送')
    await expect(phone.find('未读')).toHaveCount(1, {timeout: 500})
  }).toPass()
  await expect(phone.find(/为您服务/)).toHaveCount(1)

  await company.act(me, 'leaveService')
  await phone.tapTwice('重新连接')
  await expect(phone.find(/为您服务/)).toHaveCount(2)
  await company.act('林晓彤', 'answer', {customer: me, content: '您好'})
  await phone.sees('您好')
  await expect(phone.find(/为您服务/)).toHaveCount(2)

  await phone.restart()
  await phone.open('customer', open)
  await phone.sees(/为您服务/)
  await company.act('林晓彤', 'inviteRating', {customer: me})
  await phone.tap('评价')
  await phone.sees('提交')
})

test('whoever leaves before he hears that nobody serves isn’t told so when he is back', async ({partner, company}) => {
  const session = {...open, token: 'host'}
  let isLeaving = Promise.resolve()
  await partner.page.routeWebSocket(/ws/, socket => {
    const server = socket.connectToServer()
    server.onMessage(text => void isLeaving.then(() => socket.send(text)))
  })
  await partner.open('customer', session)
  await partner.sees('猜你想问')
  const {promise, resolve} = Promise.withResolvers<void>()
  isLeaving = promise
  await company.act('', 'receive', {by: 'nobody'})
  await partner.tap('转人工')
  await partner.home()
  resolve()
  await company.act('', 'receive', {by: 'agent'})
  await partner.open('customer', session)
  await partner.sees(/为您服务/)
})

test('a text and a picture that got lost on their way to an agent go to the robot who has taken over', async ({
  partner,
  company,
}) => {
  let isLosing = false
  await partner.page.routeWebSocket(/ws/, socket => {
    const server = socket.connectToServer()
    socket.onMessage(text => {
      if (!isLosing || ![10001, 10002].includes(JSON.parse(String(text)).body.type)) server.send(text)
    })
  })
  await company.act('', 'receive', {by: 'agent'})
  await partner.open('customer', open)
  await partner.sees(/为您服务/)
  isLosing = true
  await partner.tap('更多')
  await partner.tap('图片')
  await partner.page.getByLabel('照片1', {exact: true}).click()
  await partner.tapOnHost('完成(1/9)')
  await partner.sees('图片消息')
  await partner.type('发票', field)
  await partner.tap('发送')
  await company.act(me, 'leaveService')
  await company.act('', 'receive', {by: 'robot'})
  await partner.sees('重新连接')
  await company.act('', 'cutLines')
  isLosing = false
  await partner.sees('(连接中)')
  await partner.seesNot('(连接中)')
  await partner.tap('重新发送')
  await expect(partner.find('重新发送')).toHaveCount(1)
  await partner.tap('重新发送')
  await partner.sees('发票可以重新开吗？')
  await expect.poll(() => company.act(me, 'countQuestions')).toEqual({toAgent: 0, toRobot: 1})
})

test('history comes in pages of 20, 20 and 5', async ({phone, company}) => {
  await company.act(me, 'fillQuestions', {count: 45})
  await phone.open('customer', open)
  await phone.sees('猜你想问')
  expect(await company.requests('customer/list')).toHaveLength(0)
  await phone.pull()
  await expect(async () => {
    await phone.scroll(-1500)
    await expect(phone.find('暂无更多历史消息')).toHaveCount(1, {timeout: 200})
  }).toPass()
  await phone.sees('第 1 条')
  expect(await company.requests('customer/list')).toHaveLength(3)
})

test('a text that can’t go out stays where it was written', async ({phone, company}) => {
  await phone.open('customer', open)
  await phone.sees('猜你想问')
  await company.act('', 'cutLines', {ms: 60_000})
  await phone.sees('(连接中)')
  await phone.type('怎么退款', field)
  await phone.tap('发送')
  await phone.hostShows('未连接成功')
  await expect(phone.in().getByPlaceholder(field)).toHaveValue('怎么退款')
})
