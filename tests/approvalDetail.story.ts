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
    await phone.sees('审批流程')
    await phone.tap('同意')
    await phone.tap('添加抄送人')
    await choose(phone, '刘思雨')
    await phone.tap('本环节需要你签名确认（前往签名）')
    await phone.page.locator('#host').getByText('完成').click()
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

test('a refusal needs a reason and is asked about; one that the server refuses stays as it was written', async ({phone, company}) => {
  await company.act('', 'keepWaiting', {ids: ['p1001', 'p1002'], orgs: [null, null]})
  await phone.open('workApproval')
  await phone.sees('·2')
  await phone.tap('拒绝')
  const button = phone.find('拒绝').last()
  await expect(button).toBeDisabled()
  await phone.type('预算不足', '请输入拒绝理由')
  await button.click()
  await phone.sees('确认拒绝该申请吗')
  await phone.tap('取消')
  expect(await company.requests('task/refuse')).toHaveLength(0)
  await company.trouble('task/refuse', {code: 10500, delay: 400})
  await button.click()
  await phone.tap('确定')
  await phone.sees('服务暂不可用')
  await expect(phone.in().getByPlaceholder('请输入拒绝理由')).toHaveValue('预算不足')
  await button.click()
  await phone.tapTwice('确定')
  await phone.sees('已拒绝')
  await phone.sees('·1')
  expect(await company.requests('task/refuse')).toHaveLength(2)
  expect(await phone.calls('goBack')).toHaveLength(0)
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
      await phone.page.locator('#host').getByText('完成').click()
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

test('an approval is talked about', async ({phone, company}) => {
  await company.act('', 'keepAs', {id: 'p1001', form: 'tree', orgId: null})
  await phone.open('approvalDetails')
  await phone.tap('请输入评论内容…')
  await phone.type('型号确定了吗', '请输入评论')
  await company.trouble('proc-inst/comment', {drop: true})
  await phone.tap('发送')
  await phone.sees('网络连接失败,请退出重试')
  await phone.tap('发送')
  await phone.sees('评论成功')
  await phone.sees('型号确定了吗')

  await phone.tap('更多')
  await company.trouble('wkProcessCollection/collect', {code: 10500})
  await phone.tap('收藏')
  await phone.sees('服务暂不可用')
  await phone.tap('收藏')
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
  await phone.tap('创建群聊')
  await phone.tap('确定(3)')
  await phone.sees('操作成功')
  await phone.tap('更多')
  await phone.tap('进入群聊')
  await phone.hostShows('群 g-p1001 的聊天在宿主应用里打开。')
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
  await company.trouble('task/agree', {delay: 600})
  await phone.find('同意').last().click()
  await phone.back()
  await phone.sees('审批流程')
  await phone.sees('已同意')
  await phone.back()
  await phone.sees('·1')
  await phone.page.waitForTimeout(1800)
  await phone.sees('·1')
  expect(await phone.calls('goBack')).toHaveLength(0)
  expect(await phone.calls('callRefreshList')).toHaveLength(1)
})
