import type {PersonKind} from './person'

/** In which points the screens that choose people differ. How they look and how they are left is their own. */
export type PickerSettings = {
  /** how its records are read, and by which ids people are told apart */
  people: PersonKind
  /** what stands there before anything is opened or searched */
  start: 'companies' | 'top level'
  /** what a tap on somebody does */
  tap: 'chooses' | 'hands over' | 'nothing'
  /** what a department's tick chooses: its people at once, or itself, and its people are asked for at the end */
  department: 'people' | 'itself' | 'none'
  /** what leads from a department to those below it: how many work there, or a word */
  below: 'count' | 'word'
  /** whom "全选" takes: everybody on the level and below it, or the rows that are drawn */
  all: 'everyone' | 'rows' | 'none'
  /** at which levels "全选" stands in the list: at each, at those without departments, or where more than one may be chosen */
  allStands: 'always' | 'lowest level' | 'unless single' | 'never'
  /** how many may be chosen, unless the opener says less */
  most: number
  /** whether a tap beyond `most` does nothing; otherwise `tooMany` is said at the end */
  strict: boolean
  /** how those look who can't be chosen: as if they were, or without a tick */
  barred: 'ticked' | 'blank'
}

const staff: PickerSettings = {
  people: 'staff',
  start: 'companies',
  tap: 'chooses',
  department: 'people',
  below: 'count',
  all: 'everyone',
  allStands: 'always',
  most: 50,
  strict: false,
  barred: 'ticked',
}

const team: PickerSettings = {
  ...staff,
  people: 'teamMember',
  start: 'top level',
  department: 'none',
  all: 'none',
  most: Infinity,
  barred: 'blank',
}

export const pickers = {
  /** colleagues for an approval */
  staff,
  /** members of an organisation that isn't a company, for an approval */
  organisation: {...staff, people: 'member', start: 'top level', department: 'none', all: 'none'},
  /** approvers out of those whom a form allows */
  candidates: {
    ...staff,
    people: 'member',
    start: 'top level',
    department: 'none',
    all: 'rows',
    allStands: 'unless single',
  },
  /** colleagues for a report */
  reportStaff: {...staff, people: 'reportStaff', below: 'word', all: 'rows', allStands: 'lowest level', most: 500},
  /** those with whom the host shares a report */
  recipients: {...staff, people: 'reportStaff', below: 'word', most: 500},
  /** whom to add to a group chat */
  newMembers: {
    ...staff,
    people: 'chatUser',
    department: 'itself',
    all: 'rows',
    allStands: 'never',
    most: Infinity,
  },
  /** reporters who may notify the user, or may no longer */
  notifiers: {...team, people: 'reportStaff', all: 'rows'},
  /** members of a team: to be looked at, taken out, made administrators, freed from reporting, or made the leader */
  teamMembers: {...team, tap: 'nothing'},
  teamRemoval: {...team, all: 'rows'},
  teamAdministrators: {...team, most: 5, strict: true},
  teamExempt: {...team, all: 'rows'},
  teamLeader: {...team, tap: 'hands over'},
} satisfies Record<string, PickerSettings>

export const tooMany = '已选择人数超过了可选择的最大人数'
