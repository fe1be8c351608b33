import {useRef} from 'react'
import {useIsSeen} from '../../hostpage/hooks'
import {useWaiting} from '../../ui/overlays/waiting'
import {useReportNavigation} from '../navigation'

type WebPage = {title: string; url?: string; link?: string}

/**
 * Opens a web page whose address is still to be asked for, unless there is none or the user has left meanwhile. Of
 * several taps the last one counts: the line may have lost the answer to the one before.
 */
export function useOpenWebPage(): (ask: () => Promise<WebPage | undefined>) => void {
  const navigation = useReportNavigation()
  const waitFor = useWaiting()
  const isSeen = useIsSeen()
  const taps = useRef(0)
  async function open(ask: () => Promise<WebPage | undefined>): Promise<void> {
    const mine = (taps.current += 1)
    const {title = '', url, link} = (await waitFor(ask())) ?? {}
    if (url && mine === taps.current && isSeen()) navigation.navigate('WebViewPage', {title, url, link})
  }
  return ask => void open(ask)
}
