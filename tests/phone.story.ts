import {expect, test} from './trial'

test('a page opens from the home screen, and the back key closes one thing at a time', async ({phone}) => {
  await phone.page.getByRole('button', {name: '工作圈'}).click()
  await phone.sees('Korvu')
  await phone.tap('评论')
  const keyboard = phone.page.locator('#keyboard')
  const key = (name: string) => keyboard.getByRole('button', {name, exact: true})
  for (const name of ['o', 'k', 'k', '删除文字', '。']) await key(name).click()
  await expect(phone.in().locator(':focus')).toHaveValue('ok。')

  await phone.back()
  await expect(keyboard).toBeHidden()
  await phone.sees('Korvu')
  await phone.back()
  await expect(phone.in().locator('.page')).toHaveCount(0)
  await expect(phone.page.getByRole('button', {name: '工作圈'})).toBeVisible()
})

test('a reload leads back to the same screen, and the address does so on another phone', async ({phone, partner}) => {
  await phone.page.goto(`${new URL(phone.page.url()).origin}/?plain&width=320`)
  await phone.open('circle', {user: '林晓彤'})
  await phone.sees('Korvu')
  await phone.show('PersonInfo', {userId: 'u1003'})
  await phone.sees('王建国')
  await phone.page.evaluate(() => trial.show('ExhibitionScope', {circleType: 3, setCircleType: () => undefined}))
  await phone.sees('公开范围')
  const address = phone.page.url()
  expect(new URL(address).search).toBe(`?plain&width=320&open=circle&user=${encodeURIComponent('林晓彤')}`)

  // A function can't be told by an address: the screen below the one that takes it is the nearest.
  await phone.page.reload()
  await phone.sees('王建国')
  await partner.page.goto(address)
  await partner.sees('王建国')
})

test('after a reload the pages below are there, too, and the browser’s own key leads back', async ({phone}) => {
  await phone.open('circle')
  await phone.sees('Korvu')
  await phone.show('PersonInfo', {userId: 'u1003'})
  await phone.sees('王建国')
  await phone.open('reportManageTeam')
  await phone.sees('团队管理')
  await phone.page.reload()
  await phone.sees('团队管理')
  await phone.back()
  await phone.sees('王建国')
  await phone.back()
  await phone.sees('Korvu')
  await phone.page.goBack()
  await phone.sees('王建国')
})

test('pictures are turned by a swipe and closed by a tap', async ({phone}) => {
  await phone.open('circle')
  await phone.sees('Korvu')
  const pictures = [1, 2, 3].map(number => ({originUrl: `/storage/scenes/${number}.jpg`}))
  await phone.page.evaluate(list => trial.host('main').call('CircleModule', 'prevBigImg', [list, 1]), pictures)
  await phone.hostShows('2 / 3')
  const {mouse} = phone.page
  await mouse.move(300, 300)
  await mouse.down()
  await mouse.move(120, 300, {steps: 3})
  await mouse.up()
  await phone.hostShows('3 / 3')
  await mouse.click(180, 300)
  await expect(phone.page.getByText('3 / 3')).toHaveCount(0)
  await phone.sees('Korvu')
})

test('the company lets people do what they may, and no more', async ({company}) => {
  const sessionOf = async (user: string) => (await fetch(`${company.url}/trial/session?user=${user}`)).json()
  const [author, other] = await Promise.all(['陈志远', '林晓彤'].map(sessionOf))
  const {id} = await company.act('陈志远', 'post', {content: '我的说说'})
  const ask = async (path: string, token?: string) => {
    const reply = await fetch(company.url + path, {headers: token ? {authorization: `Bearer ${token}`} : {}})
    return reply.json()
  }
  const deletion = `/im-circle/circle/feed/delete?id=${id}`
  expect((await ask(deletion)).code).toBe(41001)
  expect((await ask(deletion, other.token)).code).toBe(10403)

  const {data: permit} = await ask('/file/upload/common/token', author.token)
  const upload = async (changed: object) => {
    const form = new FormData()
    const {policy, signature, accessId, dir} = permit
    const fields = {key: `${dir}a.txt`, policy, OSSAccessKeyId: accessId, signature, ...changed}
    for (const [name, value] of Object.entries(fields)) form.append(name, value)
    form.append('file', new Blob(['hello']), 'a.txt')
    return (await fetch(permit.host, {method: 'POST', body: form})).json()
  }
  for (const wrong of [{key: 'people/1.png'}, {signature: 'guessed'}]) expect((await upload(wrong)).code).toBe(10403)
  const {data: stored} = await upload({})
  expect(await (await fetch(stored.url)).text()).toBe('hello')

  expect((await ask(deletion, author.token)).code).toBe(10200)
})

test('the page that is shown stays there, whatever the browser wants to show beside it', async ({phone}) => {
  await phone.open('workApproval')
  await phone.tap('已审批')
  const beside = phone.in().getByText('审批通过').first()
  await beside.waitFor()
  await phone.tap('待审批')
  await expect(phone.find('同意').first()).toBeInViewport({ratio: 1})
  const scrolled = await beside.evaluate(one => {
    one.scrollIntoView()
    let box: Element | null = one
    while (box && box.scrollLeft === 0) box = box.parentElement
    return box !== null
  })
  expect(scrolled).toBe(false)
})
