import {createDirectory, keptDirectory} from '../people/directory'
import {findPeople, type Person} from '../people/person'
import {organisationDirectory, staffDirectory} from '../people/services'
import {pickers} from '../people/settings'
import {usePicker} from '../people/usePicker'
import {ApprovalApi} from './api'
import {ApprovalSessionStore} from './session'

type Ask = {
  /** who was chosen before */
  given?: readonly Person[]
  most?: number
  /** out of the members of this organisation, and not of the companies */
  orgId?: string | null
  /** out of these people alone */
  among?: readonly Person[]
}

const login = () => ApprovalSessionStore.token
const staff = keptDirectory(staffDirectory(ApprovalApi, 'staff'), login)

const listOf = (people: readonly Person[]) =>
  createDirectory({
    members: async () => [...people],
    search: async text => [...findPeople(people, text, 'whole')],
  })

/** `await pickPeople({given, most, orgId})`: whom the user has chosen, or nothing where the picker was left. */
export function usePickPeople() {
  const pick = usePicker()
  return ({given, most, orgId, among}: Ask = {}): Promise<readonly Person[] | undefined> => {
    if (among) return pick({settings: pickers.candidates, directory: listOf(among), given, most})
    if (!orgId) return pick({settings: pickers.staff, directory: staff(), given, most})
    const directory = createDirectory(organisationDirectory(ApprovalApi, orgId))
    return pick({settings: pickers.organisation, directory, given, most})
  }
}
