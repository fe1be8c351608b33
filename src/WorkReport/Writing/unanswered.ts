import {AppEvents} from '../../hostpage/appEvents'
import type {Answer, Outcome} from '../../http/envelope'
import {listed} from '../../http/sendOnce'
import {serverTime} from '../../http/serverTime'
import {numberOf, parseJson, recordOf, recordsOf, wordOf} from '../../text/json'
import {chinaDate, dateOf} from '../../text/times'
import {ReportApi} from '../api'
import {periodOf, spanOf} from '../periods'
import {askForReport} from '../Reading/actions'
import {fromFeed, recalled, type Report} from '../Reading/reports'
import type {Id, ReportDetail, SubmitBody} from '../records'
import {reportBegun} from '../session'
import {openCalendarAnew} from '../WebPages/ticket'

/*
 * A report that got no answer may have arrived all the same. Before it goes out again it is looked for, so that nobody
 * has it twice, and none is lost because it was taken for another one.
 */

/** by how much the servers' clocks may differ */
const clocksDiffer = 60_000

type Try = {
  report: SubmitBody
  /** a new one is later */
  since: number
  /** when it can be looked for */
  end: Promise<void>
}

/** What a report is about -> the last try without an answer. */
const tries = new Map<string, Try>()

/** The same week may be filed under another day. */
const periodIn = ({commitCycle, reportDate}: SubmitBody): string => periodOf(commitCycle, dateOf(`${reportDate} 00:00`)).shown
const aboutOf = (report: SubmitBody, period = periodIn(report)): string => {
  const {userId, compId, templateId, id} = report
  return [userId, compId, id ?? `${templateId} ${period}`].join(' ')
}
/** Those that may be this report: a draft that is opened again has kept its words, but not the time chosen for it. */
function triesOf(report: SubmitBody): Try[] {
  const [about, period] = [aboutOf(report), periodIn(report)]
  const isReopened = ({report: last}: Try): boolean =>
    last.templateContent === report.templateContent && aboutOf(last) !== about && aboutOf(last, period) === about
  const last = tries.get(about)
  return [...(last ? [last] : []), ...[...tries.values()].filter(isReopened)]
}
/** What the user has written and chosen, whether it is sent or kept. */
const contentOf = (report: SubmitBody): string => JSON.stringify({...report, reportDate: periodIn(report), state: 2})

/** Not `done` where it can't be told. */
type Found = Outcome & {isThere: boolean; createdAt?: number}

/** Whether a report is about a day. One whose time can't be read may be. */
function isAbout(day: string, {report}: Partial<ReportDetail> = {}): boolean {
  const span = report && spanOf(report.commitCycle, report.reportCycle)
  return !span || (span.startTime.slice(0, 10) <= day && day <= span.endTime.slice(0, 10))
}

/** Nobody has heard the id of a new report. It is known by its time and its first words. */
async function findNew({report, since}: Try): Promise<Found> {
  const {templateId, templateContent, reportDate, userId, compId, companyOpenId} = report
  const fields = recordsOf(parseJson(templateContent))
  const isAlike = ({templateId: template, firstField}: Report): boolean => {
    const sameField = fields.find(({titleVal}) => titleVal === firstField?.title)
    return wordOf(sameField?.fieldVal) === (firstField?.value ?? '') && String(template) === templateId
  }
  const timeOf = ({createtime}: Report): number => chinaDate(createtime).getTime()
  const mine = await ReportApi.getMineReport({userId, compId, companyOpenId, pageNum: 1, pageSize: 10})
  const alike = recordsOf(recordOf(mine.data).data)
    .map(fromFeed)
    // One that was recalled since may go out once more.
    .filter(one => isAlike(one) && timeOf(one) > since && one.state !== recalled)
  // Just before, the same words may have been sent about another day.
  const details = await Promise.all(alike.map(({id}) => askForReport(id)))
  const {done, message} = details.find(({lost}) => lost) ?? mine
  const there = alike.find((_, at) => details[at]!.done && isAbout(reportDate, details[at]!.data))
  return {done, message, isThere: there !== undefined, createdAt: there && timeOf(there)}
}

/** Whether a recalled report has been sent again. */
async function findAgain(id: Id): Promise<Found> {
  const {done, message, data} = await askForReport(id)
  return {done, message, isThere: data !== undefined && numberOf(data.report.state) !== recalled}
}

export const unanswered = {
  /** How it has ended where it was tried before. Nothing where it wasn't, or hasn't arrived: then the report may go out. */
  async find(report: SubmitBody): Promise<Outcome | undefined> {
    const isMine = reportBegun()
    for (const last of triesOf(report)) {
      await last.end
      const {done, message, isThere, createdAt} = await (report.id === undefined ? findNew(last) : findAgain(report.id))
      // Under another login it mustn't go out.
      if (!isMine()) return {done: false, message: ''}
      if (!isThere && !done) return {done, message}
      if (!isThere) continue
      // Whoever has heard of a new one may send another, however alike.
      last.since = createdAt ?? last.since
      openCalendarAnew()
      AppEvents.$emit('reportSentQuietly', {})
      return contentOf(last.report) === contentOf(report)
        ? {done: true, message: '提交成功'}
        : {done: false, message: `修改前的汇报（${periodIn(last.report)}）已提交，请在“我的汇报”中查看`}
    }
    return undefined
  },
  /** Remembers it until it is known what has become of it. */
  async watch(report: SubmitBody, sending: Promise<Answer>): Promise<Answer> {
    const about = aboutOf(report)
    tries.set(about, {report, since: tries.get(about)?.since ?? serverTime() - clocksDiffer, end: listed(sending)})
    const reply = await sending
    if (!reply.lost) tries.delete(about)
    return reply
  },
}
