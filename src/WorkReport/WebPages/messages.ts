import {AppEvents} from '../../hostpage/appEvents'
import {isRecord, parseJson, wordOf} from '../../text/json'
import {useReportNavigation} from '../navigation'

/** Pages that draw a title bar of their own. */
const barless = ['statisticsDetail', 'personStatis', 'setting', 'addTeamDetail']

/** The statistics only show what was written. */
const readOnly = ['ReportStatistics', 'TeamStatisics']

/** Does what a web page asks for by a message. Tells whether the page draws its own title bar from now on. */
export function usePageMessages(): (text: string) => boolean | undefined {
  const navigation = useReportNavigation()
  return text => {
    const message = parseJson(text)
    if (!isRecord(message)) return undefined
    const word = (field: string) => wordOf(message[field])
    // Two quick taps in the page send two messages, and the second comes from below the screen that has opened.
    const mayOpen = navigation.isFocused()
    const kind = word('h5Type')
    const [first] = navigation.getState().routes
    if (kind === 'reportSchedule' && mayOpen && !readOnly.includes(first!.name)) {
      navigation.navigate('ReportSort', {
        templateId: word('id'),
        entryType: word('entryType'),
        reportId: word('reportId'),
        h5Type: kind,
        reportDate: word('reportDate'),
        calenderuserId: word('calenderuserId'),
        calenderUserName: word('calenderUserName'),
        calenderAvatar: word('calenderAvatar'),
      })
    }
    if (kind === 'reportScheduleDetail' && mayOpen) {
      const fromType = word('fromType') === '1' ? 1 : 2
      navigation.navigate('ReportDetail', {reportTypeId: word('reportTypeId'), title: word('title'), fromType})
    }
    if (kind === 'moreTemplate') {
      if (mayOpen && navigation.canGoBack()) navigation.goBack()
      AppEvents.$emit('EventSaveAppType', {})
    }
    return barless.includes(kind)
  }
}
