import {dayText, expect, test} from './trial'

const team = '春季新品发布组'

test('the phone shows the group that it keeps, then what has changed, and works on without a network', async ({
  phone,
  company,
}) => {
  await phone.open('MyApp')
  await phone.sees('27个成员')
  await expect.poll(() => phone.kept('groupDataList')).not.toBeNull()
  await phone.restart()

  await company.act('林晓彤', 'renameGroup', {groupId: 'g1001', name: '夏季新品发布组'})
  const group = await phone.holdAnswer('group/getById*')
  await phone.open('MyApp')
  await phone.sees(team)
  await phone.sees('27个成员')
  group.arrives()
  await phone.sees('夏季新品发布组')

  await phone.home()
  const groups = '**/group/getById*'
  await phone.page.route(groups, route => route.abort())
  await phone.open('MyApp')
  await phone.sees('27个成员')
  await phone.sees('请求失败')
  await phone.home()
  await phone.page.unroute(groups)
  await company.trouble('group/getById', {code: 500})
  await phone.open('MyApp', {groupId: 'g1002'})
  await phone.sees('服务暂不可用')
  await phone.tap('重试')
  await phone.sees('临江项目沟通群')
})

const rows = ['群名称', '更新群头像', '管理群', '邀请', '删除', '退出群聊', '解散群聊', '所属企业']

test.describe('in a group one sees what one may do', () => {
  for (const [who, groupId, seen] of [
    ['陈志远', 'g1001', '群名称 更新群头像 管理群 邀请 删除 解散群聊 所属企业'],
    ['林晓彤', 'g1001', '群名称 更新群头像 管理群 邀请 删除 退出群聊 所属企业'],
    ['刘思雨', 'g1001', '邀请 退出群聊 所属企业'],
    ['张伟', 'g1004', '群名称 更新群头像 管理群 删除 解散群聊 所属企业'],
    ['李佳宁', 'g1003', '群名称 更新群头像 管理群 退出群聊 所属企业'],
    ['刘思雨', 'g1005', '邀请 退出群聊'],
  ] as const) {
    test(`${who}, ${groupId}`, async ({phone}) => {
      await phone.open('MyApp', {user: who, groupId})
      await phone.sees('群类型')
      const shown = await Promise.all(rows.map(async row => ((await phone.find(row).count()) > 0 ? row : '')))
      expect(shown.filter(Boolean).join(' ')).toBe(seen)
    })
  }
})

test('the photographs of a large group are there before somebody scrolls to them', async ({phone, company}) => {
  await phone.open('MyApp', {groupId: 'g1006'})
  await phone.tap('500个成员')
  const lookups = () => company.requests('getNewUsernamesByIds')
  await expect.poll(async () => new Set((await lookups()).flatMap(({body}) => body)).size).toBe(500)
  const {length} = await lookups()
  await phone.scroll(5000)
  await phone.page.waitForTimeout(600)
  expect(await lookups()).toHaveLength(length)
})

test('a refused name can be changed again, and two quick taps send it once', async ({phone, company}) => {
  await phone.open('MyApp')
  await phone.tap('群名称')
  await phone.type('')
  await phone.tap('确定')
  await phone.sees('群名不能为空')
  await phone.type('发布会', '请输入群名')
  await company.trouble('updateIMGroupNameById', {code: 500})
  await phone.tap('确定')
  await phone.sees('重命名失败')
  await company.trouble('updateIMGroupNameById', {delay: 300})
  await phone.tapTwice('确定')
  await phone.sees('重命名成功')
  expect(await company.requests('updateIMGroupNameById')).toHaveLength(2)
  await phone.sees('群类型')
  await phone.sees('发布会')
})

test('a name that somebody else has changed is not changed back', async ({phone, company}) => {
  await phone.open('MyApp')
  await expect.poll(() => phone.kept('groupDataList')).not.toBeNull()
  await phone.restart()
  await company.act('林晓彤', 'renameGroup', {groupId: 'g1001', name: '夏季新品发布组'})
  const group = await phone.holdAnswer('group/getById*')
  await phone.open('MyApp')
  await phone.tap('群名称')
  const field = phone.in().getByPlaceholder('请输入群名')
  await expect(field).toHaveValue(team)
  group.arrives()
  await expect(field).toHaveValue('夏季新品发布组')
  await phone.tap('确定')
  await phone.sees('群类型')
  expect(await company.requests('updateIMGroupNameById')).toHaveLength(0)
})

test('members go, one becomes administrator, and the group is handed over and left', async ({phone, company}) => {
  await phone.open('MyApp')
  await phone.tap('删除')
  await phone.tap('确定')
  await phone.sees('请选择删除群成员')
  await phone.type('刘', '搜索')
  await phone.tap('刘思雨')
  await phone.type('', '搜索')
  await phone.tap('董思诚')
  await phone.tap('冯小倩')
  await phone.tap('已选择:3人')
  await phone.tap('移除冯小倩')
  await phone.sees('已选择:2人')
  await phone.tap('确定')
  await phone.sees('是否删除群成员')
  await (await phone.find('确定').all()).at(-1)!.click()
  await phone.sees('25个成员')
  expect((await company.last('batchRemoveMenber')).body.groupMemberList).toEqual([
    {userId: 'u1006', userName: '刘思雨'},
    {userId: 'u1026', userName: '董思诚'},
  ])

  await phone.tap('管理群')
  await phone.tap('群管理员')
  await phone.tap('添加群管理员')
  await phone.tap('冯小倩')
  await phone.tap('确定')
  await phone.sees('群管理员（3/10）')
  await phone.back()
  await phone.sees('3人')
  await phone.tap('转让群主')
  await phone.tap('冯小倩')
  await phone.tap('确定')
  await phone.sees('转让成功')
  await phone.sees('群管理员')
  await phone.seesNot('转让群主')
  await phone.back()

  // The question doesn't wait for the server.
  const group = await phone.holdAnswer('group/getById*')
  await phone.tap('退出群聊')
  await phone.tap('确定')
  group.arrives()
  await phone.sees('操作成功')
  await expect.poll(() => phone.calls('goHome')).toHaveLength(1)

  await phone.open('MyApp', {user: '冯小倩'})
  await phone.sees('24个成员')
  await phone.sees('解散群聊')
  await phone.tap('24个成员')
  await expect(phone.find(/^(群主|管理员)$/)).toHaveText(['群主', '管理员', '管理员'])
})

test('whoever becomes administrator while another is being dismissed stays one', async ({phone}) => {
  await phone.open('MyApp')
  await phone.tap('管理群')
  await phone.tap('群管理员')
  await phone.tap('王建国')
  await phone.tap('移除')
  const dismissed = await phone.holdAnswer('member/add/admin')
  await phone.tap('确定')
  await phone.tap('添加群管理员')
  await phone.tap('冯小倩')
  await phone.tap('确定')
  await phone.sees('群管理员（3/10）')
  dismissed.arrives()
  await phone.seesNot('王建国')
  await phone.sees('冯小倩')
})

test('who becomes the owner while leaving is asked again, as that would dissolve the group', async ({
  phone,
  partner,
  company,
}) => {
  await phone.open('MyApp', {user: '刘思雨'})
  await phone.tap('退出群聊')
  await phone.sees(/^退出后仅通知群主/)
  await partner.open('MyApp')
  await partner.tap('管理群')
  await partner.tap('转让群主')
  await partner.tap('刘思雨')
  await partner.tap('确定')
  await partner.sees('转让成功')
  await phone.tap('确定')
  await phone.sees(/^解散该群后/)
  await phone.tap('取消')
  expect(await company.requests('removeMember')).toHaveLength(0)
})

test('whoever has left a group gets home, though the answer is lost', async ({phone}) => {
  await phone.open('MyApp', {user: '刘思雨'})
  await phone.tap('退出群聊')
  await phone.loseAnswer('removeMember*')
  await phone.tap('确定')
  await phone.sees('操作成功')
  await expect.poll(() => phone.calls('goHome')).toHaveLength(1)
})

test('rules of joining and silence change only when the server has agreed', async ({phone, company}) => {
  await phone.open('MyApp')
  await phone.tap('管理群')
  const silence = phone.find('全员禁言').and(phone.in().getByRole('switch'))
  await company.trouble('group/allBanned', {code: 500})
  await silence.click()
  await phone.sees('服务暂不可用')
  await expect(silence).toHaveAttribute('aria-checked', 'false')
  await silence.click()
  await expect(silence).toHaveAttribute('aria-checked', 'true')

  await phone.tap('加群方式')
  await phone.tap('确定')
  await phone.sees('全员禁言')
  expect(await company.requests('updateJoinMode')).toHaveLength(0)
  await phone.tap('加群方式')
  await phone.tap('需要正确回答问题')
  await phone.type('几楼？', '请填写问题')
  await phone.tap('确定')
  await phone.sees('请设置问题和答案')
  await phone.type('三楼', '请填写答案（30字以内）')
  await phone.tap('确定')
  await phone.sees('设置成功')
  expect((await company.last('updateJoinMode')).body).toEqual({joinMode: 3, question: '几楼？', answer: '三楼', teamId: 'g1001'})
})

test('a switch shows what the host has accepted', async ({phone}) => {
  await phone.open('UserSetting', {top: 1})
  const pin = phone.find('置顶').and(phone.in().getByRole('switch'))
  await expect(pin).toHaveAttribute('aria-checked', 'true')
  await phone.refuse('conversationSetTop')
  await pin.click()
  await phone.sees('网络繁忙')
  await expect(pin).toHaveAttribute('aria-checked', 'true')
  await pin.click()
  await expect(pin).toHaveAttribute('aria-checked', 'false')
  expect(await phone.calls('conversationSetTop')).toEqual([
    ['u1002', 0],
    ['u1002', 0],
  ])
  await phone.tap('举报该用户')
  await phone.sees('暂不支持举报')

  const mute = phone.find('消息免打扰').and(phone.in().getByRole('switch'))
  await mute.click()
  await phone.back()
  await phone.open('UserSetting')
  await expect(mute).toHaveAttribute('aria-checked', 'true')
  await expect(pin).toHaveAttribute('aria-checked', 'false')

  // The chat is pinned in the host's own list, and its settings are shown again.
  await phone.tap('查找聊天记录')
  await phone.sees('快速查找聊天内容')
  await phone.emit('PeopleEventReminder', {top: 1})
  await phone.tap('取消')
  await expect(pin).toHaveAttribute('aria-checked', 'true')
})

test('a chat of two becomes a group of three', async ({phone, company}) => {
  await phone.open('UserSetting')
  await phone.tap('发起群聊')
  await phone.tap('确定')
  await phone.hostShows('群成员不能少于3人')
  await phone.tap('邀请')
  await phone.tap('王建国')
  await phone.tap('确定')
  await phone.sees('3个成员')
  await phone.sees('群主')

  await company.trouble('isExistsByRootCompanyId', {code: 500})
  await phone.tap('确定')
  await phone.hostShows('服务暂不可用')
  expect(await company.requests('group/create')).toHaveLength(0)
  const answer = await phone.holdAnswer('isExistsByRootCompanyId*')
  await phone.tapTwice('确定')
  // Whoever could leave now would begin a second group.
  await phone.back()
  answer.arrives()
  await phone.hostShows('创建成功')
  await phone.sees('查找聊天记录')
  const made = await company.requests('group/create')
  expect(made.map(({body}) => body.group)).toEqual([{groupType: 3, name: '陈志远,林晓彤,王建国', companyId: 'org-open-1'}])
  expect(await phone.calls('doneCreateGroupChat')).toHaveLength(1)
})

test('where the answer was lost, a second group is made only for a user who wants it', async ({phone, company}) => {
  await phone.open('UserSetting')
  await phone.tap('发起群聊')
  await phone.tap('邀请')
  await phone.tap('王建国')
  await phone.tap('确定')
  await phone.sees('3个成员')
  await phone.loseAnswer('group/create')
  await phone.tap('确定')
  await phone.hostShows('网络异常，群聊可能已创建，请先到消息列表查看')

  // He looks, and comes back later.
  await phone.back()
  await phone.back()
  await phone.open('UserSetting')
  await phone.tap('发起群聊')
  await phone.tap('邀请')
  await phone.tap('王建国')
  await phone.tap('确定')
  await phone.tap('确定')
  await phone.tap('取消')
  await phone.seesNot('重新创建')
  expect(await company.requests('group/create')).toHaveLength(1)
  await phone.tap('确定')
  await phone.tap('重新创建')
  await phone.hostShows('创建成功')
  expect(await company.requests('group/create')).toHaveLength(2)
})

test('two open pages each keep to their own group and user', async ({phone, company}) => {
  await phone.open('MyApp')
  await phone.sees(team)
  await phone.open('MyApp', {user: '林晓彤', groupId: 'g1002'})
  await phone.tap('群名称')
  await phone.type('项目群')
  await phone.tap('确定')
  await phone.sees('重命名成功')
  expect((await company.last('updateIMGroupNameById')).body).toMatchObject({teamId: 'g1002', userId: 'u1002'})
  await phone.sees('群类型')
  await phone.back()
  await phone.sees(team)
  await phone.sees('解散群聊')
})

test('of two open pages of one group each adds whom the user has chosen there', async ({phone, company}) => {
  for (const name of ['林晓彤', '王建国']) {
    await phone.open('MyApp', {groupId: 'g1005'})
    await phone.tap('邀请')
    await phone.tap(name)
  }
  await phone.back()
  await phone.sees('群二维码')
  await phone.back()
  await phone.tap('搜索')
  await phone.tap('确定(1)')
  await phone.sees('邀请成功')
  expect((await company.last('saveMember')).body.groupMembers).toMatchObject([{userName: '林晓彤'}])
})

test('another launch of an open page begins with its own group, and what the former one waits for leaves no screen', async ({
  phone,
  company,
}) => {
  await phone.open('MyApp', {groupId: 'g1005'})
  await phone.tap('邀请')
  await phone.tap('林晓彤')
  // For the same group, pinned by now, it changes nothing, also where the login was renewed.
  const renewed = await phone.page.evaluate(async () => {
    const {token, userInfo} = await (await fetch('/trial/session')).json()
    trial.emit('GroupEventReminder', {env: 2, token, userId: userInfo.userId, groupId: 'g1005', top: 1})
    return token
  })
  await phone.tap('搜索')
  await phone.type('王建国')
  await phone.tap('王建国')
  expect((await company.last('imSearch')).headers.authorization).toBe(`Bearer ${renewed}`)
  const added = await phone.holdAnswer('saveMember')
  await phone.tap('确定(2)')
  await added.made()
  await phone.page.evaluate(() => trial.emit('GroupEventReminder', {...trial.session, groupId: 'g1002'}))
  await phone.sees('临江项目沟通群')
  await phone.sees('退出群聊')
  await phone.tap('管理群')
  await phone.tap('加群方式')
  added.arrives()
  await phone.sees('邀请成功')
  await phone.sees('不允许任何人入群')
  for (const screen of ['全员禁言', '退出群聊']) {
    await phone.back()
    await phone.sees(screen)
  }
  await phone.back()
  await expect(phone.in().locator('.page')).toHaveCount(0)
})

test('what was asked for before one left opens nothing', async ({phone}) => {
  await phone.open('MyApp')
  const code = await phone.holdAnswer('member/qrcode*')
  await phone.tap('群二维码')
  await phone.tap('查找聊天记录')
  code.arrives()
  await phone.page.waitForTimeout(500)
  const found = await phone.holdAnswer('searchMsg')
  await phone.tap('日期')
  await phone.tap(dayText(Date.now()).replace(/\d+日/, '1日'))
  await phone.back()
  await phone.back()
  found.arrives()
  await phone.page.waitForTimeout(500)
  expect([...(await phone.calls('go2GroupQrCode')), ...(await phone.calls('toChatMessage'))]).toEqual([])
  await phone.tap('群二维码')
  await phone.hostShows('扫一扫，加入群聊')
})

test('two quick taps open one page of the host', async ({phone}) => {
  const tapTwice = async (text: string | RegExp) =>
    (await phone.top(text)).evaluate((button: HTMLElement) => [1, 2].forEach(() => button.click()))
  await phone.open('MyApp')
  await tapTwice('刘思雨')
  await phone.back()
  await phone.tap('27个成员')
  await tapTwice('赵明轩')
  await phone.back()
  await phone.back()
  await phone.tap('查找聊天记录')
  await phone.tap('照片')
  await tapTwice(/^照片，/)
  await phone.home()
  await phone.open('GroupNoticeList')
  await phone.tap('写公告')
  await tapTwice('添加图片')
  await phone.page.getByLabel('照片3', {exact: true}).click()
  await phone.tapOnHost('完成(1/9)')
  await phone.sees('图片1')
  const methods = ['goToUserInfo', 'prevBigImg', 'callAlbum']
  expect(await Promise.all(methods.map(async method => (await phone.calls(method)).length))).toEqual([2, 1, 1])
})

test('the group package has the same screens with its own differences', async ({phone}) => {
  await phone.open('MyApp', {}, 'group')
  // One has no name, and this package doesn't look names up.
  await phone.sees('26个成员')
  await phone.seesNot('所属企业')
  await phone.tap('管理群')
  await phone.sees('全员禁言')
  await phone.swipeBack()
  await phone.tap('查找聊天记录')
  await phone.type('合同')
  await phone.sees(/“合同” 相关的记录$/)
  await phone.swipeBack()
  await phone.tap('查找聊天记录')
  await phone.sees(/“合同” 相关的记录$/)
  await phone.tap('取消')
  await phone.tap('查找聊天记录')
  await phone.sees('快速查找聊天内容')
  await phone.tap('取消')
  // Its texts follow the phone's font size.
  const sizeOf = () => phone.find('群类型').evaluate(text => getComputedStyle(text).fontSize)
  expect(await sizeOf()).toBe('16px')
  await phone.page.goto(`${new URL(phone.page.url()).origin}/?plain&fontScale=1.5`)
  await phone.open('MyApp', {}, 'group')
  await phone.sees('群类型')
  expect(await sizeOf()).toBe('24px')
  for (const [name, text] of [
    ['UserSetting', '发起群聊'],
    ['GroupNoticeList', '群公告'],
    ['GroupDetail', '公告详情'],
  ] as const) {
    await phone.open(name, {}, 'group')
    await phone.sees(text)
  }
})
