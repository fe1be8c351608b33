import {keptDirectory} from '../people/directory'
import type {Person} from '../people/person'
import {staffDirectory} from '../people/services'
import {pickers} from '../people/settings'
import {usePicker} from '../people/usePicker'
import {ReportApi} from './api'
import {ReportSessionStore} from './session'

const questions = staffDirectory(ReportApi, 'reportStaff')
const login = () => ReportSessionStore.token
const staff = keptDirectory(questions, login)

/** The people of the user's own company alone. */
export const colleagues = keptDirectory(
  {
    ...questions,
    companies: async () =>
      (await questions.companies()).filter(({companyId}) => companyId === ReportSessionStore.userInfo.companyId),
  },
  login,
)

type Ask = {
  given?: readonly Person[]
  /** as in the host's channel, whose pages leave little room */
  low?: boolean
}

/** `await pickPeople({given})`: whom the user has chosen, or nothing where the picker was left. */
export function usePickPeople() {
  const pick = usePicker()
  return (ask: Ask = {}): Promise<readonly Person[] | undefined> =>
    pick({...ask, settings: pickers.reportStaff, directory: staff()})
}
