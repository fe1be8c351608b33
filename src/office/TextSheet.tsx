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
  return useDrawer<boolean, [Ask]>((answer, ask) => <TextSheet {...ask} answer={answer} />)
}

type Comment = Pick<Ask, 'most' | 'send'> & {
  /** what it is about */
  id: string | number
}

/** The same for a comment. One that didn't go out stands there again, also when its sheet was closed meanwhile. */
export function useCommentSheet(): (comment: Comment) => Promise<boolean | undefined> {
  const write = useTextSheet()
  const [unsent] = useState(() => new Map<Comment['id'], string>())
  return ({id, most, send}) =>
    write({
      title: '评论',
      placeholder: '请输入评论',
      button: '发送',
      most,
      text: unsent.get(id),
      async send(text) {
        unsent.set(id, text)
        const sent = await send(text)
        if (sent) unsent.delete(id)
        return sent
      },
    })
}

function TextSheet({title, placeholder, most, text: first = '', button, send, answer}: Ask & {answer: (sent?: boolean) => void}) {
  const [text, setText] = useState(first)
  const [submit, busy] = useOnce(async () => {
    if (await send(text)) answer(true)
  })
  return (
    <Sheet title={title} onClose={() => answer()} confirm={{text: button, disabled: text === '' || busy, onPress: submit}}>
      <TextBox autoFocus text={text} change={setText} most={most} placeholder={placeholder} />
    </Sheet>
  )
}
