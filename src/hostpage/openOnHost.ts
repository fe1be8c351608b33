import {call} from '../device/host'
import {createGate} from '../tasks/gate'

const quickTaps = 300
const mayOpen = createGate(quickTaps)

/**
 * Has the host open a page of its own: a viewer, a player or a picker. It opens one for each call, and the first one takes
 * a moment to come, so the second of two quick taps does nothing.
 */
export const openOnHost: typeof call = (...asked) => {
  if (mayOpen()) call(...asked)
}
