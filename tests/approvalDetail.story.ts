import {expect, test, type Phone} from './trial'

const forms = ['newer', 'tree', 'graph'] as const

/** Chooses somebody out of the company by their name. */
async function choose(phone: Phone, name: string): Promise<void> {
  await phone.type(name, '姓名/手机号')
  await phone.tap(name)
  await phone.tap('确定(1)')
}

/** Says why, and sends it: the last "name" on the screen is its button. */
async function give(phone: Phone, reason: string, hint: string, name: string): Promise<void> {
  await phone.type(reason, hint)
  await phone.find(name).last().click()
}

const closed = (phone: Phone, times: number) => expect.poll(() => phone.calls('goBack')).toHaveLength(times)

for (const form of forms) {
  test(`${form}: what approvers do with an approval is seen from all sides`, async ({phone, company}) => {
    test.slow()
    await company.act('', 'keepAs', {id: 'p1001', form, orgId: null, needsSignature: false})
    const open = (user: string, approvalType = 0) => phone.open('approvalDetails', {user, approvalType})

    await open('陈志远')
    await phone.sees('赵明轩的采购申请')
    await phone.tap('更多')
    await phone.tap('加签')
    await phone.tap('添加人员')
    await choose(phone, '刘思雨')
    await phone.tap('加签方式')
    await phone.tap('加后签')
    await phone.tap('审批类型')
    await phone.tap('会签')
    await give(phone, '金额较大', '请输入您的加签理由', '确认加签')
    await phone.tap('确定')
    await phone.sees(form === 'newer' ? '后加签' : '已加签')
    await closed(phone, 1)
    expect(await phone.calls('callRefreshList')).toHaveLength(1)

    await open('陈志远')
    await phone.sees('刘思雨')
    await phone.tap('同意')
    await give(phone, '可以买', '请输入意见或建议', '同意')
    await phone.sees('已同意')
    await phone.seesNot('意见或建议')
    if (form === 'newer') await phone.back()
    await closed(phone, 2)

    await open('刘思雨')
    await phone.sees(/可以买/)
    await phone.tap('更多')
    await phone.tap('驳回')
    await phone.tap('驳回到')
    await phone.tap('部门审批(1)')
    await phone.tap('确定')
    await give(phone, '请再核对', '请输入驳回理由', '确认驳回')
    await phone.tap('确定')
    await phone.sees('驳回成功')
    await closed(phone, 3)

    await open('陈志远')
    await phone.tap('转交')
    await phone.tap('添加转交人')
    await choose(phone, '林晓彤')
    await give(phone, '我休假', '请输入转交理由', '转交')
    await phone.tap('确定')
    await phone.sees('已转交')
    await closed(phone, 4)

    await open('林晓彤')
    await phone.sees(/我休假/)
    await phone.tap('同意')
    await give(phone, '代为同意', '请输入意见或建议', '同意')
    await phone.sees('已同意')
    await phone.seesNot('意见或建议')
    if (form === 'newer') await phone.back()
    await closed(phone, 5)

    await open('林晓彤', 2)
    await phone.tap('撤回')
    await give(phone, '看错了', '请输入撤回理由', '撤回')
    await phone.tap('确定')
    await phone.sees('已撤回')
    await closed(phone, 6)

    await open('赵明轩', 4)
    await phone.seesNot(/代为同意/)
    await phone.tap('撤销')
    await give(phone, '不需要了', '请输入撤销理由', '撤销')
    await phone.tap('确定')
    await phone.sees('已撤销')
    await closed(phone, 7)

    await open('陈志远')
    await phone.sees(/不需要了/)
    await phone.seesNot('同意')
  })
}

for (const form of forms) {
  test(`${form}: a signed agreement leads on to the next one that waits`, async ({phone, company}) => {
    await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002'], orgs: [form === 'newer' ? 'org-7' : null, null]})
    await company.act('', 'keepAs', {id: 'p1001', form, needsSignature: true})
    await phone.open('workApproval')
    await phone.sees('·2')
    await phone.tap(/^赵明轩/)
    await phone.sees('下一条')
    await phone.tap('同意')
    await phone.tap('添加抄送人')
    await choose(phone, '刘思雨')
    await phone.tap('本环节需要你签名确认（前往签名）')
    await phone.tapOnHost('完成')
    await phone.sees('签名图片')
    await phone.find('同意').last().dblclick()
    await phone.sees('已同意')
    await phone.sees('林晓彤的付款申请')
    expect(await company.requests(form === 'newer' ? 'task/agree' : 'completeTaskApp')).toHaveLength(1)
    await phone.back()
    await phone.sees('·1')
    await phone.seesNot(/^赵明轩/)
  })
}

test('two taps on an approval’s word open the form of an agreement, and don’t send it', async ({phone, company}) => {
  await phone.open('approvalDetails')
  // The second tap comes when the form has taken the word's place for a moment.
  await (
    await phone.top('同意')
  ).evaluate(word => {
    const {x, y} = word.getBoundingClientRect()
    const watch = new MutationObserver(() => {
      if (!document.body.textContent!.includes('意见或建议')) return
      watch.disconnect()
      setTimeout(() => (document.elementFromPoint(x + 10, y + 10) as HTMLElement).click(), 350)
    })
    watch.observe(document.body, {childList: true, subtree: true})
  })
  await phone.tap('同意')
  await phone.sees('意见或建议')
  await phone.page.waitForTimeout(600)
  expect((await company.requests()).filter(({path}) => /agree$|completeTaskApp/.test(path))).toHaveLength(0)
  await phone.find('同意').last().click()
  await phone.sees('已同意')
})

test('a refusal needs a reason and is asked about; one that the server refuses stays as it was written', async ({
  phone,
  company,
}) => {
  await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002'], orgs: [null, null]})
  await phone.open('workApproval')
  await phone.sees('·2')
  await phone.tap('拒绝')
  const button = phone.find('拒绝').last()
  await expect(button).toBeDisabled()
  await phone.tap('上传附件')
  await phone.tap('图片')
  for (const picture of ['照片2', '照片3']) await phone.page.getByLabel(picture, {exact: true}).click()
  const stored = await phone.holdAnswer('storage/bucket')
  await phone.tapOnHost(/^完成/)
  await phone.tap('删除3.jpg')
  await phone.type('预算不足', '请输入拒绝理由')
  stored.arrives()
  await button.click()
  await phone.sees('确认拒绝该申请吗')
  await phone.tap('取消')
  expect(await company.requests('task/refuse')).toHaveLength(0)
  await company.trouble('task/refuse', {code: 10500, delay: 400})
  await button.click()
  await phone.tap('确定')
  await phone.sees('服务暂不可用')
  const reason = phone.in().getByPlaceholder('请输入拒绝理由')
  await expect(reason).toHaveValue('预算不足')
  // Whoever goes back meanwhile takes it for sent.
  await company.trouble('task/refuse', {code: 10500})
  const refusal = await phone.holdAnswer('task/refuse')
  await button.click()
  await phone.tap('确定')
  await refusal.made()
  await phone.tap('返回')
  refusal.arrives()
  await phone.sees('服务暂不可用')
  await phone.tap('拒绝')
  await expect(reason).toHaveValue('预算不足')
  await button.click()
  const rows = await phone.holdAnswer('getAllCurrentUserTaskListV2')
  await phone.tapTwice('确定')
  await phone.sees('已拒绝')
  // It is gone before the list has come anew.
  await phone.sees('排序')
  await phone.seesNot(/^赵明轩/)
  rows.arrives()
  await phone.sees('·1')
  const sent = await company.requests('task/refuse')
  expect(sent.map(({body}) => body.attachmentList.length)).toEqual([1, 1, 1])
  expect(await phone.calls('goBack')).toHaveLength(0)
})

test('a decision whose answer was lost is found out, and one that didn’t arrive can be made again', async ({phone, company}) => {
  await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002', 'p1003'], orgs: [null, null, null]})
  await company.act('', 'keepAs', {id: 'p1003', form: 'tree'})
  await phone.open('workApproval')
  await phone.sees('·3')
  await phone.tap(/^赵明轩/)
  await phone.tap('拒绝')
  await phone.type('预算不足', '请输入拒绝理由')
  await phone.find('拒绝').last().click()
  await phone.page.route('**/task/refuse', route => route.abort(), {times: 1})
  await phone.tap('确定')
  await phone.sees('网络连接失败,请退出重试')
  await phone.find('拒绝').last().click()
  await phone.loseAnswer('task/refuse')
  await phone.tap('确定')
  await phone.sees('已拒绝')
  await phone.sees(/^林晓彤的/)
  await phone.back()
  for (const [left, path] of [
    ['·2', 'task/agree'],
    ['·1', 'completeTaskApp'],
  ] as const) {
    await phone.sees(left)
    await phone.seesNot('已同意')
    await phone.loseAnswer(path)
    await phone.tap('同意')
    await phone.sees('已同意')
  }
  await phone.seesNot('同意')
  expect((await company.requests()).filter(({path}) => /refuse|agree$|complete/.test(path))).toHaveLength(3)
})

for (const form of ['newer', 'tree'] as const) {
  test(`${form}: what needs a signature is agreed to from the list, which comes back`, async ({phone, company}) => {
    await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002'], orgs: [null, null]})
    await company.act('', 'keepAs', {id: 'p1001', form, needsSignature: true})
    await phone.open('workApproval')
    await phone.sees('·2')
    await phone.tap('同意')
    await company.trouble('storage/bucket', {code: 10500})
    for (const outcome of ['上传失败，请重试', '签名图片']) {
      await phone.tap('本环节需要你签名确认（前往签名）')
      await phone.tapOnHost('完成')
      await phone.sees(outcome)
    }
    await phone.find('同意').last().click()
    await phone.sees('·1')
    expect(await phone.calls('goBack')).toHaveLength(0)
  })
}

test('the host has each of the five actions done, and gets its page back', async ({phone, company}) => {
  test.slow()
  await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002', 'p1003'], orgs: ['org-7', null, null]})
  const act = async (operationType: string, procInstId: string, more: object, name: string, write: () => Promise<void>) => {
    const before = (await phone.calls('goBack')).length
    await phone.open('approvalOperation', {operationType, procInstId, taskId: `t${procInstId.slice(1)}0`, ...more})
    await write()
    await phone.find(name).last().click()
    if (operationType !== 'agree') await phone.tap('确定')
    await closed(phone, before + 1)
    expect(await phone.calls('callRefreshList')).toHaveLength(before + 1)
  }
  const reason = (name: string) => () => phone.type('原因', `请输入${name}理由`)
  await act('agree', 'p1001', {login: 'ticket'}, '同意', () => phone.sees('添加抄送人'))
  await act('recallTask', 'p1001', {}, '撤回', reason('撤回'))
  await act('refused', 'p1002', {}, '拒绝', reason('拒绝'))
  await act('zjOther', 'p1003', {}, '转交', async () => {
    await phone.tap('添加转交人')
    await choose(phone, '刘思雨')
  })
  await act('repeal', 'p1001', {user: '赵明轩'}, '撤销', reason('撤销'))
})

test('a message leaves the sign free that an approval is loading, and lost comments and buttons can be asked for', async ({
  phone,
  company,
}) => {
  await company.trouble('getProcessComment', {code: 10500, delay: 2500})
  const details = await phone.holdAnswer('getTempDetailsInfo*')
  await company.trouble('getButtons', {code: 10500})
  const apart = phone.standApart('正在加载中...', '服务暂不可用')
  await phone.open('approvalDetails')
  await apart
  details.arrives()
  await phone.tap('加载失败，点击重试')
  await phone.seesNot('加载失败，点击重试')
  await phone.tap('服务暂不可用，点击重试')
  await phone.sees('同意')
  await phone.tap('请输入评论内容…')
  await phone.type('型号确定了吗', '请输入评论')
  await company.trouble('getProcessComment', {code: 10500})
  await phone.tap('发送')
  await phone.sees('评论成功')
  await phone.tap('加载失败，点击重试')
  await phone.sees('型号确定了吗')
})

test('an approval is talked about', async ({phone, company}) => {
  await company.act('', 'keepAs', {id: 'p1001', form: 'tree', orgId: null})
  await phone.open('approvalDetails')
  await phone.tap('请输入评论内容…')
  await phone.tap('发送')
  await phone.sees('评论不能为空')
  await phone.type('型号确定了吗', '请输入评论')
  await company.trouble('proc-inst/comment', {drop: true})
  await phone.tap('发送')
  await phone.sees('网络连接失败,请退出重试')
  await phone.loseAnswer('proc-inst/comment')
  await phone.tap('发送')
  await expect.poll(() => company.requests('proc-inst/comment')).toHaveLength(2)
  await phone.tap('发送')
  await phone.sees('评论成功')
  await expect(phone.find('型号确定了吗')).toHaveCount(1)

  await phone.tap('更多')
  await company.trouble('wkProcessCollection/collect', {code: 10500})
  await phone.tap('收藏')
  await phone.sees('服务暂不可用')
  const kept = await phone.holdAnswer('wkProcessCollection/collect')
  await phone.tap('收藏')
  await phone.sees('正在加载中...')
  kept.arrives()
  await phone.sees('已收藏')
  await phone.tap('更多')
  await phone.sees('取消收藏')

  await phone.tap('分享')
  await phone.tap('发送')
  await phone.sees('请选择分享人')
  await phone.tap('选择分享人')
  await choose(phone, '刘思雨')
  await phone.type('请看看', '请输入分享内容')
  await phone.tap('发送')
  await phone.sees('分享成功')
  expect((await company.last('proc-inst/share')).body).toMatchObject({
    leaveMsg: '请看看',
    imTeamOrUserList: [{toName: '刘思雨', scene: 1}],
  })

  await phone.tap('更多')
  const participants = await phone.holdAnswer('queryProcessParticipants*')
  await phone.tap('创建群聊')
  await expect(phone.find('确定(0)')).toBeDisabled()
  participants.arrives()
  await phone.loseAnswer('proc-inst/saveGroup')
  await phone.tap('确定(3)')
  await phone.sees('网络连接失败,请退出重试')
  await phone.tap('确定(3)')
  await phone.sees('操作成功')
  expect(await company.requests('saveGroup')).toHaveLength(1)
  await phone.tap('更多')
  await phone.tap('进入群聊')
  await phone.hostShows('群 g-p1001 的聊天在宿主应用里打开。')
  await phone.home()

  await company.trouble('isExistGroup', {code: 10500})
  await phone.open('approvalDetails', {user: '方明'})
  await phone.sees('服务暂不可用')
  await phone.tap('更多')
  await phone.tap('创建群聊')
  await phone.sees('您确定要加入该审批创建的群组?')
  await phone.tap('取消')
  await phone.tap('更多')
  await phone.tap('加入群聊')
  const {promise: seen, resolve: breaks} = Promise.withResolvers<void>()
  await phone.page.route('**/applyJoin', route => route.fetch().then(() => seen.then(() => route.abort())), {times: 1})
  await phone.tap('确定')
  // Nobody can join a second time meanwhile.
  await phone.seesNot('更多')
  breaks()
  await phone.sees('网络连接失败,请退出重试')
  await phone.tap('更多')
  await phone.sees('进入群聊')
})

test('an approval gets one chat, though another page has offered to create it', async ({phone, company}) => {
  await company.act('', 'keepAs', {id: 'p1001', form: 'newer', orgId: null})
  // Whoever decides about an application of his own is proposed once.
  await company.act('赵明轩', 'takeOver', {id: 'p1001'})
  await phone.open('approvalDetails')
  await phone.sees('审批流程')
  await phone.open('approvalDetails')
  await phone.tap('更多')
  await phone.tap('创建群聊')
  await phone.tap('确定(2)')
  await phone.sees('操作成功')
  await phone.back()
  await phone.tap('更多')
  await phone.tap('创建群聊')
  await phone.hostShows('群 g-p1001 的聊天在宿主应用里打开。')
  expect(await company.requests('saveGroup')).toHaveLength(1)
})

test('applicants urge, and apply for the same again', async ({phone, company}) => {
  await company.act('', 'keepAs', {id: 'p1059', form: 'newer', orgId: null, contents: [['标题说明', '新同事入职']]})
  await phone.open('approvalSubmitted')
  await phone.tap(/入职审批$/)
  await phone.sees('陈志远的新同事入职')
  // Without a line the page stays as it is.
  for (const [offline, outcome] of [
    [true, '网络连接失败,请退出重试'],
    [false, '催办成功'],
  ] as const) {
    await phone.tap('催办')
    await phone.tap('通知催办')
    await phone.page.context().setOffline(offline)
    await phone.tap('确定')
    await phone.sees(outcome)
  }
  expect((await company.last('smsCuiBan')).body).toMatchObject({processId: 'p1059', projectName: '入职审批'})

  await company.act('', 'keepAs', {id: 'p1001', form: 'newer', orgId: null})
  await phone.open('approvalDetails', {user: '赵明轩', approvalType: 4})
  await phone.tap('催办')
  await phone.tap('语音催办')
  await phone.tapTwice('确定')
  await phone.sees('催办成功')
  const urged = await company.requests('smsCuiBan')
  expect(urged).toHaveLength(2)
  expect(urged[1]!.body).toMatchObject({noticeType: 3, processId: 'p1001', taskId: 't10010', projectName: '采购申请'})

  await phone.tap('催办')
  await phone.tap('通知催办')
  const {userInfo} = (await phone.page.evaluate(() => trial.session)) as {userInfo: object}
  await phone.open('approvalStatistics', {user: '赵明轩', userInfo: {...userInfo, companyId: 'c2', compId: 'c2'}})
  await phone.sees('数据总览')
  await phone.back()
  await phone.tap('确定')
  await phone.sees('当前公司已切换，请重新打开页面')
  expect(await company.requests('smsCuiBan')).toHaveLength(2)

  await company.act('', 'keepAs', {id: 'p1024', form: 'graph'})
  await phone.open('approvalDetails', {user: '林晓彤', approvalType: 4, procInstId: 'p1024'})
  await phone.tap('重新申请')
  await expect.poll(() => phone.calls('callOpenWebview')).toHaveLength(1)
  const [[address]] = (await phone.calls('callOpenWebview')) as [[string]]
  expect(address).toMatch(/:\d+#\/vacationDetails\?templateId=template-\d+&.*&platform=rnApproval&ticket=ticket-/)
})

test('the user goes from one approval to the next, and back from a link', async ({phone, company}) => {
  await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002', 'p1003'], orgs: [null, null, null]})
  await company.act('', 'keepAs', {id: 'p1001', form: 'tree', kind: 1, title: '第一个'})
  await company.act('', 'keepAs', {id: 'p1002', form: 'newer', title: '第二个'})
  await phone.open('approvalDetails', {login: 'ticket', approvalType: 1})
  await phone.sees(/的第一个$/)
  await phone.tap('上一条')
  await phone.sees('没有上一条了')
  await phone.tap('下一条')
  await phone.sees(/的第二个$/)
  await phone.tap('上一条')
  await phone.sees(/的第一个$/)
  await phone.tap('出差申请')
  await phone.sees(/的第二个$/)
  await phone.tap('返回')
  await phone.sees(/的第一个$/)
  expect(await phone.calls('goBack')).toHaveLength(0)
  await phone.tap('返回')
  await closed(phone, 1)
})

test('whoever has left before the way back stays where they are', async ({phone, company}) => {
  await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002'], orgs: [null, null]})
  await phone.open('workApproval')
  await phone.tap(/^赵明轩/)
  await phone.tap('同意')
  const answer = await phone.holdAnswer('task/agree')
  await phone.find('同意').last().click()
  await phone.back()
  await phone.sees('审批流程')
  answer.arrives()
  await phone.sees('已同意')
  await phone.back()
  await phone.tap('已审批')
  await phone.sees('·1')
  await phone.page.waitForTimeout(1800)
  await phone.sees('·1')
  expect(await phone.calls('goBack')).toHaveLength(0)
  expect(await phone.calls('callRefreshList')).toHaveLength(1)
})

test('what is under way from the list can’t be done again on its page, and asks for no signature there', async ({
  phone,
  company,
}) => {
  await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002'], orgs: [null, null]})
  await company.act('', 'keepAs', {id: 'p1002', form: 'newer', needsSignature: true})
  await phone.open('workApproval')
  await phone.sees('·2')
  const {promise: seen, resolve: goes} = Promise.withResolvers<void>()
  await phone.page.route('**/task/agree', route => seen.then(() => route.continue()), {times: 1})
  await phone.tap('同意')
  await phone.tap(/^赵明轩/)
  await expect(phone.find('同意')).toBeDisabled()
  goes()
  await phone.sees('已同意')
  await phone.seesNot('同意')
  expect(await company.requests('task/agree')).toHaveLength(1)
  await phone.back()
  await phone.sees('·1')
  const buttons = await phone.holdAnswer('list/button*')
  await phone.tap('同意')
  await phone.tap(/^林晓彤/)
  await phone.sees('审批流程')
  buttons.arrives()
  await phone.page.waitForTimeout(500)
  await phone.sees('审批流程')
})

test('what is done on one host page shows on another one', async ({phone, company}) => {
  await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002'], orgs: [null, null]})
  await phone.open('workApproval')
  await phone.sees('·2')
  await phone.open('approvalDetails')
  await phone.sees('审批流程')
  await phone.open('approvalOperation', {operationType: 'refused'})
  await phone.type('预算不足', '请输入拒绝理由')
  await phone.find('拒绝').last().click()
  await phone.tap('确定')
  await closed(phone, 1)
  await phone.sees('审批拒绝')
  await phone.seesNot('同意')
  await phone.back()
  await phone.sees('·1')
  await expect(phone.find('同意')).toHaveCount(1)
})

test('a launch for another company leaves alone what is being written, which isn’t sent there', async ({phone, company}) => {
  await phone.open('approvalOperation', {operationType: 'refused'})
  await phone.type('预算不足', '请输入拒绝理由')
  const {userInfo} = (await phone.page.evaluate(() => trial.session)) as {userInfo: object}
  await phone.open('approvalDetails', {userInfo: {...userInfo, companyId: 'c2', compId: 'c2'}})
  await phone.sees('审批流程')
  await phone.back()
  await expect(phone.in().getByPlaceholder('请输入拒绝理由')).toHaveValue('预算不足')
  await phone.find('拒绝').last().click()
  await phone.tap('确定')
  await phone.sees('当前公司已切换，请重新打开页面')
  expect((await company.requests()).filter(({path}) => /refuse/i.test(path))).toHaveLength(0)
})

test('a launch for another company asks anew for the approval on show, to which the user has gone on', async ({
  phone,
  company,
}) => {
  await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002'], orgs: [null, null]})
  await phone.open('approvalDetails', {approvalType: 1})
  await phone.tap('下一条')
  await phone.sees('林晓彤的付款申请')
  const {userInfo} = (await phone.page.evaluate(() => trial.session)) as {userInfo: object}
  await phone.open('approvalStatistics', {userInfo: {...userInfo, companyId: 'c2', compId: 'c2'}})
  await phone.sees('数据总览')
  await phone.back()
  await phone.sees('林晓彤的付款申请')
  expect((await company.last('bpmn/detail')).body).toMatchObject({processId: 'p1002', operator: {compId: 'c2'}})
})

test('an approval reads alike, however it is kept', async ({phone, company}) => {
  const read = []
  for (const form of forms) {
    await company.act('', 'keepAs', {id: 'p1024', form, orgId: null, kind: 1})
    await phone.open('approvalDetails', {procInstId: 'p1024', approvalType: 2})
    await phone.sees('报价单.csv')
    await phone.sees('审批流程')
    await phone.sees('更多')
    await phone.sees('手机号码：')
    // Photographs come in the place of these.
    await phone.seesNot(/^(晓彤|志远)$/)
    read.push(await phone.in().locator('.page:not([inert])').innerText())
  }
  expect(read[0]).toMatch(/审批编号：p1024/)
  expect(read[1]).toBe(read[0])
  expect(read[2]).toBe(read[0])
})

test('files open, and what the business system knows opens with a ticket', async ({phone, company}) => {
  await company.act('', 'keepAs', {id: 'p1001', form: 'tree', kind: 1, line: 1})
  await phone.open('approvalDetails')
  await phone.tap('图片2')
  await phone.sees('2/2')
  await phone.back()
  await phone.tap('报价单.csv')
  await phone.hostShows('报价单.csv')
  await phone.back()
  await phone.tap('更多详情')
  await expect(phone.page.locator('#host').frameLocator('iframe').getByText('业务单据 p1001')).toBeVisible()
})

test('two taps on a link open one page, though the host takes a moment for it', async ({phone, company}) => {
  await company.act('', 'keepAs', {id: 'p1001', kind: 3})
  await phone.page.addStyleTag({content: '#host {display: none !important}'})
  await phone.open('approvalDetails')
  await phone.tapTwice('年度服务合同范本')
  await phone.tap('更多')
  await phone.sees('分享')
  expect(await phone.calls('callOpenWebview')).toHaveLength(1)
})

for (const form of ['newer', 'tree'] as const) {
  test(`${form}: a copy is pinned, and marked as unread`, async ({phone, company}) => {
    await company.act('', 'keepAs', {id: 'p1084', form, orgId: null, hasPage: false, title: '装修申请'})
    await phone.open('approvalCopyToMy')
    await phone.tap(/装修申请$/)
    await phone.tap('置顶')
    await phone.tap(/装修申请$/)
    await phone.sees('取消置顶')
    await phone.tap('标记未读')
    await phone.sees('标记未读成功')
    await phone.tap('只看未读')
    await phone.sees(/装修申请$/)
  })
}

test('those informed are chosen out of 600, and a later launch gets nothing of them', async ({phone, company}) => {
  await company.act('', 'keepAs', {id: 'p1001', form: 'newer', orgId: null, needsSignature: false})
  await phone.open('approvalOperation')
  await phone.tap('添加抄送人')
  await phone.tap('远山科技')
  await phone.tap('总经理办公室')
  await phone.tap('已选择:6人')
  await phone.tap('删除方明')
  await phone.tap('确定(5)')
  await phone.tap('确定(5)')
  await phone.tapTwice('删除段海波')
  await phone.tap('添加')
  await phone.sees('确定(4)')
  await phone.back()
  const stored = await phone.holdAnswer('storage/bucket')
  await phone.tap('上传附件')
  await phone.tap('文件')
  await phone.tapOnHost('季度总结.pdf')
  await phone.sees('正在上传(0/1)...')
  await expect(phone.find('同意').last()).toBeDisabled()
  await phone.emit('InitApprovalOperationParams', {procInstId: 'p1002', taskId: 't10020', operationType: 'agree'})
  await phone.sees('添加抄送人')
  stored.arrives()
  await phone.page.waitForTimeout(500)
  await phone.seesNot('季度总结.pdf')
})

test('what was recalled from the list of the handled ones waits again', async ({phone, company}) => {
  await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002'], orgs: [null, null]})
  await phone.open('workApproval')
  await phone.tap('同意')
  await phone.sees('·1')
  await phone.tap('已审批')
  await phone.tap(/^赵明轩.*申请$/)
  await phone.tap('撤回')
  await phone.type('看错了', '请输入撤回理由')
  await phone.find('撤回').last().click()
  await phone.tap('确定')
  await phone.sees('·2')
})
