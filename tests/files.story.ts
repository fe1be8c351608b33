import {expect, test, type Phone} from './trial'

/** Picks photographs, or a file of the phone, for a field. */
async function add(phone: Phone, field: string, kind: '图片' | '文件', ...things: string[]): Promise<void> {
  const host = phone.page.locator('#host')
  // Its title has the same words.
  await phone.press(phone.in().getByRole('button', {name: field, exact: true}))
  await phone.tap(kind)
  for (const thing of things) await host.getByRole('button', {name: thing, exact: true}).click()
  if (kind === '图片') await phone.tapOnHost(/^完成/)
  else await phone.moment()
}

test('each field has its own files, also two of one name; one that fails leaves the others alone', async ({phone, company}) => {
  await phone.open('reportSort', {templateId: 't4'})
  const stored = await phone.holdAnswer('storage/bucket')
  await add(phone, '现场照片', '图片', '照片2', '照片3')
  await add(phone, '验收文件', '文件', '季度总结.pdf')
  await phone.sees(/^正在上传/)
  stored.arrives()
  await phone.seesNot(/^正在上传/)
  await add(phone, '现场照片', '图片', '照片2')
  await expect(phone.find('删除2.jpg')).toHaveCount(2)
  await phone.seesNot(/^正在上传/)
  await company.trouble('storage/bucket', {code: 10500})
  await add(phone, '验收文件', '文件', '报价单.csv')
  await phone.sees('上传失败，请重试')
  await phone.sees('1个文件上传失败，请重新添加')
  await phone.tap('3.jpg')
  await phone.sees('2/3')
  await phone.back()
  await phone.tap('删除3.jpg')
  await phone.back()

  await expect(async () => {
    const content = JSON.parse((await company.last('cacheYqReport')).body.templateContent)
    const kept = (field: string) => content.find((one: any) => one.titleVal === field).fieldVal
    expect(kept('验收文件')).toMatchObject([{name: '季度总结.pdf'}])
    const [one, other, ...more] = kept('现场照片')
    expect([one.name, other.name, ...more]).toEqual(['2.jpg', '2.jpg'])
    expect(one.url).not.toBe(other.url)
  }).toPass()
})
