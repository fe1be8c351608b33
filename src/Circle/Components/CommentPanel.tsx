import {StyleSheet, View, type StyleProp, type TextInputProps, type ViewStyle} from 'react-native'
import {keepsFocus} from '../../device/focus'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Input, Text} from '../../ui/Text'

type Props = TextInputProps & {panel?: StyleProp<ViewStyle>; onSend: () => void}

/** The lines in which a comment is written, with the button that sends it. */
export function CommentPanel({panel, onSend, style, ...input}: Props) {
  return (
    <View style={[styles.panel, panel]}>
      <Input {...input} multiline style={[styles.input, style]} />
      <Pressable {...keepsFocus} style={styles.send} onPress={onSend}>
        <Text style={styles.sendText}>发表</Text>
      </Pressable>
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  panel: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    padding: scaleSize(12),
    borderTopLeftRadius: scaleSize(12),
    borderTopRightRadius: scaleSize(12),
    backgroundColor: colours.white,
  },
  input: {
    flex: 1,
    paddingVertical: scaleSize(8),
    paddingHorizontal: scaleSize(12),
    borderRadius: scaleSize(8),
    backgroundColor: colours.touched,
    fontSize: scaleSize(15),
    lineHeight: scaleSize(21),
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
  sendText: {fontSize: scaleSize(15), color: colours.white},
})
