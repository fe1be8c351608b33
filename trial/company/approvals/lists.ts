import type {ApprovalListRecord, ApprovalSearchForm} from '../../../src/WorkApproval/records.ts'
import {projectDepartments} from '../directory/departments.ts'
import type {Person} from '../directory/people.ts'
import {Refusal, Reply, telling, webPage, type Asked, type Calls, type WebPage} from '../service.ts'
import {day, dayText} from '../times.ts'
import {approvalsOf, businessLines, kindNames, RUNNING, titleOf, waitingSteps, type Process, type Step} from './processes.ts'

/** What the list of an employee is about: the task or the copy that puts the process into it. */
type Row = {process: Process; step?: Step; copy?: Process['copies'][number]}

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
    auditItemName: kindNames[process.kind]!,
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

/** The times by which a list can be sorted: of start, of end, of the own approval, of the first approval. */
const timesOf = ({process, step}: Row): number[] => [
  process.startTime,
  process.endTime ?? 0,
  step?.doneAt ?? process.startTime,
  process.steps[0]?.doneAt ?? 0,
]

function list(
  asked: Asked,
  rowsOf: (user: Person, all: Process[]) => Row[],
  fits: (row: Row, form: ApprovalSearchForm) => boolean,
) {
  const {company, user, origin} = asked
  const form = asked.body as ApprovalSearchForm
  if (form.sysUserId !== user.userId || form.userId !== user.staffId) throw new Refusal(10403, '用户信息不符')
  const rows = rowsOf(user, approvalsOf(company).processes).filter(row => {
    const {process} = row
    const text = [process.id, titleOf(process), process.applicant.userName, ...process.contents.flat()].join(' ')
    const startDay = dayText(process.startTime)
    return (
      startDay >= form.startTime &&
      startDay <= form.endTime &&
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
  all.flatMap(process =>
    waitingSteps(process)
      .filter(step => step.approver === person)
      .map(step => ({process, step})),
  )

const handledBy = (person: Person, all: Process[]): Row[] =>
  all.flatMap(process =>
    process.steps.filter(step => step.approver === person && step.state !== 0).map(step => ({process, step})),
  )

const startedBy = (person: Person, all: Process[]): Row[] =>
  all.filter(process => process.applicant === person).map(process => ({process}))

const copiedTo = (person: Person, all: Process[]): Row[] =>
  all.flatMap(process => process.copies.filter(copy => copy.person === person).map(copy => ({process, copy})))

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

/** One person works in two departments of the organisation. */
const membershipsOf = (
  {memberId, openId, staffId, staffOpenId, userId, userName, phone, avatar}: Person,
  virtualOrgId: string,
  origin: string,
) =>
  projectDepartments.slice(0, 2).map(({id, name}) => ({
    memberId,
    openId,
    staffId,
    staffOpenId,
    userId,
    memberName: userName,
    phoneNumber: phone,
    avatar: avatar && origin + avatar,
    departmentId: id,
    departmentName: name,
    virtualOrgId,
  }))

export const lists: Calls = {
  'POST /workflow/relatedMeProcess/mobile/getAllCurrentUserTaskListV2': asked => list(asked, waitingFor, () => true),
  'POST /workflow/relatedMeProcess/mobile/queryApprovedListByMobileV2': asked =>
    list(asked, handledBy, (row, form) => flowFits(row, form.flowType) && (!form.type || row.step?.state === form.type)),
  'POST /workflow/flow/list/getCCList': asked =>
    list(asked, copiedTo, (row, form) => flowFits(row, form.pocType) && (form.dealType !== 0 || !row.copy?.read)),
  'POST /workflow/relatedMeProcess/selectProcessInstanceV2': asked =>
    list(asked, startedBy, (row, form) => flowFits(row, form.type)),

  'GET /workflow/relatedMeProcess/getAllCurrentUserTaskCount': ({company, user, query}) => {
    if (query.userId !== user.userId) throw new Refusal(10403, '用户信息不符')
    return waitingFor(user, approvalsOf(company).processes).length
  },

  'POST /workflow/sys/notice/count': ({company, user, body}) =>
    body.msgTypeList.map((msgType: number) => ({
      msgType,
      count: approvalsOf(company).notices.get(`${user.userId}/${msgType}`) ?? 0,
    })),
  'POST /workflow/sys/notice/update/batch': ({company, user, body}) => {
    approvalsOf(company).notices.delete(`${user.userId}/${body.msgType}`)
  },
  'POST /workflow/sys/notice/update/carbon/batch': ({company, user}) => {
    for (const {copy} of copiedTo(user, approvalsOf(company).processes)) if (copy) copy.read = true
  },

  'GET /workflow/sys/userdefined/saveUserDefinedsOrder': () => undefined,
  'POST /oauth2-yq/getChannel': () => businessLines,

  'GET /platform-structure/open/flow/admOrgMemberInfo/findStaffInfoAndMemberInfoByOpenIdAndVirtualOrgId': ({
    user,
    query,
    origin,
  }) => (query.openId === user.openId ? membershipsOf(user, query.virtualOrgId ?? '', origin) : []),

  'GET /workflow/relatedMeProcess/queryApprovalCountByMe': ({company, user, query}) => {
    const recent = within(query.dateType)
    const [started, waiting, handled, copied] = [startedBy, waitingFor, handledBy, copiedTo].map(rowsOf =>
      rowsOf(user, approvalsOf(company).processes).filter(recent),
    ) as [Row[], Row[], Row[], Row[]]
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
    const rows = (query.processType === '1' ? startedBy : handledBy)(user, approvalsOf(company).processes).filter(
      within(query.dateType),
    )
    const counted = kindNames.map((processName, kind) => ({
      processName,
      number: rows.filter(({process}) => process.kind === kind).length,
    }))
    const data = counted.filter(row => row.number > 0).sort((a, b) => b.number - a.number)
    return new Reply({code: 10200, message: 'success', data, count: rows.length})
  },
}

/** A business system's own page of an approval. It lets in whoever brings a good ticket, and can close itself. */
export const businessPage: WebPage = ({company, user, path}) => {
  const process = user && approvalsOf(company).processes.find(({id}) => id === path.id)
  // Applications that are filled in on the web have a page here, too.
  return webPage(process ? `业务单据 ${process.id}` : user ? '填写申请' : '登录凭证已失效', [
    ...(process?.contents ?? []).map(([name, value]) => `<p>${name}：${value}</p>`),
    telling('关闭页面', 'close'),
  ])
}
