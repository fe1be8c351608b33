import {createPeopleLookup} from '../http/people'
import {ApprovalApi} from './api'

/** Photographs of applicants, by the id that lists call `sysUserId`. */
export const ApprovalPeople = createPeopleLookup(async ids => (await ApprovalApi.getNewUsernamesByIds(ids))?.data ?? [])
