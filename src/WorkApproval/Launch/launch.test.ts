import {newAttachment} from '../../files/uploads'
import {SUCCESS} from '../../http/envelope'
import {peopleIn} from '../../people/person'
import {ApprovalSessionStore} from '../session'
import {pickedAssignees} from './approvers'
import {changed, insertion, removed} from './flow'
import {copiedTo, openLaunch, type Launch} from './launch'

type Body = Record<string, any>
/** What a call answers: the data, or the whole reply where it has a code. */
type Answers = Record<string, (body: Body) => unknown>

let mockAnswers: Answers = {}
const mockSent: [call: string, body: Body][] = []
const mockCall = async (path: string, body: Body) => {
  const call = path.replace(/\?.*/, '').split('/').at(-1)!
  mockSent.push([call, structuredClone(body)])
  const answer = await mockAnswers[call]?.(body)
  const isReply = typeof answer === 'object' && answer !== null && 'code' in answer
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
const node = (nodeId: string, type: string, properties: object = {}) => ({nodeId, type, name: nodeId, prevId: 'stale', properties})
const fixed = (assignee: string) => ({groupType: 'level_menber', approvals: [{assignee, assigneeUserName: assignee}]})

/** A BPMN model with one approver, who depends on the kind of leave. */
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
    findByOpenIdAndCompanyOpenIdToApprove: () => ({companyId: 'c1', companyName: '公司', userId: 'u1', userName: '陈晓', openId: 'o1'}),
    info: model,
    gets: ({ids}) => ids.split(',').map(staff),
    array: () => null,
  }
})

const field = ({now}: Launch, id: string) => now().fields.find(one => one.id === id)!
const approvers = ({now}: Launch) => now().flow.map(({properties}) => properties?.approvals?.map(({assignee}) => assignee).join())

test('an approval goes the way of the last value, with all that was changed by hand', async () => {
  const launch = await openLaunch(params)
  launch.answer(field(launch, 'days'), '2')
  launch.copyTo(peopleIn('staff', [staff('friend')]))
  launch.tellChat(false)
  launch.answer(field(launch, 'kind'), '事假')
  expect(await launch.submit()).toBeUndefined()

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
  const applyValuesList = [{fieldName: 'kind', fieldValue: '事假'}, {fieldName: 'days', fieldValue: 3}]
  mockAnswers.info = body => (body.runVarMap.kind ? undefined : {...model(body), applyValuesList})
  const launch = await openLaunch({...params, processId: 'old'})
  expect(await launch.submit()).toBe('')
  expect(sent('array')).toEqual([])
  mockAnswers.info = model
  expect(await launch.submit()).toBeUndefined()
  expect(approvers(launch)).toEqual([undefined, '事假'])
  expect(sent('info').at(-1)).toMatchObject({runVarMap: {kind: '事假'}, processId: 'old'})
})

test.each<[string, Answers, string]>([
  ['no approver', {info: body => ({...model(body), treeModelNodeList: [node('S', 'start'), node('E', 'end')]})}, '请检查节点是否有审批人'],
  ['no way', {info: body => ({code: 10300, data: model(body)})}, '请检查节点是否有审批人'],
  ['a refusal', {array: () => ({code: 10300, message: '余额不足', data: null})}, '余额不足'],
])('with %s the form stays and says why', async (_, answers, fault) => {
  Object.assign(mockAnswers, answers)
  const launch = await openLaunch(params)
  expect(await launch.submit()).toBe('天数不能为空')
  launch.answer(field(launch, 'days'), '2')
  expect(await launch.submit()).toBe(fault)
})

test('hasty taps start one approval', async () => {
  const launch = await openLaunch(params)
  launch.answer(field(launch, 'days'), '2')
  expect(await Promise.all([launch.submit(), launch.submit(), launch.keep()])).toEqual([undefined, '', ''])
  expect(await launch.submit()).toBe('')
  expect(sent('array')).toHaveLength(1)
})

/** A form that can be sent, with a field for files. */
async function openWithFiles() {
  const upload = {type: 'upload', fieldName: 'bills', titleVal: '附件'}
  mockAnswers.info = body => ({...model(body), templateInfoList: [{templateContent: JSON.stringify([...widgets, upload])}]})
  mockAnswers.draft = () => ({code: SUCCESS, isSuccess: true})
  const launch = await openLaunch(params)
  const bills = field(launch, 'bills')
  launch.answer(field(launch, 'days'), '2')
  return {launch, bills}
}

test('a file that is lost on its way stops an approval or draft that waited for it', async () => {
  const {launch, bills} = await openWithFiles()
  for (const send of [launch.keep, launch.submit]) {
    launch.answer(bills, [newAttachment('a')])
    const sending = send()
    launch.loseFile()
    launch.answer(bills, [])
    expect(await sending).toBe('')
  }
  expect([...sent('draft'), ...sent('array')]).toEqual([])
  expect(await launch.submit()).toBeUndefined()
})

test.each([
  ['keep', 'u1', [['a']]],
  ['submit', 'u1', [['a']]],
  ['keep', 'other', []],
  ['submit', 'other', []],
] as const)('whoever leaves after "%s" has it done with the last file, if it is still their turn: %s', async (action, userId, files) => {
  const {launch, bills} = await openWithFiles()
  launch.answer(bills, [newAttachment('a')])
  const sending = launch[action]()
  launch.close()
  ApprovalSessionStore.set({userInfo: {...me, userId}})
  await new Promise(resolve => setTimeout(resolve))
  launch.answer(bills, [newAttachment('a', {fileName: 'a'})])
  await sending
  const bodies = [...sent('draft'), ...sent('array')]
  expect(bodies.map(({applyFilesList}) => applyFilesList.map(({fileName}: Body) => fileName))).toEqual(files)
})

test('nothing is sent while somebody who decides has yet to be looked up or picked', async () => {
  const leader = node('L', 'approver', {groupType: 'parent_level', nodeEndLevel: 1, approvals: null})
  const free = node('P', 'approver', {groupType: 'level_apply_select', childGroupType: 'level_all'})
  mockAnswers.info = body => ({...model(body), treeModelNodeList: [node('S', 'start'), leader, free, node('E', 'end')]})
  const launch = await openLaunch(params)
  launch.answer(field(launch, 'days'), '2')
  launch.pick('P', pickedAssignees(peopleIn('staff', [staff('friend')]), false))
  expect(await launch.submit()).toBe('请检查节点是否有审批人')

  mockAnswers['v1_1'] = () => [staff('boss')]
  launch.pick('P', [])
  expect(await launch.submit()).toBe('请检查节点是否有审批人')
  launch.pick('P', pickedAssignees(peopleIn('staff', [staff('friend')]), false))
  expect(await launch.submit()).toBeUndefined()
  expect(approvers(launch)).toEqual([undefined, 'boss', 'friend'])
  expect(sent('array')).toHaveLength(1)
})

test.each([SUCCESS, 10300])('a rule that names nobody (%i) holds nothing up, and its node says so', async code => {
  const leader = node('L', 'approver', {groupType: 'parent_level', nodeEndLevel: 1, approvals: null})
  mockAnswers.info = body => ({...model(body), treeModelNodeList: [node('S', 'start'), leader, node('E', 'end')]})
  mockAnswers['v1_1'] = () => ({code, data: []})
  const launch = await openLaunch(params)
  launch.answer(field(launch, 'days'), '2')
  expect(await launch.submit()).toBeUndefined()
  expect(sent('array')[0]!.treeModelNodeList[1]).toMatchObject({error: true, properties: {approvals: []}})
})

test('people informed who were added or taken out stay so after a reload', async () => {
  const launch = await openLaunch(params)
  launch.copyTo([...copiedTo(launch.now()), ...peopleIn('staff', [staff('friend')])])
  launch.copyTo(copiedTo(launch.now()).filter(({staffId}) => staffId !== 'hr'))
  launch.answer(field(launch, 'kind'), '事假')
  await launch.settled()
  expect(copiedTo(launch.now()).map(({staffId}) => staffId)).toEqual(['friend'])
})

test('they stay so too where the model itself informs them for a while', async () => {
  const informs = {年假: ['hr', 'friend'], 事假: ['rival']}
  const listFor = (kind: keyof typeof informs) => informs[kind]?.map(id => ({ccStaffId: id, ccUserName: id}))
  mockAnswers.info = body => ({...model(body), globalCcUserList: listFor(body.runVarMap.kind)})
  const launch = await openLaunch(params)
  const copyTo = (...ids: string[]) => launch.copyTo(peopleIn('staff', ids.map(staff)))
  copyTo('friend', 'rival')
  copyTo('friend')
  launch.answer(field(launch, 'kind'), '年假')
  await launch.settled()
  copyTo('friend')
  copyTo('friend', 'hr')
  launch.answer(field(launch, 'kind'), '事假')
  await launch.settled()
  expect(copiedTo(launch.now()).map(({staffId}) => staffId)).toEqual(['friend', 'hr'])
})

test('whom the user picked stays where another value leads past the same node', async () => {
  const free = node('P', 'approver', {groupType: 'level_apply_select', childGroupType: 'level_all'})
  mockAnswers.info = body => ({...model(body), treeModelNodeList: [node('S', 'start'), free, node('E', 'end')]})
  const launch = await openLaunch(params)
  launch.pick('P', pickedAssignees(peopleIn('staff', [staff('friend')]), false))
  launch.answer(field(launch, 'kind'), '事假')
  await launch.settled()
  expect(approvers(launch)).toEqual([undefined, 'friend'])
})

test('what the user did to the flow outlasts each new way, also one that doesn’t lead past the same nodes', async () => {
  const ways: Record<string, string[]> = {年假: ['A', 'B', 'C'], 事假: ['A', 'D'], 病假: ['A', 'B']}
  const nodesFor = (kind = '年假') => ways[kind]!.map(id => node(id, 'approver', fixed(id)))
  mockAnswers.info = body => ({
    ...model(body),
    treeModelNodeList: [node('S', 'start'), ...nodesFor(body.runVarMap.kind), node('E', 'end')],
    property: {customFlow: body.runVarMap.kind === '病假' ? 0 : 1},
  })
  const launch = await openLaunch(params)
  const given = (id: string) => ({name: '', mode: '会签' as const, approvals: pickedAssignees(peopleIn('staff', [staff(id)]), false)})
  const putIn = (before: string | undefined, id: string) => launch.edit(insertion(launch.now().flow, before, given(id)))
  putIn('B', 'behind A')
  putIn(undefined, 'behind C')
  launch.edit(flow => removed(flow, 'B'))
  launch.edit(flow => changed(flow, 'C', given('friend')))
  const mine = [undefined, 'A', 'behind A', 'friend', 'behind C']
  expect(approvers(launch)).toEqual(mine)

  for (const [kind, people] of [['事假', [undefined, 'A', 'behind A', 'D']], ['年假', mine]] as const) {
    launch.answer(field(launch, 'kind'), kind)
    await launch.settled()
    expect(approvers(launch)).toEqual(people)
  }

  // This way is the company's own, also for whoever was still choosing somebody for the one before.
  launch.answer(field(launch, 'kind'), '病假')
  await launch.settled()
  putIn(undefined, 'late')
  expect(approvers(launch)).toEqual([undefined, 'A', 'B'])
})

test('another department brings its own leaders, and keeps fixed people and those whom the user put in', async () => {
  const membership = (departmentId: string) => ({departmentId, memberId: `m-${departmentId}`, staffId: 's1', virtualOrgId: 'v'})
  const leader = {groupType: 'level_dept_leader', approvals: []}
  Object.assign(mockAnswers, {
    info: (body: Body) => ({
      ...model(body),
      orgType: 'virtual',
      orgId: 'v',
      treeModelNodeList: [node('S', 'start'), node('L', 'approver', leader), node('A', 'approver', fixed('boss')), node('E', 'end')],
    }),
    findStaffInfoAndMemberInfoByOpenIdAndVirtualOrgId: () => ['one', 'two'].map(membership),
    findLeadByOpenId: ({departmentId}: Body) => [{memberId: 'x', staffId: `leader of ${departmentId}`}],
  })
  const launch = await openLaunch(params)
  expect(approvers(launch)).toEqual(['s1', 'leader of one', 'boss'])
  const given = {name: '', mode: '会签' as const, approvals: pickedAssignees(peopleIn('member', [{staffId: 'friend'}]), true)}
  for (const id of ['L', 'A']) launch.edit(flow => changed(flow, id, given))
  expect(approvers(launch)).toEqual(['s1', 'friend', 'friend'])
  launch.switchDepartment('two')
  expect(approvers(launch)).toEqual(['', '', 'friend'])
  launch.edit(insertion(launch.now().flow, 'L', given))
  await launch.settled()
  expect(approvers(launch)).toEqual(['s1', 'friend', 'leader of two', 'friend'])

  launch.answer(field(launch, 'kind'), '事假')
  await launch.settled()
  expect(approvers(launch)).toEqual(['s1', 'friend', 'leader of two', 'friend'])
  mockAnswers.draft = () => ({code: SUCCESS, isSuccess: true})
  expect(await launch.keep()).toBeUndefined()
  expect(sent('draft')[0]).toMatchObject({
    operator: {openUserId: 'u1', memberId: 'm-two', openCompId: 'oc1'},
    startDataType: 'array',
    applyValuesList: [{fieldValue: '事假'}, {fieldValue: ''}],
  })
})

describe('the legacy engine', () => {
  const tree = {...node('S', 'start'), childNode: {...node('A', 'approver', fixed('boss')), childNode: null}}
  const legacy = {
    type: () => '',
    getModelInfoV2: () => ({
      custModelType: 1,
      bpmnModelNode: tree,
      ccUsers: [{ccUserId: 'hr'}],
      synchronizeIm: 0,
      conditions: [{fieldName: 'days', paramKey: 'p', paramLabel: '天数'}],
    }),
    getTemplateById: () => ({templateContent, templateName: '请假'}),
    getDraftApplyTemplate: () => [{fieldName: 'days', fieldValue: 2, type: 'number'}],
    findRoleByModelId: () => ({customFlow: 1}),
    saveApplyTemplateV2: () => ({code: 10300, data: null}),
    saveProcessDraft: () => ({code: SUCCESS, isSuccess: true}),
  }
  beforeEach(() => void Object.assign(mockAnswers, legacy))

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

  test('a draft is read, asks for its way and is sent as a tree', async () => {
    const launch = await openLaunch(params)
    expect(await launch.submit()).toBeUndefined()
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

  test.each([
    [SUCCESS, true],
    [10300, false],
  ])('a draft that is answered with %i shows who decides: %s', async (code, shows) => {
    mockAnswers.getDraftApplyTemplate = () => ({code, data: null})
    mockAnswers.getModelInfoV2 = () => ({custModelType: 1, bpmnModelNode: tree})
    const launch = await openLaunch(params)
    expect(launch.now()).toMatchObject({showsPeople: shows, title: '请假'})
  })

  test('a graph can be kept and not sent', async () => {
    const task = {activityId: 'T', activityType: 'UserTask', activityName: '', assignee: 'boss', modelNodeConfig: null}
    mockAnswers.getModelInfoV2 = () => ({custModelType: 0, modelNodes: [task], ccUsers: [{ccUserId: 'hr'}]})
    const launch = await openLaunch(params)
    expect(await launch.submit()).toContain('不支持')
    expect(await launch.keep()).toBeUndefined()
    const [{modelJson, applyValuesList, ...rest} = {}] = sent('saveProcessDraft')
    expect(rest).toEqual(common)
    expect(applyValuesList[1]).toEqual({fieldName: 'days', fieldText: '天数', fieldType: 'number', fieldValue: 2})
    expect(JSON.parse(modelJson)).toMatchObject({userId: 's1', userName: '陈晓', modelId: 'm', modelNodes: [{activityId: 'T'}]})
  })
})
