import {useBack} from '../../hostpage/hooks'
import {Blank} from '../../ui/Blank'
import {ApprovalCopyToMyList} from './ApprovalCopyToMyList'
import {ApprovalSubmittedList} from './ApprovalSubmittedList'
import {useChanged, useSearched} from './events'
import {useInbox} from './inbox'
import {ListFrame} from './ListFrame'
import {InboxTabs, tabPage, useLaunchedInbox} from './tabs'

const source = 'WorkApproval'

/** The user's approvals in four lists: waiting, handled, copied and started ones. */
export function WorkApproval() {
  const back = useBack()
  const inbox = useLaunchedInbox({notices: true})
  const {listType, opened, copyToMyTotal, submitTotal, submittedSeen} = useInbox(inbox)
  const {lists, countNotices} = inbox

  useSearched(source, keyWord => inbox.search(keyWord ?? ''))
  useChanged(source, change => {
    if (change?.unread) lists.copied.setRead(change.unread, false)
    else inbox.reload(change)
  })

  return (
    <ListFrame title="审批" source={source} list={lists[listType]} empties goBack={back}>
      {!opened && <Blank waits />}
      {opened && (
        <InboxTabs
          inbox={inbox}
          source={source}
          further={[
            {
              title: '抄送我',
              dot: copyToMyTotal > 0 && listType !== 'copied',
              page: tabPage(
                lists.copied,
                <ApprovalCopyToMyList list={lists.copied} source={source} onNoticesSeen={() => void countNotices()} />,
              ),
            },
            {
              title: '已提交',
              dot: submitTotal > 0 && listType !== 'submitted' && !submittedSeen,
              page: tabPage(lists.submitted, <ApprovalSubmittedList list={lists.submitted} source={source} />),
            },
          ]}
        />
      )}
    </ListFrame>
  )
}
