import {Bubble} from '../../chat/Bubble'
import {ExchangedPhone} from '../../chat/ExchangedPhone'
import {MessageBody, useOpening} from '../../chat/MessageBody'
import {RecallTip} from '../../chat/RecallTip'
import {ImMessageType as Type, type ImMessageRecord, type ImSessionRecord} from '../../chat/records'
import {useRoom} from '../../chat/room'
import {relativeTime, dateOf} from '../../text/times'
import {useTimed} from '../../ui/useTimed'

type Props = {message: ImMessageRecord; dialog: ImSessionRecord; writeAnew: (text: string) => void}

/** A row of a conversation, as the agent sees it. */
export function AgentMessage({message, dialog, writeAnew}: Props) {
  const {chat} = useRoom()
  const open = useOpening(dialog)
  const {type, ftype, isAgree, createTime} = message
  const time = useTimed(() => (createTime ? relativeTime(dateOf(createTime).getTime()) : ''))
  if (type === Type.WITHDRAWAL_MESSAGE) return <RecallTip message={message} dialog={dialog} writeAnew={writeAnew} />
  if (type === Type.EXCHANGE_PHONE && isAgree) return <ExchangedPhone message={message} name={dialog.fname} />

  const fromCustomer = ftype === 0
  return (
    <Bubble
      message={message}
      dialog={dialog}
      photo={message.favatar || (fromCustomer ? dialog.favatar : dialog.toAvatar) || (fromCustomer ? '' : chat.me.avatarUrl)}
      gender={fromCustomer ? dialog.fgender : undefined}
      name={fromCustomer ? dialog.fname : message.fname || chat.me.userName}
      time={time}
      marksRead
      onPress={() => open(message)}>
      <MessageBody message={message} />
    </Bubble>
  )
}
