import {DialogRow} from '../../chat/parts/DialogRow'
import {DialogOrList} from '../../chat/recruiting/DialogOrList'
import {DialogRows} from '../../chat/recruiting/DialogRows'
import {useMark} from '../../chat/recruiting/dialogs'
import {DialogsPage} from '../../chat/recruiting/DialogsPage'
import {useChat} from '../../chat/room'
import {useBack} from '../../hostpage/hooks'
import {ListHome} from './ListHome'
import {useCandidateNavigation} from './navigation'

export const SessionList = () => <DialogOrList draw={dialog => <ListHome dialog={dialog} />} list={<Dialogs />} />

/** The candidate's dialogs with recruiters. */
function Dialogs() {
  const navigation = useCandidateNavigation()
  const back = useBack()
  const mark = useMark()
  const dialogs = useChat(now => now.dialogs)

  return (
    <DialogsPage back={back}>
      <DialogRows
        rows={dialogs}
        draw={dialog => (
          <DialogRow
            dialog={dialog}
            photo={dialog.toAvatar}
            name={dialog.toName}
            about={dialog.toCompany}
            times={[dialog.msgTime]}
            content={dialog.content}
            unread={dialog.unreadCount}
            onPress={() => navigation.navigate('listHome', {dialog})}
          />
        )}
        hide={dialog => void mark([dialog], 'hidden')}
      />
    </DialogsPage>
  )
}
