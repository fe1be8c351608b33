import {useOpenLater} from '../../office/useOpenLater'
import {useReportNavigation} from '../navigation'

type WebPage = {title: string; url?: string; link?: string}

/** Opens a web page whose address is still to be asked for. */
export function useOpenWebPage() {
  const navigation = useReportNavigation()
  return useOpenLater<WebPage>(({title, url, link}) => {
    if (url) navigation.navigate('WebViewPage', {title, url, link})
  })
}
