import {AppEvents} from '../../hostpage/appEvents'
import {setServerTime} from '../../http/serverTime'
import {storeFile} from '../../http/upload'
import {peopleIn} from '../../people/person'
import {chinaTime} from '../../text/times'
import {overlays} from '../../ui/overlays/overlays'
import {ReportHttp} from '../http'
import {periodOfWeek, weekOf} from '../periods'
import {ReportSessionStore} from '../session'
import {askAheadForDraft, leaveDraft, openDraft, type Draft, type Opening} from './draft'
import type {ReportField} from './fields'

jest.mock('../http', () => ({ReportHttp: {get: jest.fn(), post: jest.fn()}}))
jest.mock('../../http/upload', () => ({...jest.requireActual('../../http/upload'), storeFile: jest.fn()}))

const user = {
  userId: 'me',
  userName: '陈志远',
  companyId: 'c',
  companyOpenId: 'co',
  positionName: '销售',
  departmentName: '华东',
}
const templateContent = JSON.stringify([
  {type: 'textarea', fieldName: 'done', titleVal: '今日完成', required: true, style: 7},
  {type: 'upload', fieldName: 'files', titleVal: '附件'},
])
const saved = {
  userId: 'me',
  userName: '陈志远',
  copierId: 'lin',
  copierName: '林',
  userDetail: {userName: '林晓', avatar: 'l.png'},
}

const contents = '/varnel-report/report/getReportDraft'
const keeps = '/report-manager-service/yqReport/cacheYqReport'
const submits = '/varnel-report/report/addReport'
const recalls = '/varnel-report/updateYqReport'

/** What was sent to a path, oldest first. */
const sentTo = (path: string): any[] =>
  jest
    .mocked(ReportHttp.post)
    .mock.calls.filter(([to]) => to === path)
    .map(([, body]) => body)
const filesIn = ({templateContent}: {templateContent: string}) => JSON.parse(templateContent)[1].fieldVal ?? []

let replies: Record<string, () => unknown>
const settle = () => jest.advanceTimersByTimeAsync(0)
/** By then a server has listed what it got, though its answer was lost. */
const untilListed = () => jest.advanceTimersByTimeAsync(2000)

/** An answer that comes when the test says so. */
function later() {
  const {promise, resolve} = Promise.withResolvers<unknown>()
  return {reply: () => promise, come: resolve}
}

async function open(opening: Partial<Opening> = {}): Promise<Draft> {
  const draft = openDraft({templateId: 't', ...opening})
  await settle()
  return draft
}
const field = (draft: Draft, at: number) => draft.form.now().fields[at] as ReportField

beforeEach(() => {
  jest.useFakeTimers({now: new Date('2024-03-10T12:00')})
  jest.clearAllMocks()
  ReportSessionStore.set({userInfo: {...ReportSessionStore.userInfo, ...user}})
  const draft = {
    reportDraft: {templateContent, reportName: '周报', commitCycle: 2},
    memberUserInfoList: [saved, saved],
  }
  replies = {
    [contents]: () => ({code: 10200, data: draft}),
    '/varnel-report/rn/report/recallReportDetail': () => ({code: 10200, data: draft}),
    '/file/upload/common/token': () => ({code: 10200, data: {host: 'h', dir: 'reports/'}}),
  }
  const answer = async (path: string) => (replies[path] ?? (() => ({code: 10200, message: '成功', data: {}})))() as any
  jest.mocked(ReportHttp.get).mockImplementation(answer)
  jest.mocked(ReportHttp.post).mockImplementation(answer)
  jest.mocked(storeFile).mockImplementation(async (_policy, _file, fields) => ({url: fields!.key!, size: 3}))
})
afterEach(() => jest.useRealTimers())

test('what a submission sends', async () => {
  const [proposed] = peopleIn('reportStaff', [{userId: 'wu', userName: '吴', avatar: 'w.png'}])
  const draft = await open({day: '2024-03-05', proposed})
  draft.answer(field(draft, 0), '拜访客户')
  draft.set({emergency: 3, tellsChat: true})
  expect(await draft.submit()).toEqual({sent: true, messages: ['成功']})
  const [{templateContent, ...body}] = sentTo(submits)
  expect(JSON.parse(templateContent)[0]).toMatchObject({fieldVal: '拜访客户', style: 7})
  expect(body).toEqual({
    compId: 'c',
    reportDate: '2024-03-05',
    reportName: '周报',
    userId: 'me',
    userName: '陈志远',
    companyOpenId: 'co',
    templateId: 't',
    reportType: 'weekly_paper',
    copiers: [
      {copierUserId: 'lin', copierUserName: '林晓'},
      {copierUserId: 'wu', copierUserName: '吴'},
    ],
    commitCycle: 2,
    emergency: 3,
    userPost: '销售',
    deptName: '华东',
    isSendImMsg: true,
    state: 2,
    imTeamOrUserList: [
      {toId: 'lin', toName: '林晓', scence: 1, toHeadPic: 'l.png'},
      {toId: 'wu', toName: '吴', scence: 1, toHeadPic: 'w.png'},
    ],
  })
})

test('a draft is kept after a pause and on leaving, also after a refusal, but not untouched nor after a success', async () => {
  await leaveDraft(await open())
  expect(sentTo(keeps)).toHaveLength(0)
  const draft = await open()
  expect(await draft.submit()).toEqual({sent: false, messages: ['今日完成不能为空']})
  draft.answer(field(draft, 0), '拜')
  jest.advanceTimersByTime(4000)
  draft.answer(field(draft, 0), '拜访')
  await jest.advanceTimersByTimeAsync(4999)
  expect(sentTo(keeps)).toHaveLength(0)
  await jest.advanceTimersByTimeAsync(1)
  expect(sentTo(keeps)).toHaveLength(1)

  replies[submits] = () => ({code: 1, message: '已截止'})
  expect(await draft.submit()).toEqual({sent: false, messages: ['已截止']})
  draft.answer(field(draft, 0), '拜访客户')
  await leaveDraft(draft)
  expect(sentTo(keeps)).toHaveLength(2)

  delete replies[submits]
  draft.answer(field(draft, 0), '拜访两家客户')
  await draft.submit()
  await jest.runAllTimersAsync()
  await leaveDraft(draft)
  expect(sentTo(keeps)).toHaveLength(2)
})

test.each([
  ['the last file', 0],
  ['the draft that is being kept', 1],
])('a submission is sent once, and waits for %s', async (_, last) => {
  const [storing, keeping] = [later(), later()]
  const arrivals = [() => storing.come({url: 'u'}), () => keeping.come({code: 10200, data: {}})]
  replies[keeps] = keeping.reply
  jest.mocked(storeFile).mockImplementationOnce(storing.reply as any)
  const heard = jest.fn()
  const off = AppEvents.$on('EventSortType', heard)
  const draft = await open()
  draft.answer(field(draft, 0), '拜访客户')
  await jest.advanceTimersByTimeAsync(5000)
  draft.attach(field(draft, 1), [{path: '/a b.pdf', name: 'ab.pdf'}])
  const taps = [draft.submit(), draft.submit()]
  arrivals[1 - last]!()
  await settle()
  expect(sentTo(submits)).toHaveLength(0)
  // A file that is added now would be missing in it.
  expect(draft.store.getState().sending).toBe(last === 1)
  arrivals[last]!()
  await Promise.all(taps)
  expect(sentTo(submits).map(filesIn)).toMatchObject([[{url: 'u', name: 'ab.pdf'}]])
  expect(heard).toHaveBeenCalledTimes(1)
  off()
})

test('a file that never arrives holds a submission up only until it is taken out', async () => {
  jest.mocked(storeFile).mockImplementationOnce(later().reply as any)
  const draft = await open()
  draft.answer(field(draft, 0), '拜访客户')
  draft.attach(field(draft, 1), [{path: '/a.pdf', name: 'a.pdf'}])
  const submission = draft.submit()
  await settle()
  draft.form.answer(field(draft, 1), [])
  expect(await submission).toMatchObject({sent: true})
})

test.each(['it waits for it', 'before', 'after its page was left'])(
  'a refused file stops the first submission and not the next one: %s',
  async when => {
    jest.mocked(storeFile).mockResolvedValueOnce(undefined)
    const draft = await open({templateId: when})
    draft.answer(field(draft, 0), '拜访客户')
    draft.attach(field(draft, 1), [{path: '/a.pdf', name: 'a.pdf'}])
    if (when === 'before') await draft.form.uploaded()
    if (when === 'after its page was left') await leaveDraft(draft)
    const again = await open({templateId: when})
    expect(await again.submit()).toEqual({sent: false, messages: ['1个文件上传失败，请重新添加']})
    expect(await again.submit()).toMatchObject({sent: true})
  },
)

test('a draft that was left gets its files, and is taken up again as it is', async () => {
  const storing = later()
  jest.mocked(storeFile).mockImplementationOnce(storing.reply as any)
  const draft = await open()
  draft.answer(field(draft, 0), '拜访客户')
  draft.attach(field(draft, 1), [
    {path: '/1/a#.png', name: 'a#.png'},
    {path: '/2/a#.png', name: 'a#.png'},
  ])
  await settle()
  const left = leaveDraft(draft)
  await settle()
  expect(sentTo(keeps).map(filesIn)).toMatchObject([[{name: 'a#.png'}]])
  expect(await open()).toBe(draft)
  storing.come({url: 'first'})
  await left
  expect(filesIn(sentTo(keeps).at(-1))).toMatchObject([{url: 'first', name: 'a#.png'}, {name: 'a#.png'}])
  const keys = jest.mocked(storeFile).mock.calls.map(([, , fields]) => fields?.key)
  expect(new Set(keys).size).toBe(2)
  await leaveDraft(draft)
  expect(await open()).not.toBe(draft)
})

test('what was written last is there again, though the page was left twice on a slow line', async () => {
  const [first, second] = [later(), later()]
  replies[keeps] = first.reply
  const draft = await open({templateId: 'slow'})
  draft.answer(field(draft, 0), '拜访')
  const left = leaveDraft(draft)
  await settle()
  expect(await open({templateId: 'slow'})).toBe(draft)
  draft.answer(field(draft, 0), '拜访客户')
  const leftAgain = leaveDraft(draft)
  replies[keeps] = second.reply
  first.come({code: 10200, data: {}})
  await left
  expect(await open({templateId: 'slow'})).toBe(draft)
  void leaveDraft(draft)
  second.come({code: 10200, data: {}})
  await leftAgain
})

test('a file that arrives while its draft is being kept is kept, too', async () => {
  const [storing, keeping] = [later(), later()]
  jest.mocked(storeFile).mockImplementationOnce(storing.reply as any)
  replies[keeps] = keeping.reply
  const draft = await open({templateId: 'file'})
  draft.attach(field(draft, 1), [{path: '/a.pdf', name: 'a.pdf'}])
  const left = leaveDraft(draft)
  await settle()
  storing.come({url: 'u'})
  await settle()
  keeping.come({code: 10200, data: {}})
  await left
  expect(filesIn(sentTo(keeps).at(-1))).toMatchObject([{url: 'u'}])
})

test('pages for different days write one draft, as the server keeps only one; a day that the user has chosen stays', async () => {
  const storing = later()
  jest.mocked(storeFile).mockImplementationOnce(storing.reply as any)
  const dayOf = (draft: Draft) => draft.store.getState().period.date
  const draft = await open()
  draft.attach(field(draft, 1), [{path: '/a.pdf', name: 'a.pdf'}])
  const left = leaveDraft(draft)
  expect(await open({day: '2024-03-05'})).toBe(draft)
  expect(dayOf(draft)).toBe('2024-03-05')
  draft.answer(field(draft, 0), '补交')
  draft.setPeriod({date: '2024-03-06', shown: '2024-03-06'})
  const leftAgain = leaveDraft(draft)
  expect(dayOf(await open({day: '2024-03-07'}))).toBe('2024-03-06')
  storing.come({url: 'u'})
  await Promise.all([left, leftAgain])
  const last = sentTo(keeps).at(-1)
  expect([JSON.parse(last.templateContent)[0].fieldVal, filesIn(last)]).toMatchObject(['补交', [{url: 'u'}]])
})

test('a report is about the right day, also where the phone’s clock is two days ahead', async () => {
  setServerTime('Fri, 08 Mar 2024 04:00:00 GMT')
  const draft = await open({templateId: 'clock'})
  setServerTime(new Date().toUTCString())
  expect(draft.store.getState().period.date).toBe('2024-03-08')
})

test('a recalled report is changed under its id; another template begins a report of its own', async () => {
  const draft = await open({reportId: '7'})
  draft.answer(field(draft, 0), '更正')
  await leaveDraft(draft)
  expect(sentTo(recalls)).toMatchObject([{id: '7', state: 0}])
  const other = await open({templateId: 'u'})
  other.answer(field(other, 0), '新')
  await other.submit()
  expect(sentTo(submits)).toMatchObject([{templateId: 'u'}])
  expect(sentTo(submits)[0]).not.toHaveProperty('id')
})

test.each([
  [undefined, []],
  [{code: 1, message: '登录已失效'}, ['草稿未保存：登录已失效']],
])('what couldn’t be kept on leaving is there again, and the reason is told: %j', async (reply, told) => {
  const toast = jest.spyOn(overlays, 'toast')
  replies[keeps] = () => reply
  const draft = await open()
  draft.answer(field(draft, 0), '拜访客户')
  await leaveDraft(draft)
  expect(toast.mock.calls.map(([text]) => text)).toEqual(told)
  expect(await open()).toBe(draft)
})

test.each([{userId: 'other'}, {companyId: 'other'}])(
  'nothing is kept or sent under another login, and all is there again: %p',
  async login => {
    const storing = later()
    jest.mocked(storeFile).mockImplementationOnce(storing.reply as any)
    const draft = await open()
    draft.answer(field(draft, 0), '拜访客户')
    draft.attach(field(draft, 1), [{path: '/a.pdf', name: 'a.pdf'}])
    const submission = draft.submit()
    ReportSessionStore.set({userInfo: {...ReportSessionStore.userInfo, ...login}})
    storing.come({url: 'u'})
    expect(await submission).toBeUndefined()
    await leaveDraft(draft)
    expect([...sentTo(keeps), ...sentTo(submits)]).toEqual([])
    expect(await open()).not.toBe(draft)
    ReportSessionStore.set({userInfo: {...ReportSessionStore.userInfo, ...user}})
    expect(await open()).toBe(draft)
  },
)

test('a draft that is opened while it is being sent tells when it was', async () => {
  const sending = later()
  replies[submits] = sending.reply
  const draft = await open()
  draft.answer(field(draft, 0), '拜访客户')
  const submission = draft.submit()
  void leaveDraft(draft)
  expect(await open()).toBe(draft)
  sending.come({code: 10200})
  await submission
  expect(draft.store.getState().state).toBe('sent')
  expect(await open()).not.toBe(draft)
})

test('a report whose answer was lost is found again after its page was left for long, and doesn’t come back as a draft', async () => {
  const reports = '/varnel-report/rn/report/getMyReport'
  replies[submits] = () => undefined
  const first = await open({templateId: 'lost'})
  first.answer(field(first, 0), '拜访客户')
  await jest.advanceTimersByTimeAsync(5000)
  expect(await first.submit()).toMatchObject({sent: false})
  const createtime = chinaTime(Date.now() + 2000)
  const detail = {report: {templateContentList: [{title: '今日完成', value: '拜访客户'}]}}
  replies[reports] = () => ({code: 10200, data: {data: [{id: 9, reportType: 'lost', state: 2, createtime, detail}]}})
  await leaveDraft(first)
  // The server has dropped the one that was kept before.
  expect(sentTo(keeps)).toHaveLength(2)

  await jest.advanceTimersByTimeAsync(3_600_000)
  const again = await open({templateId: 'lost'})
  again.answer(field(again, 0), '拜访客户')
  expect(await again.submit()).toMatchObject({sent: true})
  expect(sentTo(submits)).toHaveLength(1)
  expect(JSON.parse(sentTo(keeps).at(-1).templateContent)[0].fieldVal).toBe('')
  // It isn't emptied before the user's eyes.
  expect(again.form.now().answers).toEqual({done: '拜访客户'})
})

test('a report on which the server still works after the line broke isn’t sent once more', async () => {
  replies[submits] = () => undefined
  const draft = await open({templateId: 'broken'})
  draft.answer(field(draft, 0), '拜访客户')
  expect(await draft.submit()).toMatchObject({sent: false})
  const second = draft.submit()
  await jest.advanceTimersByTimeAsync(1000)
  const detail = {report: {templateContentList: [{title: '今日完成', value: '拜访客户'}]}}
  const item = {id: 51, reportType: 'broken', state: 2, createtime: chinaTime(Date.now()), detail}
  replies['/varnel-report/rn/report/getMyReport'] = () => ({code: 10200, data: {data: [item]}})
  await jest.advanceTimersByTimeAsync(1000)
  expect(await second).toMatchObject({sent: true})
  expect(sentTo(submits)).toHaveLength(1)
})

test('a weekly report whose answer was lost is found again, though its week is filed under another day by now', async () => {
  replies[submits] = () => undefined
  const draft = await open({templateId: 'weekly'})
  draft.answer(field(draft, 0), '按期上线')
  await draft.submit()
  await untilListed()
  const detail = {report: {templateContentList: [{title: '今日完成', value: '按期上线'}]}}
  const item = {id: 31, reportType: 'weekly', state: 2, createtime: chinaTime(Date.now()), detail}
  replies['/varnel-report/rn/report/getMyReport'] = () => ({code: 10200, data: {data: [item]}})
  // On a Sunday that is the Friday before.
  draft.setPeriod(periodOfWeek(weekOf(new Date()), new Date()))
  expect(await draft.submit()).toEqual({sent: true, messages: ['提交成功']})
  expect(sentTo(submits).map(({reportDate}) => reportDate)).toEqual(['2024-03-10'])
})

test.each([
  ['other', '回访客户'],
  ['the same', '按期上线'],
])('of two weeks whose answers were lost, the first one isn’t sent again either: with %s words', async (templateId, second) => {
  replies[submits] = () => undefined
  const draft = await open({templateId})
  const send = (text: string, monday: string) => {
    draft.answer(field(draft, 0), text)
    draft.setPeriod(periodOfWeek(weekOf(new Date(monday)), new Date()))
    return draft.submit()
  }
  await send('按期上线', '2024-02-26')
  await untilListed()
  await send(second, '2024-03-04')
  const detail = {report: {templateContentList: [{title: '今日完成', value: '按期上线'}]}}
  const item = {id: 71, reportType: templateId, state: 2, createtime: chinaTime(Date.now()), detail}
  replies['/varnel-report/rn/report/getMyReport'] = () => ({code: 10200, data: {data: [item]}})
  await untilListed()
  expect(await send('按期上线', '2024-02-26')).toEqual({sent: true, messages: ['提交成功']})
  expect(sentTo(submits)).toHaveLength(2)
})

test('a report for a chosen week whose answer was lost isn’t sent for the present one when it is opened again', async () => {
  replies[submits] = () => undefined
  const draft = await open({templateId: 'chosen'})
  // Others were lost before: one for the present week, and one with the same words.
  for (const [text, monday] of [
    ['回访客户', '2024-03-04'],
    ['按期上线', '2024-02-19'],
    ['按期上线', '2024-02-26'],
  ] as const) {
    draft.answer(field(draft, 0), text)
    draft.setPeriod(periodOfWeek(weekOf(new Date(monday)), new Date()))
    await draft.submit()
    await untilListed()
  }
  await leaveDraft(draft)
  const detail = {report: {templateContentList: [{title: '今日完成', value: '按期上线'}]}}
  const item = {id: 61, reportType: 'chosen', state: 2, createtime: chinaTime(Date.now()), detail}
  replies['/varnel-report/rn/report/getMyReport'] = () => ({code: 10200, data: {data: [item]}})
  const report = {id: 61, commitCycle: 2, reportCycle: '2024.02.26-2024.03.03'}
  replies['/varnel-report/rn/report/getReportById'] = () => ({code: 10200, data: {report}})
  const again = await open({templateId: 'chosen'})
  again.answer(field(again, 0), '按期上线')
  expect(await again.submit()).toEqual({
    sent: false,
    messages: ['修改前的汇报（2024-02-26 - 2024-03-03）已提交，请在“我的汇报”中查看'],
  })
  again.answer(field(again, 0), '回访客户')
  delete replies[submits]
  expect(await again.submit()).toMatchObject({sent: true})
  expect(sentTo(submits).map(({reportDate}) => reportDate)).toEqual(['2024-03-08', '2024-02-23', '2024-03-01', '2024-03-10'])
})

test.each([
  ['new', {}, submits],
  ['recalled', {reportId: '7'}, recalls],
])('a %s report that was changed after its answer was lost doesn’t go out twice unasked', async (_, opening, path) => {
  replies[path] = () => undefined
  const draft = await open(opening)
  draft.answer(field(draft, 0), '拜仿客户')
  await draft.submit()
  await untilListed()
  const detail = {report: {templateContentList: [{title: '今日完成', value: '拜仿客户'}]}}
  const item = {id: 7, reportType: 't', state: 2, createtime: chinaTime(Date.now()), detail}
  replies['/varnel-report/rn/report/getMyReport'] = () => ({code: 10200, data: {data: [item]}})
  replies['/varnel-report/rn/report/getReportById'] = () => ({code: 10200, data: {report: item}})
  draft.answer(field(draft, 0), '拜访客户')
  expect(await draft.submit()).toEqual({sent: false, messages: [expect.stringContaining('已提交，请在“我的汇报”中查看')]})
  expect(sentTo(path)).toHaveLength(1)
  // He has recalled it once more.
  item.state = 0
  expect(await draft.submit()).toMatchObject({sent: false})
  await untilListed()
  delete replies[path]
  expect(await draft.submit()).toMatchObject({sent: true})
  expect(sentTo(path)).toHaveLength(3)
  expect(JSON.parse(sentTo(path).at(-1).templateContent)[0].fieldVal).toBe('拜访客户')
})

test('a report that is looked for doesn’t go out under the login that has come meanwhile, nor twice later', async () => {
  replies[submits] = () => undefined
  const draft = await open({templateId: 'login'})
  draft.answer(field(draft, 0), '拜访客户')
  await draft.submit()
  await untilListed()
  const looking = later()
  replies['/varnel-report/rn/report/getMyReport'] = looking.reply
  const submission = draft.submit()
  await settle()
  ReportSessionStore.set({userInfo: {...ReportSessionStore.userInfo, companyId: 'other'}})
  const detail = {report: {templateContentList: [{title: '今日完成', value: '拜访客户'}]}}
  const item = {id: 41, reportType: 'login', state: 2, createtime: chinaTime(Date.now()), detail}
  looking.come({code: 10200, data: {data: [item]}})
  expect(await submission).toBeUndefined()
  ReportSessionStore.set({userInfo: {...ReportSessionStore.userInfo, ...user}})
  expect(await draft.submit()).toEqual({sent: true, messages: ['提交成功']})
  expect(sentTo(submits)).toHaveLength(1)
})

test.each([
  ['about another day', {id: 21, state: 2, reportCycle: '2024.02.26-2024.03.03'}],
  ['that was recalled since', {id: 22, state: 0, reportCycle: '2024.03.04-2024.03.10'}],
])('a report isn’t taken for one with the same words %s', async (_, other) => {
  const draft = await open({day: '2024-03-05'})
  draft.answer(field(draft, 0), '值班')
  replies[submits] = () => undefined
  expect(await draft.submit()).toMatchObject({sent: false})
  await untilListed()
  const detail = {report: {templateContentList: [{title: '今日完成', value: '值班'}]}}
  const item = {...other, reportType: 't', createtime: chinaTime(Date.now()), detail}
  replies['/varnel-report/rn/report/getMyReport'] = () => ({code: 10200, data: {data: [item]}})
  replies['/varnel-report/rn/report/getReportById'] = () => ({code: 10200, data: {report: {...other, commitCycle: 2}}})
  delete replies[submits]
  expect(await draft.submit()).toMatchObject({sent: true})
  expect(sentTo(submits)).toHaveLength(2)
})

test('a recalled report whose answer was lost isn’t sent again, however many were written since', async () => {
  replies[recalls] = () => undefined
  const draft = await open({reportId: '7'})
  draft.answer(field(draft, 0), '更正')
  expect(await draft.submit()).toMatchObject({sent: false})
  await untilListed()
  replies['/varnel-report/rn/report/getReportById'] = () => ({code: 10200, data: {report: {id: 7, state: 2}}})
  expect(await draft.submit()).toMatchObject({sent: true})
  expect(sentTo(recalls)).toHaveLength(1)
})

test.each([
  ['', '更正', []],
  [
    ', and the user hears that a change is too late',
    '再次更正',
    ['草稿未保存：修改前的汇报（2024-03-04 - 2024-03-10）已提交，请在“我的汇报”中查看'],
  ],
])('a recalled report that has arrived without an answer isn’t taken back by its draft%s', async (_, text, told) => {
  const toast = jest.spyOn(overlays, 'toast')
  const heard = jest.fn()
  const off = AppEvents.$on('reportSentQuietly', heard)
  replies[recalls] = () => undefined
  const draft = await open({reportId: '8'})
  draft.answer(field(draft, 0), '更正')
  await draft.submit()
  await untilListed()
  delete replies[recalls]
  replies['/varnel-report/rn/report/getReportById'] = () => ({code: 10200, data: {report: {id: 8, state: 2}}})
  draft.answer(field(draft, 0), text)
  await leaveDraft(draft)
  expect(sentTo(recalls).map(({state}) => state)).toEqual([2])
  expect(toast.mock.calls.map(([word]) => word)).toEqual(told)
  // The feed shows its new text.
  expect(heard).toHaveBeenCalled()
  off()
})

test('a recalled report that can’t be read isn’t overwritten', async () => {
  const data = {reportDraft: {templateContent: templateContent.slice(0, -1)}, memberUserInfoList: [saved]}
  replies['/varnel-report/rn/report/recallReportDetail'] = () => ({code: 10200, data})
  const draft = await open({reportId: '7'})
  await draft.submit()
  await leaveDraft(draft)
  expect(sentTo(recalls)).toEqual([])
})

test('a draft is asked for ahead of its page only while nothing newer than the server’s stands here', async () => {
  const asked = () => jest.mocked(ReportHttp.get).mock.calls.filter(([path]) => path === contents).length
  const keeping = later()
  replies[keeps] = keeping.reply
  const draft = await open()
  draft.answer(field(draft, 0), '拜访客户')
  const left = leaveDraft(draft)
  void askAheadForDraft('t')
  expect(asked()).toBe(1)
  keeping.come({code: 10200, data: {}})
  await left
  void askAheadForDraft('t')
  expect(asked()).toBe(2)
})
