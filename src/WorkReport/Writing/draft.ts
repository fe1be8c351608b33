import {createStore, useStore} from 'zustand'
import type {Picked} from '../../files/uploads'
import {createForm} from '../../form/form'
import {firstLoss, type FormState} from '../../form/state'
import {Failure} from '../../http/envelope'
import {rightNow} from '../../http/serverTime'
import {choose, eachOnce} from '../../people/choice'
import type {Person} from '../../people/person'
import {dateOf} from '../../text/times'
import {overlays} from '../../ui/overlays/overlays'
import {ReportApi} from '../api'
import {reportFiles} from '../files'
import {periodOf, type Period} from '../periods'
import type {Id} from '../records'
import {ReportSessionStore} from '../session'
import {fieldsIn, reportRules, type ReportField} from './fields'
import type {Details} from './requests'
import {createSending, type Progress} from './sending'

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

type DraftState = Details &
  Progress & {
    failure?: Failure
    /** who made the teams that expect this report */
    leaders: readonly Person[]
  }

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
  const {begin, keepSoon, keep, submit} = createSending(
    form,
    () => ({...now(), form: form.now(), templateId, reportId, author: me}),
    store.setState,
  )
  /** The user has chosen the report's time, which no page moves any more. */
  let hasChosenPeriod = false

  /** What the opener asks for holds for new reports only. */
  function follow({day, proposed}: Omit<Opening, 'templateId' | 'reportId'>): void {
    asked = {day, proposed}
    const date = isNew && day ? dateOf(`${day.slice(0, 10)} 00:00`) : rightNow()
    store.setState(({cycle, period, recipients}) => ({
      period: hasChosenPeriod ? period : periodOf(cycle, date),
      recipients: choose(recipients, isNew && proposed ? [proposed] : []),
    }))
  }

  async function loadLeaders(): Promise<void> {
    const {done, data: leaders} = await ReportApi.getTeamListByTemplateId({userId: me.userId, templateId})
    if (done) store.setState({leaders: eachOnce(leaders)})
  }

  async function load(): Promise<void> {
    store.setState({state: 'loading'})
    const {userId, openId} = me
    const reply = await (isNew ? askForDraft(templateId) : ReportApi.getRecallTemlate({userId, openId, id: Number(reportId)}))
    if (!reply.done || !reply.data) return store.setState({state: 'failed', failure: new Failure(reply)})
    const {content, recipients, ...draft} = reply.data
    form.store.setState({fields: fieldsIn(content)})
    store.setState({state: 'ready', ...draft, recipients: eachOnce(recipients)})
    follow(asked)
    begin()
  }

  return {
    key,
    /** how many show it: the host may open the same report once more */
    pages: 0,
    /** how many that were left wait until it is kept */
    leaving: 0,
    templateId,
    store,
    form,
    load: () => Promise.all([load(), loadLeaders()]),
    follow,
    keep,
    submit,

    /** The user fills in a field by hand. */
    answer(field: ReportField, value: unknown): void {
      form.answer(field, value)
      keepSoon()
    },
    attach: (field: ReportField, picked: Picked[]): void => form.attach(field, picked, reportFiles),

    setPeriod(period: Period): void {
      hasChosenPeriod = true
      store.setState({period})
      keepSoon()
    },
    setRecipients(people: readonly Person[]): void {
      store.setState({recipients: eachOnce(people)})
      void loadLeaders()
    },
    set: (fields: Partial<Pick<DraftState, 'emergency' | 'tellsChat'>>): void => store.setState(fields),

    clear(): void {
      form.clear()
      store.setState({recipients: [], emergency: 1, tellsChat: false})
      void loadLeaders()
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
  draft.leaving += 1
  const fault = await draft.keep()
  draft.leaving -= 1
  if (fault) overlays.toast(`草稿未保存：${fault}`, {long: true, outlives: true})
  // A file that didn't arrive is still missing when he is back.
  const isDone = fault === undefined && !firstLoss(draft.form.now()) && draft.pages + draft.leaving === 0
  if (isDone && drafts.get(draft.key) === draft) drafts.delete(draft.key)
}
