import {StackActions, useNavigation} from '@react-navigation/native'
import type {ReactElement, ReactNode} from 'react'
import {useBack, useLaunch, useLogin} from '../../hostpage/hooks'
import {useAnswer} from '../../http/useAnswer'
import {Blank} from '../../ui/Blank'
import type {RecruitingLaunch} from '../launch'
import {NotLoaded} from '../parts/NotLoaded'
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
  const {clientId: customerId, serverId} = useLaunch<RecruitingLaunch | undefined>() ?? {}
  const isNamed = Boolean(customerId && serverId)
  const {data, error, isFetching, refetch} = useAnswer(
    ['named dialog', customerId, serverId],
    () => askedBy(chat).getChatRoomSession({customerId, serverId}),
    {enabled: isNamed},
  )
  const login = useLogin(() => {
    // Another dialog may lie above the list.
    if (isNamed && navigation.canGoBack()) navigation.dispatch(StackActions.popToTop())
  })

  if (!isNamed) return list
  if (data?.[0]) return draw(data[0])
  return (
    <DialogsPage back={back}>
      {login === 'failed' ? (
        <NotLoaded />
      ) : login === 'waiting' || isFetching ? (
        <Blank waits />
      ) : error ? (
        <NotLoaded text={error.message} again={() => void refetch()} />
      ) : (
        <NoDialogs />
      )}
    </DialogsPage>
  )
}
