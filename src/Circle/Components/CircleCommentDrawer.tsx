import {useEffect, useEffectEvent, useState} from 'react'
import {StyleSheet} from 'react-native'
import {useWriting, type SendWritten, type Writing} from '../../comments/useWriting'
import {onKeyboard} from '../../device/host'
import {useOnce} from '../../tasks/useOnce'
import {colours, faded} from '../../ui/colours'
import {phoneDesign} from '../../ui/scale'
import {ownerNow} from '../session'
import {CommentPanel} from './CommentPanel'

/** Goes with the keyboard, and closes before the text is sent. */
function CircleCommentDrawer({text, giveUp, send, close}: Writing) {
  const [commentText, setCommentText] = useState(text)
  const [contentHeight, setContentHeight] = useState(0)
  const hidden = useEffectEvent(close)
  useEffect(() => onKeyboard(({height}) => height === 0 && hidden()), [])
  const [submit] = useOnce(async () => {
    close()
    await send(commentText.trim())
  })

  function change(typed: string): void {
    setCommentText(typed)
    if (typed === '') giveUp()
  }

  return (
    <CommentPanel
      autoFocus
      numberOfLines={4}
      maxLength={1000}
      placeholder="请输入评论"
      placeholderTextColor={colours.tips}
      value={commentText}
      onChangeText={change}
      onContentSizeChange={({nativeEvent}) => setContentHeight(nativeEvent.contentSize.height)}
      onBlur={() => close()}
      onSend={submit}
      panel={styles.panel}
      style={{height: Math.min(highest, Math.max(lowest, contentHeight))}}
    />
  )
}

/** `write(id, send)` opens the drawer in which a comment on a post, or a reply to one, is written. */
export function useCommentDrawer(): (subject: string | number, send: SendWritten) => void {
  const write = useWriting(writing => <CircleCommentDrawer {...writing} />, {ground: 'clear'})
  return (subject, send) => write([ownerNow(), 'post', subject], send)
}

const {scaleSize} = phoneDesign
const lowest = scaleSize(37)
const highest = scaleSize(101)

const styles = StyleSheet.create({panel: {boxShadow: `0 -2px 12px ${faded(colours.black, 0.08)}`}})
