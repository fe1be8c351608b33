import type {Form} from '../../form/form'
import {faultOf, firstFault, isPending, type Fault, type FormState} from '../../form/state'
import {AppEvents} from '../../hostpage/appEvents'
import {afterPause} from '../../tasks/afterPause'
import {createQueue} from '../../tasks/queue'
import {reportBegun} from '../session'
import {openCalendarAnew} from '../WebPages/ticket'
import {reportRules, type ReportField} from './fields'
import {draftOf, keepReport, sendReport, type Written} from './requests'

/** How far a report has come. */
export type Progress = {
  /** 'sent' also reaches a page that was opened while the report was on its way */
  state: 'loading' | 'ready' | 'failed' | 'sent'
  /** empty until it was kept once */
  savedAt: string
  submitting: boolean
  /** its files have arrived and it goes out: what is changed now would be lost */
  sending: boolean
}

/** Sent, with the server's word; or not, with all that is to be said about it, which is nothing where no answer came. */
type Submission = {sent: boolean; messages: string[]}

const pauseBeforeSaving = 5000

/** How a draft goes to the server: it is kept while it is written, and sent at last, one after the other. */
export function createSending(
  form: Form<FormState<ReportField>>,
  written: () => Written & Progress,
  tell: (progress: Partial<Progress>) => void,
) {
  const inTurn = createQueue()
  /** Another user may log in while the draft is under way, or the same one for another company. */
  const isMine = reportBegun()
  const textNow = (): string => JSON.stringify(draftOf(written()))
  /** the draft as the server was last heard to hold it */
  let held = ''

  const save = (): Promise<Fault> =>
    inTurn(async () => {
      const report = written()
      const text = textNow()
      // What nobody has changed here may have been written on elsewhere since.
      if (report.state === 'sent' || report.form.fields.length === 0 || text === held) return undefined
      if (!isMine()) return ''
      const {done, message, savedAt} = await keepReport(report)
      held = done ? text : ''
      if (!done) return message
      tell({savedAt})
      return undefined
    })
  const saving = afterPause(() => void save(), pauseBeforeSaving)

  /** The first wrong field is named, and besides it that nobody would get the report. */
  function faults(): string[] {
    const wrong = firstFault(reportRules, form.now())
    return [
      ...(wrong ? [faultOf(reportRules, form.now(), wrong)!] : []),
      ...(written().recipients.length === 0 ? ['请选择汇报人'] : []),
    ]
  }

  /** Nothing comes of it under another login, which has nothing to hear of it either. */
  async function send(): Promise<Submission | undefined> {
    const stopped = (messages: string[]): Submission => ({sent: false, messages})
    if (faults().length > 0) return stopped(faults())
    await form.uploaded()
    tell({sending: true})
    return inTurn(async () => {
      if (!isMine()) return undefined
      const loss = form.newLoss()
      if (loss) return stopped([loss])
      if (faults().length > 0) return stopped(faults())
      // With a report that arrives the server drops its draft, also where the answer is lost.
      held = ''
      const {done: sent, message} = await sendReport(written())
      if (sent) tell({state: 'sent'})
      return isMine() ? {sent, messages: message ? [message] : []} : undefined
    })
  }

  return {
    /** What stands there has just come from the server. */
    begin: (): void => void (held = textNow()),

    /** Keeps it once the user pauses. */
    keepSoon: saving.later,

    /** Keeps what stands there, and once more when the last file has arrived. */
    async keep(): Promise<Fault> {
      saving.cancel()
      const isWhole = !isPending(reportRules, form.now())
      const fault = await save()
      if (isWhole) return fault
      await form.uploaded()
      return save()
    },

    /**
     * Nothing comes of a second call while the first is under way, nor of one before there is anything to send. With
     * `quiet` no feed turns to the report, since the page below shows it itself.
     */
    async submit(quiet = false): Promise<Submission | undefined> {
      if (written().submitting || written().state !== 'ready') return undefined
      tell({submitting: true})
      const outcome = await send()
      tell({submitting: false, sending: false})
      if (outcome?.sent) {
        openCalendarAnew()
        AppEvents.$emit(quiet ? 'reportSentQuietly' : 'EventSortType', {})
      }
      return outcome
    },
  }
}
