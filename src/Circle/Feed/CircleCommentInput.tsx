import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {colours, faded} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {CommentPanel} from '../Components/CommentPanel'

type Props = {
  /** the bar is open, and its input takes the keyboard */
  editable: boolean
  onChangeText?: (text: string) => void
  /** the ground was tapped: whether the bar is to be open */
  onWriteComment: (editable: boolean) => void
  onEndEditing: (text: string) => void
}

/** The bar over the older feed in which a comment is written. */
export function CircleCommentInput({editable, onChangeText, onWriteComment, onEndEditing}: Props) {
  const [commentInput, setCommentInput] = useState('')
  return (
    <AboveKeyboard style={styles.cover}>
      <Pressable touch="none" accessibilityLabel="关闭" style={styles.ground} onPress={() => onWriteComment(!editable)} />
      <CommentPanel
        autoFocus={editable}
        returnKeyType="send"
        value={commentInput}
        onChangeText={text => {
          setCommentInput(text)
          onChangeText?.(text)
        }}
        onSend={() => onEndEditing(commentInput)}
        style={styles.input}
      />
    </AboveKeyboard>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  cover: {position: 'absolute', top: 0, right: 0, bottom: 0, left: 0},
  ground: {flex: 1, backgroundColor: faded(colours.black, 0.2)},
  input: {height: scaleSize(100)},
})
