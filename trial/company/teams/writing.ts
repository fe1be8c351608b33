import {personBy, type Person} from '../directory/people.ts'
import {fileAgain, fileReport, ownReport, reportsOf, userDetailOf, whole} from '../reports/reports.ts'
import {Refusal, Reply, stateOf, type Calls} from '../service.ts'
import {timeText} from '../times.ts'
import {leads, teamsOf} from './teams.ts'
import {templateBy, type Field, type Template} from './templates.ts'

/** What a user has written and not yet sent. */
type Draft = {fields: Field[]; recipients: string[]; kept: number}

/** People to whom a report went once, to be chosen together. */
type Flow = {id: number; recipients: string[]; made: number}

const keptOf = stateOf(() => ({drafts: new Map<string, Draft>(), flows: new Map<string, Flow[]>()}))

const told = (message: string, data: object | null = null) => new Reply({code: 10200, message, data})

function templateFor(id: unknown): Template {
  const template = templateBy(id)
  if (!template) throw new Refusal(10404, '模板不存在')
  return template
}

const contentOf = (template: Template, {fields, recipients, kept}: Draft, origin: string) => ({
  reportDraft: {
    templateContent: JSON.stringify(whole(fields, origin)),
    reportName: template.name,
    templateName: template.name,
    commitCycle: template.cycle,
  },
  draftTime: kept ? timeText(kept) : '',
  memberUserInfoList: recipients.map(copierId => {
    const userDetail = userDetailOf(copierId, origin)
    return {copierId, copierName: userDetail.userName, userDetail}
  }),
})

const recipientsIn = ({copiers}: {copiers: {copierUserId: string}[]}): string[] => copiers.map(({copierUserId}) => copierUserId)
const draftIn = (body: any): Draft => ({
  fields: JSON.parse(body.templateContent),
  recipients: recipientsIn(body),
  kept: Date.now(),
})

function mustBeSendable(body: any): void {
  if (recipientsIn(body).length === 0) throw new Refusal(10400, '请选择汇报人')
}

const flowKey = ({userId}: Person, templateId: string): string => `${userId} ${templateId}`

export const writing: Calls = {
  /** Without a draft it is an empty template, for those who got the last report on it. */
  'GET /varnel-report/report/getReportDraft'({company, user, query, origin}) {
    const template = templateFor(query.reportType)
    const last = reportsOf(company).reports.find(({author, templateId}) => author === user.userId && templateId === template.id)
    const empty = {fields: template.fields, recipients: last?.recipients ?? [], kept: 0}
    return contentOf(template, keptOf(company).drafts.get(flowKey(user, template.id)) ?? empty, origin)
  },
  'POST /varnel-report/rn/report/recallReportDetail'({company, user, body, origin}) {
    const report = ownReport(company, body.id, user)
    if (report.state !== 0) throw new Refusal(10400, '该汇报未撤回')
    const draft = keptOf(company).drafts.get(`report ${report.id}`) ?? {...report, kept: 0}
    return contentOf(templateFor(report.templateId), draft, origin)
  },
  'POST /report-manager-service/yqReport/cacheYqReport'({company, user, body}) {
    const draft = draftIn(body)
    keptOf(company).drafts.set(flowKey(user, templateFor(body.templateId).id), draft)
    return {updatetime: timeText(draft.kept)}
  },
  'POST /varnel-report/report/addReport'({company, user, body}) {
    mustBeSendable(body)
    const {drafts, flows} = keptOf(company)
    const key = flowKey(user, templateFor(body.templateId).id)
    fileReport(company, user, body)
    drafts.delete(key)
    const flow = {id: company.nextId(), recipients: recipientsIn(body), made: Date.now()}
    const others = (flows.get(key) ?? []).filter(({recipients}) => recipients.join() !== flow.recipients.join())
    flows.set(key, [flow, ...others])
    return told('提交成功')
  },
  /** A recalled report: kept with state 0, and sent again with 2. */
  'POST /varnel-report/updateYqReport'({company, user, body}) {
    const report = ownReport(company, body.id, user)
    if (report.state !== 0) throw new Refusal(10400, '该汇报未撤回')
    const {drafts} = keptOf(company)
    const key = `report ${report.id}`
    if (body.state === 0) {
      const draft = draftIn(body)
      drafts.set(key, draft)
      return {updatetime: timeText(draft.kept)}
    }
    mustBeSendable(body)
    fileAgain(company, user, body.id, body)
    drafts.delete(key)
    return told('提交成功')
  },

  /** Who leads a team that wants such a report of the user. */
  'GET /report-manager-service/yqReportTask/getTeamListByTemplateId'({company, user, query, origin}) {
    const teams = teamsOf(company).filter(
      team =>
        !leads(team, user) &&
        team.members.includes(user.userId) &&
        team.rules.some(({templateId}) => templateId === query.templateId),
    )
    return [...new Set(teams.map(({leader}) => leader))].map(id => {
      const {userName, avatar} = userDetailOf(id, origin)
      return {id, userName, avatar}
    })
  },

  'GET /varnel-report/report/queryCopierList': ({company, user, query, origin}) =>
    (keptOf(company).flows.get(flowKey(user, query.templateId ?? '')) ?? []).map(({id, recipients, made}) => ({
      id,
      dateStr: timeText(made).slice(0, 16),
      userList: recipients.map(copierId => {
        const userDetail = userDetailOf(copierId, origin)
        return {copierName: userDetail.userName, userDetail}
      }),
    })),
  'POST /varnel-report/delQuickProcess'({company, user, body}) {
    const {flows} = keptOf(company)
    const key = flowKey(user, body.templateId)
    const gone = String(body.ids).split(',').map(Number)
    flows.set(
      key,
      (flows.get(key) ?? []).filter(({id}) => !gone.includes(id)),
    )
    return told('删除成功')
  },
}

const figures = (names: string[], factor: number) => names.map((name, at) => ({name, count: factor * (at * 3 + 2)}))
const figuresWith = (includeSubFlag: number) => ({
  includeSubFlag,
  workItemActionList: figures(['拜访客户', '电话沟通', '发送方案', '合同评审', '商务洽谈'], includeSubFlag * 4 + 1),
  workItemNewList: figures(['线索', '客户', '商机', '订单'], includeSubFlag * 3 + 1),
})

/** The figures of the company's business. Only sales people and the user have an account there. */
export const business: Calls = {
  'POST /varnel-report/business/crmReport'({company, user, origin}) {
    if (user !== company.people[0] && !user.department.includes('销售')) throw new Refusal(10403, '您还没有客户管理系统的账号')
    return {
      workAutoList: [figuresWith(0), figuresWith(1)],
      crmBehaviorCallbackApp: `${origin}/crm/behavior`,
      crmAddCallbackApp: `${origin}/crm/add`,
    }
  },
  'GET /varnel-report/business/getCrmToken': ({user}) => ({data: {token: `crm-${user.userId}`}}),
}

/** Whether the user is told of reports at all, and of those by people who haven't written to them before. */
const noticesOf = stateOf(() => new Map<string, {all: number; newcomers: number}>())

export const notices: Calls = {
  'POST /report-manager-service/report/noticev2/getConfig'({company, user, origin}) {
    const {all, newcomers} = noticesOf(company).get(user.userId) ?? {all: 1, newcomers: 1}
    const {reports, of} = reportsOf(company)
    const {silenced} = of(user)
    const authors = new Set(reports.filter(({recipients}) => recipients.includes(user.userId)).map(({author}) => author))
    const people = (ids: string[]) =>
      ids.map(id => ({userId: user.userId, userDetail: userDetailOf(id, origin), phoneNumber: personBy(id)?.phone}))
    return {
      isOpenNotice: all,
      newPeopleNotice: newcomers,
      noticeList: people([...authors].filter(id => !silenced.has(id))),
      unNoticeList: people([...silenced]),
    }
  },
  'POST /report-manager-service/report/noticev2/updateState'({company, user, body}) {
    const kept = noticesOf(company)
    const before = kept.get(user.userId) ?? {all: 1, newcomers: 1}
    kept.set(user.userId, {...before, [body.type === 1 ? 'all' : 'newcomers']: body.state})
  },
  'POST /report-manager-service/report/noticev2/updateNotifier'({company, user, body}) {
    const {silenced} = reportsOf(company).of(user)
    const ids = String(body.noticeUserIds).split(',').filter(Boolean)
    if (ids.length === 0) throw new Refusal(10400, '请选择人员')
    ids.forEach(id => (body.type === 1 ? silenced.delete(id) : silenced.add(id)))
    return told(body.type === 1 ? '添加成功' : '删除成功')
  },
}
