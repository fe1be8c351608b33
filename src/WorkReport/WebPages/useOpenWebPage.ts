import {useIsSeen} from '../../hostpage/hooks'
import {useOnce} from '../../tasks/useOnce'
import {useWaiting} from '../../ui/overlays/waiting'
import {useReportNavigation} from '../navigation'

type WebPage = {title: string; url?: string; link?: string}

/** Opens a web page whose address is still to be asked for, unless there is none or the user has left meanwhile. */
export function useOpenWebPage(): (ask: () => Promise<WebPage | undefined>) => void {
  const navigation = useReportNavigation()
  const waitFor = useWaiting()
  const isSeen = useIsSeen()
  const [open] = useOnce(async (ask: () => Promise<WebPage | undefined>) => {
    const {title = '', url, link} = (await waitFor(ask())) ?? {}
    if (url && isSeen()) navigation.navigate('WebViewPage', {title, url, link})
  })
  return open
}
