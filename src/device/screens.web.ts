import {trialHost} from './host.web'
import type * as Phone from './screens'

export const offerScreens: typeof Phone.offerScreens = (names, open) =>
  trialHost?.screens(names, open) ?? (() => undefined)
