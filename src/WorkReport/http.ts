import {createToastingHttp} from '../http/toastingHttp'
import {toastOfNow} from '../ui/overlays/overlays'
import {ReportSessionStore} from './session'

const clientAt = (host: () => string) =>
  createToastingHttp({host, token: () => ReportSessionStore.token, timeout: 30_000, toast: toastOfNow})

export const ReportHttp = clientAt(() => ReportSessionStore.host)

export const reportHttpAt = (host: string) => clientAt(() => host)
