import {createToastingHttp} from '../http/toastingHttp'
import {overlays} from '../ui/overlays/overlays'
import {ReportSessionStore} from './session'

const clientAt = (host: () => string) =>
  createToastingHttp({host, token: () => ReportSessionStore.token, timeout: 30_000, toast: overlays.toast})

export const ReportHttp = clientAt(() => ReportSessionStore.host)

export const reportHttpAt = (host: string) => clientAt(() => host)
