import type {Company} from '../company.ts'
import {people, type Person} from '../directory/people.ts'
import {seeded, type Random} from '../random.ts'
import {Refusal, stateOf} from '../service.ts'
import {day} from '../times.ts'

/** States of a step. A process has its own. */
export const [REFUSED, TRANSFERRED, AGREED] = [2, 3, 5]
export const RUNNING = 4

export type Words = {comment: string; files: object[]}

/** What somebody did with a task, or has to do as long as the state is 0. */
export type Holder = Words & {approver: Person; state: number; doneAt?: number}

type Node = {id: string; name: string; mode: number}

/** The mode in which one approver of a node decides for all; otherwise each of them has to agree. */
export const ANY = 3

/** A task. Those of one node are asked at once. */
export type Step = Holder & {
  taskId: string
  node: Node
  /** those who have handed the task on, the first one first */
  former: Holder[]
  signature?: string
}

type Copy = {person: Person; read: boolean; pinned: boolean}

/** One application on its way through its approvers. */
export type Process = {
  id: string
  kind: number
  title: string | null
  applicant: Person
  line: number
  /** which engine runs it, and whether the older one keeps its model as a graph */
  bpmn: boolean
  graph: boolean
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
  repeal?: Words
  comments: {person: Person; time: number; content: string}[]
  favouriteOf: Set<string>
  /** what was filled in where the application was made; sample ones have other forms */
  form?: {values: {fieldText: string; fieldType: string; fieldValue: unknown}[]; files: object[]}
  /** user ids of those in its group chat, if it has one */
  group?: Set<string>
}

export const businessLines = ['人事', '财务', '采购', '合同', '行政', '项目', '研发', '市场', '客服', '资产', '差旅', '法务'].map(
  (name, at) => ({clientId: `client-${at + 1}`, code: `line-${at + 1}`, name: `${name}业务`, pcode: ''}),
)

const kinds: [name: string, line: number, contents: (random: Random) => [string, string][]][] = [
  [
    '请假申请',
    0,
    random => [
      ['请假类型', random.pick(['年假', '事假', '病假'])],
      ['请假天数', `${random.between(1, 5)}天`],
      ['请假事由', '家中有事，需要处理'],
    ],
  ],
  [
    '报销申请',
    1,
    random => [
      ['报销金额', `${random.between(80, 4800)}元`],
      ['费用类型', random.pick(['交通', '餐饮', '住宿'])],
      ['事由', '发票已附'],
    ],
  ],
  [
    '采购申请',
    2,
    random => [
      ['采购物品', random.pick(['显示器', '办公椅', '投影仪'])],
      ['数量', String(random.between(1, 20))],
      ['预算', `${random.between(1, 9)}万元`],
      ['事由', '日常办公'],
      ['期望到货', '两周内'],
    ],
  ],
  [
    '合同审批',
    3,
    random => [
      ['合同名称', '年度服务合同'],
      ['合同金额', `${random.between(5, 90)}万元`],
      ['相对方', '临江商贸有限公司'],
    ],
  ],
  [
    '用章申请',
    4,
    () => [
      ['印章类型', '公章'],
      ['文件名称', '授权委托书'],
    ],
  ],
  [
    '立项申请',
    5,
    random => [
      ['项目名称', random.pick(['客户门户二期', '数据看板'])],
      ['项目周期', `${random.between(2, 9)}个月`],
    ],
  ],
  [
    '加班申请',
    0,
    random => [
      ['加班日期', '本周六'],
      ['时长', `${random.between(2, 8)}小时`],
    ],
  ],
  [
    '出差申请',
    10,
    random => [
      ['目的地', random.pick(['上海', '成都', '深圳'])],
      ['天数', `${random.between(2, 6)}天`],
      ['事由', '客户拜访'],
    ],
  ],
  [
    '付款申请',
    1,
    random => [
      ['付款金额', `${random.between(1, 60)}万元`],
      ['收款方', '远山供应链'],
    ],
  ],
  [
    '入职审批',
    0,
    () => [
      ['候选人', '李明'],
      ['岗位', '前端工程师'],
      ['入职日期', '下月一日'],
    ],
  ],
]

const nodeNames = ['部门审批', '财务审批', '总监审批']
const untouched = {state: 0, doneAt: undefined, comment: '', files: [], signature: undefined}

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
    graph: false,
    orgId: inOrganisation ? 'org-7' : null,
    needsSignature: random.chance(0.08),
    state: RUNNING,
    startTime,
    endTime: null,
    steps: approvers.map((approver, at) => ({
      ...untouched,
      taskId: `t${id.slice(1)}${at}`,
      node: {id: `n${at + 1}`, name: nodeNames[at]!, mode: 2},
      approver,
      former: [],
    })),
    copies: [],
    contents: contents(random),
    hasPage: random.chance(0.15),
    comments: [],
    favouriteOf: new Set(),
  }
}

export const titleOf = ({title, kind}: Process): string => title ?? kinds[kind]![0]
export const kindNames = kinds.map(([name]) => name)

/** The steps that wait for somebody now. */
export function waitingSteps({state, steps}: Process): Step[] {
  const next = steps.find(step => step.state === 0)
  return state === RUNNING ? steps.filter(step => step.state === 0 && step.node === next?.node) : []
}

/** An approver agrees or refuses: the next one is asked, or the process ends. */
function decide(process: Process, step: Step, state: number, doneAt: number, words: Words): void {
  Object.assign(step, {state, doneAt, ...words})
  if (step.node.mode === ANY) process.steps = process.steps.filter(one => one.node !== step.node || one.state !== 0)
  if (state === REFUSED) Object.assign(process, {state: 2, endTime: doneAt})
  else if (process.steps.every(one => one.state === AGREED)) Object.assign(process, {state: 3, endTime: doneAt})
}

function moveOn(process: Process, at: number, state = AGREED): void {
  const [step] = waitingSteps(process)
  if (step) decide(process, step, state, Math.min(at, Date.now()), {comment: state === AGREED ? '同意' : '请补充说明', files: []})
}

/** What one employee has to do with: 23 wait for them, others they have handled, started or got a copy of. */
function processes(now: number): Process[] {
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

/** What somebody does with a process, and what they give along. */
export type Deed = {
  company: Company
  process: Process
  user: Person
  taskId: string
  words: Words
  people?: Person[]
  signature?: string
  /** the node to which it is sent back */
  target?: string
  mode?: number
}

function ownStep({process, user, taskId}: Deed): Step {
  const step = waitingSteps(process).find(one => one.taskId === taskId && one.approver === user)
  if (!step) throw new Refusal(10404, '该任务已被处理')
  return step
}

function add(deed: Deed, isAfter: boolean): void {
  const {company, process, user, words, people: added = [], mode = 2} = deed
  const {node} = ownStep(deed)
  const at = isAfter
    ? process.steps.findLastIndex(step => step.node === node) + 1
    : process.steps.findIndex(step => step.node === node)
  const fresh = {id: `n${company.nextId()}`, name: '加签', mode}
  const steps = added.map(approver => ({...untouched, taskId: `t${company.nextId()}`, node: fresh, approver, former: []}))
  process.steps.splice(at, 0, ...steps)
  if (words.comment) process.comments.push({person: user, time: Date.now(), content: `加签：${words.comment}`})
}

/** What the approvals keep. `notices`: "user id/kind of notice" -> how many are new. */
export const approvalsOf = stateOf(({people: [me]}) => ({
  processes: processes(Date.now()),
  notices: new Map([
    [`${me!.userId}/1`, 2],
    [`${me!.userId}/3`, 5],
  ]),
}))

export const deeds = {
  agree(deed: Deed) {
    const {process, words, signature, people: informed = []} = deed
    const step = ownStep(deed)
    if (process.needsSignature && !signature) throw new Refusal(10400, '请先签名')
    step.signature = signature
    process.copies.push(...informed.map(person => ({person, read: false, pinned: false})))
    decide(process, step, AGREED, Date.now(), words)
  },

  refuse: (deed: Deed) => decide(deed.process, ownStep(deed), REFUSED, Date.now(), deed.words),

  transfer(deed: Deed) {
    const step = ownStep(deed)
    step.former.push({approver: step.approver, state: TRANSFERRED, doneAt: Date.now(), ...deed.words})
    step.approver = deed.people![0]!
  },

  repeal({process, user, words}: Deed) {
    if (process.applicant !== user || process.state !== RUNNING) throw new Refusal(10404, '该申请不能撤销')
    Object.assign(process, {state: 1, endTime: Date.now(), repeal: words})
  },

  recall({process, user, taskId}: Deed) {
    const step = process.steps.find(one => one.taskId === taskId && one.approver === user && one.state !== 0)
    if (!step) throw new Refusal(10404, '不能撤回')
    Object.assign(step, untouched)
    Object.assign(process, {state: RUNNING, endTime: null})
  },

  addBefore: (deed: Deed) => add(deed, false),
  addAfter: (deed: Deed) => add(deed, true),

  /** All who decided from the target on are asked again. */
  sendBack(deed: Deed) {
    const {process, user, words, target} = deed
    const now = process.steps.indexOf(ownStep(deed))
    const to = process.steps.findIndex(({node}) => node.id === target)
    if (to < 0 || to >= now) throw new Refusal(10404, '驳回节点不存在')
    for (const step of process.steps.slice(to)) Object.assign(step, untouched)
    process.comments.push({person: user, time: Date.now(), content: `驳回：${words.comment}`})
  },
}
