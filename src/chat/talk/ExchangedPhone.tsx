import {copyText} from '../../device/clipboard'
import {wordOf} from '../../text/json'
import {contentOf} from '../content'
import type {ImMessageRecord} from '../records'
import {useRoom} from '../room'
import {PhoneCard} from './cards'
import {dial, writeTo} from './dial'

/** How somebody has answered the request to exchange numbers. */
export function ExchangedPhone({message, name = ''}: {message: ImMessageRecord; name?: string}) {
  const {chat} = useRoom()
  const phone = wordOf(contentOf(message).clientPhone)
  if (message.isAgree !== 3) return <PhoneCard title="电话请求已被拒接" actions={[]} />
  function copy(): void {
    copyText(phone)
    chat.profile.toast('复制成功')
  }
  return (
    <PhoneCard
      title={`${name}的电话号码：${phone}`}
      actions={[
        ['打电话', () => dial(phone)],
        ['发短信', () => writeTo(phone)],
        ['复制', copy],
      ]}
    />
  )
}
