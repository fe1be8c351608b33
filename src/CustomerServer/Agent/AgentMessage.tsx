import {contentOf} from '../../chat/content'
import {ImMessageType as Type, type ImMessageRecord, type ImSessionRecord} from '../../chat/records'
import {useRoom} from '../../chat/room'
import {Bubble} from '../../chat/talk/Bubble'
import {ExchangedPhone} from '../../chat/talk/ExchangedPhone'
import {MessageBody} from '../../chat/talk/MessageBody'
import {RecallTip} from '../../chat/talk/RecallTip'
import {dateOf, formatTime, relativeTime} from '../../text/times'
import {useTimed} from '../../ui/useTimed'
import {HrmServerPersonCard} from '../Recruiter/HrmServerPersonCard'

type Props = {message: ImMessageRecord; dialog: ImSessionRecord; writeAnew: (text: string) => void}

/** By the clock today, with the day before that, and with the year where it is another one. */
function talkTime(written: string | number | undefined, now = Date.now()): string {
  if (!written) return ''
  const time = dateOf(written)
  const isThisYear = time.getFullYear() === new Date(now).getFullYear()
  return isThisYear ? relativeTime(time.getTime(), now) : formatTime(time, 'yyyy-mm-dd hh:mm')
}

/** A row of a conversation, as the agent sees it. */
export function AgentMessage({message, dialog, writeAnew}: Props) {
  const {chat} = useRoom()
  const {type, ftype, fid, isAgree, createTime} = message
  const time = useTimed(() => talkTime(createTime))
  const fromCustomer = ftype === 0
  if (type === Type.WITHDRAWAL_MESSAGE) {
    return <RecallTip message={message} partner={fromCustomer ? dialog.fname : '客服'} writeAnew={writeAnew} />
  }
  if (type === Type.RECOMMEND_TALENTS || type === Type.RESUME_RECOMMEND) {
    return <HrmServerPersonCard content={contentOf(message)} about="向您发起一下职位沟通：" />
  }
  if (type === Type.EXCHANGE_PHONE && isAgree) return <ExchangedPhone message={message} name={dialog.fname} />

  // The robot and colleagues have answered here, too, and the server doesn't name them all.
  const isMine = fid === chat.me.userId
  return (
    <Bubble
      message={message}
      dialog={dialog}
      photo={message.favatar || (fromCustomer ? dialog.favatar : isMine ? dialog.toAvatar || chat.me.avatarUrl : '')}
      gender={fromCustomer ? dialog.fgender : undefined}
      name={fromCustomer ? dialog.fname : message.fname || (isMine ? chat.me.userName : '')}
      time={time}>
      <MessageBody message={message} />
    </Bubble>
  )
}
