import {trialHost} from './host.web'
import type * as Phone from './screens'

export const offerScreens: typeof Phone.offerScreens = (tag, navigator) => {
  if (navigator) trialHost?.navigates(tag as Element, navigator)
}
