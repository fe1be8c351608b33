import type {Company} from '../company.ts'
import type {Person} from '../directory/people.ts'
import {staffOf} from '../directory/staff.ts'
import {Refusal, type Asked, type Calls} from '../service.ts'
import {timeText} from '../times.ts'
import {formOf} from './forms.ts'
import {
  AGREED,
  ANY,
  approvalsOf,
  businessLines,
  deeds,
  kindNames,
  REFUSED,
  RUNNING,
  titleOf,
  waitingSteps,
  type Deed,
  type Process,
  type Step,
} from './processes.ts'

/*
 * What an approval's page reads and does. Two engines run the approvals, and each writes the same process in its own
 * way; the older one has a second way for models that are graphs.
 */

type Form = 'newer' | 'tree' | 'graph'

function processOf({company}: Asked, id: string | undefined): Process {
  const process = approvalsOf(company).processes.find(one => one.id === id)
  if (!process) throw new Refusal(10404, '审批不存在')
  return process
}

const writtenTime = (time?: number | null): string | undefined => (time ? timeText(time) : undefined)

/** How approvers are told whose task it is by now. */
const WAITING = 8

function approverOf(process: Process, step: Step, form: Form): object {
  const holders = [...step.former, step]
  // The older engine keeps what somebody said with whoever had the task next, and the last words with the first one.
  const speakers = form === 'newer' ? holders : [step, ...step.former]
  const isWaiting = waitingSteps(process).includes(step)
  const signature = step.signature && {[form === 'tree' ? 'signImage' : 'signatureImage']: step.signature}
  const [first, ...others] = holders.map(({approver, state, doneAt}, at) => ({
    assignee: approver.staffId,
    assigneeUserName: approver.userName,
    ...(form === 'graph' && {activityName: approver.userName}),
    processState: state === 0 && isWaiting ? WAITING : state,
    endTime: writtenTime(doneAt),
    taskComment: speakers[at]!.comment,
    taskAttachmentList: speakers[at]!.files,
    ...(speakers[at] === step && signature),
  }))
  return {...first, [form === 'graph' ? 'assignees' : 'transferList']: others}
}

/** The steps by their nodes, and how it stands with each node. */
function nodesOf(process: Process, form: Form) {
  const {steps} = process
  const next = steps.find(({state}) => state === 0)?.node
  const nodes = [...new Set(steps.map(({node}) => node))]
  return nodes.map((node, at) => {
    const own = steps.filter(step => step.node === node)
    return {
      ...node,
      approvals: own.map(step => approverOf(process, step, form)),
      agreed: own.every(({state}) => state === AGREED),
      refused: own.some(({state}) => state === REFUSED),
      asked: process.state === RUNNING && node === next,
      waits: next !== undefined && at >= nodes.indexOf(next),
    }
  })
}

const repealOf = ({repeal, endTime}: Process) =>
  repeal && {endTime: writtenTime(endTime), taskComment: repeal.comment, taskAttachmentList: repeal.files}

function treeOf(process: Process, form: Form): object[] {
  const {applicant, needsSignature} = process
  const repeal = repealOf(process)
  const start = {
    assignee: applicant.staffId,
    assigneeUserName: applicant.userName,
    processState: repeal ? 1 : AGREED,
    ...repeal,
  }
  return [
    {type: 'start', name: '开始', properties: {pass: true, approvals: [start]}},
    ...nodesOf(process, form).map(({id, name, mode, approvals, agreed, asked, waits}) => ({
      type: 'approver',
      nodeId: id,
      name,
      properties: {activateType: mode, approvals, pass: agreed, waiting: waits, pending: asked, isManual: needsSignature},
    })),
    {type: 'end', name: '结束', properties: {approvals: []}},
  ]
}

const graphOf = (process: Process): object[] => [
  {
    activityType: 'StartEvent',
    assignee: process.applicant.staffId,
    processVariables: {startUserName: process.applicant.userName},
    startTime: process.startTime,
    ...repealOf(process),
  },
  ...nodesOf(process, 'graph').map(({name, mode, approvals, agreed, refused, asked, waits}) => ({
    activityType: mode === ANY ? 'ExclusiveGateway' : 'ParallelGateway',
    activityName: name,
    isPass: agreed,
    isWaiting: asked,
    modelNodeConfig: {isManual: process.needsSignature},
    processState: refused ? REFUSED : 0,
    processGroupText: agreed ? '已同意' : asked ? '审批中' : waits && process.state === RUNNING ? '待审批' : '',
    assignees: approvals,
  })),
  {activityType: 'EndEvent', assignees: []},
]

function buttonsOf(process: Process, user: Person): object[] {
  const button = (buttonType: number, buttonName: string, taskId = '', properties = {}) => ({
    buttonType,
    buttonName,
    taskId,
    properties,
  })
  const isRunning = process.state === RUNNING
  const isApplicant = process.applicant === user
  const waiting = waitingSteps(process)
  const own = waiting.find(({approver}) => approver === user)
  const done = process.steps.findLast(({approver, state}) => approver === user && state === AGREED)
  const copy = process.copies.find(({person}) => person === user)
  const overRuleNodeList = nodesOf(process, 'newer')
    .filter(({waits}) => !waits)
    .map(({id, name, approvals}) => ({nodeId: id, name, properties: {approvals}}))
  return [
    own && button(5, '同意', own.taskId, {manual_sign: process.needsSignature}),
    own && button(2, '拒绝', own.taskId),
    own && button(3, '转交', own.taskId),
    own && button(7, '加签', own.taskId),
    own && overRuleNodeList.length > 0 && button(4, '驳回', own.taskId, {overRuleNodeList}),
    isRunning && done && button(11, '撤回', done.taskId),
    copy && button(98, '置顶', '', {isSign: copy.pinned ? 1 : 0}),
    copy && button(96, '标记未读'),
    isApplicant && isRunning && button(1, '撤销'),
    isApplicant && isRunning && button(99, '催办', waiting[0]?.taskId),
    isApplicant && !isRunning && button(95, '重新申请'),
  ].filter(one => typeof one === 'object')
}

const detailOf = (process: Process, {user, origin}: Asked) => ({
  processName: titleOf(process),
  templateName: titleOf(process),
  applyUserName: process.applicant.userName,
  applyUserId: process.applicant.userId,
  companyId: process.applicant.blocId,
  applyTime: process.startTime,
  processState: process.state,
  orgId: process.orgId,
  ...formOf(process, kindNames[process.kind]!, origin),
  templateId: `template-${process.kind}`,
  modelId: `model-${process.kind}`,
  top: process.copies.some(({person, pinned}) => person === user && pinned),
})

/** The business system knows more about money. */
const morePageOf = ({id, line}: Process, origin: string): string | undefined =>
  businessLines[line]!.name === '财务业务' ? `${origin}/business/${id}?clientId=${businessLines[line]!.clientId}` : undefined

/** Everybody who has to do with an approval, once for each part in it. */
const participantsOf = (asked: Asked): object[] => {
  const {applicant, steps, copies} = processOf(asked, asked.query.processId)
  const people = [applicant, ...steps.map(({approver}) => approver), ...copies.map(({person}) => person)]
  return people.map(person => staffOf(person, asked.origin))
}

function peopleBy({people}: Company, ids: unknown[]): Person[] {
  return ids.map(id => {
    const person = people.find(({staffId, memberId}) => staffId === id || memberId === id)
    if (!person) throw new Refusal(10404, '人员不存在')
    return person
  })
}

type Given = Partial<Omit<Deed, 'company' | 'process' | 'user'>>
type Ids = Record<string, string>

const approversIn = ({company}: Asked, {activateType, approvals}: {activateType: number; approvals: Ids[]}): Given => ({
  mode: activateType,
  people: peopleBy(
    company,
    approvals.map(({assignee, assigneeMemberId}) => assignee ?? assigneeMemberId),
  ),
})

function run(asked: Asked, name: keyof typeof deeds, given: Given): string {
  const {company, user, body} = asked
  const process = processOf(asked, body.processId)
  const nothing = {taskId: body.taskId ?? '', words: {comment: '', files: []}}
  deeds[name]({company, user, process, ...nothing, ...given})
  return process.id
}

/** The person whom a call of the newer engine names must be the one who is logged in. */
function checkOperator({user}: Asked, operator: Ids, orgId: string | null): void {
  const member = orgId ? [user.memberId, user.openId] : ['', '']
  const named = [operator.memberId, operator.openUserId]
  const isUser = operator.userId === user.userId && operator.staffId === user.staffId
  if (!isUser || operator.businessKey !== 'cbjlwxizibef' || named.join() !== member.join()) {
    throw new Refusal(10403, '操作人信息不符')
  }
}

const onNewer = (name: keyof typeof deeds) => (asked: Asked) => {
  const {body, company} = asked
  checkOperator(asked, body.operator, processOf(asked, body.processId).orgId)
  const attached: {signPic?: boolean; filePath: string}[] = body.attachmentList ?? []
  const informed: Ids[] = body.ccUserList ?? []
  const successor: Ids | undefined = body.transferOperator
  return run(asked, name, {
    words: {comment: body.approveOpinion ?? '', files: attached.filter(({signPic}) => !signPic)},
    signature: attached.find(({signPic}) => signPic)?.filePath,
    people: peopleBy(
      company,
      successor ? [successor.memberId || successor.staffId] : informed.map(({ccStaffId, ccMemberId}) => ccStaffId ?? ccMemberId),
    ),
    target: body.overRuleActivityId,
    ...(body.properties && approversIn(asked, body.properties)),
  })
}

/** The older engine takes people as a text. */
const onOlder = (name: keyof typeof deeds) => (asked: Asked) => {
  const {body, company} = asked
  const people: Ids[] = name === 'transfer' ? JSON.parse(body.userId) : []
  return run(asked, name, {
    words: {comment: body.comment ?? '', files: body.mapList ?? []},
    people: peopleBy(
      company,
      people.map(({userId}) => userId),
    ),
    target: body.activityId,
    ...(body.bpmnModelProperties && approversIn(asked, body.bpmnModelProperties)),
  })
}

export const details: Calls = {
  'POST /act/engine/desktop/process/support/start/type': asked => (processOf(asked, asked.body.processId).bpmn ? 'bpmn' : ''),

  'POST /act/engine/desktop/process/get/bpmn/detail': asked => {
    const process = processOf(asked, asked.body.processId)
    const informed = process.copies.map(({person}) => person)
    return {
      ...detailOf(process, asked),
      processId: process.id,
      appMoreUrl: morePageOf(process, asked.origin),
      custModelType: 1,
      treeModelNodeList: treeOf(process, 'newer'),
      globalCcUserList: informed.map(({userId, staffId, userName}) => ({
        ccUserId: userId,
        ccStaffId: staffId,
        ccUserName: userName,
      })),
    }
  },
  'POST /act/engine/desktop/process/support/list/button': asked => {
    const process = processOf(asked, asked.body.processId)
    checkOperator(asked, asked.body.operator, process.orgId)
    return buttonsOf(process, asked.user)
  },
  'POST /act/engine/desktop/process/support/agree/button': asked => processOf(asked, asked.body.processId).needsSignature,
  'POST /act/engine/desktop/task/agree': onNewer('agree'),
  'POST /act/engine/desktop/task/refuse': onNewer('refuse'),
  'POST /act/engine/desktop/task/transfer': onNewer('transfer'),
  'POST /act/engine/desktop/task/repeal': onNewer('repeal'),
  'POST /act/engine/desktop/task/recall': onNewer('recall'),
  'POST /act/engine/desktop/task/before': onNewer('addBefore'),
  'POST /act/engine/desktop/task/after': onNewer('addAfter'),
  'POST /act/engine/desktop/task/over/rule': onNewer('sendBack'),

  'GET /template/template/getTempDetailsInfo': asked => {
    const process = processOf(asked, asked.query.procInstId)
    return {
      ...detailOf(process, asked),
      procInstId: process.id,
      custModelType: process.graph ? 0 : 1,
      userBaseInfo: staffOf(process.applicant, asked.origin),
    }
  },
  'POST /workflow/history/getHistoryNodesV2': asked => {
    const process = processOf(asked, asked.body.processInstanceId)
    const {state: processState, startTime} = process
    const about = {processState, startTime, h5FormUrl: morePageOf(process, asked.origin)}
    if (process.graph) return {...about, custModelType: 0, modelNodes: graphOf(process)}
    const bpmnModelNode = treeOf(process, 'tree').reduceRight<object | null>((childNode, node) => ({...node, childNode}), null)
    return {...about, custModelType: 1, bpmnModelNode}
  },
  'GET /workflow/processRelate/getHistoryCc': asked =>
    processOf(asked, asked.query.processInstanceId).copies.map(({person}) => ({
      ccUserId: person.staffId,
      ccUserName: person.userName,
    })),
  'POST /workflow/relatedMeProcess/getButtons': asked => buttonsOf(processOf(asked, asked.body.processId), asked.user),
  'GET /workflow/api/support/getByTask': ({company, query}) =>
    approvalsOf(company).processes.find(({steps}) => steps.some(({taskId}) => taskId === query.taskId))?.needsSignature,
  'POST /workflow/relatedMeProcess/completeTaskApp': asked => {
    const {userId, comment = '', imageMapList = [], ccUserId, signatureMap, taskList} = asked.body
    if (userId !== asked.user.staffId) throw new Refusal(10403, '用户信息不符')
    const informed: Ids[] = JSON.parse(ccUserId || '[]')
    const people = peopleBy(
      asked.company,
      informed.map(one => one.userId),
    )
    for (const task of taskList) {
      const given = {taskId: task.taskId, words: {comment, files: imageMapList}, signature: signatureMap?.filePath, people}
      run({...asked, body: task}, 'agree', given)
    }
  },
  'POST /workflow/relatedMeProcess/refused': asked => onOlder(asked.body.type === 2 ? 'sendBack' : 'refuse')(asked),
  'POST /workflow/relatedMeProcess/transferTask': onOlder('transfer'),
  'POST /workflow/relatedMeProcess/cancelProcess': onOlder('repeal'),
  'POST /workflow/relatedMeProcess/recallTask': onOlder('recall'),
  'POST /workflow/relatedMeProcess/insertNode': asked =>
    onOlder(asked.body.insertDirection < 0 ? 'addBefore' : 'addAfter')(asked),
  'GET /workflow/relatedMeProcess/processInstanceRejectHistory': asked =>
    nodesOf(processOf(asked, asked.query.processInstanceId), 'tree')
      .filter(({waits}) => !waits)
      .map(({id, name, approvals}) => ({activityId: id, activityName: name, approvals})),

  'GET /workflow/wkProcessCollection/isCollect': asked =>
    processOf(asked, asked.query.processId).favouriteOf.has(asked.user.userId),
  'POST /workflow/wkProcessCollection/collect': asked => {
    const {favouriteOf} = processOf(asked, asked.body.processId)
    if (asked.body.collect) favouriteOf.add(asked.user.userId)
    else favouriteOf.delete(asked.user.userId)
  },
  'GET /workflow/processRelate/getProcessComment': asked =>
    processOf(asked, asked.query.processInstanceId).comments.map(({person, time, content}) => ({
      createStaffId: person.staffId,
      createUserName: person.userName,
      createTime: time,
      content,
    })),
  'POST /workflow/proc-inst/comment': asked => {
    const {processId, content} = asked.body
    processOf(asked, processId).comments.push({person: asked.user, time: Date.now(), content})
  },
  'POST /workflow/relatedMeProcess/smsCuiBan': asked => {
    const {processId, taskId, noticeType} = asked.body
    const process = processOf(asked, processId)
    if (!waitingSteps(process).some(step => step.taskId === taskId)) throw new Refusal(10404, '该任务已被处理')
    process.comments.push({person: asked.user, time: Date.now(), content: `催办：${['通知', '短信', '语音'][noticeType - 1]}`})
  },
  'POST /workflow/proc-inst/share': asked => {
    const {processId, imTeamOrUserList} = asked.body
    processOf(asked, processId)
    const unknown = imTeamOrUserList.some(({toId}: Ids) => !asked.company.people.some(({userId}) => userId === toId))
    if (unknown) throw new Refusal(10404, '人员不存在')
  },

  'GET /act/engine/desktop/process/support/list/participant': participantsOf,
  'GET /workflow/proc-inst/queryProcessParticipants': participantsOf,
  'GET /workflow/relatedMeProcess/isExistGroup': asked => {
    const {id, group} = processOf(asked, asked.query.processId)
    return {
      isExistGroup: group ? 1 : 2,
      isJoinGroup: group?.has(asked.user.userId) ? 1 : 2,
      groupId: group ? `g-${id}` : null,
    }
  },
  'POST /workflow/proc-inst/saveGroup': asked => {
    const {processId, members} = asked.body
    processOf(asked, processId).group = new Set([asked.user.userId, ...members.map(({userId}: Ids) => userId)])
  },
  'POST /workflow/proc-inst/applyJoin': asked => {
    processOf(asked, asked.body.processId).group?.add(asked.body.userId)
  },
  'POST /workflow/relatedMeProcess/updateWkInstanceCc': asked => {
    const {instanceIds, isRead, isSign} = asked.body
    const copy = processOf(asked, instanceIds).copies.find(({person}) => person === asked.user)
    if (copy && isRead !== undefined) copy.read = isRead === 1
    if (copy && isSign !== undefined) copy.pinned = isSign === 1
  },
}
