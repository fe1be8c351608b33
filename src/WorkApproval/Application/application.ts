import {createForm, type Form} from '../../form/form'
import {faultOf, firstFault, valueOf, type Fault, type FormState} from '../../form/state'
import {choose, takeOut} from '../../people/choice'
import type {Person} from '../../people/person'
import {unique} from '../../text/checks'
import {overlays} from '../../ui/overlays/overlays'
import {ApprovalSessionStore} from '../session'
import {sparingDepartment, withApprovers, withoutDepartment} from './approvers'
import {
  applicationEngineFor,
  membershipOf,
  type ApplicationEngine,
  type ApplicationParams,
  type Opening,
  type Variables,
  type Way,
} from './engines'
import {applicationRules, type ApplicationField} from './fields'
import {decides, isOpen, lacksPeople, picked, type Edit} from './flow'
import {nodesWithoutPeople} from './graph'
import type {ApprovalAssignee} from './records'
import {keepUpToDate} from './reload'
import type {Purpose, Submission} from './requests'
import {createSending} from './sending'

/*
 * Who applies for something fills in a form, and sees the flow of those who will decide. When a value changes on which
 * the flow depends, `reload.ts` asks for it anew, and nothing is sent before the answer to the last letter has come.
 * What the user has sent goes out once, by `sending.ts`, also where they leave meanwhile. It is offered again where that
 * fails.
 */

/** What the servers say stands beside what the user did by hand, so that no answer of theirs can undo it. */
export type ApplicationState = FormState<ApplicationField> &
  Way & {
    title: string
    departmentId?: string
    /** rises whenever people of the flow have to be looked up again */
    lookups: number
    /** the values for which no way could be loaded */
    lostWay?: string
    /** what the applicant did to the flow, oldest first; whom they picked holds on every way, the rest where it may be edited */
    edits: readonly {edit: Edit; picks: boolean}[]
    added: readonly Person[]
    takenOut: readonly Person[]
    tellsByHand?: boolean
    /** it is being sent or kept: what is changed now would be lost */
    goesOut: boolean
  }

export const copiedTo = ({copied, added, takenOut}: ApplicationState): readonly Person[] =>
  choose(takeOut(copied, takenOut), added)

export const tellsChat = ({tells, tellsByHand = tells}: ApplicationState): boolean => tellsByHand

/** The values that choose a branch. A field left empty chooses none. */
function variablesOf(state: ApplicationState): Variables {
  const chosen = state.conditions.flatMap(({fieldName, caption, key}) => {
    const field = state.fields.find(({id}) => id === fieldName) ?? state.fields.find(({title}) => title && title === caption)
    const value: unknown = field && valueOf(applicationRules, state, field)
    return typeof value === 'string' && value ? [[key, value] as const] : []
  })
  return Object.fromEntries(chosen.sort(([one], [other]) => (one < other ? -1 : 1)))
}

const namesOf = (variables: Variables): string => JSON.stringify(variables)

/** Whether the flow is that of the values, which lead another way as soon as one of them changes. */
export function wayStateOf(state: ApplicationState): 'known' | 'asked' | 'lost' {
  const wanted = namesOf(variablesOf(state))
  if (wanted === namesOf(state.variables)) return 'known'
  return wanted === state.lostWay ? 'lost' : 'asked'
}

const filledIn = (state: ApplicationState): string =>
  JSON.stringify([state.answers, state.edits, state.departmentId, copiedTo(state), tellsChat(state)])

const submissionOf = (state: ApplicationState, {templateId, apprevalId: modelId}: ApplicationParams): Submission => ({
  form: state,
  templateId,
  modelId,
  templateName: state.title,
  flow: state.flow,
  end: state.end,
  graph: state.graph,
  copied: copiedTo(state),
  tells: tellsChat(state),
  me: ApprovalSessionStore.userInfo,
  member: membershipOf(state),
})

const keyOf = ({templateId, apprevalId, processId}: ApplicationParams): string => {
  const {userId, companyId} = ApprovalSessionStore.userInfo
  return JSON.stringify([userId, companyId, templateId, apprevalId, processId])
}

/** What is wrong with the way that it would take. */
function wayFault({flow, graph}: Way): Fault {
  const empty = nodesWithoutPeople(graph)
  if (empty.length > 0) return `请检查节点，第${empty.join(',')}节点没有审批人，请重新编辑流程`
  if (graph) return '该流程不支持在此提交，请在网页中发起'
  return flow.some(decides) && !flow.some(lacksPeople) ? undefined : '请检查节点是否有审批人'
}

/** Asks for the way as soon as other values choose it, and for those of its people who have yet to be looked up. */
function followWay(form: Form<ApplicationState>, engine: ApplicationEngine, isMine: () => boolean) {
  async function askFor(state: ApplicationState): Promise<(now: ApplicationState) => Partial<ApplicationState>> {
    const variables = variablesOf(state)
    if (namesOf(variables) !== namesOf(state.variables)) {
      const fresh = await engine.load(variables, state.departmentId).catch((error: unknown) => {
        form.store.setState({lostWay: namesOf(variables)})
        throw error
      })
      return ({conditions, edits}) => ({
        ...fresh,
        flow: edits.reduce((flow, {edit, picks}) => (picks || fresh.mayEdit ? edit(flow) : flow), fresh.flow),
        // A branch may watch other fields than the one before. Forgetting those would lead back to it.
        conditions: unique([...conditions, ...fresh.conditions], 'key'),
      })
    }
    const nodes = await withApprovers(state.flow.filter(isOpen), membershipOf(state))
    return ({flow}) => ({
      flow: flow.map(node => (isOpen(node) && nodes.find(({nodeId}) => nodeId === node.nodeId)) || node),
    })
  }

  return keepUpToDate(form, {
    key: state => `${state.lookups} ${namesOf(variablesOf(state))}`,
    held: `0 ${namesOf({})}`,
    pause: 300,
    async ask(state) {
      const put = isMine() && (await askFor(state))
      // In another company the user has other leaders. The form asks anew when it stands there again.
      if (!put || !isMine()) throw new Error('another login')
      return put
    },
  })
}

function createApplication(params: ApplicationParams, engine: ApplicationEngine, {way, ...opening}: Opening) {
  const start: ApplicationState = {
    ...opening,
    ...way,
    tried: false,
    lookups: 0,
    edits: [],
    added: [],
    takenOut: [],
    goesOut: false,
  }
  const form = createForm(applicationRules, start)
  const {store, now} = form
  const sending = createSending(params.templateId, () => filledIn(now()))
  const {settled, close} = followWay(form, engine, sending.isMine)
  let isBeingKept = false

  function fieldFault(): Fault {
    store.setState({tried: true})
    const field = firstFault(applicationRules, now())
    return field && faultOf(applicationRules, now(), field)
  }

  const lookUp = (): void =>
    store.setState(({flow, lookups}) => ({
      lookups: lookups + 1,
      lostWay: undefined,
      flow: flow.map(node => (node.isLost ? {...node, isLost: undefined} : node)),
    }))

  /** Waits for the way, and looks once more for people who couldn't be looked up. */
  async function hasWay(): Promise<boolean> {
    if (!(await settled())) return false
    if (!now().flow.some(isOpen)) return true
    lookUp()
    return settled()
  }

  async function send(purpose: Purpose): Promise<Fault> {
    const state = now()
    store.setState({goesOut: true})
    const fault = await sending.send(purpose, () => engine.send(submissionOf(state, params), purpose))
    store.setState({goesOut: false})
    return fault
  }

  return {
    ...form,
    isOlder: engine.isOlder ?? false,
    settled,
    close,
    key: keyOf(params),
    sending,

    /** Asks once more for people who couldn't be looked up. */
    lookUp,

    /** Changes the way, which another value may have closed to the applicant meanwhile. */
    edit: (edit: Edit): void =>
      store.setState(({flow, edits, mayEdit}) => ({flow: mayEdit ? edit(flow) : flow, edits: [...edits, {edit, picks: false}]})),

    /** Names those who decide at a node that leaves it to the applicant. */
    pick(nodeId: string, approvals: ApprovalAssignee[]): void {
      const edit: Edit = flow => picked(flow, nodeId, approvals)
      store.setState(({flow, edits}) => ({flow: edit(flow), edits: [...edits, {edit, picks: true}]}))
    },

    switchDepartment: (departmentId: string): void =>
      store.setState(({flow, edits, lookups}) => ({
        departmentId,
        lookups: lookups + 1,
        flow: withoutDepartment(flow),
        edits: edits.map(one => ({...one, edit: sparingDepartment(one.edit)})),
      })),

    copyTo: (people: readonly Person[]): void =>
      store.setState(state => {
        const before = copiedTo(state)
        return {
          added: takeOut(people, takeOut(before, state.added)),
          takenOut: choose(takeOut(state.takenOut, people), takeOut(before, people)),
        }
      }),

    tellChat: (tellsByHand: boolean): void => store.setState({tellsByHand}),

    submit: sending.once(async () => {
      const fault = fieldFault()
      if (fault) return fault
      const before = form.lostFiles()
      if (!(await hasWay()) || form.lostFiles() > before) return ''
      return fieldFault() ?? wayFault(now()) ?? send('approval')
    }),

    keep: sending.once(async () => {
      isBeingKept = true
      // A draft asks for its way when it is opened again, so it needs none now.
      const before = form.lostFiles()
      await settled()
      const fault = form.lostFiles() > before ? '' : await send('draft')
      isBeingKept = false
      return fault
    }),

    /** Whether its form will open with other answers once what is on its way has arrived. */
    changesForm: (): boolean => isBeingKept || Object.keys(opening.answers).length > 0,
  }
}

/** What somebody applies for, while they fill it in: the form, and the way that it will take. */
export type Application = ReturnType<typeof createApplication>

/**
 * Those whose form was left before its user was done with it: the sending has failed, or another login came. Several
 * may have been on their way on one template.
 */
const left = new Set<Application>()

/** A form's key -> the end of what was on its way when the form was left. */
const leaving = new Map<string, Promise<void>>()

/** The user leaves the form, maybe before he has `seen` it. What he has sent before goes out all the same. */
export function leaveApplication(application: Application, seen = true): Promise<void> {
  const done = closeOrOffer(application, seen)
  if (application.changesForm()) leaving.set(application.key, done)
  return done
}

async function closeOrOffer(application: Application, seen: boolean): Promise<void> {
  const {sending, now, close} = application
  const fault = await sending.leave(seen)
  if (fault === undefined) return close()
  left.add(application)
  if (!sending.isMine()) return
  overlays.toast([`“${now().title}”未发送成功，再次打开可继续填写`, fault].filter(Boolean).join('\n'), {long: true})
}

/** What was left first and couldn't be sent stands there again, unless it has arrived all the same. */
export async function openApplication(params: ApplicationParams): Promise<Application> {
  const key = keyOf(params)
  // Too soon, the form would lack the draft that is being kept, or hold the one that is being sent, as if it weren't.
  await leaving.get(key)
  for (const kept of left) {
    if (kept.key !== key || !left.delete(kept)) continue
    if (await kept.sending.isSent()) {
      // He has been told that it wasn't, and would fill it in once more.
      overlays.toast(`“${kept.now().title}”已提交，请在“我提交的”中查看`, {long: true})
      continue
    }
    kept.lookUp()
    return kept
  }
  const engine = await applicationEngineFor(params)
  return createApplication(params, engine, await engine.open())
}
