import type {ApprovalListRecord, ApprovalSearchForm} from '../../src/WorkApproval/records.ts'
import {people, type Person} from './people.ts'
import {seeded, type Random} from './random.ts'
import {Refusal, Reply, type Asked, type Service} from './service.ts'

type Step = {taskId: string; approver: Person; state: number; doneAt?: number}

type Copy = {person: Person; read: boolean; pinned: boolean}

/** One application on its way through its approvers. */
export type Process = {
  id: string
  kind: number
  title: string | null
  applicant: Person
  line: number
  bpmn: boolean
  /** the virtual organisation in which it runs */
  orgId: string | null
  needsSignature: boolean
  /** 1 repealed, 2 refused, 3 completed, 4 running */
  state: number
  startTime: number
  endTime: number | null
  steps: Step[]
  copies: Copy[]
  contents: [string, string][]
  hasPage: boolean
}

export const businessLines = ['人事', '财务', '采购', '合同', '行政', '项目', '研发', '市场', '客服', '资产', '差旅', '法务'].map(
  (name, at) => ({clientId: `client-${at + 1}`, code: `line-${at + 1}`, name: `${name}业务`, pcode: ''}),
)

const kinds: [name: string, line: number, contents: (random: Random) => [string, string][]][] = [
  ['请假申请', 0, random => [['请假类型', random.pick(['年假', '事假', '病假'])], ['请假天数', `${random.between(1, 5)}天`], ['请假事由', '家中有事，需要处理']]],
  ['报销申请', 1, random => [['报销金额', `${random.between(80, 4800)}元`], ['费用类型', random.pick(['交通', '餐饮', '住宿'])], ['备注', '发票已附']]],
  ['采购申请', 2, random => [['采购物品', random.pick(['显示器', '办公椅', '投影仪'])], ['数量', String(random.between(1, 20))], ['预算', `${random.between(1, 9)}万元`], ['用途', '日常办公'], ['期望到货', '两周内']]],
  ['合同审批', 3, random => [['合同名称', '年度服务合同'], ['合同金额', `${random.between(5, 90)}万元`], ['相对方', '临江商贸有限公司']]],
  ['用章申请', 4, () => [['印章类型', '公章'], ['文件名称', '授权委托书']]],
  ['立项申请', 5, random => [['项目名称', random.pick(['客户门户二期', '数据看板'])], ['项目周期', `${random.between(2, 9)}个月`]]],
  ['加班申请', 0, random => [['加班日期', '本周六'], ['时长', `${random.between(2, 8)}小时`]]],
  ['出差申请', 10, random => [['目的地', random.pick(['上海', '成都', '深圳'])], ['天数', `${random.between(2, 6)}天`], ['事由', '客户拜访']]],
  ['付款申请', 1, random => [['付款金额', `${random.between(1, 60)}万元`], ['收款方', '远山供应链']]],
  ['入职审批', 0, () => [['候选人', '李明'], ['岗位', '前端工程师'], ['入职日期', '下月一日']]],
]

const day = 86_400_000
const AGREED = 5
const RUNNING = 4

const taskId = (process: string, step: number): string => `t${process.slice(1)}${step}`

function create(id: string, applicant: Person, approvers: Person[], startTime: number, random: Random): Process {
  const kind = random.below(kinds.length)
  const [name, line, contents] = kinds[kind]!
  const inOrganisation = random.chance(0.3)
  return {
    id,
    kind,
    title: random.chance(0.85) ? name : null,
    applicant,
    line,
    bpmn: inOrganisation || random.chance(0.4),
    orgId: inOrganisation ? 'org-7' : null,
    needsSignature: random.chance(0.08),
    state: RUNNING,
    startTime,
    endTime: null,
    steps: approvers.map((approver, at) => ({taskId: taskId(id, at), approver, state: 0})),
    copies: [],
    contents: contents(random),
    hasPage: random.chance(0.15),
  }
}

/** The current approver agrees: the next one is asked, or the process ends. */
export function moveOn(process: Process, at: number, state = AGREED): void {
  const step = process.steps.find(one => one.state === 0)
  if (!step) return
  Object.assign(step, {state, doneAt: at})
  if (state === 2) Object.assign(process, {state: 2, endTime: at})
  else if (process.steps.every(one => one.state === AGREED)) Object.assign(process, {state: 3, endTime: at})
}

/** What one employee has to do with: 23 wait for them, others they have handled, started or got a copy of. */
export function processes(now: number): Process[] {
  const [me, ...others] = people as [Person, ...Person[]]
  const staff = others.slice(0, 14)
  let number = 1000
  const made: Process[] = []
  const add = (count: number, every: number, make: (random: Random, time: number) => Process) => {
    for (let at = 0; at < count; at += 1) {
      number += 1
      made.push(make(seeded(number), now - Math.round((at * every + 0.2) * day)))
    }
  }
  const id = () => `p${number}`
  add(23, 1.5, (random, time) => create(id(), random.pick(staff), [me, random.pick(staff)], time, random))
  add(34, 3, (random, time) => {
    const process = create(id(), random.pick(staff), [me, random.pick(staff)], time, random)
    moveOn(process, time + day / 4, random.chance(0.15) ? 2 : AGREED)
    if (random.chance(0.6)) moveOn(process, time + day / 2)
    return process
  })
  add(26, 4, (random, time) => {
    const process = create(id(), me, [random.pick(staff), random.pick(staff)], time, random)
    if (random.chance(0.7)) moveOn(process, time + day / 3, random.chance(0.2) ? 2 : AGREED)
    if (random.chance(0.6)) moveOn(process, time + day / 2)
    return process
  })
  add(18, 5, (random, time) => {
    const process = create(id(), random.pick(staff), [random.pick(staff)], time, random)
    process.copies.push({person: me, read: random.chance(0.5), pinned: random.chance(0.1)})
    if (random.chance(0.5)) moveOn(process, time + day / 5)
    return process
  })
  return made
}

/** What the list of an employee is about: the task or the copy that puts the process into it. */
type Row = {process: Process; step?: Step; copy?: Copy}

const titleOf = ({title, kind}: Process): string => title ?? kinds[kind]![0]

function recordOf({process, step, copy}: Row, origin: string): ApprovalListRecord {
  const {applicant, id, steps} = process
  const acted = steps.findLast(one => one.state !== 0)
  const waiting = steps.find(one => one.state === 0)
  const line = businessLines[process.line]!
  const page = `${origin}/business/${id}?clientId=${line.clientId}&businessDetail=`
  return {
    processInstanceId: id,
    processId: id,
    taskId: (step ?? waiting ?? acted)!.taskId,
    templateId: `template-${process.kind}`,
    modelId: `model-${process.kind}`,
    applyPeopleId: applicant.staffId,
    applyPeople: applicant.userName,
    sysUserId: applicant.userId,
    applyUserDept: applicant.department,
    applyUserJob: applicant.position,
    templateTitle: process.title,
    auditItemName: kinds[process.kind]![0],
    processState2: step?.state ?? acted?.state ?? 0,
    flowState: step ? String(process.state) : process.state,
    runUsers: process.state === RUNNING ? steps.filter(one => one.state === 0).map(one => one.approver.userName) : [],
    partContents: process.contents,
    businessKey: line.name,
    startTime: process.startTime,
    endTime: process.endTime,
    startType: process.bpmn ? 'bpmn' : '',
    h5BusinessDetailUrl: process.hasPage ? page : '',
    orgId: process.orgId,
    cancelAudit: process.state === RUNNING ? 1 : 0,
    reapply: process.state !== RUNNING,
    isView: copy && (copy.read ? '已读' : '未读'),
    type: copy?.pinned ? '1' : '0',
    state: '审批中',
    turnAudit: process.kind % 2,
    isManual: process.needsSignature,
  }
}

const dayOf = (time: number): string => new Date(time + 8 * 3_600_000).toISOString().slice(0, 10)

/** The times by which a list can be sorted: of start, of end, of the own approval, of the first approval. */
const timesOf = ({process, step}: Row): number[] => [
  process.startTime,
  process.endTime ?? 0,
  step?.doneAt ?? process.startTime,
  process.steps[0]?.doneAt ?? 0,
]

function list(asked: Asked, rowsOf: (user: Person, all: Process[]) => Row[], fits: (row: Row, form: ApprovalSearchForm) => boolean) {
  const {company, user, origin} = asked
  const form = asked.body as ApprovalSearchForm
  if (form.sysUserId !== user.userId || form.userId !== user.staffId) throw new Refusal(10403, '用户信息不符')
  const rows = rowsOf(user, company.processes).filter(row => {
    const {process} = row
    const text = [process.id, titleOf(process), process.applicant.userName, ...process.contents.flat()].join(' ')
    const day = dayOf(process.startTime)
    return (
      day >= form.startTime &&
      day <= form.endTime &&
      text.includes(form.keyWord ?? '') &&
      process.applicant.department.includes(form.departName) &&
      process.applicant.position.includes(form.positionName) &&
      (!form.businessKey || businessLines[process.line]!.code === form.businessKey) &&
      fits(row, form)
    )
  })
  const order = form.orderType - 1
  const way = order < 4 ? -1 : 1
  rows.sort((a, b) => way * (timesOf(a)[order % 4]! - timesOf(b)[order % 4]!))
  const from = (form.page - 1) * form.size
  return {records: rows.slice(from, from + form.size).map(row => recordOf(row, origin)), total: rows.length}
}

const flowFits = ({process}: Row, state: number): boolean => !state || process.state === state

/** The tasks that wait for a person: only a process's current one does. */
const waitingFor = (person: Person, all: Process[]): Row[] =>
  all
    .filter(process => process.state === RUNNING)
    .map(process => ({process, step: process.steps.find(one => one.state === 0)}))
    .filter(({step}) => step?.approver === person)

const handledBy = (person: Person, all: Process[]): Row[] =>
  all.flatMap(process =>
    process.steps.filter(step => step.approver === person && step.state !== 0).map(step => ({process, step})))

const startedBy = (person: Person, all: Process[]): Row[] =>
  all.filter(process => process.applicant === person).map(process => ({process}))

const copiedTo = (person: Person, all: Process[]): Row[] =>
  all.flatMap(process => process.copies.filter(copy => copy.person === person).map(copy => ({process, copy})))

function taskOf({company, user}: Asked, id: string): Process {
  const row = waitingFor(user, company.processes).find(({step}) => step?.taskId === id)
  if (!row) throw new Refusal(10404, '该任务已被处理')
  return row.process
}

/** The person whom a call of the newer engine names must be the one who is logged in. */
function checkOperator({user}: Asked, operator: Record<string, string>, orgId: string | null): void {
  const member = orgId ? [user.memberId, user.openId] : ['', '']
  const named = [operator.memberId, operator.openUserId]
  const isUser = operator.userId === user.userId && operator.staffId === user.staffId
  if (!isUser || operator.businessKey !== 'cbjlwxizibef' || named.join() !== member.join()) {
    throw new Refusal(10403, '操作人信息不符')
  }
}

const ranges: Record<string, number> = {1: 1, 2: 7, 3: 30, 4: 90}
const within = (dateType: string | undefined) => {
  const since = Date.now() - (ranges[dateType ?? ''] ?? 30) * day
  return ({process}: Row) => process.startTime >= since
}

const rateOf = (rows: Row[]): number =>
  rows.length && Math.round((100 * rows.filter(({process}) => process.state === 3).length) / rows.length)
const hoursOf = (rows: Row[]): number => {
  const ended = rows.filter(({process}) => process.endTime)
  const sum = ended.reduce((total, {process}) => total + (process.endTime! - process.startTime), 0)
  return ended.length && Math.round(sum / ended.length / 360_000) / 10
}

export const approvals: Service = {
  'POST /workflow/relatedMeProcess/mobile/getAllCurrentUserTaskListV2': asked => list(asked, waitingFor, () => true),
  'POST /workflow/relatedMeProcess/mobile/queryApprovedListByMobileV2': asked =>
    list(asked, handledBy, (row, form) => flowFits(row, form.flowType) && (!form.type || row.step?.state === form.type)),
  'POST /workflow/flow/list/getCCList': asked =>
    list(asked, copiedTo, (row, form) => flowFits(row, form.pocType) && (form.dealType !== 0 || !row.copy?.read)),
  'POST /workflow/relatedMeProcess/selectProcessInstanceV2': asked =>
    list(asked, startedBy, (row, form) => flowFits(row, form.type)),

  'GET /workflow/relatedMeProcess/getAllCurrentUserTaskCount': ({company, user, query}) => {
    if (query.userId !== user.userId) throw new Refusal(10403, '用户信息不符')
    return waitingFor(user, company.processes).length
  },

  'POST /workflow/sys/notice/count': ({company, user, body}) =>
    body.msgTypeList.map((msgType: number) => ({msgType, count: company.notices.get(`${user.userId}/${msgType}`) ?? 0})),
  'POST /workflow/sys/notice/update/batch': ({company, user, body}) => {
    company.notices.delete(`${user.userId}/${body.msgType}`)
  },
  'POST /workflow/sys/notice/update/carbon/batch': ({company, user}) => {
    for (const {copy} of copiedTo(user, company.processes)) if (copy) copy.read = true
  },

  'POST /workflow/relatedMeProcess/completeTaskApp': asked => {
    if (asked.body.userId !== asked.user.staffId) throw new Refusal(10403, '用户信息不符')
    for (const task of asked.body.taskList) moveOn(taskOf(asked, task.taskId), Date.now())
  },
  'POST /workflow/relatedMeProcess/smsCuiBan': () => undefined,
  'GET /workflow/sys/userdefined/saveUserDefinedsOrder': () => undefined,
  'POST /oauth2-yq/getChannel': () => businessLines,

  'GET /platform-structure/open/flow/admOrgMemberInfo/findStaffInfoAndMemberInfoByOpenIdAndVirtualOrgId': ({user, query}) =>
    query.openId === user.openId ? [{memberId: user.memberId, openId: user.openId}] : [],
  'POST /act/engine/desktop/process/support/list/button': asked => {
    const process = asked.company.processes.find(one => one.id === asked.body.processId)
    checkOperator(asked, asked.body.operator, process?.orgId ?? null)
    return [{buttonType: 3}, {buttonType: 5, properties: {manual_sign: process?.needsSignature}}]
  },
  'POST /act/engine/desktop/task/agree': asked => {
    const process = taskOf(asked, asked.body.taskId)
    checkOperator(asked, asked.body.operator, process.orgId)
    moveOn(process, Date.now())
  },

  'GET /workflow/relatedMeProcess/queryApprovalCountByMe': ({company, user, query}) => {
    const recent = within(query.dateType)
    const [started, waiting, handled, copied] = [startedBy, waitingFor, handledBy, copiedTo].map(rowsOf =>
      rowsOf(user, company.processes).filter(recent)) as [Row[], Row[], Row[], Row[]]
    return {
      allCount: started.length + waiting.length + handled.length + copied.length,
      launchCount: started.length,
      untreatedCount: waiting.length,
      processedCount: handled.length,
      ccForMeCount: copied.length,
      launchPassingRate: rateOf(started),
      launchPassAverageTime: hoursOf(started),
      processedPassingRate: rateOf(handled),
      processedPassAverageTime: hoursOf(handled),
    }
  },
  'GET /workflow/relatedMeProcess/rankingList': ({company, user, query}) => {
    const rows = (query.processType === '1' ? startedBy : handledBy)(user, company.processes).filter(within(query.dateType))
    const counted = kinds.map(([processName], kind) => ({
      processName,
      number: rows.filter(({process}) => process.kind === kind).length,
    }))
    const data = counted.filter(row => row.number > 0).sort((a, b) => b.number - a.number)
    return new Reply({code: 10200, message: 'success', data, count: rows.length})
  },
}

/** A business system's own page of an approval. It lets in whoever brings a good ticket, and can close itself. */
export const businessPage = (process: Process | undefined, allowed: boolean): string => `<!doctype html><html lang="zh">
<meta charset="utf-8"><meta name="viewport" content="width=device-width"><style>body{font:16px/1.6 sans-serif;padding:24px}
button{padding:10px 24px;border:0;border-radius:8px;background:#3770eb;color:#fff;font-size:16px}</style>
<h2>${allowed && process ? `业务单据 ${process.id}` : '登录凭证已失效'}</h2>
${allowed && process ? process.contents.map(([name, value]) => `<p>${name}：${value}</p>`).join('') : ''}
<button onclick="(window.ReactNativeWebView ?? {postMessage: text => parent.postMessage(text, '*')}).postMessage('close')">关闭页面</button></html>`
