import {StackActions, useNavigation} from '@react-navigation/native'
import {Fragment, useState, type ReactElement, type ReactNode} from 'react'
import {useBack, useLaunch, useLogin} from '../../hostpage/hooks'
import {useAnswer} from '../../http/useAnswer'
import {Blank} from '../../ui/Blank'
import type {RecruitingLaunch} from '../launch'
import type {ImSessionRecord} from '../records'
import {useRoom} from '../room'
import {NoDialogs} from './DialogRows'
import {askedBy} from './dialogs'
import {DialogsPage} from './DialogsPage'

type Props = {draw: (dialog: ImSessionRecord) => ReactElement; list: ReactNode}

/** The host may open the page for one dialog, named by its two people. It then stands in place of the list. */
export function DialogOrList({draw, list}: Props) {
  const {chat} = useRoom()
  const navigation = useNavigation()
  const back = useBack()
  const launch = useLaunch<RecruitingLaunch | undefined>()
  const [loggedIn, setLoggedIn] = useState<RecruitingLaunch>()
  // While a further launch logs in, the page shows what it did.
  const {clientId: customerId, serverId} = loggedIn ?? launch ?? {}
  const isNamed = Boolean(customerId && serverId)
  const {data, blank} = useAnswer(
    ['named dialog', customerId, serverId],
    () => askedBy(chat).getChatRoomSession({customerId, serverId}),
    {
      enabled: isNamed,
      // The host may name the dialog on screen once more, while the user writes there.
      known() {
        const {open} = chat.store.getState()
        return open && open.fid === customerId && open.toId === serverId ? [open] : undefined
      },
    },
  )
  useLogin<RecruitingLaunch>(by => {
    setLoggedIn(by)
    // Another dialog may lie above the list.
    if (by.clientId && by.serverId && navigation.canGoBack()) navigation.dispatch(StackActions.popToTop())
  })

  if (!isNamed) return list
  const dialog = data?.[0]
  // The two may have several dialogs, and the server name another one than is on screen.
  if (dialog) return <Fragment key={dialog.sid}>{draw(dialog)}</Fragment>
  return <DialogsPage back={back}>{data ? <NoDialogs /> : <Blank {...blank} />}</DialogsPage>
}
