import {copyText} from '../device/clipboard'
import {wordOf} from '../text/json'
import {useOverlays} from '../ui/overlays'
import {PhoneCard} from './cards'
import {contentOf} from './content'
import {dial, writeTo} from './dial'
import type {ImMessageRecord} from './records'

/** How somebody has answered the request to exchange numbers. */
export function ExchangedPhone({message, name = ''}: {message: ImMessageRecord; name?: string}) {
  const overlays = useOverlays()
  const phone = wordOf(contentOf(message).clientPhone)
  if (message.isAgree !== 3) return <PhoneCard title="电话请求已被拒接" actions={[]} />
  function copy(): void {
    copyText(phone)
    overlays.toast('复制成功')
  }
  return (
    <PhoneCard
      title={`${name}的电话号码：${phone}`}
      actions={[['打电话', () => void dial(phone)], ['发短信', () => writeTo(phone)], ['复制', copy]]}
    />
  )
}
