import type {Action} from './engine'
import {wayBack, type Where} from './wayBack'

const host = {from: 0} as const
const hostPending = {from: 1} as const
const pending = {from: 1, source: 'WorkApproval'} as const
const list = {from: 0, source: 'WorkApproval'} as const
const next = {hasNext: true}
const last = {hasNext: false}
const either = ['newer', 'older'] as const

test.each<[Action[], readonly Where['engine'][], Partial<Where>, string]>([
  // From the page of a pending approval on to the next one; the list loses a row meanwhile.
  [['agree'], either, {...pending, ...next}, 'refreshHost back showNext tellList'],
  [['refuse', 'transfer', 'addBefore', 'addAfter'], either, {...pending, ...next}, 'back showNext tellList'],
  [['sendBack'], ['newer'], {...pending, ...next}, 'back showNext tellList'],
  [['sendBack'], ['older'], {...pending, ...next}, 'toList tellList'],
  // Nothing else waits.
  [['agree'], either, {...pending, ...last}, 'refreshHost toList tellList'],
  [['refuse', 'transfer', 'addBefore', 'addAfter', 'sendBack'], either, {...pending, ...last}, 'toList tellList'],
  // Straight from a row of a list, and from what the user has handled or started.
  [['agree'], either, {...list, ...last}, 'refreshHost toList tellList'],
  [['refuse', 'transfer', 'repeal'], either, {...list, ...last}, 'toList tellList'],
  [['recall'], either, {from: 2, source: 'Home', ...last}, 'toList tellList'],
  [['repeal'], either, {from: 4, source: 'MySubmitted', ...last}, 'toList tellList'],
  // The host has opened the approval, or the action alone.
  [['agree'], ['newer'], {...host, ...last}, 'refreshHost back showAgain'],
  [['agree'], ['older'], {...host, ...last}, 'refreshHost close'],
  [['refuse', 'transfer', 'repeal', 'recall', 'addBefore', 'sendBack'], either, {...host, ...last}, 'refreshHost close'],
  [['agree', 'refuse', 'sendBack'], either, {...hostPending, ...last}, 'refreshHost close'],
  [['agree', 'refuse', 'addAfter'], either, {...hostPending, ...next}, 'refreshHost back showNext'],
  // Whoever went elsewhere stays there.
  [['agree', 'sendBack'], either, {...pending, ...next, hasLeft: true}, 'refreshHost tellList showAgain'],
  [['refuse', 'repeal'], either, {...host, ...last, hasLeft: true}, 'refreshHost showAgain'],
])('%p on %p from %p: %s', (actions, engines, where, steps) => {
  for (const action of actions) {
    for (const engine of engines) {
      const way = wayBack({action, engine, from: 0, hasNext: false, hasLeft: false, ...where})
      expect([action, engine, way.join(' ')]).toEqual([action, engine, steps])
    }
  }
})
