import {trialHost} from './host.web'
import type * as Phone from './screens'

export const offerScreens: typeof Phone.offerScreens = open => trialHost?.screens(open) ?? (() => undefined)
