import {issueTicket} from '../company.ts'
import type {Service} from '../service.ts'
import {contacts} from './contacts.ts'
import {organisation} from './organisation.ts'
import {staff} from './staff.ts'
import {redirects, tickets, users} from './users.ts'

export const directory: Service = {
  calls: {...users, ...redirects, ...staff, ...organisation, ...contacts},
  openCalls: tickets,
  acts: {
    /** All logins end, as when the user logs in on another phone. */
    logOut: company => company.tokens.clear(),
    /** A ticket that opens one page, such as that of one report. */
    makeTicket(company, person, {opens}) {
      const ticket = issueTicket(company, person)
      company.purposes.set(ticket, opens)
      return {ticket}
    },
  },
}
