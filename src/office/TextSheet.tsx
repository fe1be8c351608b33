import {useState} from 'react'
import {useDrawer} from '../ui/drawers'
import {useOnce} from '../ui/useOnce'
import {Sheet} from './Sheet'
import {TextBox} from './TextBox'

type Ask = {
  title: string
  placeholder: string
  /** letters */
  most: number
  /** what stands there at first */
  text?: string
  button?: string
  /** sends the text and tells whether it was taken; one that wasn't stays in the sheet */
  send: (text: string) => Promise<boolean>
}

/** `if (await write({title, placeholder, most, send}))`: a text was written and sent. */
export function useTextSheet(): (ask: Ask) => Promise<boolean | undefined> {
  return useDrawer<boolean, [Ask]>((close, ask) => <TextSheet {...ask} close={close} />)
}

export function TextSheet({title, placeholder, most, text: first = '', button, send, close}: Ask & {close: (sent?: boolean) => void}) {
  const [text, setText] = useState(first)
  const [submit, busy] = useOnce(async () => {
    if (await send(text)) close(true)
  })
  return (
    <Sheet title={title} onClose={() => close()} confirm={{text: button, disabled: text === '' || busy, onPress: submit}}>
      <TextBox autoFocus text={text} change={setText} most={most} placeholder={placeholder} />
    </Sheet>
  )
}
