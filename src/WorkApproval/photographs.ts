import {createPeopleLookup} from '../people/lookup'
import {staffByIds} from '../people/services'
import {ApprovalApi} from './api'
import {readPhotographs} from './records'

/** Photographs of applicants, by the id that lists call `sysUserId`. */
export const ApprovalPeople = createPeopleLookup(async ids => (await ApprovalApi.getNewUsernamesByIds(ids)).data ?? [])

/** Photographs by staff ids, which is how approvers, comments and copies name people. */
export const ApprovalStaff = createPeopleLookup(async ids => readPhotographs((await staffByIds(ApprovalApi, ids)).data))
