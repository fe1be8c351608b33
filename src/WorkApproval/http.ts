import {createToastingHttp} from '../http/toastingHttp'
import {toastOfNow} from '../ui/overlays/overlays'
import {ApprovalSessionStore} from './session'

/** The code 10300 is a second good answer, whose meaning each caller settles. */
const clientAt = (host: () => string) =>
  createToastingHttp({
    host,
    token: () => ApprovalSessionStore.token,
    timeout: 10_000,
    accepts: [10200, 10300],
    toast: toastOfNow,
  })

export const ApprovalHttp = clientAt(() => ApprovalSessionStore.host)

export const approvalHttpAt = (host: string) => clientAt(() => host)
