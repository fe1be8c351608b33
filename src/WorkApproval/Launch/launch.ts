import {createForm} from '../../form/form'
import {faultOf, firstFault, valueOf, type FormState} from '../../form/state'
import {choose, takeOut} from '../../people/choice'
import type {Person} from '../../people/person'
import {unique} from '../../text/checks'
import type {ApprovalMember} from '../records'
import {ApprovalSessionStore} from '../session'
import {sparingDepartment, withApprovers, withoutDepartment} from './approvers'
import {engineOf, type Engine, type LaunchParams, type Opening, type Variables, type Way} from './engines'
import {launchRules} from './fields'
import {decides, isOpen, lacksPeople, picked, type Edit} from './flow'
import {nodesWithoutPeople} from './graph'
import type {ApprovalAssignee} from './records'
import {keepUpToDate} from './reload'
import type {Purpose} from './requests'

/** What the servers say stands beside what the user did by hand, so that no answer of theirs can undo it. */
export type LaunchState = FormState &
  Way & {
    title: string
    departmentId?: string
    /** rises whenever people of the flow have to be looked up again */
    lookups: number
    /** what the applicant did to the flow, oldest first; whom they picked holds on every way, the rest where it may be edited */
    edits: readonly {edit: Edit; picks: boolean}[]
    added: readonly Person[]
    takenOut: readonly Person[]
    tellsByHand?: boolean
  }

export const copiedTo = ({copied, added, takenOut}: LaunchState): readonly Person[] =>
  choose(takeOut(copied, takenOut), added)

export const tellsChat = ({tells, tellsByHand = tells}: LaunchState): boolean => tellsByHand

export const membershipOf = ({memberships, departmentId}: LaunchState): ApprovalMember | undefined =>
  memberships.find(one => one.departmentId === departmentId) ?? memberships[0]

/** The values that choose a branch. A field left empty chooses none. */
function variablesOf(state: LaunchState): Variables {
  const chosen = state.conditions.flatMap(({fieldName, key}) => {
    const field = state.fields.find(({id}) => id === fieldName)
    const value: unknown = field && valueOf(launchRules, state, field)
    return typeof value === 'string' && value ? [[key, value] as const] : []
  })
  return Object.fromEntries(chosen.sort(([one], [other]) => (one < other ? -1 : 1)))
}

const namesOf = (variables: Variables): string => JSON.stringify(variables)

/** What is wrong with the way that it would take. */
function wayFault({flow, graph}: Way): string | undefined {
  const empty = nodesWithoutPeople(graph)
  if (empty.length > 0) return `请检查节点，第${empty.join(',')}节点没有审批人，请重新编辑流程`
  if (graph) return '该流程不支持在此提交，请在网页中发起'
  return flow.some(decides) && !flow.some(lacksPeople) ? undefined : '请检查节点是否有审批人'
}

export function createLaunch(params: LaunchParams, engine: Engine, {way, ...opening}: Opening) {
  const start: LaunchState = {...opening, ...way, tried: false, lookups: 0, edits: [], added: [], takenOut: []}

  const form = createForm(launchRules, start)
  const {settled, close} = keepUpToDate(form, {
    key: state => `${state.lookups} ${namesOf(variablesOf(state))}`,
    held: `0 ${namesOf({})}`,
    pause: 300,
    async ask(state) {
      const variables = variablesOf(state)
      if (namesOf(variables) !== namesOf(state.variables)) {
        const fresh = await engine.load(variables, state.departmentId)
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
  const {store, now} = form

  function fieldFault(): string | undefined {
    store.setState({tried: true})
    const field = firstFault(launchRules, now())
    return field && faultOf(launchRules, now(), field)
  }

  const lookUp = (): void =>
    store.setState(({flow, lookups}) => ({
      lookups: lookups + 1,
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

  const applicant = ApprovalSessionStore.userInfo

  async function send(purpose: Purpose): Promise<string | undefined> {
    const state = now()
    const me = ApprovalSessionStore.userInfo
    // Whoever has logged in meanwhile applies for nothing, nor does the same user in another company.
    if (me.userId !== applicant.userId || me.companyId !== applicant.companyId) return ''
    const application = {
      form: state,
      templateId: params.templateId,
      modelId: params.apprevalId,
      templateName: state.title,
      flow: state.flow,
      copied: copiedTo(state),
      tells: tellsChat(state),
      me,
    }
    return engine.send(application, state, membershipOf(state), purpose)
  }

  let busy = false
  let sending: Promise<string | undefined> = Promise.resolve('')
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

    /** The user leaves. What they have sent before goes out all the same. */
    close: (): void => void sending.then(close, close),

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

export type Launch = ReturnType<typeof createLaunch>

export async function openLaunch(params: LaunchParams): Promise<Launch> {
  const engine = await engineOf(params)
  return createLaunch(params, engine, await engine.open())
}
