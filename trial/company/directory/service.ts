import type {Service} from '../service.ts'
import {redirects, tickets, users} from './users.ts'

export const directory: Service = {
  calls: {...users, ...redirects},
  openCalls: tickets,
  acts: {
    /** All logins end, as when the user logs in on another phone. */
    logOut: company => company.tokens.clear(),
  },
}
