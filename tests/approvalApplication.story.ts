import {expect, test, type Phone} from './trial'

const open = (phone: Phone, name: string) => phone.open('approvalLaunchList').then(() => phone.tap(name))

/** Turns no wheel: the day that stands there is taken. */
async function pickDay(phone: Phone, field: string): Promise<void> {
  await phone.tap(field)
  await phone.tap('确定')
}
async function pickPhoto(phone: Phone, field: string): Promise<void> {
  await phone.tap(field)
  await phone.tap('图片')
  await phone.page.getByLabel('照片1', {exact: true}).click()
  await phone.tapOnHost('完成(1/9)')
}
const fill = (phone: Phone, label: string, text: string) =>
  phone.in().locator('.page:not([inert])').getByLabel(label, {exact: true}).fill(text)

test('the own group of forms is arranged and kept, and a failed list can be asked for again', async ({phone, company}) => {
  await company.trouble('queryApplyTemplates', {status: 500})
  await phone.open('approvalLaunchList')
  await phone.tap('重试')
  await phone.tap('添加')
  await phone.tap('添加出差申请')
  await phone.tap('移除报销申请')
  await company.trouble('queryApplyTemplates', {status: 500})
  await phone.tap('完成')
  await expect.poll(async () => (await company.requests('queryApplyTemplates')).length).toBe(3)
  expect((await company.last('moveToUsualTemplate')).body.templateIds).toEqual(['template-0', 'template-7'])
  await phone.sees('网络连接失败,请退出重试')
  await phone.tap('添加')
  await phone.tap('移除出差申请')
  await phone.back()
  await expect.poll(async () => (await company.last('moveToUsualTemplate')).body.templateIds).toEqual(['template-0'])

  // Whoever has come for another company by then leaves its group as it is, though it isn't there yet.
  await phone.open('approvalLaunchList')
  await phone.tap('添加')
  const {userInfo, ...session} = await phone.page.evaluate(async () => (await fetch('/trial/session')).json())
  const list = await phone.holdAnswer('queryApplyTemplates*')
  await phone.emit('InitApprovalLaunchListParams', {env: '2', ...session, userInfo: {...userInfo, companyId: 'another'}})
  await list.made()
  await phone.back()
  await phone.page.waitForTimeout(500)
  expect(await company.requests('moveToUsualTemplate')).toHaveLength(2)
})

test('without a network the forms stand there that were offered last, to the same user alone', async ({phone, company}) => {
  await phone.open('approvalLaunchList')
  await phone.sees('请假申请')
  await phone.restart()
  // For another user the page below asks, too.
  await company.trouble('queryApplyTemplates', {drop: true, times: 3})
  await company.trouble('api_create_ticket_token', {drop: true})
  await phone.open('approvalLaunchList', {login: 'ticket'})
  await phone.tap('重试')
  await phone.sees('请假申请')
  await phone.open('approvalLaunchList', {user: '林晓彤'})
  await phone.sees('重试')
  await phone.seesNot('请假申请')
})

test('the own group is changed as it stands by now, not as this phone has kept it', async ({phone, partner, company}) => {
  await phone.open('approvalLaunchList')
  await phone.sees('请假申请')
  await partner.open('approvalLaunchList')
  await partner.tap('添加')
  await partner.tap('添加加班申请')
  await partner.tap('完成')
  await expect.poll(() => company.requests('moveToUsualTemplate')).toHaveLength(1)
  const list = await phone.holdAnswer('queryApplyTemplates*')
  await phone.open('approvalLaunchList')
  await phone.tap('添加')
  await list.made()
  list.arrives()
  await phone.tap('移除报销申请')
  // On a slow line the next change doesn't overtake this one.
  await company.trouble('moveToUsualTemplate', {delay: 1500})
  await phone.tap('完成')
  await phone.tap('添加')
  await phone.tap('添加出差申请')
  await phone.tap('完成')
  await expect.poll(() => company.requests('moveToUsualTemplate')).toHaveLength(3)
  await partner.open('approvalLaunchList')
  await partner.tap('添加')
  await partner.sees('移除出差申请')
  await partner.sees('移除加班申请')
  await partner.seesNot('移除报销申请')
})

test('values choose the way, which the applicant changes; the first approver finds it with the same values', async ({
  phone,
  company,
}) => {
  await open(phone, '请假申请')
  await phone.tap('提交申请')
  await phone.sees('请假类型不能为空')
  await phone.sees('起止日期不能为空')
  await phone.tap('请假类型')
  const way = await phone.holdAnswer('start/bpmn/info')
  await phone.tap('病假')
  await way.made()
  // Whom the value has informed stays, though it comes while somebody else may be chosen.
  await phone.tap('添加')
  await phone.sees('选择人员')
  way.arrives()
  await phone.page.waitForTimeout(500)
  await phone.back()
  await phone.sees('抄送 2')
  await pickDay(phone, '开始时间')
  await pickDay(phone, '结束时间')
  await fill(phone, '请假天数', '5天')
  await fill(phone, '事由', '回家看病')
  await phone.sees('人事审批')
  await phone.sees('总监审批')

  await phone.tap('编辑')
  await phone.tap('删除节点总监审批')
  await phone.tap('添加节点，在人事审批之前')
  await phone.tap('提交')
  await phone.sees('请选择审批类型')
  await phone.tap('审批类型')
  await phone.tap('或签')
  await phone.find('添加节点').last().click()
  await phone.tap('王建国')
  await phone.tap(/^确定/)
  await phone.tap('提交')
  await phone.sees('王建国')
  // A launch of the same page, and a way that is asked anew, leave all of it as it is.
  await phone.emit('InitApprovalLaunchListParams', await phone.page.evaluate(() => trial.session))
  await fill(phone, '请假天数', '6')
  const answer = await phone.holdAnswer('process/start/array')
  await phone.tapTwice('提交申请')
  await answer.made()
  // What is changed now would be lost.
  await expect(phone.in().getByRole('textbox', {name: '事由'})).toHaveCSS('pointer-events', 'none')
  answer.arrives()
  await phone.sees('提交成功')

  const sent = await company.requests('process/start/array')
  expect(sent).toHaveLength(1)
  expect(sent[0]!.body.treeModelNodeList.map(({name}: {name: string}) => name)).toEqual([
    '开始',
    '直属上级',
    '审批',
    '人事审批',
    '结束',
  ])
  await phone.home()
  await phone.open('workApproval', {user: '张伟'})
  await phone.tap(/请假申请/)
  await phone.sees('回家看病')
  await phone.sees('病假')
})

for (const [engine, name] of [
  ['newer', '入职审批'],
  ['older', '报销申请'],
] as const) {
  test(`a draft is there again on the ${engine} engine, with its file`, async ({phone}) => {
    await open(phone, name)
    const [label, text] = engine === 'newer' ? ['姓名', '李明'] : ['报销金额', '6000.5']
    await fill(phone, label!, text!)
    await pickPhoto(phone, engine === 'newer' ? '证件照片' : '附件')
    await phone.tap('保存至草稿')
    await phone.sees('提交成功')
    await phone.tap(name)
    await expect(phone.in().getByLabel(label!, {exact: true}).last()).toHaveValue(text!)
    await phone.sees(/^删除.*(jpg|png)$/)
    if (engine === 'older') await phone.sees('总经理审批')
  })
}

for (const [engine, name, call, choices, days] of [
  ['newer', '请假申请', 'process/start/array', ['请假类型', '病假'], ['开始时间', '结束时间']],
  ['older', '报销申请', 'saveApplyTemplateV2', ['费用类型', '住宿'], ['发生日期']],
] as const) {
  test(`what was repealed is applied for again on the ${engine} engine, with the same values, files and people`, async ({
    phone,
    company,
  }) => {
    await phone.open('approvalSubmitted')
    await phone.sees('催办')
    await open(phone, name)
    await fill(phone, engine === 'newer' ? '请假天数' : '报销金额', '6000')
    await fill(phone, '事由', '在外地')
    for (const choice of choices) await phone.tap(choice)
    for (const day of days) await pickDay(phone, day)
    await pickPhoto(phone, '附件')
    await phone.tap('提交申请')
    await phone.sees('提交成功')
    const {body} = await company.last(call)

    await phone.back()
    await phone.sees(/在外地/)
    await phone.tap('撤销')
    await phone.type('写错了', '请输入撤销理由')
    await phone.in().locator('.page:not([inert])').getByRole('button', {name: '撤销'}).click()
    await phone.tap('确定')
    const offers = async () => (await phone.top(/^(催办|重新申请)$/)).textContent()
    await expect.poll(offers).toBe('重新申请')
    await phone.tap('重新申请')
    await phone.tap('提交申请')
    await expect.poll(offers).toBe('催办')
    expect((await company.requests(call)).map(request => request.body)).toEqual([body, body])
  })
}

test('what fails after its form was left is offered again, and goes out once', async ({phone, company}) => {
  await open(phone, '报销申请')
  await fill(phone, '报销金额', '6000')
  await fill(phone, '事由', '在外地')
  await phone.tap('费用类型')
  await phone.tap('住宿')
  await pickDay(phone, '发生日期')
  await company.trouble('storage/bucket', {code: 10500})
  const refusal = await phone.holdAnswer('storage/bucket')
  await pickPhoto(phone, '附件')
  await phone.setClock(600_000)
  await phone.tap('提交申请')
  await phone.back()
  refusal.arrives()
  await phone.sees(/^“报销申请”尚未提交/)
  await phone.tap('报销申请')
  await phone.sees('1个文件上传失败，请重新添加')
  await phone.loseAnswer('saveApplyTemplateV2')
  await phone.tap('提交申请')
  await phone.sees('网络连接失败,请退出重试')
  await phone.tap('提交申请')
  await phone.sees('提交成功')
  const sent = await company.requests('saveApplyTemplateV2')
  expect(sent.map(({body}) => body.applyValuesList[0].fieldValue)).toEqual([6000])
})

test('a form that the host closes is gone on with later; whoever goes back himself begins anew', async ({phone}) => {
  const thing = phone.in().locator('.page:not([inert])').getByLabel('采购物品', {exact: true})
  await open(phone, '采购申请')
  await thing.fill('投影仪')
  await phone.home()
  await open(phone, '采购申请')
  await expect(thing).toHaveValue('投影仪')
  await thing.focus()
  await phone.backFromWriting()
  await phone.tap('采购申请')
  await expect(thing).toHaveValue('')
})

test('all kinds of field are filled in, checked and sent; what is refused keeps the form', async ({phone, company}) => {
  await open(phone, '入职审批')
  await fill(phone, '姓名', '李明')
  await fill(phone, '手机号', '12800000000')
  await phone.sees('手机号格式不正确')
  await fill(phone, '身份证', '110101199003070071')
  await phone.sees('身份证号码输入错误')
  await fill(phone, '身份证', '')
  await fill(phone, '个人简介', '五年经验')
  await fill(phone, '工龄', '5')
  await fill(phone, '月薪', '1..2.3')
  for (const [field, option] of [
    ['性别', '男'],
    ['岗位', '会计'],
  ]) {
    await phone.tap(field!)
    await phone.tap(option!)
  }
  await phone.tap(/^入职当天要备好的办公设备/)
  await expect(phone.find('关闭').last()).toBeInViewport({ratio: 1})
  await phone.tap('显示器')
  await phone.tap('笔记本电脑')
  await phone.tap('确定')
  await pickDay(phone, '入职日期')
  await fill(phone, '现居住地', '文三路')
  await phone.tap('提交申请')
  await phone.sees('手机号格式不正确')
  await fill(phone, '手机号', '13800000000')
  await phone.tap('提交申请')
  await phone.sees('证件照片不能为空')
  await pickPhoto(phone, '证件照片')
  await company.trouble('process/start/array', {code: 10300})
  await phone.tap('提交申请')
  await expect.poll(async () => (await company.requests('process/start/array')).length).toBe(1)
  await phone.tap('提交申请')
  await phone.sees('提交成功')
  const {body} = await company.last('process/start/array')
  const values = Object.fromEntries(body.applyValuesList.map((value: any) => [value.fieldText, value.fieldValue]))
  expect(values).toMatchObject({
    工龄: 5,
    月薪: 1.23,
    性别: '男',
    '入职当天要备好的办公设备（行政会提前一天放到工位上）': '显示器,笔记本电脑',
    现居住地: '[{"address":"文三路","lng":"","lat":""}]',
    员工手册: 'https://example.com/handbook;https://example.com/handbook,查看员工手册',
    证件照片: '',
  })
  expect(body.applyFilesList).toHaveLength(1)
})

test('in an organisation the department decides who leads, and the applicant picks who reviews', async ({phone, company}) => {
  await company.trouble('findStaffInfoAndMemberInfo', {drop: true})
  await open(phone, '立项申请')
  await phone.sees('网络连接失败')
  await phone.tap('重试')
  await fill(phone, '项目名称', '门户二期')
  await fill(phone, '事由', '升级')
  await phone.tap('提交申请')
  await phone.sees('请检查节点是否有审批人')
  await expect(phone.find('选择评审人')).toBeInViewport({ratio: 1})
  await company.trouble('findLeadByOpenId', {drop: true})
  await phone.tap('切换部门')
  await phone.tap('设计部')
  await phone.tap('查找失败，点击重试')
  await phone.seesNot(/^(查找失败|正在查找)/)
  await phone.tap('选择评审人')
  await phone.tap('周雅琴')
  await phone.tap(/^确定/)
  await phone.tap('提交申请')
  await phone.sees('提交成功')
  const {body} = await company.last('process/start/array')
  expect(body.operator.memberId).toBeTruthy()
  expect(body.treeModelNodeList.map(({prevId}: {prevId: string | null}) => prevId)).toEqual([null, 'start', 'lead', 'pick'])
})

test('what becomes of an application is heard while a node is put in, and the form that was sent goes', async ({
  phone,
  company,
}) => {
  await open(phone, '请假申请')
  await phone.tap('请假类型')
  await phone.tap('年假')
  for (const day of ['开始时间', '结束时间']) await pickDay(phone, day)
  await fill(phone, '请假天数', '2')
  await fill(phone, '事由', '回家')
  await phone.tap('编辑')
  await company.trouble('process/start/array', {code: 10300})
  for (const outcome of ['服务暂不可用', '提交成功']) {
    // The application waits for its file, and the user goes on meanwhile.
    const file = await phone.holdAnswer('storage/bucket')
    await pickPhoto(phone, '附件')
    await phone.tap('提交申请')
    await phone.tap('添加节点，在最后')
    file.arrives()
    await phone.sees(outcome)
    await phone.back()
  }
  await phone.sees('发起审批')
})

test('a form on the web opens with a ticket, unless the list is left before', async ({phone}) => {
  const ticket = await phone.holdAnswer('api_create_ticket_redirect_token')
  await open(phone, '付款申请')
  await phone.sees('正在加载中...')
  await phone.back()
  ticket.arrives()
  await phone.page.waitForTimeout(500)
  expect(await phone.calls('callOpenWebview')).toHaveLength(0)
  await open(phone, '付款申请')
  await expect.poll(() => phone.calls('callOpenWebview')).toHaveLength(1)
  expect((await phone.calls('callOpenWebview'))[0]).toEqual([expect.stringMatching(/clientId=client-2.*ticket=/), '付款申请'])
})
