import {pageEvents} from '../../hostpage/hooks'
import type {Person} from '../../people/person'
import type {Rule} from './rules'
import type {TeamRule} from './teams'

/** What the screens of a team hand back to the one that has opened them. */
export const {useTell, useTold} = pageEvents<{
  /** members who are to go */
  EventUpdateStaffPerson: {staffList: readonly Person[]}
  /** administrators, as they were ticked, then as their list was left, and as the team's management was */
  EventUpdateSelectPerson: {staffList: readonly Person[]}
  EventUpdateAdminList: {staffList: readonly Person[]}
  EventUpdateSelectAdminList: {before: readonly Person[]; selectAdminList: readonly Person[]}
  /** members who needn't report */
  EventUpdateNuSubmitPerson: {staffList: readonly Person[]}
  /** a rule from the editor or the rule base */
  EventAddUpdateRuleType: {rule: Rule}
  /** all rules of the team, when they have changed */
  EventUpdateRuleType: {before: readonly TeamRule[]; taskList: readonly TeamRule[]}
}>()
