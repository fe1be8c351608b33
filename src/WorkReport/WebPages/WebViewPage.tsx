import {useState} from 'react'
import {useAppEvent} from '../../hostpage/appEvents'
import {useBack} from '../../hostpage/hooks'
import {isWebPage} from '../../text/addresses'
import {Blank} from '../../ui/Blank'
import {useReportParams} from '../navigation'
import {ReportWebPage} from './ReportWebPage'
import {withTicket} from './ticket'

/** Any web page, under the title that its opener gives it. */
export function WebViewPage() {
  const {title, url, link} = useReportParams<'WebViewPage'>()
  const [address, setAddress] = useState(url)
  useAppEvent('ownReportsChanged', async () => {
    const anew = link && (await withTicket(link))
    if (anew) setAddress(anew)
  })
  return (
    <ReportWebPage title={title} back={useBack()} address={isWebPage(address) ? address : undefined}>
      <Blank failed />
    </ReportWebPage>
  )
}
