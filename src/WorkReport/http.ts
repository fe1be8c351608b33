import {createToastingHttp} from '../http/toastingHttp'
import {overlays} from '../ui/overlays'
import {ReportSessionStore} from './session'

export const ReportHttp = createToastingHttp({
  host: () => ReportSessionStore.host,
  token: () => ReportSessionStore.token,
  timeout: 30_000,
  toast: overlays.toast,
})
