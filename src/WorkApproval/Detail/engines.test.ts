import type {Request} from '../../http/send'
import {peopleIn} from '../../people/person'
import type {ApprovalListRecord, OpenedFrom} from '../records'
import {ApprovalSessionStore} from '../session'
import {barOf, menuOf} from './buttons'
import type {Action, Given, Told} from './engine'
import {engineOf} from './engines'

const mockSent: Request[] = []
type Reply = {code?: number; data?: unknown}
let mockReplies: Record<string, Reply | Promise<Reply>> = {}
jest.mock('../../http/send', () => ({
  send: async (request: Request) => {
    mockSent.push(request)
    const reply = await mockReplies[request.path.split('/').at(-1)!]
    return {status: 200, body: {code: 10200, data: null, ...reply}}
  },
}))

const newer = engineOf('bpmn')
const older = engineOf('')

const file = {fileName: 'a.pdf', filePath: 'https://a.example.com/a.pdf', fileSize: 1, fileType: '.pdf'}
const signature = {...file, fileName: 's.png'}
const colleague = peopleIn('staff', [{id: 's2', userId: 'u2', userName: '王二', compId: 'c2'}])
const member = peopleIn('member', [
  {memberId: 'm3', memberName: '李三', openId: 'o3', staffId: 's3', staffOpenId: 'so3', userId: 'u3'},
])

beforeEach(() => {
  mockSent.length = 0
  mockReplies = {findStaffInfoAndMemberInfoByOpenIdAndVirtualOrgId: {data: [{memberId: 'm1', openId: 'o1'}]}}
  const {userInfo} = ApprovalSessionStore
  ApprovalSessionStore.set({userInfo: {...userInfo, userId: 'u1', staffId: 's1', userName: '陈一', companyId: 'c1'}})
})

const given: Given = {reason: '好', files: [file], people: colleague, signature, mode: 'any', target: 'n1'}
const act = async (engine = newer, action: Action, orgId = '') => {
  const {done: taken} = await engine.act(action, {processId: 'p1', taskId: 't1', orgId}, given)
  return {taken, path: mockSent.at(-1)!.path.split('/').slice(-2).join('/'), body: mockSent.at(-1)!.body}
}

test.each<[Action, string, object]>([
  [
    'agree',
    'task/agree',
    {
      flowEventEnum: 'AGREE',
      attachmentList: [file, {...signature, signPic: true, description: null}],
      ccUserList: [{ccUserId: 'u2', ccUserName: '王二', ccStaffId: 's2'}],
    },
  ],
  ['refuse', 'task/refuse', {flowEventEnum: 'REFUSE', attachmentList: [file], ccUserList: []}],
  ['recall', 'task/recall', {flowEventEnum: 'RECALL', attachmentList: [], ccUserList: []}],
  ['transfer', 'task/transfer', {transferOperator: expect.objectContaining({staffId: 's2', compId: 'c2', userName: '王二'})}],
  [
    'addBefore',
    'task/before',
    {
      flowEventEnum: 'BEFORE',
      properties: {activateType: 3, approvals: [{assignee: 's2', assigneeUserName: '王二', assigneeUserId: 'u2'}]},
    },
  ],
  ['sendBack', 'over/rule', {flowEventEnum: 'OVER_RULE', overRuleActivityId: 'n1'}],
])('newer engine: %s', async (action, path, body) => {
  const common = {processId: 'p1', taskId: 't1', approveOpinion: '好'}
  expect(await act(newer, action)).toEqual({taken: true, path, body: expect.objectContaining({...common, ...body})})
})

test.each<[Action, string, object]>([
  [
    'agree',
    'relatedMeProcess/completeTaskApp',
    {
      ccUserId: '[{"userName":"王二","userId":"s2"}]',
      imageMapList: [file],
      signatureMap: signature,
      taskList: [{processId: 'p1', taskId: 't1'}],
    },
  ],
  ['refuse', 'relatedMeProcess/refused', {type: 1, userId: '[{"userId":"s1","userName":"陈一"}]', mapList: [file]}],
  ['addAfter', 'relatedMeProcess/insertNode', {insertDirection: 1, userId: 's1'}],
  ['recall', 'relatedMeProcess/recallTask', {userId: 's1', taskId: 't1'}],
  ['sendBack', 'relatedMeProcess/refused', {type: 2, activityId: 'n1'}],
])('older engine: %s', async (action, path, body) => {
  expect(await act(older, action)).toEqual({taken: true, path, body: expect.objectContaining({comment: '好', ...body})})
})

test('in a virtual organisation everybody is known as a member', async () => {
  await newer.act('transfer', {processId: 'p1', taskId: 't1', orgId: 'g1'}, {...given, people: member})
  expect(mockSent.at(-1)!.body).toMatchObject({
    operator: {memberId: 'm1', openUserId: 'o1'},
    ccUserList: [{ccUserName: '李三', ccOpenUserId: 'o3', ccMemberId: 'm3'}],
    transferOperator: {userId: 'u3', staffId: 'so3', compId: '0', userName: '李三', memberId: 'm3', openUserId: 'o3'},
  })
})

test('what one user began isn’t done by the next', async () => {
  const acted = newer.act('agree', {processId: 'p1', taskId: 't1', orgId: 'g1'}, given)
  ApprovalSessionStore.set({userInfo: {...ApprovalSessionStore.userInfo, staffId: 's9'}})
  expect([(await acted).done, mockSent.length]).toEqual([false, 1])
})

test('where nobody says who the user is in an organisation, nothing is done there in nobody’s name', async () => {
  mockReplies = {findStaffInfoAndMemberInfoByOpenIdAndVirtualOrgId: {code: 10500}}
  const {taken, path} = await act(newer, 'agree', 'g1')
  expect([taken, path]).toEqual([false, 'admOrgMemberInfo/findStaffInfoAndMemberInfoByOpenIdAndVirtualOrgId'])
})

const row = {processInstanceId: 'p1', taskId: 't1'} as ApprovalListRecord

test('whoever agrees from a list gives nothing along, but for a signature', async () => {
  mockReplies = {button: {data: [{buttonType: 5}]}}
  expect([await newer.agreeTo(row), await older.agreeTo(row)]).toEqual(['agreed', 'agreed'])
  const [, agreed, completed] = mockSent.map(({body}) => body)
  expect(agreed).toEqual({
    operator: expect.objectContaining({userId: 'u1'}),
    flowEventEnum: 'AGREE',
    processId: 'p1',
    taskId: 't1',
  })
  expect(completed).toEqual({
    comment: '',
    userId: 's1',
    imageMapList: [],
    ccUserId: '',
    signatureMap: null,
    taskList: [{processId: 'p1', taskId: 't1'}],
  })
  mockReplies = {button: {data: [{buttonType: 5, properties: {manual_sign: true}}]}}
  const signed = {...row, isManual: true}
  const outcomes = [newer.agreeTo(row), older.agreeTo(signed), older.agreeTo({...signed, businessKey: 'Pellacor'})]
  expect(await Promise.all(outcomes)).toEqual(['signature', 'signature', 'agreed'])
})

test('nobody agrees from a list for whoever has logged in meanwhile', async () => {
  let answer = (_buttons: Reply) => {}
  mockReplies = {button: new Promise<Reply>(resolve => (answer = resolve))}
  const agreed = newer.agreeTo(row)
  await new Promise(resolve => setTimeout(resolve))
  ApprovalSessionStore.set({userInfo: {...ApprovalSessionStore.userInfo, userId: 'another'}})
  answer({data: [{buttonType: 5}]})
  expect([await agreed, mockSent.length]).toEqual(['stopped', 1])
})

test('a good answer that takes nothing is no success', async () => {
  mockReplies = {agree: {code: 10300}, repeal: {code: 10300}, transferTask: {data: ''}}
  const taken = [await act(newer, 'agree'), await act(newer, 'repeal'), await act(older, 'transfer')].map(one => one.taken)
  expect(taken).toEqual([false, true, false])
})

const told = async (engine = newer): Promise<Partial<Told>> => {
  let all = {}
  await engine.read('p1', news => (all = {...all, ...news}))
  return all
}

test('the buttons stand in their places, in whatever order they were sent', async () => {
  const buttons: [type: number, name: string, properties?: object][] = [
    [98, '置顶', {isSign: 0}],
    [5, '同意', {manual_sign: true}],
    [7, '加签'],
    [2, '拒绝'],
    [3, '转交'],
    [11, '撤回'],
    [96, '标记未读'],
    [1, '撤销'],
    [4, '驳回'],
    [99, '催办'],
    [95, '重新申请'],
    [12, '其他'],
  ]
  const sent = buttons.map(([buttonType, buttonName, properties]) => ({
    buttonType,
    buttonName,
    properties,
    taskId: buttonType === 4 ? null : `t${buttonType}`,
  }))
  const detail = {data: {top: false}}
  mockReplies = {detail, getTempDetailsInfo: detail, button: {data: sent}, getButtons: {data: sent}}

  const bars = async (engine = newer) => {
    const {buttons = []} = await told(engine)
    const names = ([0, 1, 2, 3, 4] as OpenedFrom[]).map(from =>
      barOf(buttons, from, 'MySubmitted')
        .map(({name}) => name)
        .join(' '),
    )
    return [
      ...names,
      ...[1, 2].map(from =>
        menuOf(buttons, from as OpenedFrom)
          .map(({taskId}) => taskId)
          .join(' '),
      ),
    ]
  }
  const same = ['transfer refuse agree', 'recall', 'markUnread pin', 'repeal urge applyAgain', 't7 t3', '']
  expect(await bars(newer)).toEqual(['transfer refuse agree recall', ...same])
  expect(await bars(older)).toEqual(['transfer refuse recall agree', ...same])
  expect((await told(newer)).signs).toBe(true)
})

test('without knowing who the user is in an organisation, no buttons are asked for, and the page hears why', async () => {
  mockReplies = {detail: {data: {orgId: 'g1'}}, button: {data: [{buttonType: 5}]}}
  const isUnsure = async () => {
    const {buttons, unsure} = await told(newer)
    expect(barOf(buttons!, 1)).toEqual([])
    return unsure !== undefined
  }
  expect(await isUnsure()).toBe(false)
  mockReplies.findStaffInfoAndMemberInfoByOpenIdAndVirtualOrgId = {code: 10300}
  expect(await isUnsure()).toBe(true)
})

test('nobody can agree before it is known whether that needs a signature', async () => {
  let answerFlow = (_flow: Reply) => {}
  const getHistoryNodesV2 = new Promise<Reply>(resolve => (answerFlow = resolve))
  mockReplies = {getTempDetailsInfo: {data: {}}, getButtons: {data: [{buttonType: 5}]}, getHistoryNodesV2}
  const news: string[] = []
  const reading = older.read('p1', told => news.push(...Object.keys(told)))
  await new Promise(resolve => setTimeout(resolve))
  expect(news).not.toContain('buttons')
  answerFlow({data: {}})
  await reading
  expect(news).toContain('buttons')
})

test('where the flow can’t be read, agreeing takes a signature', async () => {
  mockReplies = {getTempDetailsInfo: {data: {}}, getButtons: {data: [{buttonType: 5}]}, getHistoryNodesV2: {code: 10500}}
  expect(await told(older)).toMatchObject({buttons: [{name: 'agree'}], signs: true})
})
