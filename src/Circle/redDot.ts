import {on} from '../device/host'
import {TalkStore} from './TalkStore'

const checkEvery = 300_000

let pending: ReturnType<typeof setTimeout> | undefined

/** The one check for new posts that is still to come. */
export const nextNewPostCheck = {
  schedule(check: () => void): void {
    clearTimeout(pending)
    pending = setTimeout(check, checkEvery)
  },
  cancel: (): void => clearTimeout(pending),
}

/** Nobody is logged in any more: no checks, and no posts on the device. */
export function circleClear(): void {
  nextNewPostCheck.cancel()
  TalkStore.forgetStored()
}

// The host also says so when no page of the circle is open.
on('CircleClear', circleClear)
