import type {FormState} from '../../form/state'
import {rowsIn, sendOnce} from '../../http/sendOnce'
import {serverTime} from '../../http/serverTime'
import type {Person} from '../../people/person'
import {numberOf, parseJson, recordOf, recordsOf, wordOf} from '../../text/json'
import {chinaDate} from '../../text/times'
import {ReportApi} from '../api'
import type {Period} from '../periods'
import {askForReport} from '../Reading/actions'
import {fromFeed, recalled, type Report} from '../Reading/reports'
import type {Cycle, Id, ReportUserInfo, SubmitBody} from '../records'
import {contentOf, type ReportField} from './fields'

/** What goes out with a report besides its fields. */
export type Details = {
  name: string
  cycle: Cycle | ''
  period: Period
  recipients: readonly Person[]
  /** 1 normal, 2 important, 3 urgent */
  emergency: 1 | 2 | 3
  tellsChat: boolean
}

/** All of it, and whose it is. */
export type Written = Details & {form: FormState<ReportField>; templateId: string; reportId?: Id; author: ReportUserInfo}

/** by how much the servers' clocks may differ */
const clocksDiffer = 60_000
const typesByName = new Map([
  ['日报', 'daily_paper'],
  ['周报', 'weekly_paper'],
  ['月报', 'monthly_paper'],
])

function bodyOf({form, author, templateId, reportId, ...details}: Written, state: SubmitBody['state']): SubmitBody {
  const {name, cycle, period, recipients, emergency, tellsChat} = details
  return {
    compId: author.companyId,
    reportDate: period.date,
    templateContent: JSON.stringify(contentOf(form.fields, form.answers)),
    reportName: name,
    userId: author.userId,
    userName: author.userName,
    companyOpenId: author.companyOpenId,
    templateId,
    reportType: typesByName.get(name) ?? '',
    copiers: recipients.map(person => ({copierUserId: person.userId, copierUserName: person.name})),
    commitCycle: cycle,
    emergency,
    userPost: author.positionName,
    deptName: author.departmentName,
    isSendImMsg: tellsChat,
    state,
    ...(tellsChat && {
      imTeamOrUserList: recipients.map(person => ({
        toId: person.userId,
        toName: person.name,
        scence: 1 as const,
        toHeadPic: person.avatar,
      })),
    }),
    ...(reportId !== undefined && {id: reportId}),
  }
}

/** The report, if it has arrived. A new one is known by the time when it was sent: before that nobody knows its id. */
function arrived({id, templateId, templateContent, userId, compId, companyOpenId}: SubmitBody) {
  if (id !== undefined)
    return rowsIn(askForReport(id), detail => (detail && numberOf(detail.report.state) !== recalled ? [{id: 1}] : []))
  const fields = recordsOf(parseJson(templateContent))
  // Another report on the template may have been sent just before this one.
  const isThis = ({templateId: template, firstField}: Report): boolean => {
    const sameField = fields.find(({titleVal}) => titleVal === firstField?.title)
    return wordOf(sameField?.fieldVal) === (firstField?.value ?? '') && String(template) === templateId
  }
  return rowsIn(ReportApi.getMineReport({userId, compId, companyOpenId, pageNum: 1, pageSize: 10}), data =>
    recordsOf(recordOf(data).data)
      .map(fromFeed)
      .filter(isThis)
      .map(({createtime}) => ({id: chinaDate(createtime).getTime()})),
  )
}

/** Keeps it as a draft. Of a recalled report that is the report itself. */
export const keepReport = (written: Written) =>
  written.reportId === undefined ? ReportApi.saveReportDraft(bodyOf(written, 2)) : ReportApi.updateYqReport(bodyOf(written, 0))

/** The answer has `data` where the report had arrived before, though no answer said so. */
export function sendReport(written: Written) {
  const isNew = written.reportId === undefined
  const report = bodyOf(written, 2)
  return sendOnce(JSON.stringify(report), {
    newest: isNew ? serverTime() - clocksDiffer : 0,
    send: async () => ({...(await (isNew ? ReportApi.addYqReport : ReportApi.updateYqReport)(report)), data: undefined}),
    look: () => arrived(report),
    isIt: () => true,
  })
}
