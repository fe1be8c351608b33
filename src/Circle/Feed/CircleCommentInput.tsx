import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {colours, faded} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {CommentPanel} from '../Components/CommentPanel'

/** The bar over the older feed in which a comment is written. */
export function CircleCommentInput({send, close}: {send: (text: string) => void; close: () => void}) {
  const [text, setText] = useState('')
  return (
    <AboveKeyboard style={styles.cover}>
      <Pressable touch="none" accessibilityLabel="关闭" style={styles.ground} onPress={close} />
      <CommentPanel
        autoFocus
        returnKeyType="send"
        value={text}
        onChangeText={setText}
        onSend={() => send(text)}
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
