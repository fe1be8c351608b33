import {createForm} from '../../form/form'
import {faultOf, firstFault, type Fault} from '../../form/state'
import {choose, takeOut} from '../../people/choice'
import type {Person} from '../../people/person'
import {overlays} from '../../ui/overlays/overlays'
import {ApprovalSessionStore} from '../session'
import {dependsOnDepartment, withoutDepartment} from './approvers'
import {applicationEngineFor, type ApplicationEngine, type ApplicationParams, type Opening} from './engines'
import {applicationRules} from './fields'
import {decides, lacksPeople, type Edit} from './flow'
import {nodesWithoutPeople} from './graph'
import type {Purpose, Submission} from './requests'
import {createSending, untilListed} from './sending'
import {copiedTo, followWay, shownFlow, tellsChat, type ApplicationState} from './way'

/*
 * Who applies for something fills in a form, and sees the flow of those who will decide. When a value changes on which
 * the flow depends, `way.ts` asks for it anew, and nothing is sent before the answer to the last letter has come. What
 * the user has sent goes out once, by `sending.ts`, also where they leave meanwhile. It is offered again where that
 * fails.
 */

/** What changes by the user's hand alone. */
const filledIn = ({answers, member, edits, added, takenOut, tellsByHand}: ApplicationState): string =>
  JSON.stringify([answers, member?.departmentId, edits, added, takenOut, tellsByHand])

const submissionOf = (state: ApplicationState, {templateId, apprevalId: modelId}: ApplicationParams): Submission => ({
  form: state,
  templateId,
  modelId,
  templateName: state.title,
  flow: shownFlow(state),
  end: state.way.end,
  graph: state.way.graph,
  copied: copiedTo(state),
  tells: tellsChat(state),
  me: ApprovalSessionStore.userInfo,
  member: state.member,
})

const keyOf = ({templateId, apprevalId, processId}: ApplicationParams): string => {
  const {userId, companyId} = ApprovalSessionStore.userInfo
  return JSON.stringify([userId, companyId, templateId, apprevalId, processId])
}

/** What is wrong with the way that it would take. */
export function wayFault(state: ApplicationState): Fault {
  const {graph} = state.way
  const empty = nodesWithoutPeople(graph)
  if (empty.length > 0) return `请检查节点，第${empty.join(',')}节点没有审批人，请重新编辑流程`
  if (graph) return '该流程不支持在此提交，请在网页中发起'
  const flow = shownFlow(state)
  return flow.some(decides) && !flow.some(lacksPeople) ? undefined : '请检查节点是否有审批人'
}

function createApplication(params: ApplicationParams, engine: ApplicationEngine, opening: Opening) {
  const start: ApplicationState = {
    ...opening,
    member: opening.memberships[0],
    tried: false,
    edits: [],
    added: [],
    takenOut: [],
    goesOut: false,
  }
  const form = createForm(applicationRules, start)
  const {store, now} = form
  const sending = createSending(params.templateId, () => filledIn(now()))
  const {ask, settled, close} = followWay(form, engine.load, sending.isMine)
  /** the servers may hold a draft of it, with which its form opens */
  let hasDraft = Object.keys(opening.answers).length > 0

  function fieldFault(): Fault {
    store.setState({tried: true})
    const field = firstFault(applicationRules, now())
    return field && faultOf(applicationRules, now(), field)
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

    /** Asks once more for what got no answer. */
    ask,

    edit: (edit: Edit): void => store.setState(({edits}) => ({edits: [...edits, edit]})),

    /** Whom they chose by the old department isn't chosen again. */
    switchDepartment(departmentId: string): void {
      store.setState(({way, edits, memberships}) => ({
        member: memberships.find(one => one.departmentId === departmentId),
        way: {...way, flow: withoutDepartment(way.flow)},
        edits: edits.filter(({does, node}) => does === 'remove' || !dependsOnDepartment(node)),
      }))
      void ask()
    },

    copyTo: (people: readonly Person[]): void =>
      store.setState(state => {
        const before = copiedTo(state)
        return {
          added: takeOut(people, takeOut(before, state.added)),
          takenOut: choose(takeOut(state.takenOut, people), takeOut(before, people)),
        }
      }),

    tellChat: (tellsByHand: boolean): void => store.setState({tellsByHand}),

    submit: sending.once('approval', async () => {
      const fault = fieldFault()
      if (fault) return fault
      if (!(await settled())) return ''
      return form.newLoss() ?? fieldFault() ?? wayFault(now()) ?? send('approval')
    }),

    keep: sending.once('draft', async () => {
      hasDraft = true
      // A draft asks for its way when it is opened again, so it needs none now.
      await settled()
      return form.newLoss() ?? send('draft')
    }),

    hasDraft: (): boolean => hasDraft,
    /** The user has filled in or arranged something himself. */
    isBegun: (): boolean => filledIn(now()) !== filledIn(start),
  }
}

/** What somebody applies for, while they fill it in: the form, and the way that it will take. */
export type Application = ReturnType<typeof createApplication>

/** Those that are offered again: their form was taken from its user, or left before an answer had come. */
const left = new Set<Application>()

/** A form's key -> the end of what was on its way when the form was left. */
const leaving = new Map<string, Promise<void>>()

/** The user leaves the form, or it `isTaken` from him. What he has sent before goes out all the same. */
export function leaveApplication(application: Application, isTaken = false): Promise<void> {
  const done = closeOrOffer(application, isTaken)
  if (application.hasDraft()) leaving.set(application.key, done)
  return done
}

async function closeOrOffer(application: Application, isTaken: boolean): Promise<void> {
  const {sending, isBegun, close} = application
  // Its files may take a minute, and whoever hears nothing applies once more.
  if (sending.isBeingSent() && sending.isMine()) tell(application, '正在提交', false)
  const fault = await sending.leave(isTaken && isBegun())
  if (fault === undefined) return close()
  left.add(application)
  void tellOfLeft(application, fault)
}

const tell = ({now}: Application, outcome: string, long = true): void => overlays.toast(`“${now().title}”${outcome}`, {long})

/** What got no answer may have arrived, and who takes it for lost applies for it in another way. */
async function tellOfLeft(application: Application, fault: string): Promise<void> {
  const {sending} = application
  if (sending.isUnclear()) await untilListed()
  const arrived = await sending.arrived()
  // Opened again it tells by itself, also whoever has another login by now.
  if (!left.has(application) || !sending.isMine()) return
  if (arrived) left.delete(application)
  if (arrived) return tell(application, arrived)
  const outcome = sending.isUnclear() ? '未收到提交结果，再次打开可确认' : '尚未提交，再次打开可继续填写'
  tell(application, [outcome, fault].filter(Boolean).join('\n'))
}

/** What was left first and couldn't be sent stands there again, unless it has arrived all the same. Rejects without a form. */
export async function openApplication(params: ApplicationParams): Promise<Application> {
  const key = keyOf(params)
  // Too soon, the form would lack the draft that is being kept, or hold the one that is being sent, as if it weren't.
  await leaving.get(key)
  for (const one of left) {
    if (one.key !== key) continue
    const arrived = await one.sending.arrived()
    // It may have been opened elsewhere meanwhile.
    if (!left.delete(one)) continue
    if (!arrived) {
      void one.ask()
      return one
    }
    // He would fill it in once more.
    tell(one, arrived)
  }
  const engine = await applicationEngineFor(params)
  return createApplication(params, engine, await engine.open())
}
