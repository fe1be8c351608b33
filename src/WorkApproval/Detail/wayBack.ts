import {listTypes, type ListScreen, type OpenedFrom} from '../records'
import type {Action, Engine} from './engine'

/** One step after an action. Whoever walks the way offers each of them. */
export type Walker = {
  /** the host loads its own lists anew */
  refreshHost: () => void
  /** the list below loads anew */
  tellList: () => void
  /** back to the list that is already in the stack */
  toList: () => void
  /** back one screen; where there is none below, the host closes the page */
  back: () => void
  /** the approval's page goes on to the next one that waits */
  showNext: () => void
  /** the approval's page loads it anew, if it still shows it */
  showAgain: () => void
  /** the host closes the page */
  close: () => void
}

export type Step = keyof Walker

export type Where = {
  action: Action
  engine: Engine['name']
  /** from where the approval's page was opened; 0 also where there is no such page below */
  from: OpenedFrom
  /** another approval waits after this one */
  hasNext: boolean
  source?: ListScreen
  /** the user went elsewhere while the success was on show */
  hasLeft: boolean
}

/** Where an action leads that was taken. */
export function wayBack({action, engine, from, hasNext, source, hasLeft}: Where): Step[] {
  const list: Step[] = source ? ['tellList'] : []
  if (hasLeft) return ['refreshHost', ...list, 'showAgain']

  const host: Step[] = action === 'agree' || !source ? ['refreshHost'] : []
  const sentBackOnOlder = action === 'sendBack' && engine === 'older'
  if (from === listTypes.pending && hasNext && !sentBackOnOlder) return [...host, 'back', 'showNext', ...list]
  if (source) return [...host, 'toList', ...list]
  const staysOpen = action === 'agree' && engine === 'newer' && from !== listTypes.pending
  return [...host, ...(staysOpen ? (['back', 'showAgain'] as const) : (['close'] as const))]
}

export const walk = (steps: Step[], walker: Walker): void => steps.forEach(step => walker[step]())
