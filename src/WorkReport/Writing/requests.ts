import type {FormState} from '../../form/state'
import type {Outcome} from '../../http/envelope'
import type {Person} from '../../people/person'
import {ReportApi} from '../api'
import type {Period} from '../periods'
import type {Cycle, Id, ReportUserInfo, SubmitBody} from '../records'
import {contentOf, reportRules, type ReportField} from './fields'
import {unanswered} from './unanswered'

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

export const draftOf = (written: Written): SubmitBody => bodyOf(written, written.reportId === undefined ? 2 : 0)

/**
 * Keeps it as a draft, and tells when that was. Of a recalled report that is the report itself, which isn't taken back
 * once it has arrived.
 */
export async function keepReport(written: Written): Promise<Outcome & {savedAt?: string}> {
  const isNew = written.reportId === undefined
  const draft = draftOf(written)
  const last = isNew ? undefined : await unanswered.find(draft)
  if (last) return last
  const {done, message, data} = await (isNew ? ReportApi.saveReportDraft : ReportApi.updateYqReport)(draft)
  return {done, message, savedAt: data}
}

/** The same without what is written in its fields. */
const emptied = ({form, ...written}: Written): Written => ({
  ...written,
  form: {...form, answers: Object.fromEntries(form.fields.map(({id, kind}) => [id, reportRules[kind].empty]))},
})

/** Sends it, unless the last try has arrived without an answer. */
export async function sendReport(written: Written): Promise<Outcome> {
  const isNew = written.reportId === undefined
  const report = bodyOf(written, 2)
  const last = await unanswered.find(report)
  // It may have been kept as a draft since: the next report would begin with its text.
  if (last?.done && isNew) await keepReport(emptied(written))
  if (last) return last
  return unanswered.watch(report, (isNew ? ReportApi.addYqReport : ReportApi.updateYqReport)(report))
}
