import {filesIn} from '../../files/records'
import {Failure, type Answer} from '../../http/envelope'
import {isRecord, recordOf, textOf, wordOf} from '../../text/json'
import {readTime} from '../../text/times'
import type {AttachmentRecord} from '../records'
import {webFormOf} from '../webForm'
import {ownTitle, valueRows, type ValueRow} from './values'

/** What an application says. */
export type Content = {
  name: string
  /** the number that users see */
  number: string
  applicant: string
  appliedAt: string
  /** the virtual organisation in which it runs; empty for a company's */
  orgId: string
  values: ValueRow[]
  files: AttachmentRecord[]
  again: ApplyAgain
}

/** How the same is applied for once more: on a web page where there is one, else in a form of ours. */
export type ApplyAgain = {title: string; page: string; templateId: string; apprevalId: string; processId: string}

/** Where the applicant works. */
export type Post = {department: string; position: string; company: string; phone: string}

/** What an engine answers for an application. Rejects where that is nothing. */
export async function detailIn(asked: Promise<Answer>): Promise<Record<string, unknown>> {
  const answer = await asked
  if (isRecord(answer.data)) return answer.data
  throw new Failure(answer)
}

/** The engines call the name and the number differently. */
export const contentOf = (detail: Record<string, unknown>, name: unknown, number: unknown): Content => ({
  name: ownTitle(detail.applyValuesList) || textOf(name),
  number: wordOf(number),
  applicant: textOf(detail.applyUserName),
  appliedAt: readTime(detail.applyTime),
  orgId: wordOf(detail.orgId),
  values: valueRows(detail.applyValuesList),
  files: filesIn(detail.applyFilesList),
  again: {
    title: textOf(detail.templateName),
    page: webFormOf(detail),
    templateId: wordOf(detail.templateId),
    apprevalId: wordOf(detail.modelId) || wordOf(detail.apprevalId),
    processId: wordOf(detail.processId) || wordOf(detail.procInstId),
  },
})

export function postOf(record: unknown): Post {
  const {departmentName, positionName, compName, phoneNumber} = recordOf(record)
  return {
    department: textOf(departmentName),
    position: textOf(positionName),
    company: textOf(compName),
    phone: wordOf(phoneNumber),
  }
}
