import {useEffect, useEffectEvent, useState} from 'react'
import {StyleSheet} from 'react-native'
import {onKeyboard} from '../../device/host'
import {colours} from '../../ui/colours'
import {useDrawer} from '../../ui/drawers'
import {useWaiting} from '../../ui/useWaitingSign'
import {CircleUtils} from '../CircleUtils'
import {ownerNow} from '../session'
import {CommentPanel} from './CommentPanel'

type Props = {
  text: string
  /** gets the text, trimmed, or nothing where it was put away */
  answer: (text?: string) => void
}

function CircleCommentDrawer({text, answer}: Props) {
  const [commentText, setCommentText] = useState(text)
  const [contentHeight, setContentHeight] = useState(0)
  const hidden = useEffectEvent(answer)
  useEffect(() => onKeyboard(({height}) => height === 0 && hidden()), [])

  return (
    <CommentPanel
      autoFocus
      numberOfLines={4}
      maxLength={1000}
      placeholder="请输入评论"
      placeholderTextColor={colours.tips}
      value={commentText}
      onChangeText={setCommentText}
      onContentSizeChange={({nativeEvent}) => setContentHeight(nativeEvent.contentSize.height)}
      onBlur={() => answer()}
      onSend={() => answer(commentText.trim())}
      panel={styles.panel}
      style={{height: Math.min(highest, Math.max(lowest, contentHeight))}}
    />
  )
}

/** Texts that were written and have not arrived, by their writer and what they comment on. */
const unsent = new Map<string, string>()

/**
 * Opens the drawer in which a comment is written. `send` tells whether it arrived; a text that didn't is offered
 * again when the drawer next opens for the same `subject`.
 */
export function useCommentDrawer(): (subject: string | number, send: (text: string) => Promise<boolean>) => Promise<void> {
  const write = useDrawer<string, [text?: string]>(
    (answer, text = '') => <CircleCommentDrawer text={text} answer={answer} />,
    {ground: 'clear'},
  )
  const waitFor = useWaiting('正在发表...')
  return async (subject, send) => {
    const key = `${ownerNow()} ${subject}`
    const text = await write(unsent.get(key))
    if (text === undefined) return
    // Offered while it is on its way, it would be sent twice.
    unsent.delete(key)
    if (!(await waitFor(send(text)))) unsent.set(key, text)
  }
}

const {scaleSize} = CircleUtils
const lowest = scaleSize(37)
const highest = scaleSize(101)

const styles = StyleSheet.create({panel: {boxShadow: '0 -2px 12px rgba(0, 0, 0, 0.08)'}})
