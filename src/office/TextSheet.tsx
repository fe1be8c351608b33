import {useState} from 'react'
import {useOnce} from '../tasks/useOnce'
import {useOverlays} from '../ui/overlays/overlays'
import {Sheet} from './Sheet'
import {TextBox} from './TextBox'

type Ask = {
  title: string
  placeholder: string
  /** said of an empty text; without it the button waits for one */
  missing?: string
  /** letters */
  most: number
  /** what stands there at first */
  text?: string
  button?: string
  /** sends the text and tells whether it was taken; one that wasn't stays in the sheet */
  send: (text: string) => Promise<boolean>
}

/** A drawer in which a text is written and sent. */
export function TextSheet({
  title,
  placeholder,
  missing,
  most,
  text: first = '',
  button,
  send,
  close,
}: Ask & {close: (sent?: boolean) => void}) {
  const [text, setText] = useState(first)
  const {toast} = useOverlays()
  const isEmpty = text === ''
  const [submit, busy] = useOnce(async () => {
    if (isEmpty && missing) toast(missing)
    else if (await send(text)) close(true)
  })
  return (
    <Sheet
      title={title}
      onClose={() => close()}
      confirm={{text: button, disabled: busy || (isEmpty && !missing), pale: isEmpty, onPress: submit}}>
      <TextBox autoFocus text={text} change={setText} most={most} placeholder={placeholder} />
    </Sheet>
  )
}
