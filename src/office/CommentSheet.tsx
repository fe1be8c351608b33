import {useState} from 'react'
import {useDrawer} from '../ui/drawers'
import {useOnce} from '../ui/useOnce'
import {Sheet} from './Sheet'
import {TextBox} from './TextBox'

type Ask = {
  /** letters */
  most: number
  /** sends the comment and tells whether it was taken; one that wasn't stays in the sheet */
  send: (text: string) => Promise<boolean>
}

/** `if (await comment({most, send}))`: a comment was written and sent. */
export function useCommentSheet(): (ask: Ask) => Promise<boolean | undefined> {
  return useDrawer<boolean, [Ask]>((answer, ask) => <CommentSheet {...ask} answer={answer} />)
}

function CommentSheet({most, send, answer}: Ask & {answer: (sent?: boolean) => void}) {
  const [text, setText] = useState('')
  const [submit, busy] = useOnce(async () => {
    if (await send(text)) answer(true)
  })
  return (
    <Sheet title="评论" onClose={() => answer()} confirm={{text: '发送', disabled: text === '' || busy, onPress: submit}}>
      <TextBox autoFocus text={text} change={setText} most={most} placeholder="请输入评论" />
    </Sheet>
  )
}
