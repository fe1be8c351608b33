import type {Outcome} from '../../http/envelope'
import {serverTime} from '../../http/serverTime'
import {numberOf, parseJson, recordOf, recordsOf, wordOf} from '../../text/json'
import {chinaDate} from '../../text/times'
import {ReportApi} from '../api'
import {spanOf} from '../periods'
import {askForReport} from '../Reading/actions'
import {fromFeed, recalled, Reports, type Report} from '../Reading/reports'
import {cycleOf, type Id, type ReportDetail, type SubmitBody} from '../records'
import {reportBegun} from '../session'

/*
 * A report that got no answer may have arrived all the same. Before it goes out again it is looked for, so that nobody
 * has it twice, and none is lost because it was taken for another one.
 */

/** by how much the servers' clocks may differ */
const clocksDiffer = 60_000

type Try = {
  report: SubmitBody
  /** a new one can't be older */
  since: number
}

/** What a report is about -> the last one without an answer. */
const tries = new Map<string, Try>()
const aboutOf = ({userId, compId, templateId, reportDate, id}: SubmitBody): string =>
  [userId, compId, id ?? `${templateId} ${reportDate}`].join(' ')

/** New reports that were found. They are no later ones, however alike. */
const found = new Set<Id>()

/** Not `done` where it can't be told. */
type Found = Outcome & {isThere: boolean}

/** Whether a report is about a day. One whose time can't be read may be. */
function isAbout(day: string, {report}: Partial<ReportDetail> = {}): boolean {
  const span = report && spanOf(cycleOf(report.commitCycle) ?? '', report.reportCycle)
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
  // One that was recalled since may go out once more.
  const maybeThis = ({id, state, createtime}: Report): boolean =>
    chinaDate(createtime).getTime() > since && state !== recalled && !found.has(id)
  const mine = await ReportApi.getMineReport({userId, compId, companyOpenId, pageNum: 1, pageSize: 10})
  const alike = recordsOf(recordOf(mine.data).data)
    .map(fromFeed)
    .filter(one => isAlike(one) && maybeThis(one))
  // Just before, the same words may have been sent about another day.
  const details = await Promise.all(alike.map(({id}) => askForReport(id)))
  const {done, message} = details.find(({lost}) => lost) ?? mine
  const there = alike.find((_, at) => details[at]!.done && isAbout(reportDate, details[at]!.data))
  if (there) found.add(there.id)
  return {done, message, isThere: there !== undefined}
}

/** Whether a recalled report has been sent again. Its cards show it, too. */
async function findAgain(id: Id): Promise<Found> {
  const askedAt = Reports.time()
  const {done, message, data} = await askForReport(id)
  const isThere = data !== undefined && numberOf(data.report.state) !== recalled
  if (isThere) Reports.learnDetail(data, askedAt)
  return {done, message, isThere}
}

export const unanswered = {
  /** Looks for the last try. Nothing where there was none, or none without an answer. */
  async find(report: SubmitBody): Promise<(Found & {isChanged: boolean}) | undefined> {
    const last = tries.get(aboutOf(report))
    if (!last) return undefined
    const isMine = reportBegun()
    const isChanged = JSON.stringify(last.report) !== JSON.stringify(report)
    const there = await (report.id === undefined ? findNew(last) : findAgain(report.id))
    // Under another login it mustn't go out.
    return isMine() ? {...there, isChanged} : {done: false, message: '', isThere: false, isChanged}
  },
  /** It goes out now. */
  begin(report: SubmitBody): void {
    const about = aboutOf(report)
    tries.set(about, {report, since: tries.get(about)?.since ?? serverTime() - clocksDiffer})
  },
  /** It is known what has become of it. */
  end: (report: SubmitBody): unknown => tries.delete(aboutOf(report)),
}
