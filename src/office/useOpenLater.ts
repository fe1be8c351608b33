import {useRef} from 'react'
import {useIsSeen} from '../hostpage/hooks'
import {useWaiting} from '../ui/overlays/waiting'

/**
 * `openLater(ask)` opens a page whose address is still to be asked for, unless there is none or the user has left
 * meanwhile. Of several taps the last one counts: the line may have lost the answer to the one before.
 */
export function useOpenLater<Page>(open: (page: Page) => void): (ask: () => Promise<Page | undefined>) => void {
  const waitFor = useWaiting()
  const isSeen = useIsSeen()
  const taps = useRef(0)
  async function openNewest(ask: () => Promise<Page | undefined>): Promise<void> {
    const mine = (taps.current += 1)
    const page = await waitFor(ask())
    if (page && mine === taps.current && isSeen()) open(page)
  }
  return ask => void openNewest(ask)
}
