import type {Form} from '../../form/form'
import {valueOf, type FormState} from '../../form/state'
import {choose, takeOut} from '../../people/choice'
import type {Person} from '../../people/person'
import {afterPause} from '../../tasks/afterPause'
import {unique} from '../../text/checks'
import type {ApprovalMember} from '../records'
import {withApprovers} from './approvers'
import type {ApplicationEngine, Variables, Way} from './engines'
import {applicationRules, type ApplicationField} from './fields'
import {edited, isOpen, type Edit, type Flow} from './flow'

/*
 * What the servers have said last and what the applicant did stand beside each other, and neither changes the other. The
 * way that an application takes is worked out from both, and so is what has yet to be asked.
 */

export type ApplicationState = FormState<ApplicationField> & {
  title: string
  /** the applicant's departments in an organisation, and the one for which they apply */
  memberships: readonly ApprovalMember[]
  member?: ApprovalMember
  /** the newest answer of the servers */
  way: Way
  /** the last question that has come to its end: what is missing still got no answer */
  ended?: string
  /** what the applicant did to the flow, oldest first */
  edits: readonly Edit[]
  added: readonly Person[]
  takenOut: readonly Person[]
  tellsByHand?: boolean
  /** it is being sent or kept: what is changed now would be lost */
  goesOut: boolean
}

/** The flow with all that the applicant did to it. Whom they picked holds on every way, the rest where it may be edited. */
export const shownFlow = ({way, edits}: Pick<ApplicationState, 'way' | 'edits'>): Flow =>
  edits.filter(({does}) => does === 'pick' || way.mayEdit).reduce(edited, way.flow)

export const copiedTo = ({way, added, takenOut}: ApplicationState): readonly Person[] =>
  choose(takeOut(way.copied, takenOut), added)

export const tellsChat = ({way, tellsByHand = way.tells}: ApplicationState): boolean => tellsByHand

/** The values that choose a branch. A field left empty chooses none. */
function variablesOf(state: ApplicationState): Variables {
  const chosen = state.way.conditions.flatMap(({fieldName, caption, key}) => {
    const field = state.fields.find(({id}) => id === fieldName) ?? state.fields.find(({title}) => title && title === caption)
    const value: unknown = field && valueOf(applicationRules, state, field)
    return typeof value === 'string' && value ? [[key, value] as const] : []
  })
  return Object.fromEntries(chosen.sort(([one], [other]) => (one < other ? -1 : 1)))
}

const questionOf = (state: ApplicationState): string => JSON.stringify([variablesOf(state), state.member?.departmentId])

/** Whether the way is that of the values, which lead another way as soon as one of them changes. */
export const isWayKnown = (state: ApplicationState): boolean =>
  JSON.stringify(variablesOf(state)) === JSON.stringify(state.way.variables)

/** Whether what is missing has been asked for in vain. */
export const isLost = (state: ApplicationState): boolean => state.ended === questionOf(state)

const isWhole = (state: ApplicationState): boolean => isWayKnown(state) && !shownFlow(state).some(isOpen)

/** Asks for the way as soon as other values choose it, and for those of its people who have yet to be looked up. */
export function followWay(form: Form<ApplicationState>, load: ApplicationEngine['load'], isMine: () => boolean) {
  const {store, now} = form
  let asking: {question: string; end: Promise<void>} | undefined

  async function missing(): Promise<Way> {
    const {way, member} = now()
    if (!isWayKnown(now())) return load(variablesOf(now()), member)
    const found = await withApprovers(way.flow.filter(isOpen), member)
    return {...way, flow: way.flow.map(node => found.find(({nodeId}) => nodeId === node.nodeId) ?? node)}
  }

  /** Asks for what is missing, and once more for what got no answer. */
  function ask(): Promise<void> {
    soon.cancel()
    const question = questionOf(now())
    if (asking?.question === question) return asking.end
    store.setState({ended: undefined})
    const answer = isMine() ? missing() : Promise.reject(new Error('another login'))
    const end = answer
      .catch(() => undefined)
      .then(way => {
        if (asking?.end !== end) return
        asking = undefined
        if (question !== questionOf(now())) return
        // In another company the user has other leaders.
        if (!way || !isMine()) return store.setState({ended: question})
        // A branch may watch other fields than the one before. Forgetting those would lead back to it.
        const conditions = unique([...now().way.conditions, ...way.conditions], 'key')
        store.setState({way: {...way, conditions}, ended: question})
      })
    asking = {question, end}
    return end
  }
  const soon = afterPause(() => void ask(), 300)

  store.subscribe((state, before) => {
    if (questionOf(state) === questionOf(before)) return
    if (isWhole(state)) soon.cancel()
    else soon.later()
  })
  if (!isWhole(now())) void ask()

  return {
    ask,

    /** Waits for uploads and for the way to what the form holds. Without one nothing may be sent. */
    async settled(): Promise<boolean> {
      for (let hasAsked = false; await form.uploaded(); hasAsked = true) {
        if (isWhole(now()) || (hasAsked && isLost(now()))) return isWayKnown(now())
        await ask()
      }
      return false
    },

    close(): void {
      soon.cancel()
      form.close()
    },
  }
}
