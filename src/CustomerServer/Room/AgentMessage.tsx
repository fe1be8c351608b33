import {Bubble} from '../../chat/Bubble'
import {PhoneCard} from '../../chat/cards'
import {contentOf} from '../../chat/content'
import {dial, writeTo} from '../../chat/dial'
import {MessageBody, useOpening} from '../../chat/MessageBody'
import {RecallTip} from '../../chat/RecallTip'
import {ImMessageType as Type, type ImMessageRecord, type ImSessionRecord} from '../../chat/records'
import {useRoom} from '../../chat/room'
import {copyText} from '../../device/clipboard'
import {wordOf} from '../../text/json'
import {relativeTime, dateOf} from '../../text/times'
import {useOverlays} from '../../ui/overlays'

type Props = {message: ImMessageRecord; dialog: ImSessionRecord; writeAnew: (text: string) => void}

/** A row of a conversation, as the agent sees it. */
export function AgentMessage({message, dialog, writeAnew}: Props) {
  const {chat} = useRoom()
  const open = useOpening(dialog)
  const {type, ftype, isAgree, createTime} = message
  if (type === Type.WITHDRAWAL_MESSAGE) return <RecallTip message={message} dialog={dialog} writeAnew={writeAnew} />
  if (type === Type.EXCHANGE_PHONE && isAgree) return <ExchangedPhone message={message} dialog={dialog} />

  const fromCustomer = ftype === 0
  return (
    <Bubble
      message={message}
      dialog={dialog}
      photo={message.favatar || (fromCustomer ? dialog.favatar : dialog.toAvatar) || (fromCustomer ? '' : chat.me.avatarUrl)}
      gender={fromCustomer ? dialog.fgender : undefined}
      name={fromCustomer ? dialog.fname : message.fname || chat.me.userName}
      time={createTime ? relativeTime(dateOf(createTime).getTime()) : ''}
      marksRead
      onPress={() => open(message)}>
      <MessageBody message={message} />
    </Bubble>
  )
}

function ExchangedPhone({message, dialog}: Omit<Props, 'writeAnew'>) {
  const overlays = useOverlays()
  const phone = wordOf(contentOf(message).clientPhone)
  if (message.isAgree !== 3) return <PhoneCard title="电话请求已被拒接" actions={[]} />
  function copy(): void {
    copyText(phone)
    overlays.toast('复制成功')
  }
  return (
    <PhoneCard
      title={`${dialog.fname ?? ''}的电话号码：${phone}`}
      actions={[['打电话', () => void dial(phone)], ['发短信', () => writeTo(phone)], ['复制', copy]]}
    />
  )
}
