import {useState} from 'react'
import {Sheet} from '../office/Sheet'
import {TextBox} from '../office/TextBox'
import {useOnce} from '../tasks/useOnce'
import {useOverlays} from '../ui/overlays/overlays'
import {useWriting, type Writing} from './useWriting'

/** The sheet in which a comment of at most so many letters is written. It stays until the comment has arrived. */
export const useCommentSheet = (most: number, missing?: string) =>
  useWriting(writing => <CommentSheet {...writing} most={most} missing={missing} />)

type Props = Writing & {
  most: number
  /** said of an empty comment; without it the button waits for a text */
  missing?: string
}

function CommentSheet({text: first, giveUp, send, close, most, missing}: Props) {
  const [text, setText] = useState(first)
  const {toast} = useOverlays()
  const isEmpty = text === ''
  const [submit, busy] = useOnce(async () => {
    if (isEmpty && missing) toast(missing)
    else if (await send(text)) close()
  })

  function change(typed: string): void {
    // What goes out can't be added to, and would be sent twice with it.
    if (busy) return
    setText(typed)
    if (typed === '') giveUp()
  }

  return (
    <Sheet
      title="评论"
      onClose={close}
      confirm={{text: '发送', disabled: busy || (isEmpty && !missing), pale: isEmpty, onPress: submit}}>
      <TextBox autoFocus text={text} change={change} most={most} placeholder="请输入评论" />
    </Sheet>
  )
}
