import {createForm} from '../../form/form'
import {faultOf, firstFault, valueOf, type FormState} from '../../form/state'
import {serverTime} from '../../http/serverTime'
import {choose, takeOut} from '../../people/choice'
import type {Person} from '../../people/person'
import {unique} from '../../text/checks'
import {chinaDate} from '../../text/times'
import {overlays} from '../../ui/overlays/overlays'
import {firstApprovals} from '../Inbox/approvalList'
import {yearForm} from '../Inbox/forms'
import type {ApprovalMember} from '../records'
import {approvalBegun, ApprovalSessionStore} from '../session'
import {sparingDepartment, withApprovers, withoutDepartment} from './approvers'
import {
  applicationEngineFor,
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
import type {Purpose} from './requests'

/*
 * Who applies for something fills in a form, and sees the flow of those who will decide. When a value changes on which
 * the flow depends, `reload.ts` asks for it anew, and nothing is sent before the answer to the last letter has come.
 * What the user has sent goes out also where they leave meanwhile, and is offered again where that fails.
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
  }

export const copiedTo = ({copied, added, takenOut}: ApplicationState): readonly Person[] =>
  choose(takeOut(copied, takenOut), added)

export const tellsChat = ({tells, tellsByHand = tells}: ApplicationState): boolean => tellsByHand

export const membershipOf = ({memberships, departmentId}: ApplicationState): ApprovalMember | undefined =>
  memberships.find(one => one.departmentId === departmentId) ?? memberships[0]

/** The values that choose a branch. A field left empty chooses none. */
function variablesOf(state: ApplicationState): Variables {
  const chosen = state.conditions.flatMap(({fieldName, key}) => {
    const field = state.fields.find(({id}) => id === fieldName)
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

/** Whether the user has started something on a template since then. Nothing where that can't be told. */
async function hasStarted(templateId: string, since: number): Promise<boolean | undefined> {
  const {done, data} = await firstApprovals('submitted', yearForm())
  if (!done) return undefined
  return data.records.some(row => row.templateId === templateId && chinaDate(row.startTime).getTime() >= since)
}

const keyOf = ({templateId, apprevalId, processId}: ApplicationParams): string => {
  const {userId, companyId} = ApprovalSessionStore.userInfo
  return JSON.stringify([userId, companyId, templateId, apprevalId, processId])
}

/** What is wrong with the way that it would take. */
function wayFault({flow, graph}: Way): string | undefined {
  const empty = nodesWithoutPeople(graph)
  if (empty.length > 0) return `请检查节点，第${empty.join(',')}节点没有审批人，请重新编辑流程`
  if (graph) return '该流程不支持在此提交，请在网页中发起'
  return flow.some(decides) && !flow.some(lacksPeople) ? undefined : '请检查节点是否有审批人'
}

export function createApplication(params: ApplicationParams, engine: ApplicationEngine, {way, ...opening}: Opening) {
  const start: ApplicationState = {...opening, ...way, tried: false, lookups: 0, edits: [], added: [], takenOut: []}

  const form = createForm(applicationRules, start)
  const {store, now} = form
  const {settled, close} = keepUpToDate(form, {
    key: state => `${state.lookups} ${namesOf(variablesOf(state))}`,
    held: `0 ${namesOf({})}`,
    pause: 300,
    async ask(state) {
      const variables = variablesOf(state)
      if (namesOf(variables) !== namesOf(state.variables)) {
        const fresh = await engine.load(variables, state.departmentId).catch((error: unknown) => {
          store.setState({lostWay: namesOf(variables)})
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
    },
  })

  function fieldFault(): string | undefined {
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

  /** What was on its way when the user sent it, and didn't arrive, stops the sending. The upload has told why. */
  let lostFiles = 0

  /** Waits for the way, and looks once more for people who couldn't be looked up. */
  async function hasWay(): Promise<boolean> {
    if (!(await settled())) return false
    if (!now().flow.some(isOpen)) return true
    lookUp()
    return settled()
  }

  const isMine = approvalBegun()
  const key = keyOf(params)
  const openedAt = serverTime()
  /** what the user had filled in when a sending got no answer */
  let unanswered: string | undefined
  /** nobody has answered the last sending */
  let isLost = false

  async function send(purpose: Purpose): Promise<string | undefined> {
    const state = now()
    const filledIn = JSON.stringify([state.answers, state.edits, state.departmentId, copiedTo(state), tellsChat(state)])
    const isRepeated = purpose === 'approval' && unanswered !== undefined
    const hasArrived = isRepeated && (await hasStarted(params.templateId, openedAt))
    // Whoever has logged in meanwhile applies for nothing, nor does the same user in another company.
    if (hasArrived === undefined || !isMine()) return ''
    if (hasArrived) return filledIn === unanswered ? undefined : '修改前的申请已提交，请在“我提交的”中查看'
    const submission = {
      form: state,
      templateId: params.templateId,
      modelId: params.apprevalId,
      templateName: state.title,
      flow: state.flow,
      copied: copiedTo(state),
      tells: tellsChat(state),
      me: ApprovalSessionStore.userInfo,
    }
    const {done, lost, message} = await engine.send(submission, state, membershipOf(state), purpose)
    isLost = lost === true
    if (isLost && purpose === 'approval') unanswered = filledIn
    return done ? undefined : message
  }

  let busy = false
  let sending: Promise<string | undefined> = Promise.resolve(undefined)
  /** One sending at a time, and none after one that went well: its screen still takes taps while it closes. */
  const once = (task: () => Promise<string | undefined>) => async (): Promise<string | undefined> => {
    if (busy) return ''
    busy = true
    sending = task()
    const fault = await sending
    busy = fault === undefined
    return fault
  }

  return {
    ...form,
    isOlder: engine.isOlder ?? false,
    settled,
    close,
    key,
    isMine,

    /** The user leaves, or another login takes the form from him. Resolves with why it has to be kept, or with nothing. */
    async leave(): Promise<string | undefined> {
      const fault = busy ? await sending : isLost || !isMine() ? '' : undefined
      isLost = false
      return fault
    },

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

    loseFile: (): void => void (lostFiles += 1),

    tellChat: (tellsByHand: boolean): void => store.setState({tellsByHand}),

    /** Resolves with what is in the way, an empty text when the user knows it already; with nothing once it is sent. */
    submit: once(async () => {
      const fault = fieldFault()
      if (fault) return fault
      const before = lostFiles
      if (!(await hasWay()) || lostFiles > before) return ''
      return fieldFault() ?? wayFault(now()) ?? send('approval')
    }),

    keep: once(async () => {
      // A draft asks for its way when it is opened again, so it needs none now.
      const before = lostFiles
      await settled()
      return lostFiles > before ? '' : send('draft')
    }),
  }
}

/** What somebody applies for, while they fill it in: the form, and the way that it will take. */
export type Application = ReturnType<typeof createApplication>

/** Those whose form was left before its user was done with it: the sending has failed, or another login came. */
const left = new Map<string, Application>()

/** The user leaves the form. What they have sent before goes out all the same. */
export async function leaveApplication(application: Application): Promise<void> {
  const fault = await application.leave()
  if (fault === undefined) return application.close()
  left.set(application.key, application)
  if (!application.isMine()) return
  overlays.toast([`“${application.now().title}”未发送成功，再次打开可继续填写`, fault].filter(Boolean).join('\n'), {long: true})
}

/** What was left and couldn't be sent stands there again. */
export async function openApplication(params: ApplicationParams): Promise<Application> {
  const kept = left.get(keyOf(params))
  if (kept && left.delete(kept.key)) return kept
  const engine = await applicationEngineFor(params)
  return createApplication(params, engine, await engine.open())
}
