import {DeviceEventEmitter, NativeModules} from 'react-native'
import {fakePage} from '../../../tests/fakePage'
import {contentOf, publishNotice, writeContent, type Draft, type Notice} from './notices'
import {createNoticeView} from './noticeView'

const draft: Draft = {word: ' 放假 ', pictures: [], files: [], allRead: 0, top: 0, sign: 0}
const picture = {url: 'https://a/b.png'}

test.each<[string, content: object, shown: object]>([
  ['a list', {word: '好', pic: [picture]}, {word: '好', pictures: [picture]}],
  ['a list in a text in a text', {pic: JSON.stringify(JSON.stringify([picture]))}, {pictures: [picture]}],
  ["a file of the reader's phone", {pic: [{url: '/storage/secret.png'}, picture]}, {pictures: [picture]}],
  ['lists that cannot be read', {word: '好', pic: '[{', files: 7}, {word: '好', pictures: [], files: []}],
])('content with %s', (_, content, shown) => {
  expect(contentOf({content: JSON.stringify(content)})).toMatchObject(shown)
})

test('neither text nor address leaves its place in the HTML', () => {
  const pictures = [{url: 'https://a/b.png?x=1&y="onerror="alert(1)'}]
  const {quillContent} = JSON.parse(writeContent({word: '<b>&amp;', pictures, files: null}))
  expect(quillContent).toBe('<p>&lt;b&gt;&amp;amp;<img src="https://a/b.png?x=1&amp;y=&quot;onerror=&quot;alert(1)" /></p>')
})

test('pictures from the device are stored first, wherever they lie; the others stay', async () => {
  const kept = {url: 'https://a/old.png', params: {body: {width: 3}}}
  const updateGroupNotice = jest.fn(async (_notice: {content: string}) => ({code: 10200}))
  const upload = async (path: string) => (path === '/lost.png' ? undefined : {url: `https://a${path}`})
  const page = fakePage({upload, updateGroupNotice})
  const publish = (...paths: string[]) =>
    publishNotice(page, {...draft, pictures: [kept, ...paths.map(url => ({url}))]}, {notice: {id: 7, groupId: 'g'} as Notice})

  expect(await publish('/storage/1.png', '/lost.png')).toBe('请求失败')
  expect(updateGroupNotice).not.toHaveBeenCalled()
  expect(await publish('/storage/1.png', '/data/2.png')).toBeUndefined()
  const {word, pic} = JSON.parse(updateGroupNotice.mock.calls[0]![0].content)
  expect(word).toBe('放假')
  expect(pic[0]).toEqual(kept)
  const addresses = pic.slice(1).map(({url}: {url: string}) => url.split('?')[0])
  expect(addresses).toEqual(['https://a/storage/1.png', 'https://a/data/2.png'])
})

test('blanks are no notice, and a refusal without a word is no success', async () => {
  expect(await publishNotice(fakePage({}), {...draft, word: ' \n'})).toBe('请输入内容')
  const addGroupNotice = jest.fn(async () => ({code: 500, message: ''}))
  expect(await publishNotice(fakePage({addGroupNotice, allGroupNotice: async () => ({code: 10200})}), draft)).toBe('请求失败')
  expect(addGroupNotice).toHaveBeenCalledTimes(1)
})

test.each([
  ['was made', true, 1, 1],
  ['was made, begun before the list had come,', true, undefined, 1],
  ['was not made', false, 1, 2],
])('a notice whose answer was lost and which %s is there once', async (_, made, newest, sendings) => {
  const own = (id: number) => ({id, userId: 'me', content: JSON.stringify({word: '放假'})})
  // The same was said once before.
  const data = [own(1)]
  const addGroupNotice = jest.fn(async () => {
    if (made) data.push(own(2))
    throw new Error('lost')
  })
  const page = fakePage({addGroupNotice, allGroupNotice: async () => ({code: 10200, data})})
  const again = {...draft}
  expect(await publishNotice(page, again, {newest})).toBe('请求失败')
  expect(await publishNotice(page, again, {newest})).toBe(made ? undefined : '请求失败')
  expect(addGroupNotice).toHaveBeenCalledTimes(sendings)
})

test('a change that was made though its answer was lost is no failure', async () => {
  let data = {id: 7, content: ''}
  const updateGroupNotice = async (changed: typeof data) => {
    data = changed
    throw new Error('lost')
  }
  const page = fakePage({updateGroupNotice, getGroupNoticeById: async () => ({code: 10200, data})})
  expect(await publishNotice(page, draft, {notice: {id: 7} as Notice})).toBeUndefined()
})

test('a notice that is written anew goes out, though the answer to an equal one was lost', async () => {
  const data: object[] = []
  const addGroupNotice = jest.fn(async () => {
    data.push({id: data.length + 1, userId: 'me', content: JSON.stringify({word: '停电'})})
    if (data.length === 1) throw new Error('lost')
    return {code: 10200}
  })
  const page = fakePage({addGroupNotice, allGroupNotice: async () => ({code: 10200, data})})
  await publishNotice(page, {...draft, word: '停电'})
  expect(await publishNotice(page, {...draft, word: '停电'})).toBeUndefined()
  expect(addGroupNotice).toHaveBeenCalledTimes(2)
})

test('while the list of notices is refused a notice goes out once, but not again', async () => {
  const addGroupNotice = jest.fn(async () => {
    throw new Error('lost')
  })
  const page = fakePage({addGroupNotice, allGroupNotice: async () => ({code: 500, message: '服务暂不可用'})})
  const once = {...draft}
  await publishNotice(page, once, {newest: 0})
  await publishNotice(page, once, {newest: 0})
  expect(addGroupNotice).toHaveBeenCalledTimes(1)
})

test('a notice that is gone is no success', async () => {
  const getGroupNoticeById = async () => ({code: 10200, message: '操作成功', data: null})
  const {store, load} = createNoticeView(fakePage({getGroupNoticeById}), 7)
  await load()
  expect(store.getState()).toEqual({state: 'failed', message: '请求失败'})
})

test('a late word that a notice was read does not bring back what it said then', async () => {
  let read = () => {}
  const saveGroupNoticeRead = () => new Promise<void>(resolve => (read = resolve))
  let content = '旧'
  const getGroupNoticeById = async () => ({code: 10200, data: {id: 7, content}})
  const {store, load} = createNoticeView(fakePage({saveGroupNoticeRead, getGroupNoticeById, clearNoticeHint() {}}), 7)
  await load()
  const readFirst = read
  content = '新'
  await load()
  readFirst()
  await new Promise(setImmediate)
  expect(store.getState()).toMatchObject({notice: {content: '新', readCount: 0}})
  read()
  await new Promise(setImmediate)
  expect(store.getState()).toMatchObject({notice: {content: '新', readCount: 1}})
})

test('a notice is signed before it counts as read, and never after its page has gone', async () => {
  jest.useFakeTimers()
  const go2PostSignActivity = jest.fn()
  NativeModules.ToastExample = {go2PostSignActivity}
  const saveGroupNoticeRead = jest.fn(async () => {})
  let reply: object = {code: 20001, message: '请先签署'}
  const page = fakePage({saveGroupNoticeRead, getGroupNoticeById: async () => reply, clearNoticeHint() {}})
  const tells = jest.fn()
  const view = createNoticeView(page, 7, tells)

  await view.load()
  view.close()
  await jest.advanceTimersByTimeAsync(2000)
  expect(go2PostSignActivity).not.toHaveBeenCalled()
  await view.load()
  await jest.advanceTimersByTimeAsync(2000)
  expect(go2PostSignActivity).toHaveBeenCalledWith(7, 'g')
  expect(saveGroupNoticeRead).not.toHaveBeenCalled()

  reply = {code: 10200, data: {id: 7, groupId: 'g', content: ''}}
  DeviceEventEmitter.emit('EventNoticeSign', {code: true})
  await jest.advanceTimersByTimeAsync(0)
  expect(tells).toHaveBeenCalledWith('签署成功')
  expect(view.store.getState().state).toBe('ready')
  expect(saveGroupNoticeRead).toHaveBeenCalledTimes(1)
  jest.useRealTimers()
})
