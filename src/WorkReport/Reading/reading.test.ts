import {AppEvents} from '../../hostpage/appEvents'
import type {Answer} from '../../http/envelope'
import {ReportHttp} from '../http'
import {ReportSessionStore} from '../session'
import * as actions from './actions'
import {createReportList} from './reportList'
import {fromFeed, Reports, type Report} from './reports'

jest.mock('../http', () => ({ReportHttp: {get: jest.fn(), post: jest.fn()}}))

const me = {fromId: 'me', fromName: '陈志远', fromAvatar: 'c.png'}
const item = (id: number, more: object = {}) => ({
  id,
  reportType: 't',
  userId: 'lin',
  userDetail: {compId: 'c'},
  state: 2,
  ...more,
})
const sent = () => jest.mocked(ReportHttp.post).mock.calls

let code: number
beforeEach(() => {
  jest.clearAllMocks()
  code = 10200
  const user = {userId: 'me', userName: '陈志远', avatar: 'c.png'}
  ReportSessionStore.set({userInfo: {...ReportSessionStore.userInfo, ...user}})
  jest.mocked(ReportHttp.post).mockImplementation(async () => ({code, message: '成功', data: {} as any}))
  jest.mocked(ReportHttp.get).mockImplementation(async () => ({code: 1, data: undefined as any}))
  Reports.forget()
  Reports.learn([item(1)].map(fromFeed))
})

const hour = 3_600_000
const report = (state: number, age: number): Report => {
  const createtime = new Date(Date.now() - age).toISOString()
  return fromFeed(item(1, {state, createtime}))
}

test.each<[what: string, state: number, age: number, from: string, recall: boolean, change: boolean]>([
  ['an own one of today', 2, 23 * hour, 'mine', true, false],
  ['an own one of yesterday', 1, 24 * hour, 'mine', false, false],
  ['an own one, recalled', 0, 99 * hour, 'mine', false, true],
  ['a colleague’s', 2, hour, 'other', false, false],
  ['a colleague’s, recalled', 0, hour, 'other', false, false],
])('%s can be recalled or changed', (_, state, age, from, recall, change) => {
  const one = report(state, age)
  expect([actions.may.recall(one, from), actions.may.change(one, from)]).toEqual([recall, change])
})

test('two quick hearts count once, and the next one takes it back', async () => {
  const taps = [actions.toggleLike(1), actions.toggleLike(1)]
  expect(await Promise.all(taps)).toMatchObject([{done: true, message: '成功'}, undefined])
  const body = {type: 't', typeId: 1, ...me, likeNum: 1}
  expect(sent()).toEqual([['/varnel-report/like/addLike', body]])
  expect(Reports.get(1)!.likes).toEqual([me])
  await actions.toggleLike(1)
  expect(sent()[1]).toEqual(['/varnel-report/like/deleteLikeNumById', body])
  expect(Reports.get(1)!.likes).toEqual([])
})

test.each([
  ['whose answer was lost', undefined, ''],
  ['that was given on another device', {code: 1, message: '已点赞', data: null}, '已点赞'],
])('a heart %s shows as the server has it', async (_, reply, message) => {
  jest.mocked(ReportHttp.post).mockResolvedValueOnce(reply)
  jest.mocked(ReportHttp.get).mockResolvedValueOnce({code, data: [me] as any})
  expect(await actions.toggleLike(1)).toMatchObject({done: false, message})
  expect(actions.isLiked(Reports.get(1)!)).toBe(true)
})

test.each([
  ['has arrived', 0, true],
  ['never arrived', 2, false],
])('a recall without an answer that %s', async (_, state, done) => {
  const calendar = jest.fn()
  const off = AppEvents.$on('ownReportsChanged', calendar)
  jest
    .mocked(ReportHttp.post)
    .mockResolvedValueOnce(undefined)
    .mockResolvedValueOnce({code, data: {report: item(1, {state})} as any})
  expect(await actions.recall(1)).toMatchObject({done})
  off()
  expect(Reports.get(1)!.state).toBe(state)
  expect(calendar).toHaveBeenCalledTimes(done ? 1 : 0)
})

test('a refusal changes nothing and says why', async () => {
  code = 1
  expect(await actions.recall(1)).toMatchObject({done: false, message: '成功'})
  expect(Reports.get(1)!.state).toBe(2)
})

test('what the detail page learns reaches the card, and takes nothing from it', async () => {
  const data = {report: {id: 1, state: 0}, like: [me]}
  jest.mocked(ReportHttp.post).mockResolvedValue({code, data} as any)
  const heard = jest.fn()
  const off = AppEvents.$on('EventDetailType', heard)
  await actions.readReport(2, {to: 'pre', in: 'mine'})
  off()
  expect(sent()[0]![1]).toMatchObject({id: 2, dataType: 'pre', queryType: 1})
  expect(Reports.get(1)).toMatchObject({state: 0, likes: [me], author: {companyId: 'c'}})
  expect(heard).toHaveBeenCalledWith({refresh: true})
})

test('lists hear of a report that is gone, and of none that the line has lost', async () => {
  const heard = jest.fn()
  const off = AppEvents.$on('EventDetailType', heard)
  jest.mocked(ReportHttp.post).mockResolvedValueOnce(undefined)
  await actions.readReport(1)
  expect(heard).not.toHaveBeenCalled()
  jest.mocked(ReportHttp.post).mockResolvedValueOnce({code: 1, message: '汇报不存在或已删除', data: null})
  await actions.readReport(1)
  off()
  expect(heard).toHaveBeenCalledTimes(1)
})

test('what was asked for before a reading, a heart or a deletion takes none of them back, and tells the rest', async () => {
  Reports.learn([item(2)].map(fromFeed))
  const {promise: answered, resolve: answer} = Promise.withResolvers<void>()
  const reply = (data: object): Promise<any> => answered.then(() => ({done: true, code: 10200, data}))
  const told = item(1, {readState: 1, detail: {report: {templateContentList: [{title: '今日完成工作', value: '上线'}]}}})
  const list = createReportList(() => reply({data: [told, item(2), item(3)], total: 3}))
  for (const id of [1, 2]) jest.mocked(ReportHttp.post).mockReturnValueOnce(reply({report: item(id), like: []}))
  const loaded = [actions.readReport(1), actions.readReport(2), list.pager.first()]
  await actions.toggleLike(1)
  await actions.remove(2)
  answer()
  await Promise.all(loaded)
  expect([1, 2, 3].map(id => Reports.get(id)?.likes.length)).toEqual([1, undefined, 0])
  expect(Reports.get(1)).toMatchObject({isUnread: false, firstField: {value: '上线'}})
})

test('an answer that a newer one has overtaken is dropped, and so is what another user was told', async () => {
  const answers: ((likes: object[]) => void)[] = []
  jest
    .mocked(ReportHttp.get)
    .mockImplementation(() => new Promise<any>(resolve => answers.push(data => resolve({code: 10200, data}))))
  const read = [actions.readLikes(1), actions.readLikes(1)]
  answers[1]!([me])
  await read[1]
  answers[0]!([])
  await read[0]
  expect(Reports.get(1)!.likes).toEqual([me])
  const askedAt = Reports.time()
  Reports.forget()
  Reports.learn([item(1)].map(fromFeed), askedAt)
  expect(Reports.get(1)).toBeUndefined()
})

test('tags can be saved once both lists have come, and go out as the server’s own list has them', async () => {
  let codeOfTicks = 1
  const all = [
    {tagId: 1, tagValue: '重要', colour: 'red'},
    {tagId: 2, tagValue: '客户'},
  ]
  jest
    .mocked(ReportHttp.get)
    .mockImplementation(async (path): Promise<any> =>
      path.includes('AndReport') ? {code: codeOfTicks, data: [{tagId: 1, tagValue: '重要'}]} : {code: 10200, data: all},
    )
  await expect(actions.readTags(1)).rejects.toThrow('请求失败')
  codeOfTicks = 10200
  await actions.setTags(1, await actions.readTags(1))
  expect(sent()[0]![1]).toEqual({userId: 'me', tagList: [{...all[0], checked: true}], id: 1})
  const newer = {tagId: 3, tagValue: '刚加的'}
  all.push(newer)
  await actions.deleteTags(1, [1])
  expect(sent()[1]![1]).toEqual({userId: 'me', tagList: [all[1], newer].map(tag => ({...tag, checked: false}))})
})

const answerWith = (data: object[], total: number): Answer => ({done: true, code: 10200, message: '', data: {data, total}})

test('deleted reports leave the list and its total, and the next page passes nobody over', async () => {
  const all = Array.from({length: 35}, (_, at) => item(at + 1))
  const asked: number[] = []
  const list = createReportList(async page => {
    asked.push(page)
    return answerWith(all.slice(10 * (page - 1), 10 * page), all.length)
  })
  await list.pager.first()
  await list.pager.more()
  for (const {id} of all.splice(2, 11)) await actions.remove(id)
  expect(list.total()).toBe(24)
  for (let page = 0; page < 3; page += 1) await list.pager.more()
  expect(asked).toEqual([1, 2, 1, 2, 3])
  expect(list.store.getState().ids).toEqual(all.map(({id}) => id))
  expect(list.pager.store.getState().ended).toBe(true)
})

test.each([
  ['says how many there are', 1],
  ['doesn’t say how many there are', 0],
])('where the server %s, a list goes on to its end, past a page of known reports too', async (_, counts) => {
  const all = Array.from({length: 25}, (_, at) => item(at + 1))
  const asked: number[] = []
  const list = createReportList(async page => {
    asked.push(page)
    return answerWith(all.slice(10 * (page - 1), 10 * page), counts * all.length)
  })
  await list.pager.first()
  all.unshift(...Array.from({length: 10}, (_, at) => item(at + 101)))
  await list.pager.more()
  expect(list.store.getState().ids).toHaveLength(20)
  await list.pager.more()
  await list.pager.more()
  expect(asked).toEqual([1, 2, 3, 4])
})

test('a list of unread reports, read from its middle, keeps its place and passes nobody over', async () => {
  const unread = Array.from({length: 35}, (_, at) => item(at + 1, {readState: 1}))
  const list = createReportList(async page => answerWith(unread.slice(10 * (page - 1), 10 * page), unread.length), {
    holds: ({isUnread}) => isUnread,
  })
  await list.pager.first()
  await list.pager.more()
  for (const id of [14, 3, 12]) {
    Reports.patch(id, {isUnread: false})
    unread.splice(
      unread.findIndex(report => report.id === id),
      1,
    )
    await list.renew()
  }
  expect(list.store.getState().ids).toEqual(unread.slice(0, 17).map(({id}) => id))
  while (!list.pager.store.getState().ended) await list.pager.more()
  expect(list.store.getState().ids).toEqual(unread.map(({id}) => id))
})

test('a report that is read while the next page is on its way passes nobody over', async () => {
  const unread = Array.from({length: 25}, (_, at) => item(at + 1, {readState: 1}))
  const list = createReportList(async page => answerWith(unread.slice(10 * (page - 1), 10 * page), unread.length), {
    holds: ({isUnread}) => isUnread,
  })
  await list.pager.first()
  const more = list.pager.more()
  Reports.patch(3, {isUnread: false})
  unread.splice(2, 1)
  await more
  while (!list.pager.store.getState().ended) await list.pager.more()
  expect(list.store.getState().ids).toEqual(unread.map(({id}) => id))
})

test('a list that has begun anew drops what was asked for before', async () => {
  const answers: ((data: object[]) => void)[] = []
  const list = createReportList(() => new Promise(resolve => answers.push(data => resolve(answerWith(data, data.length)))))
  const first = list.pager.first()
  answers[0]!([item(1)])
  await first
  const renewed = list.renew()
  list.reset()
  const loaded = list.pager.first()
  answers[2]!([item(3)])
  await loaded
  answers[1]!([item(2)])
  await renewed
  expect(list.store.getState().ids).toEqual([3])
})
