import {expect, test} from './trial'

const field = '请输入您的问题'
const candidate = '陈志远'
const recruiter = '林晓彤'

test('a recruiter and a candidate write, and exchange their numbers', async ({phone, partner}) => {
  await phone.open('hrmApp', {user: candidate}, 'hrm')
  await partner.open('customerServerHrm', {user: recruiter}, 'hrm')
  await phone.tap(recruiter)
  await phone.sees('前端开发工程师')
  await partner.tap(candidate)

  await phone.type('明天下午可以吗？', field)
  await phone.tap('发送')
  await partner.sees('明天下午可以吗？')
  await phone.seesNot('未读')

  await partner.tapTwice('换电话')
  await phone.tap('同意')
  await phone.sees('已同意电话交换')
  await partner.sees(/^陈志远的电话号码：138/)
  await partner.sees('打电话')
  await expect(partner.find('发送了交换电话请求')).toHaveCount(1)
})

test('an answer to a request for a number that the host or the service refuses can be given again', async ({phone, company}) => {
  await phone.open('hrmApp', {}, 'hrm')
  await phone.tap(recruiter)
  await company.act(recruiter, 'askForNumber', {candidate})
  await phone.refuse('exchangePhone')
  await phone.tap('拒绝')
  await phone.hostShows('交换失败，请稍后重试')
  await phone.tap('拒绝')
  await phone.sees('已拒绝电话交换')
  await phone.sees('已拒绝交换电话')
  await phone.tap('返回')
  await phone.tap(recruiter)
  await phone.sees('已拒绝电话交换')

  // Whoever waits for an answer may ask twice.
  await company.act(recruiter, 'askForNumber', {candidate})
  await company.act(recruiter, 'askForNumber', {candidate})
  await expect(phone.find('拒绝')).toHaveCount(2)
  await phone.tap('拒绝')
  await expect(phone.find('已拒绝电话交换')).toHaveCount(3)

  // The chat server takes no answer after the end.
  await company.act(recruiter, 'askForNumber', {candidate})
  await company.act(recruiter, 'endRecruiting', {candidate})
  await phone.tap('同意')
  await phone.sees('会话已结束')
  await phone.sees('同意')
  await phone.tap('返回')
  await phone.tap(recruiter)
  await phone.tap('重新连接')
  await phone.sees('您好，很高兴再次为您服务。')
  await phone.tap('同意')
  await phone.sees('已同意电话交换')
})

test('a candidate is marked, once the host has said how things stand', async ({phone}) => {
  await phone.open('customerServerHrm', {}, 'hrm')
  await phone.tap('薛宝儿')
  await phone.tap('收藏')
  await phone.tap('取消收藏')
  await phone.tap('标记')
  await phone.tap('黑名单')
  await phone.sees('您已设置简历为黑名单')
  await phone.back()
  await phone.tap('叶知秋')
  await phone.sees('标记')
  await phone.back()
  await phone.tap('薛宝儿')
  await phone.tap('取消黑名单')
  await phone.sees('换电话')
  expect((await phone.calls('CustomerHrmSwitchTags')).map(([, code]) => code)).toEqual([1001, 1002, 10007, 10008])
})

test('many dialogs are marked as read, others are hidden, and a refusal hides none', async ({phone, company}) => {
  await phone.open('customerServerHrm', {}, 'hrm')
  await phone.tap('新投递')
  await phone.seesNot('薛宝儿')
  await phone.tap('快速处理')
  await phone.tap('已读')
  await phone.hostShows('未选中联系人')
  await phone.tap('全选')
  await phone.tap('已读')
  await phone.sees('已选择：0位')
  expect((await company.last('setRevealStatus')).body).toMatchObject({status: 2, terminalType: 1})
  await company.act('方圆', 'deliverResume', {recruiter: candidate})
  await phone.sees('选择方圆')
  await phone.seesNot('选择薛宝儿')
  await phone.tap('选择阎锐')
  await phone.tap('删除')
  await phone.tap('确定')
  await phone.seesNot('阎锐')
  await phone.tap('完成')
  await phone.tap('全部')
  await company.trouble('setRevealStatus', {code: 10500})
  await phone.swipeRow('薛宝儿')
  await phone.tap('删除')
  await phone.sees('服务暂不可用')
  await phone.sees('薛宝儿')
})

test('what couldn’t be loaded is no empty list, and can be asked for again', async ({phone, company}) => {
  await company.trouble('ticketLogin', {drop: true})
  await phone.open('customerServerHrm', {}, 'hrm')
  await phone.sees('重试')
  // Without a login the server would say that it has run out.
  await phone.tap('全部')
  await phone.sees('网络错误')
  await phone.tap('重试')
  await phone.sees('薛宝儿')
  // The chat asks for them after the login, and again once its line is open.
  await expect.poll(() => company.requests('hrm/dialogs')).toHaveLength(2)
  expect((await company.last('hrm/dialogs')).headers['content-type']).toBe('application/json; charset=UTF-8')
  await company.trouble('hrm/dialogs', {status: 500})
  await phone.tap('新投递')
  await phone.sees('网络错误')
  await phone.seesNot('暂无会话')
  await phone.tap('重试')
  await phone.sees('阎锐')

  // After a new login nobody knows yet which dialogs the tab has.
  await phone.tap('快速处理')
  await phone.sees('选择阎锐')
  const {promise: seen, resolve: goes} = Promise.withResolvers<void>()
  await phone.page.route('**/hrm/dialogs*', route => seen.then(() => route.continue()), {times: 2})
  await phone.page.evaluate(() => trial.emit('InitServerHrmParams', trial.session))
  await phone.sees('数据加载中...')
  goes()
  await phone.sees('选择阎锐')
})

test('a new delivery appears with its kind, also on the tab of new ones', async ({phone, company}) => {
  await phone.open('customerServerHrm', {}, 'hrm')
  await phone.tap('新投递')
  await phone.sees('阎锐')
  await company.act(candidate, 'cutLines')
  await company.act('王建国', 'deliverResume', {recruiter: candidate})
  await phone.tap('阎锐')
  await phone.tap('返回')
  await phone.sees('王建国')
  await company.act('方圆', 'deliverResume', {recruiter: candidate})
  await phone.sees('方圆')
  await phone.sees('[简历投递]')
  await phone.tap('方圆')
  await phone.tap('您发起以下职位的沟通：')
  await phone.hostShows('应聘职位 501')

  await phone.back()
  await phone.type('您好，请问什么时候方便？', field)
  await phone.tap('发送')
  await phone.sees('未读')
  await phone.tap('返回')
  await phone.sees('王建国')
  await phone.seesNot('方圆')
})

test('half a text waits with the candidate for its recruiter, and is gone with the recruiter', async ({phone, company}) => {
  await phone.open('hrmApp', {}, 'hrm')
  await phone.tap(recruiter)
  await phone.type('我想问', field)
  await phone.tap('返回')
  await phone.tap('王建国')
  await expect(phone.in().getByPlaceholder(field).last()).toHaveValue('')
  await phone.tap('返回')
  await phone.tap(recruiter)
  await expect(phone.in().getByPlaceholder(field).last()).toHaveValue('我想问')

  await phone.home()
  await phone.open('customerServerHrm', {}, 'hrm')
  await phone.tap('薛宝儿')
  await phone.type('我想问', field)
  // The key hides the keyboard first, or the emojis.
  await expect(phone.page.locator('#keyboard')).toBeVisible()
  await phone.back()
  await expect(phone.page.locator('#keyboard')).toBeHidden()
  await phone.tap('表情')
  await phone.sees('[愉悦]')
  await phone.back()
  await phone.seesNot('[愉悦]')
  await expect(phone.in().getByPlaceholder(field).last()).toHaveValue('我想问')
  await phone.back()
  await phone.sees('快速处理')
  await phone.tap('薛宝儿')
  await expect(phone.in().getByPlaceholder(field).last()).toHaveValue('')

  // The host leaves the room, too, when it names a dialog.
  await phone.type('我想问', field)
  const launch = (named: object) =>
    phone.page.evaluate(more => trial.emit('InitServerHrmParams', {...(trial.session as object), ...more}), named)
  await launch({clientId: 'nobody', serverId: 'u1001'})
  await phone.sees('暂无会话')
  await launch({})
  await phone.tap('薛宝儿')
  await expect(phone.in().getByPlaceholder(field).last()).toHaveValue('')

  // Named once more, a dialog goes on where it was.
  await phone.tap('返回')
  const named = {clientId: 'o10459', serverId: 'u1001'}
  await launch(named)
  await phone.type('我想问', field)
  const asked = async () => (await company.requests('dialogsBy')).length
  const before = await asked()
  await launch(named)
  await expect.poll(asked).toBeGreaterThan(before)
  await expect(phone.in().getByPlaceholder(field)).toHaveValue('我想问')
})

test('the host opens one dialog directly, and going back closes the page', async ({phone, company}) => {
  await company.trouble('dialogsByCustomerIdAndServerId', {drop: true})
  await phone.open('hrmApp', {clientId: 'o10019', serverId: 'u1002'}, 'hrm')
  await phone.sees('网络错误')
  await phone.tap('重试')
  await phone.sees('您好，看了您的简历，请问什么时候方便面试？')
  await phone.tap('返回')
  await expect.poll(() => phone.calls('back')).toHaveLength(1)
  await phone.open('hrmApp', {clientId: 'o10019', serverId: 'nobody'}, 'hrm')
  await phone.sees('暂无会话')
})

test('a dialog that the host names shows in place of the one that was open', async ({phone, company}) => {
  const launch = (more: object) =>
    phone.page.evaluate(named => trial.emit('InitClientHrmParams', {...(trial.session as object), ...named}), more)
  await phone.open('hrmApp', {token: 'host'}, 'hrm')
  // The first one is a further dialog of the same two.
  await company.act(candidate, 'deliverResume', {recruiter})
  for (const row of ['应聘前端开发工程师', '王建国']) {
    await phone.tap(row)
    await phone.sees('表情')
    await launch({clientId: 'o10019', serverId: 'u1002'})
    await phone.sees('您好，看了您的简历，请问什么时候方便面试？')
    await launch({})
  }
})

test('a dialog that was taken out of the list comes back with its next message', async ({phone, company}) => {
  await phone.open('hrmApp', {}, 'hrm')
  // The server takes it out, though its answer doesn't arrive.
  await phone.loseAnswer('setRevealStatus')
  await phone.swipeRow('王建国')
  await phone.tap('删除')
  await phone.seesNot('王建国')
  await company.act('王建国', 'writeInRecruiting', {to: candidate, content: '您还在考虑吗？'})
  await phone.sees('您还在考虑吗？')
  await phone.sees('王建国')
})

test('a consultation whose line was lost just then can be asked for again', async ({phone, company}) => {
  await company.act(recruiter, 'endRecruiting', {candidate})
  await phone.open('hrmApp', {}, 'hrm')
  await phone.tap(recruiter)
  const consultation = await phone.holdAnswer('consult')
  await phone.tap('重新连接')
  await consultation.made()
  await company.act('', 'cutLines')
  await phone.sees('(连接失败)')
  consultation.arrives()
  await phone.hostShows('未连接成功')
  await expect(async () => {
    await phone.tap('重新连接')
    await expect(phone.find('您好，很高兴再次为您服务。')).toBeVisible({timeout: 500})
  }).toPass()
})

test('whoever writes while he is taken out of the list comes back with his message', async ({phone, company}) => {
  await phone.open('customerServerHrm', {}, 'hrm')
  const answer = await phone.holdAnswer('setRevealStatus')
  await phone.swipeRow('薛宝儿')
  await phone.tap('删除')
  await answer.made()
  const content = '等一下，我还有问题'
  await company.act('薛宝儿', 'writeInRecruiting', {to: candidate, content})
  await expect(phone.in().getByText(content)).toHaveCount(1)
  answer.arrives()
  await phone.sees('操作成功')
  await phone.tap(content)
  await phone.sees('换电话')
})

test('a dialog goes on where it was, though a newer page has logged in anew meanwhile', async ({phone}) => {
  const write = async (text: string) => {
    await phone.in().getByPlaceholder(field).last().fill(text)
    await phone.tap('发送')
    await phone.sees(text)
  }
  await phone.open('customerServerHrm', {}, 'hrm')
  await phone.tap('薛宝儿')
  await write('在第一页')
  await phone.open('customerServerHrm', {}, 'hrm')
  await phone.tap('叶知秋')
  await write('在第二页')
  await phone.tap('返回')
  await phone.tap('返回')
  await phone.sees('在第一页')
  await phone.tap('收藏')
  await phone.sees('取消收藏')
})

test('what comes into a dialog below another page is unread until the user is back', async ({phone, partner}) => {
  await partner.open('hrmApp', {user: '薛宝儿'}, 'hrm')
  await partner.tap(candidate)
  await phone.open('customerServerHrm', {}, 'hrm')
  await phone.tap('薛宝儿')
  await phone.sees('换电话')
  await phone.open('customerServerHrm', {}, 'hrm')
  await phone.sees('快速处理')
  for (const text of ['看到了吗？', '在吗？']) {
    await partner.type(text, field)
    await partner.tap('发送')
    await phone.sees(text)
  }
  await expect(partner.find('未读')).toHaveCount(2)
  await phone.tap('返回')
  await partner.seesNot('未读')
})
