import {ChatImages} from '../../chat/images'
import {DialogRow, rowTime} from '../../chat/parts/DialogRow'
import {DialogRows, NoDialogs} from '../../chat/recruiting/DialogRows'
import {useLinkedDialog, useMark} from '../../chat/recruiting/dialogs'
import {DialogsPage} from '../../chat/recruiting/DialogsPage'
import {useChat} from '../../chat/room'
import {useBack} from '../../hostpage/hooks'
import {ListHome} from './ListHome'
import {useCandidateNavigation} from './navigation'

/** The candidate's dialogs with recruiters. */
export function SessionList() {
  const navigation = useCandidateNavigation()
  const back = useBack()
  const mark = useMark()
  const linked = useLinkedDialog()
  const {dialogs, list} = useChat(now => ({dialogs: now.dialogs, list: now.list}))

  if (linked?.dialog) return <ListHome dialog={linked.dialog} />
  return (
    <DialogsPage back={back}>
      {linked ? (
        <NoDialogs />
      ) : (
        <DialogRows
          rows={dialogs}
          list={list}
          draw={dialog => (
            <DialogRow
              photo={dialog.toId === '0' ? undefined : dialog.toAvatar}
              face={dialog.toId === '0' ? ChatImages.AvatarImage.systemMsg : undefined}
              name={dialog.toName}
              about={dialog.toCompany}
              time={rowTime([dialog.msgTime])}
              content={dialog.content}
              unread={dialog.unreadCount}
              onPress={() => navigation.navigate('listHome', {dialog})}
            />
          )}
          hide={dialog => void mark([dialog], 'hidden')}
        />
      )}
    </DialogsPage>
  )
}
