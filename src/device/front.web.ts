import type * as Phone from './front'
import {on} from './host'

/** On the trial phone the host's viewers and pickers take our pages' place. */
export const onFront: typeof Phone.onFront = listener => on('trialFront', listener)
