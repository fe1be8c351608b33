import {attach, newAttachment} from '../../files/uploads'
import {SUCCESS} from '../../http/envelope'
import {peopleIn} from '../../people/person'
import {overlays} from '../../ui/overlays/overlays'
import {ApprovalSessionStore} from '../session'
import {leaveApplication, openApplication, type Application} from './application'
import {pickedAssignees} from './approvers'
import {insertion} from './flow'
import {copiedTo, isLost, isWayKnown, shownFlow} from './way'

type Body = Record<string, any>
/** What a call answers: the data, or the whole reply where it has a code. */
type Answers = Record<string, (body: Body) => unknown>

let mockAnswers: Answers = {}
const mockSent: [call: string, body: Body][] = []
const mockCall = async (path: string, body: Body) => {
  const call = path.replace(/\?.*/, '').split('/').at(-1)!
  mockSent.push([call, structuredClone(body)])
  const answer = await mockAnswers[call]?.(body)
  const isReply = typeof answer === 'object' && answer !== null && ('code' in answer || 'told' in answer)
  return answer === undefined ? undefined : isReply ? answer : {code: SUCCESS, data: answer}
}
jest.mock('../http', () => {
  const call = (path: string, body: Body) => mockCall(path, body)
  return {ApprovalHttp: {get: call, post: call}}
})

const sent = (call: string) => mockSent.filter(([name]) => name === call).map(([, body]) => body)

const me = {
  userId: 'u1',
  userName: '陈晓',
  staffId: 's1',
  companyId: 'c1',
  companyOpenId: '',
  avatar: 'me.png',
  platformOpenId: 'p1',
  openCompId: 'oc1',
}

const params = {templateId: 't', apprevalId: 'm'}
const widgets = [
  {type: 'radio', fieldName: 'kind', titleVal: '类型', option: [{value: '年假'}, {value: '事假'}]},
  {type: 'number', fieldName: 'days', titleVal: '天数', required: true},
]
const templateContent = JSON.stringify(widgets)

const staff = (id: string) => ({id, userId: `u-${id}`, userName: id, avatar: `${id}.png`})
const node = (nodeId: string, type: string, properties: object = {}) => ({
  nodeId,
  type,
  name: nodeId,
  prevId: 'stale',
  properties,
})
const fixed = (assignee: string) => ({groupType: 'level_menber', approvals: [{assignee, assigneeUserName: assignee}]})

/** A newer engine's model with one approver, who depends on the kind of leave. */
const model = ({runVarMap}: Body) => ({
  templateInfoList: [{templateContent, templateName: '请假'}],
  widgetConditionList: [{fieldName: 'kind', titleVal: '类型'}],
  treeModelNodeList: [node('S', 'start'), node('A', 'approver', fixed(runVarMap.kind ?? 'boss')), node('E', 'end')],
  globalCcUserList: [{ccStaffId: 'hr', ccUserId: 'u-hr', ccUserName: 'hr'}],
  synchronizeIm: 1,
  property: {customFlow: 1},
})

beforeEach(() => {
  ApprovalSessionStore.set({userInfo: me})
  mockSent.length = 0
  mockAnswers = {
    type: () => 'bpmn',
    findByOpenIdAndCompanyOpenIdToApprove: () => ({
      companyId: 'c1',
      companyName: '公司',
      userId: 'u1',
      userName: '陈晓',
      openId: 'o1',
    }),
    info: model,
    gets: ({ids}) => ids.split(',').map(staff),
    array: () => null,
  }
})

afterEach(() => jest.useRealTimers())

/** By then a server has listed what it got, though its answer was lost. */
const untilListed = () => jest.advanceTimersByTimeAsync(2000)

const field = ({now}: Application, id: string) => now().fields.find(one => one.id === id)!
const approvers = ({now}: Application) =>
  shownFlow(now()).map(({properties}) => properties?.approvals?.map(({assignee}) => assignee).join())

const nodeOf = ({now}: Application, id: string) => shownFlow(now()).find(({nodeId}) => nodeId === id)!
const pick = (application: Application, id: string, approvals: ReturnType<typeof pickedAssignees>) =>
  application.edit({does: 'pick', node: nodeOf(application, id), approvals})

test('an approval goes the way of the last value, with all that was changed by hand', async () => {
  const application = await openApplication(params)
  application.answer(field(application, 'days'), '2')
  application.copyTo(peopleIn('staff', [staff('friend')]))
  application.tellChat(false)
  application.answer(field(application, 'kind'), '事假')
  expect(await application.submit()).toBeUndefined()

  const value = {fieldType: 'radio', fieldText: '类型', fieldName: 'kind', fieldValue: '事假', otherType: 0}
  const approval = {assignee: '事假', assigneeUserName: '事假', assigneeUserId: 'u-事假', avatar: '事假.png'}
  const linked = {childNode: null, type: 'approver', name: 'A', nodeId: 'A', prevId: 'S'}
  expect(sent('array')).toEqual([
    {
      templateName: '请假',
      templateId: 't',
      applyFilesList: [],
      applyValuesList: [value, {fieldType: 'number', fieldText: '天数', fieldName: 'days', fieldValue: 2, otherType: 0}],
      conditionNodeList: null,
      globalCcUserList: [
        {ccUserName: 'friend', ccUserId: 'u-friend', ccStaffId: 'friend', ccMemberId: '', ccOpenStaffId: '', ccOpenUserId: ''},
      ],
      modelId: 'm',
      operator: {
        businessKey: 'cbjlwxizibef',
        compId: 'c1',
        compName: '公司',
        staffId: 's1',
        userId: 'u1',
        userName: '陈晓',
        openId: 'o1',
        openUserId: 'p1',
      },
      treeModelNodeList: [
        expect.objectContaining({nodeId: 'S', prevId: null}),
        {...linked, properties: {groupType: 'level_menber', processDesText: '', approvals: [approval]}},
        expect.objectContaining({nodeId: 'E', prevId: 'A'}),
      ],
      reapply: 1,
      synchronizeIm: 0,
    },
  ])
})

test('restored values ask for their way first, and without it nothing is sent', async () => {
  const applyValuesList = [
    {fieldName: 'kind', fieldValue: '事假'},
    {fieldName: 'days', fieldValue: 3},
  ]
  mockAnswers.info = body => (body.runVarMap.kind ? undefined : {...model(body), applyValuesList})
  const application = await openApplication({...params, processId: 'old'})
  expect(await application.submit()).toBe('')
  expect(sent('array')).toEqual([])
  mockAnswers.info = model
  expect(await application.submit()).toBeUndefined()
  expect(approvers(application)).toEqual([undefined, '事假'])
  expect(sent('info').at(-1)).toMatchObject({runVarMap: {kind: '事假'}, processId: 'old'})
})

test.each<[string, Answers, string]>([
  [
    'no approver',
    {info: body => ({...model(body), treeModelNodeList: [node('S', 'start'), node('E', 'end')]})},
    '请检查节点是否有审批人',
  ],
  ['no way', {info: body => ({code: 10300, data: model(body)})}, '请检查节点是否有审批人'],
  ['a refusal', {array: () => ({code: 10300, message: '余额不足', data: null})}, '余额不足'],
])('with %s the form stays and says why', async (_, answers, fault) => {
  Object.assign(mockAnswers, answers)
  const application = await openApplication(params)
  expect(await application.submit()).toBe('天数不能为空')
  application.answer(field(application, 'days'), '2')
  expect(await application.submit()).toBe(fault)
})

test.each(['findByOpenIdAndCompanyOpenIdToApprove', 'info'])('no form opens where %s is refused, and it says why', async call => {
  mockAnswers[call] = () => ({code: 10300, message: '模板已停用', data: null})
  await expect(openApplication(params)).rejects.toThrow('模板已停用')
})

test('hasty taps start one approval', async () => {
  const application = await openApplication(params)
  application.answer(field(application, 'days'), '2')
  const {submit, keep} = application
  expect(await Promise.all([submit(), submit(), keep()])).toEqual([undefined, '', ''])
  expect(await application.submit()).toBe('')
  expect(sent('array')).toHaveLength(1)
})

/** A form that can be sent, with a field for files. */
async function openWithFiles() {
  const upload = {type: 'upload', fieldName: 'bills', titleVal: '附件'}
  mockAnswers.info = body => ({...model(body), templateInfoList: [{templateContent: JSON.stringify([...widgets, upload])}]})
  mockAnswers.draft = () => ({code: SUCCESS, isSuccess: true})
  const application = await openApplication(params)
  const bills = field(application, 'bills')
  application.answer(field(application, 'days'), '2')
  return {application, bills}
}

test('a file that is lost on its way stops an approval or draft once, also one that comes later', async () => {
  const {application, bills} = await openWithFiles()
  for (const [send, isLater] of [
    [application.keep, false],
    [application.submit, false],
    [application.submit, true],
  ] as const) {
    application.attach(bills, [{path: '/a', name: 'a'}], {
      add: (picked, change, lose) => attach(picked, change, async () => undefined, lose),
    })
    if (isLater) await application.uploaded()
    expect(await send()).toBe('1个文件上传失败，请重新添加')
  }
  expect([...sent('draft'), ...sent('array')]).toEqual([])
  expect(await application.submit()).toBeUndefined()
})

test('a file that is added while an approval waits for its way goes along', async () => {
  const {application, bills} = await openWithFiles()
  const way = Promise.withResolvers<void>()
  const {info} = mockAnswers
  mockAnswers.info = body => way.promise.then(() => info!(body))
  application.answer(field(application, 'kind'), '事假')
  const sending = application.submit()
  await new Promise(resolve => setTimeout(resolve))
  application.answer(bills, [newAttachment('a')])
  way.resolve()
  await new Promise(resolve => setTimeout(resolve))
  application.answer(bills, [newAttachment('a', {fileName: 'a'})])
  expect(await sending).toBeUndefined()
  expect(sent('array')[0]!.applyFilesList).toMatchObject([{fileName: 'a'}])
})

test.each([
  ['keep', 'u1', [['a']]],
  ['submit', 'u1', [['a']]],
  ['keep', 'other', []],
  ['submit', 'other', []],
] as const)(
  'whoever leaves after "%s" has it done with the last file, if it is still their turn: %s',
  async (action, userId, files) => {
    const {application, bills} = await openWithFiles()
    application.answer(bills, [newAttachment('a')])
    const sending = application[action]()
    void leaveApplication(application)
    ApprovalSessionStore.set({userInfo: {...me, userId}})
    await new Promise(resolve => setTimeout(resolve))
    application.answer(bills, [newAttachment('a', {fileName: 'a'})])
    await sending
    const bodies = [...sent('draft'), ...sent('array')]
    expect(bodies.map(({applyFilesList}) => applyFilesList.map(({fileName}: Body) => fileName))).toEqual(files)
  },
)

test('what was left and couldn’t be sent is named, and stands there again once', async () => {
  const toast = jest.spyOn(overlays, 'toast').mockImplementation()
  const trip = {...params, templateId: 'trip'}
  const answers = async () => (await openApplication(trip)).now().answers
  const application = await openApplication(trip)
  application.answer(field(application, 'days'), '2')
  mockAnswers.array = () => ({code: 10300, message: '余额不足', data: null})
  void application.submit()
  await leaveApplication(application)
  expect(toast.mock.calls.at(-1)![0]).toMatch(/“请假”.*\n余额不足/)
  ApprovalSessionStore.set({userInfo: {...me, userId: 'other'}})
  expect(await answers()).toEqual({})
  ApprovalSessionStore.set({userInfo: me})
  expect([await answers(), await answers()]).toEqual([{days: '2'}, {}])

  // So does one that the user leaves because nobody answers, until it is known that it hasn't arrived.
  jest.useFakeTimers()
  mockAnswers.array = () => undefined
  let left = application
  for (let time = 1; time <= 2; time++) {
    expect(await left.submit()).toBe('')
    await leaveApplication(left)
    // Nor does it go where he turns back before it stands there.
    await leaveApplication(await openApplication(trip), true)
    left = await openApplication(trip)
    expect(left.now().answers).toEqual({days: '2'})
  }
  await leaveApplication(left)
  await untilListed()
  mockAnswers.selectProcessInstanceV2 = () => ({records: []})
  left = await openApplication(trip)
  expect(left.now().answers).toEqual({days: '2'})
  await leaveApplication(left)
  expect(await answers()).toEqual({})
})

const begin = (application: Application) => application.answer(field(application, 'days'), '2')
const stands = '尚未提交，再次打开可继续填写'
const refusedBy = (reply: object) => async (application: Application) => {
  begin(application)
  mockAnswers.array = () => reply
  expect(await application.submit()).toBe('忙')
}

test.each<[string, 'by the host' | 'by its user', string, (application: Application) => unknown]>([
  ['begun', 'by the host', stands, begin],
  ['begun', 'by its user', '', begin],
  ['arranged', 'by the host', stands, application => application.copyTo(peopleIn('staff', [staff('friend')]))],
  ['only looked at', 'by the host', '', () => undefined],
  [
    'sent',
    'by the host',
    '正在提交',
    application => {
      begin(application)
      void application.submit()
    },
  ],
  ['refused', 'by its user', '', refusedBy({code: 10300, message: '忙', data: null})],
  ['refused in the words of the client', 'by its user', '', refusedBy({told: '忙'})],
  [
    'found among the sent',
    'by its user',
    '',
    async application => {
      begin(application)
      mockAnswers.array = () => undefined
      await application.submit()
      const records = [{processInstanceId: 'p', templateId: 'found among the sent by its user', startTime: Date.now() + 1000}]
      mockAnswers.selectProcessInstanceV2 = () => ({records})
      application.answer(field(application, 'days'), '3')
      expect(await application.submit()).toContain('已提交')
    },
  ],
])('of what was %s and then left %s one hears: %s', async (name, way, told, act) => {
  const toast = jest.spyOn(overlays, 'toast').mockReset().mockImplementation()
  const left = {...params, templateId: `${name} ${way}`}
  const application = await openApplication(left)
  await act(application)
  await leaveApplication(application, way === 'by the host')
  const again = await openApplication(left)
  expect(again === application).toBe(told === stands)
  expect(toast.mock.calls.map(([text]) => text)).toEqual(told ? [`“请假”${told}`] : [])
  // It is offered once.
  await leaveApplication(again)
  expect(await openApplication(left)).not.toBe(again)
})

test('of two on one template that fail after they were left, both stand there again', async () => {
  jest.spyOn(overlays, 'toast').mockImplementation()
  const move = {...params, templateId: 'move'}
  const refusal = Promise.withResolvers<object>()
  mockAnswers.array = () => refusal.promise
  const leaving: Promise<void>[] = []
  for (const days of ['1', '2']) {
    const application = await openApplication(move)
    application.answer(field(application, 'days'), days)
    void application.submit()
    await application.settled()
    leaving.push(leaveApplication(application))
  }
  refusal.resolve({code: 10300, message: '忙', data: null})
  await Promise.all(leaving)
  const answers = async () => (await openApplication(move)).now().answers
  expect([await answers(), await answers(), await answers()]).toEqual([{days: '1'}, {days: '2'}, {}])
})

test.each([
  ['a draft is being kept', 'keep', 'draft', undefined],
  ['what began as one is being sent', 'submit', 'array', [{fieldName: 'days', fieldValue: 2}]],
] as const)('while %s, its form opens only once that is done', async (_, action, call, applyValuesList) => {
  mockAnswers.info = body => ({...model(body), applyValuesList})
  const application = await openApplication(params)
  const answer = Promise.withResolvers<object>()
  mockAnswers[call] = () => answer.promise
  void application[action]()
  void leaveApplication(application)
  mockSent.length = 0
  const opening = openApplication(params)
  await new Promise(resolve => setTimeout(resolve))
  expect(sent('info')).toEqual([])
  answer.resolve({code: SUCCESS, isSuccess: true})
  await opening
  expect(sent('info')).toHaveLength(1)
})

test.each([
  ['', '2', /^“请假”已提交/],
  [' before it was changed', '3', /^“请假”修改前的申请已提交/],
])('what has arrived without an answer%s doesn’t stand there again, and is told of', async (_, days, told) => {
  const toast = jest.spyOn(overlays, 'toast').mockImplementation()
  const application = await openApplication(params)
  application.answer(field(application, 'days'), '2')
  mockAnswers.array = () => undefined
  await application.submit()
  application.answer(field(application, 'days'), days)
  await leaveApplication(application)
  const startTime = Date.now() + 1000
  mockAnswers.selectProcessInstanceV2 = () => ({records: [{processInstanceId: 'p', templateId: 't', startTime}]})
  expect((await openApplication(params)).now().answers).toEqual({})
  expect(toast.mock.calls.at(-1)![0]).toMatch(told)
})

test.each([
  ['has arrived', 1000, '已提交', {}],
  ['hasn’t arrived', -1000, '尚未提交', {days: '2'}],
  ['may have arrived', undefined, '未收到提交结果', {days: '2'}],
])('whoever leaves after a lost answer hears that it %s', async (_, startedAfter, told, answers) => {
  const toast = jest.spyOn(overlays, 'toast').mockImplementation()
  const part = {...params, templateId: `part ${told}`}
  const application = await openApplication(part)
  application.answer(field(application, 'days'), '2')
  mockAnswers.array = () => undefined
  jest.useFakeTimers()
  await application.submit()
  const {templateId} = part
  const records = [{processInstanceId: 'p', templateId, startTime: Date.now() + (startedAfter ?? 0)}]
  mockAnswers.selectProcessInstanceV2 = () => (startedAfter === undefined ? undefined : {records})
  await leaveApplication(application)
  expect(sent('selectProcessInstanceV2')).toEqual([])
  await jest.advanceTimersByTimeAsync(3000)
  expect(toast.mock.calls.at(-1)![0]).toContain(told)
  expect((await openApplication(part)).now().answers).toEqual(answers)
})

test('whoever is logged in for another company by then hears of it once he is back', async () => {
  const toast = jest.spyOn(overlays, 'toast').mockReset().mockImplementation()
  const away = {...params, templateId: 'away'}
  const application = await openApplication(away)
  application.answer(field(application, 'days'), '2')
  mockAnswers.array = () => undefined
  await application.submit()
  const records = [{processInstanceId: 'p', templateId: 'away', startTime: Date.now() + 1000}]
  mockAnswers.selectProcessInstanceV2 = () => ({records})
  jest.useFakeTimers()
  await leaveApplication(application)
  ApprovalSessionStore.set({userInfo: {...me, companyId: 'c2'}})
  await jest.advanceTimersByTimeAsync(3000)
  expect(toast).not.toHaveBeenCalled()
  ApprovalSessionStore.set({userInfo: me})
  await openApplication(away)
  expect(toast.mock.calls.map(([text]) => text)).toEqual([expect.stringContaining('已提交')])
})

test('whoever hears what became of one application doesn’t have the next one, which has just gone out, taken for lost', async () => {
  jest.spyOn(overlays, 'toast').mockImplementation()
  const pair = {...params, templateId: 'pair'}
  const [first, second] = [await openApplication(pair), await openApplication(pair)]
  for (const one of [first, second]) one.answer(field(one, 'days'), '2')
  mockAnswers.array = () => undefined
  await first.submit()
  const records: object[] = []
  const list = Promise.withResolvers<void>()
  mockAnswers.selectProcessInstanceV2 = () => list.promise.then(() => ({records: [...records]}))
  const arrives = () => records.push({processInstanceId: `p${records.length}`, templateId: 'pair', startTime: Date.now() + 1000})
  jest.useFakeTimers()
  const sending = second.submit()
  await leaveApplication(first)
  await jest.advanceTimersByTimeAsync(3000)
  arrives()
  list.resolve()
  await sending
  await jest.advanceTimersByTimeAsync(3000)
  arrives()
  expect(await second.submit()).toBeUndefined()
  expect(sent('array')).toHaveLength(2)
})

test('what another company’s login takes from the screen stands there again with the first one’s', async () => {
  const rest = {...params, templateId: 'rest'}
  const answers = async () => (await openApplication(rest)).now().answers
  const [untouched, application] = [await openApplication(rest), await openApplication(rest)]
  application.answer(field(application, 'days'), '2')
  ApprovalSessionStore.set({userInfo: {...me, companyId: 'c2'}})
  for (const one of [untouched, application]) await leaveApplication(one, true)
  expect(await answers()).toEqual({})
  ApprovalSessionStore.set({userInfo: me})
  expect(await answers()).toEqual({days: '2'})
})

test('nobody of another company is looked up for it meanwhile', async () => {
  const lead = {...params, templateId: 'lead'}
  const leader = node('L', 'approver', {groupType: 'parent_level', nodeEndLevel: 1, approvals: null})
  mockAnswers.info = body => ({...model(body), treeModelNodeList: [node('S', 'start'), leader, node('E', 'end')]})
  mockAnswers['v1_1'] = ({staffId}) => [staff(`leader of ${staffId}`)]
  const application = await openApplication(lead)
  application.answer(field(application, 'kind'), '事假')
  ApprovalSessionStore.set({userInfo: {...me, companyId: 'c2', staffId: 's2'}})
  await leaveApplication(application, true)
  await application.settled()
  ApprovalSessionStore.set({userInfo: me})
  const again = await openApplication(lead)
  expect(again.now().answers).toEqual({kind: '事假'})
  await again.settled()
  expect(approvers(again)).toEqual([undefined, 'leader of s1'])
})

test.each([
  ['has arrived', 1000, '2', undefined, 1],
  ['has arrived and was changed since', 1000, '3', expect.stringContaining('已提交'), 1],
  ['hasn’t arrived', -1000, '2', undefined, 2],
])('after a lost answer the user’s own list says whether it %s', async (_, startedAfter, days, outcome, times) => {
  const application = await openApplication(params)
  const startTime = Date.now() + startedAfter
  application.answer(field(application, 'days'), '2')
  mockAnswers.array = () => undefined
  jest.useFakeTimers()
  expect(await application.submit()).toBe('')
  expect(await application.submit()).toBe('')
  await untilListed()
  mockAnswers.array = () => null
  mockAnswers.selectProcessInstanceV2 = () => ({records: [{processInstanceId: 'p', templateId: 't', startTime}]})
  application.answer(field(application, 'days'), days)
  expect(await application.submit()).toEqual(outcome)
  expect(sent('array')).toHaveLength(times)
})

test.each([
  ['slow', 10_000, 2000],
  ['broken', 300, 1000],
])(
  'what the server still works on after a %s line isn’t sent once more, and is heard of as soon as it is there',
  async (_, lost, listed) => {
    jest.useFakeTimers()
    const application = await openApplication(params)
    application.answer(field(application, 'days'), '2')
    mockAnswers.array = () => new Promise(resolve => setTimeout(resolve, lost))
    let records: object[] = []
    // The list takes a while, too.
    mockAnswers.selectProcessInstanceV2 = async () => {
      const answer = {records}
      await new Promise(resolve => setTimeout(resolve, 2000))
      return answer
    }
    const first = application.submit()
    await jest.advanceTimersByTimeAsync(lost)
    const second = application.submit()
    await jest.advanceTimersByTimeAsync(listed)
    records = [{processInstanceId: 'p', templateId: 't', startTime: Date.now()}]
    await jest.advanceTimersByTimeAsync(6000)
    expect([await first, await second]).toEqual(['', undefined])
    expect(sent('array')).toHaveLength(1)
  },
)

test('what has arrived without an answer that can be read isn’t kept as a draft, too', async () => {
  const application = await openApplication(params)
  application.answer(field(application, 'days'), '2')
  mockAnswers.array = () => ({told: ''})
  expect(await application.submit()).toBe('')
  const startTime = Date.now() + 1000
  mockAnswers.selectProcessInstanceV2 = () => ({records: [{processInstanceId: 'p', templateId: 't', startTime}]})
  expect(await application.keep()).toBeUndefined()
  expect(sent('draft')).toEqual([])
})

test('another application on the same template isn’t taken for the one without an answer', async () => {
  const [application, other] = [await openApplication(params), await openApplication(params)]
  for (const one of [application, other]) one.answer(field(one, 'days'), '2')
  expect(await other.submit()).toBeUndefined()
  const startTime = Date.now() + 1000
  mockAnswers.selectProcessInstanceV2 = () => ({records: [{processInstanceId: 'p', templateId: 't', startTime}]})
  mockAnswers.array = () => undefined
  jest.useFakeTimers()
  expect(await application.submit()).toBe('')
  await untilListed()
  mockAnswers.array = () => null
  expect(await application.submit()).toBeUndefined()
  expect(sent('array')).toHaveLength(3)
})

test('nor is one that was on its way while the form was opened', async () => {
  const first = await openApplication(params)
  const answer = Promise.withResolvers<null>()
  mockAnswers.array = () => answer.promise
  first.answer(field(first, 'days'), '1')
  const sending = first.submit()
  const application = await openApplication(params)
  const startTime = Date.now() + 1000
  mockAnswers.selectProcessInstanceV2 = () => ({records: [{processInstanceId: 'p', templateId: 't', startTime}]})
  answer.resolve(null)
  await sending
  application.answer(field(application, 'days'), '2')
  mockAnswers.array = () => undefined
  jest.useFakeTimers()
  expect(await application.submit()).toBe('')
  await untilListed()
  mockAnswers.array = () => null
  expect(await application.submit()).toBeUndefined()
  expect(sent('array')).toHaveLength(3)
})

test('nor is one that got no answer either', async () => {
  const records: object[] = []
  mockAnswers.selectProcessInstanceV2 = () => ({records})
  mockAnswers.array = () => undefined
  const [first, second] = [await openApplication(params), await openApplication(params)]
  for (const [one, days] of [
    [first, '1'],
    [second, '2'],
  ] as const)
    one.answer(field(one, 'days'), days)
  expect(await first.submit()).toBe('')
  records.push({processInstanceId: 'p', templateId: 't', startTime: Date.now() + 1000})
  jest.useFakeTimers()
  expect(await second.submit()).toBe('')
  await untilListed()
  mockAnswers.array = () => null
  expect([await second.submit(), await first.submit()]).toEqual([undefined, undefined])
  expect(sent('array').map(({applyValuesList}) => applyValuesList[1].fieldValue)).toEqual([1, 2, 2])
})

test('the form tells whether its way is that of its values', async () => {
  const application = await openApplication(params)
  const state = () => (isWayKnown(application.now()) ? 'known' : isLost(application.now()) ? 'lost' : 'asked')
  const states = [state()]
  mockAnswers.info = () => undefined
  application.answer(field(application, 'kind'), '事假')
  states.push(state())
  expect(await application.settled()).toBe(false)
  states.push(state())
  mockAnswers.info = model
  void application.ask()
  states.push(state())
  await application.settled()
  expect([...states, state()]).toEqual(['known', 'asked', 'lost', 'asked', 'known'])
})

test('nothing is sent while somebody who decides has yet to be looked up or picked', async () => {
  const leader = node('L', 'approver', {groupType: 'parent_level', nodeEndLevel: 1, approvals: null})
  const free = node('P', 'approver', {groupType: 'level_apply_select', childGroupType: 'level_all'})
  mockAnswers.info = body => ({...model(body), treeModelNodeList: [node('S', 'start'), leader, free, node('E', 'end')]})
  const application = await openApplication(params)
  application.answer(field(application, 'days'), '2')
  pick(application, 'P', pickedAssignees(peopleIn('staff', [staff('friend')]), false))
  expect(await application.submit()).toBe('请检查节点是否有审批人')

  mockAnswers['v1_1'] = () => [staff('boss')]
  pick(application, 'P', [])
  expect(await application.submit()).toBe('请检查节点是否有审批人')
  pick(application, 'P', pickedAssignees(peopleIn('staff', [staff('friend')]), false))
  expect(await application.submit()).toBeUndefined()
  expect(approvers(application)).toEqual([undefined, 'boss', 'friend'])
  expect(sent('array')).toHaveLength(1)
})

test('a draft keeps the rule for whoever couldn’t be looked up', async () => {
  const leader = node('L', 'approver', {groupType: 'parent_level', nodeEndLevel: 1, approvals: null})
  mockAnswers.info = body => ({...model(body), treeModelNodeList: [node('S', 'start'), leader, node('E', 'end')]})
  mockAnswers.draft = () => ({code: SUCCESS, isSuccess: true})
  const application = await openApplication(params)
  expect(await application.keep()).toBeUndefined()
  expect(sent('draft')[0]!.treeModelNodeList[1].properties.groupType).toBe('parent_level')
})

test.each([SUCCESS, 10300])('a rule that names nobody (%i) holds nothing up, and its node says so', async code => {
  const leader = node('L', 'approver', {groupType: 'parent_level', nodeEndLevel: 1, approvals: null})
  mockAnswers.info = body => ({...model(body), treeModelNodeList: [node('S', 'start'), leader, node('E', 'end')]})
  mockAnswers['v1_1'] = () => ({code, data: []})
  const application = await openApplication(params)
  application.answer(field(application, 'days'), '2')
  expect(await application.submit()).toBeUndefined()
  expect(sent('array')[0]!.treeModelNodeList[1]).toMatchObject({error: true, properties: {approvals: []}})
})

test('nor does one that offers nobody to be picked', async () => {
  const colleague = node('P', 'approver', {groupType: 'level_apply_select', childGroupType: 'level_dept_of_apply'})
  mockAnswers.info = body => ({...model(body), treeModelNodeList: [node('S', 'start'), colleague, node('E', 'end')]})
  const application = await openApplication(params)
  application.answer(field(application, 'days'), '2')
  expect(await application.submit()).toBeUndefined()
})

test('people informed who were added or taken out stay so after a reload', async () => {
  const application = await openApplication(params)
  application.copyTo([...copiedTo(application.now()), ...peopleIn('staff', [staff('friend')])])
  application.copyTo(copiedTo(application.now()).filter(({staffId}) => staffId !== 'hr'))
  application.answer(field(application, 'kind'), '事假')
  await application.settled()
  expect(copiedTo(application.now()).map(({staffId}) => staffId)).toEqual(['friend'])
})

test('they stay so too where the model itself informs them for a while', async () => {
  const informs = {年假: ['hr', 'friend'], 事假: ['rival']}
  const listFor = (kind: keyof typeof informs) => informs[kind]?.map(id => ({ccStaffId: id, ccUserName: id}))
  mockAnswers.info = body => ({...model(body), globalCcUserList: listFor(body.runVarMap.kind)})
  const application = await openApplication(params)
  const copyTo = (...ids: string[]) => application.copyTo(peopleIn('staff', ids.map(staff)))
  copyTo('friend', 'rival')
  copyTo('friend')
  application.answer(field(application, 'kind'), '年假')
  await application.settled()
  copyTo('friend')
  copyTo('friend', 'hr')
  application.answer(field(application, 'kind'), '事假')
  await application.settled()
  expect(copiedTo(application.now()).map(({staffId}) => staffId)).toEqual(['friend', 'hr'])
})

test('whom the user picked stays where another value leads past the same node', async () => {
  const free = node('P', 'approver', {groupType: 'level_apply_select', childGroupType: 'level_all'})
  mockAnswers.info = body => ({...model(body), treeModelNodeList: [node('S', 'start'), free, node('E', 'end')]})
  const application = await openApplication(params)
  pick(application, 'P', pickedAssignees(peopleIn('staff', [staff('friend')]), false))
  application.answer(field(application, 'kind'), '事假')
  await application.settled()
  expect(approvers(application)).toEqual([undefined, 'friend'])
})

test('what the user did to the flow outlasts each new way, also one that doesn’t lead past the same nodes', async () => {
  const ways: Record<string, string[]> = {年假: ['A', 'B', 'C'], 事假: ['A', 'D'], 病假: ['A', 'B']}
  const nodesFor = (kind = '年假') => ways[kind]!.map(id => node(id, 'approver', fixed(id)))
  mockAnswers.info = body => ({
    ...model(body),
    treeModelNodeList: [node('S', 'start'), ...nodesFor(body.runVarMap.kind), node('E', 'end')],
    property: {customFlow: body.runVarMap.kind === '病假' ? 0 : 1},
  })
  const application = await openApplication(params)
  const given = (id: string) => ({
    name: '',
    mode: '会签' as const,
    approvals: pickedAssignees(peopleIn('staff', [staff(id)]), false),
  })
  const putIn = (before: string | undefined, id: string) =>
    application.edit(insertion(shownFlow(application.now()), before, given(id)))
  putIn('B', 'behind A')
  putIn(undefined, 'behind C')
  application.edit({does: 'remove', node: nodeOf(application, 'B')})
  application.edit({does: 'change', node: nodeOf(application, 'C'), to: given('friend')})
  const mine = [undefined, 'A', 'behind A', 'friend', 'behind C']
  expect(approvers(application)).toEqual(mine)

  for (const [kind, people] of [
    ['事假', [undefined, 'A', 'behind A', 'D', 'behind C']],
    ['年假', mine],
  ] as const) {
    application.answer(field(application, 'kind'), kind)
    await application.settled()
    expect(approvers(application)).toEqual(people)
  }

  // This way is the company's own, also for whoever was still choosing somebody for the one before.
  application.answer(field(application, 'kind'), '病假')
  await application.settled()
  putIn(undefined, 'late')
  expect(approvers(application)).toEqual([undefined, 'A', 'B'])
})

test('another department brings its own leaders, and keeps fixed people and those whom the user put in', async () => {
  const membership = (departmentId: string) => ({departmentId, memberId: `m-${departmentId}`, staffId: 's1', virtualOrgId: 'v'})
  const leader = {groupType: 'level_dept_leader', approvals: []}
  Object.assign(mockAnswers, {
    info: (body: Body) => ({
      ...model(body),
      orgType: 'virtual',
      orgId: 'v',
      treeModelNodeList: [
        node('S', 'start'),
        node('L', 'approver', leader),
        node('A', 'approver', fixed('boss')),
        node('E', 'end'),
      ],
    }),
    findStaffInfoAndMemberInfoByOpenIdAndVirtualOrgId: () => ['one', 'two'].map(membership),
    findLeadByOpenId: ({departmentId}: Body) => [{memberId: 'x', staffId: `leader of ${departmentId}`}],
  })
  const application = await openApplication(params)
  expect(approvers(application)).toEqual(['s1', 'leader of one', 'boss'])
  const given = {name: '', mode: '会签' as const, approvals: pickedAssignees(peopleIn('member', [{staffId: 'friend'}]), true)}
  for (const id of ['L', 'A']) application.edit({does: 'change', node: nodeOf(application, id), to: given})
  expect(approvers(application)).toEqual(['s1', 'friend', 'friend'])
  application.switchDepartment('two')
  expect(approvers(application)).toEqual(['', '', 'friend'])
  application.edit(insertion(shownFlow(application.now()), 'L', given))
  await application.settled()
  expect(approvers(application)).toEqual(['s1', 'friend', 'leader of two', 'friend'])

  application.answer(field(application, 'kind'), '事假')
  await application.settled()
  expect(approvers(application)).toEqual(['s1', 'friend', 'leader of two', 'friend'])
  mockAnswers.draft = () => ({code: SUCCESS, isSuccess: true})
  expect(await application.keep()).toBeUndefined()
  expect(sent('draft')[0]).toMatchObject({
    operator: {openUserId: 'u1', memberId: 'm-two', openCompId: 'oc1'},
    startDataType: 'array',
    applyValuesList: [{fieldValue: '事假'}, {fieldValue: ''}],
  })
})

describe('the older engine', () => {
  const tree = {...node('S', 'start'), childNode: {...node('A', 'approver', fixed('boss')), childNode: null}}
  const older = {
    type: () => '',
    getModelInfoV2: () => ({
      custModelType: 1,
      bpmnModelNode: tree,
      ccUsers: [{ccUserId: 'hr'}, {ccUserId: 'hr'}],
      synchronizeIm: 0,
      conditions: [{fieldName: 'days', paramKey: 'p', paramLabel: '天数'}],
    }),
    getTemplateById: () => ({templateContent, templateName: '请假'}),
    getDraftApplyTemplate: () => [{fieldName: 'days', fieldValue: 2, type: 'number'}],
    findRoleByModelId: () => ({customFlow: 1}),
    saveApplyTemplateV2: () => ({code: 10300, data: null}),
    saveProcessDraft: () => ({code: SUCCESS, isSuccess: true}),
  }
  beforeEach(() => void Object.assign(mockAnswers, older))

  const common = {
    templateName: '请假',
    templateId: 't',
    applyFilesList: [],
    applyUserId: 's1',
    apprevalId: 'm',
    ccUserIds: '[{"userName":"hr","userId":"hr"}]',
    companyId: 'c1',
    reapply: 1,
    synchronizeIm: 0,
  }

  test('a condition may know its field by the caption alone', async () => {
    mockAnswers.getModelInfoV2 = () => ({...older.getModelInfoV2(), conditions: [{paramKey: 'p', paramLabel: '天数'}]})
    const application = await openApplication(params)
    await application.settled()
    expect(sent('getModelInfoV2').at(-1)).toMatchObject({variables: {p: '2'}})
  })

  test('a draft is read, asks for its way and is sent as a tree', async () => {
    const application = await openApplication(params)
    expect(await application.submit()).toBeUndefined()
    expect(sent('getModelInfoV2').map(({variables}) => variables)).toEqual([{}, {p: '2'}])
    const [{modelJson, applyValuesList, ...rest} = {}] = sent('saveApplyTemplateV2')
    expect(rest).toEqual({...common, conditionNodeList: []})
    expect(applyValuesList[1]).toMatchObject({fieldValue: 2, otherType: 0})
    expect(JSON.parse(modelJson)).toMatchObject({
      nodeId: 'S',
      prevId: null,
      properties: {approvals: [{assignee: 's1', assigneeUserId: 'u1'}]},
      childNode: {nodeId: 'A', prevId: 'S', childNode: null},
    })
  })

  test('what a draft has empty stays so, though the template fills it in', async () => {
    mockAnswers.getTemplateById = () => ({templateContent: JSON.stringify(widgets.map(widget => ({...widget, fieldValue: '1'})))})
    mockAnswers.getDraftApplyTemplate = () => [{fieldName: 'days', fieldValue: ''}]
    const application = await openApplication(params)
    expect(await application.keep()).toBeUndefined()
    expect(sent('saveProcessDraft')[0]!.applyValuesList).toMatchObject([{fieldValue: '1'}, {fieldValue: ''}])
  })

  test.each([
    [SUCCESS, true],
    [10300, false],
  ])('a draft that is answered with %i shows who decides: %s', async (code, shows) => {
    mockAnswers.getDraftApplyTemplate = () => ({code, data: null})
    mockAnswers.getModelInfoV2 = () => ({custModelType: 1, bpmnModelNode: tree})
    const application = await openApplication(params)
    expect(application.now()).toMatchObject({way: {showsPeople: shows}, title: '请假'})
  })

  test('a graph can be kept and not sent', async () => {
    const task = {activityId: 'T', activityType: 'UserTask', activityName: '', assignee: 'boss', modelNodeConfig: null}
    mockAnswers.getModelInfoV2 = () => ({custModelType: 0, modelNodes: [task], ccUsers: [{ccUserId: 'hr'}]})
    const application = await openApplication(params)
    expect(await application.submit()).toContain('不支持')
    expect(await application.keep()).toBeUndefined()
    const [{modelJson, applyValuesList, ...rest} = {}] = sent('saveProcessDraft')
    expect(rest).toEqual(common)
    expect(applyValuesList[1]).toEqual({fieldName: 'days', fieldText: '天数', fieldType: 'number', fieldValue: 2})
    expect(JSON.parse(modelJson)).toMatchObject({userId: 's1', userName: '陈晓', modelId: 'm', modelNodes: [{activityId: 'T'}]})
  })
})
