import {useState} from 'react'
import {Pressable, StyleSheet, View} from 'react-native'
import {keepsFocus} from '../../device/focus'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {Input, Text} from '../../ui/Text'
import {CircleUtils} from '../CircleUtils'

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
      <Pressable accessibilityLabel="关闭" style={styles.ground} onPress={() => onWriteComment(!editable)} />
      <View style={styles.panel}>
        <Input
          autoFocus={editable}
          multiline
          returnKeyType="send"
          value={commentInput}
          onChangeText={text => {
            setCommentInput(text)
            onChangeText?.(text)
          }}
          style={styles.input}
        />
        <Pressable
          {...keepsFocus}
          accessibilityRole="button"
          style={styles.send}
          onPress={() => onEndEditing(commentInput)}>
          <Text style={styles.sendText}>发表</Text>
        </Pressable>
      </View>
    </AboveKeyboard>
  )
}

const {scaleSize} = CircleUtils

const styles = StyleSheet.create({
  cover: {position: 'absolute', top: 0, right: 0, bottom: 0, left: 0},
  ground: {flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.2)'},
  panel: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    padding: scaleSize(12),
    borderTopLeftRadius: scaleSize(12),
    borderTopRightRadius: scaleSize(12),
    backgroundColor: '#FFFFFF',
  },
  input: {
    flex: 1,
    height: scaleSize(100),
    padding: scaleSize(10),
    borderRadius: scaleSize(8),
    backgroundColor: '#F3F4F6',
    fontSize: scaleSize(15),
    color: colours.title,
    textAlignVertical: 'top',
  },
  send: {
    height: scaleSize(37),
    marginLeft: scaleSize(10),
    paddingHorizontal: scaleSize(16),
    borderRadius: scaleSize(8),
    justifyContent: 'center',
    backgroundColor: colours.main,
  },
  sendText: {fontSize: scaleSize(15), color: '#FFFFFF'},
})
