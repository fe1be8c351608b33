import {createStore, useStore} from 'zustand'
import type {Picked} from '../../files/uploads'
import {createForm} from '../../form/form'
import {faultOf, firstFault, isPending, type FormState} from '../../form/state'
import {AppEvents} from '../../hostpage/appEvents'
import {Failure} from '../../http/envelope'
import {rowsIn, sendOnce} from '../../http/sendOnce'
import {serverTime} from '../../http/serverTime'
import {choose} from '../../people/choice'
import {peopleIn, type Person} from '../../people/person'
import {afterPause} from '../../tasks/afterPause'
import {createQueue} from '../../tasks/queue'
import {numberOf, recordOf, recordsOf, wordOf} from '../../text/json'
import {chinaDate, dateOf} from '../../text/times'
import {overlays} from '../../ui/overlays/overlays'
import {ReportApi} from '../api'
import {reportFiles} from '../files'
import {periodOf, type Period} from '../periods'
import {askForReport} from '../Reading/actions'
import {fromFeed, recalled, type Report} from '../Reading/reports'
import type {Cycle, DraftRecord, Id, SubmitBody} from '../records'
import {reportBegun, ReportSessionStore} from '../session'
import {openCalendarAnew} from '../WebPages/ticket'
import {contentOf, fieldsIn, reportRules, type ReportField} from './fields'

/*
 * A draft outlives its page: it is kept while it is written, on leaving, and again when its last file has arrived.
 * The server keeps one for each user and template, so pages that write on the same template share it, whatever day
 * they were opened for: of two drafts one would be lost.
 */

/** What is written: a new report on a template, or one that its author has recalled. */
export type Opening = {
  templateId: string
  reportId?: Id
  /** the day that a new report is asked for; otherwise today */
  day?: string
  /** who is to get a new report besides those who got the last one */
  proposed?: Person
}

type DraftState = {
  /** 'sent' also reaches a page that was opened while the report was on its way */
  state: 'loading' | 'ready' | 'failed' | 'sent'
  failure?: Failure
  /** empty until it was kept once */
  savedAt: string
  name: string
  cycle: Cycle | ''
  period: Period
  recipients: readonly Person[]
  /** who made the teams that expect this report */
  leaders: readonly Person[]
  /** 1 normal, 2 important, 3 urgent */
  emergency: 1 | 2 | 3
  tellsChat: boolean
  submitting: boolean
  /** its files have arrived and it has left: what is changed now would be lost */
  sending: boolean
}

/** Sent, with the server's word; or not, with all that is to be said about it. */
export type Submission = {sent: boolean; messages: string[]}

const pauseBeforeSaving = 5000
/** by how much the servers' clocks may differ */
const clocksDiffer = 60_000
const typesByName = new Map([
  ['日报', 'daily_paper'],
  ['周报', 'weekly_paper'],
  ['月报', 'monthly_paper'],
])

const fresh: DraftState = {
  state: 'loading',
  savedAt: '',
  name: '',
  cycle: '',
  period: {date: '', shown: ''},
  recipients: [],
  leaders: [],
  emergency: 1,
  tellsChat: false,
  submitting: false,
  sending: false,
}

/** Whatever else a kept recipient's record says may be about the author. */
export const recipientsIn = (list: unknown): Person[] =>
  peopleIn(
    'reportStaff',
    recordsOf(list).map(({copierId, copierName, userDetail}) => ({copierId, copierName, userDetail})),
  )

/** What is kept of a new report. Sent without waiting for anything, so that it can be asked for ahead of its page. */
function askForDraft(templateId: string) {
  const {userId, openId} = ReportSessionStore.userInfo
  return ReportApi.getReportDraft({userId, openId, reportType: templateId})
}

function createDraft(key: string, {templateId, reportId, ...asked}: Opening) {
  const me = ReportSessionStore.userInfo
  const isNew = reportId === undefined
  const store = createStore<DraftState>(() => fresh)
  const now = store.getState
  const form = createForm<FormState<ReportField>>(reportRules, {fields: [], answers: {}, tried: false})
  const fields = () => form.now().fields
  const inTurn = createQueue()
  /** Another user may log in while this draft is under way, or the same one for another company. */
  const isMine = reportBegun()
  let lostFiles = 0
  /** The user has chosen the report's time, which no page moves any more. */
  let hasChosenPeriod = false

  const empty = (): void => fields().forEach(field => form.answer(field, reportRules[field.kind].empty))

  /** Waits for the files on their way. False where one didn't arrive. */
  async function uploaded(): Promise<boolean> {
    const before = lostFiles
    await form.uploaded()
    return lostFiles === before
  }

  function body(state: 0 | 2): SubmitBody {
    const {name, cycle, period, recipients, emergency, tellsChat} = now()
    return {
      compId: me.companyId,
      reportDate: period.date,
      templateContent: JSON.stringify(contentOf(fields(), form.now().answers)),
      reportName: name,
      userId: me.userId,
      userName: me.userName,
      companyOpenId: me.companyOpenId,
      templateId,
      reportType: typesByName.get(name) ?? '',
      copiers: recipients.map(person => ({copierUserId: person.userId, copierUserName: person.name})),
      commitCycle: cycle,
      emergency,
      userPost: me.positionName,
      deptName: me.departmentName,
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
      ...(!isNew && {id: reportId}),
    }
  }

  /** Resolves with why something is left to keep, an empty text when the user knows it already; as a rule with nothing. */
  const save = (): Promise<string | undefined> =>
    inTurn(async () => {
      if (now().state === 'sent' || fields().length === 0) return undefined
      if (!isMine()) return ''
      const reply = await (isNew ? ReportApi.saveReportDraft(body(2)) : ReportApi.updateYqReport(body(0)))
      if (!reply.done) return reply.message
      store.setState({savedAt: reply.data})
      return undefined
    })
  const saving = afterPause(() => void save(), pauseBeforeSaving)

  /** What the opener asks for holds for new reports only. */
  function follow({day, proposed}: Omit<Opening, 'templateId' | 'reportId'>): void {
    asked = {day, proposed}
    const date = isNew && day ? dateOf(`${day.slice(0, 10)} 00:00`) : new Date()
    store.setState(({cycle, period, recipients}) => ({
      period: hasChosenPeriod ? period : periodOf(cycle, date),
      recipients: choose(recipients, isNew && proposed ? [proposed] : []),
    }))
  }

  function take({content, recipients, ...draft}: DraftRecord): void {
    form.store.setState({fields: fieldsIn(content)})
    store.setState({state: 'ready', ...draft, recipients: choose([], recipientsIn(recipients))})
    follow(asked)
  }

  async function load(): Promise<void> {
    store.setState({state: 'loading'})
    const {userId, openId} = me
    const reply = await (isNew ? askForDraft(templateId) : ReportApi.getRecallTemlate({userId, openId, id: Number(reportId)}))
    if (reply.done && reply.data) take(reply.data)
    else store.setState({state: 'failed', failure: new Failure(reply)})
  }

  async function loadLeaders(): Promise<void> {
    const reply = await ReportApi.getTeamListByTemplateId({userId: me.userId, templateId})
    if (!reply.done) return
    const leaders = recordsOf(reply.data).map(leader => ({...leader, userId: leader.id}))
    store.setState({leaders: peopleIn('reportStaff', leaders)})
  }

  /** The first wrong field is named, and besides it that nobody would get the report. */
  function faults(): string[] {
    const wrong = firstFault(reportRules, form.now())
    return [
      ...(wrong ? [faultOf(reportRules, form.now(), wrong)!] : []),
      ...(now().recipients.length === 0 ? ['请选择汇报人'] : []),
    ]
  }

  /** Another report on the template may have been sent just before this one. */
  function isThis({templateId: template, firstField}: Report): boolean {
    const sameField = contentOf(fields(), form.now().answers).find(({titleVal}) => titleVal === firstField?.title)
    return wordOf(sameField?.fieldVal) === (firstField?.value ?? '') && String(template) === templateId
  }

  /** This report, if it has arrived. A new one is known by the time when it was sent: before that nobody knows its id. */
  function arrived() {
    const {userId, companyId, companyOpenId} = me
    if (!isNew)
      return rowsIn(askForReport(reportId), detail => (detail && numberOf(detail.report.state) !== recalled ? [{id: 1}] : []))
    const asked = ReportApi.getMineReport({userId, compId: companyId, companyOpenId, pageNum: 1, pageSize: 10})
    return rowsIn(asked, data =>
      recordsOf(recordOf(data).data)
        .map(fromFeed)
        .filter(isThis)
        .map(({createtime}) => ({id: chinaDate(createtime).getTime()})),
    )
  }

  async function send(): Promise<Submission> {
    const stopped = (messages: string[] = []): Submission => ({sent: false, messages})
    if (faults().length > 0) return stopped(faults())
    if (!(await uploaded())) return stopped()
    return inTurn(async () => {
      if (!isMine()) return stopped()
      if (faults().length > 0) return stopped(faults())
      store.setState({sending: true})
      const report = body(2)
      const reply = await sendOnce(JSON.stringify(report), {
        newest: isNew ? serverTime() - clocksDiffer : 0,
        send: async () => ({...(await (isNew ? ReportApi.addYqReport : ReportApi.updateYqReport)(report)), data: undefined}),
        look: arrived,
        isIt: () => true,
      })
      // It was sent before, and may have been kept as a draft since: the next report would begin with its text.
      if (reply.data && isNew) {
        empty()
        await ReportApi.saveReportDraft(body(2))
      }
      const sent = reply.done
      store.setState({sending: false, ...(sent && {state: 'sent'})})
      return {sent, messages: reply.message ? [reply.message] : []}
    })
  }

  return {
    key,
    /** how many show it: the host may open the same report once more */
    pages: 0,
    templateId,
    store,
    form,
    load: () => Promise.all([load(), loadLeaders()]),
    follow,

    /** The user fills in a field by hand. */
    answer(field: ReportField, value: unknown): void {
      form.answer(field, value)
      saving.later()
    },
    attach: (field: ReportField, picked: Picked[]): void =>
      void reportFiles.add(
        picked,
        next => form.change(field, next),
        () => {
          lostFiles += 1
        },
      ),

    setPeriod(period: Period): void {
      hasChosenPeriod = true
      store.setState({period})
      saving.later()
    },
    setRecipients(people: readonly Person[]): void {
      store.setState({recipients: choose([], people)})
      void loadLeaders()
    },
    set: (fields: Partial<Pick<DraftState, 'emergency' | 'tellsChat'>>): void => store.setState(fields),

    clear(): void {
      empty()
      store.setState({recipients: [], emergency: 1, tellsChat: false})
      void loadLeaders()
    },

    /**
     * Nothing comes of a second call while the first is under way, nor of one before there is anything to send. With
     * `quiet` no feed turns to the report, since the page below shows it itself.
     */
    async submit(quiet = false): Promise<Submission | undefined> {
      if (now().submitting || now().state !== 'ready') return undefined
      store.setState({submitting: true})
      const outcome = await send()
      store.setState({submitting: false})
      if (outcome.sent) {
        openCalendarAnew()
        AppEvents.$emit(quiet ? 'reportSentQuietly' : 'EventSortType', {})
      }
      return outcome
    },

    /** Keeps what stands there, and once more when the last file has arrived. Resolves like `save`. */
    async keep(): Promise<string | undefined> {
      saving.cancel()
      const fault = await save()
      if (!isPending(reportRules, form.now())) return fault
      await form.uploaded()
      return save()
    },
  }
}

export type Draft = ReturnType<typeof createDraft>

export const useDraft = <Value>(draft: Draft, select: (now: DraftState) => Value): Value => useStore(draft.store, select)

/** Those on a page, and those of which the server doesn't know all yet. */
const drafts = new Map<string, Draft>()

function keyOf({templateId, reportId}: Opening): string {
  const {userId, companyId} = ReportSessionStore.userInfo
  return `${userId} ${companyId} ${reportId === undefined ? `template ${templateId}` : `report ${reportId}`}`
}

/** Before its page is drawn. While it is still written on or kept, the answer would be older than what stands there. */
export const askAheadForDraft = (templateId: string) => !drafts.has(keyOf({templateId})) && askForDraft(templateId)

/**
 * Begins a report or goes on with it. A draft of which the server doesn't know all yet, because a file is still on
 * its way or there was no network, is taken up as it was left; one that is open already is the same on both pages, and
 * moves to the day that the newer one is for.
 */
export function openDraft(opening: Opening): Draft {
  const key = keyOf(opening)
  let draft = drafts.get(key)
  if (!draft || draft.store.getState().state === 'sent') {
    draft = createDraft(key, opening)
    drafts.set(key, draft)
    void draft.load()
  } else if (draft.pages === 0 || opening.day) draft.follow(opening)
  draft.pages += 1
  return draft
}

/** The user goes back or takes another template. */
export async function leaveDraft(draft: Draft): Promise<void> {
  draft.pages -= 1
  const fault = await draft.keep()
  if (fault) overlays.toast(`草稿未保存：${fault}`, {outlives: true})
  if (fault === undefined && draft.pages === 0 && drafts.get(draft.key) === draft) drafts.delete(draft.key)
}
