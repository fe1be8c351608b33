import {useBack} from '../../hostpage/hooks'
import {isWebPage} from '../../text/addresses'
import {Blank} from '../../ui/Blank'
import {useReportParams} from '../navigation'
import {ReportWebPage} from './ReportWebPage'

/** Any web page, under the title that its opener gives it. */
export function WebViewPage() {
  const {title, url} = useReportParams<'WebViewPage'>()
  return (
    <ReportWebPage title={title} back={useBack()} address={isWebPage(url) ? url : undefined}>
      <Blank failed />
    </ReportWebPage>
  )
}
