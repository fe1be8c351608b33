import type {ComponentRef, Ref} from 'react'
import {StyleSheet, View, type TextInput, type TextInputProps} from 'react-native'
import {colours} from '../ui/colours'
import {officeDesign} from '../ui/scale'
import {Input, Text} from '../ui/Text'

type Props = {
  text: string
  change: (text: string) => void
  most: number
  /** what stands under the text in place of the letters typed and allowed */
  count?: string | number
  ref?: Ref<ComponentRef<typeof TextInput>>
} & Pick<TextInputProps, 'placeholder' | 'autoFocus' | 'returnKeyType' | 'submitBehavior'>

/** Some lines of text, with a count of the letters under them. */
export function TextBox({text, change, most, count, ...input}: Props) {
  return (
    <View style={styles.box}>
      <Input
        {...input}
        multiline
        value={text}
        onChangeText={change}
        maxLength={most}
        placeholderTextColor={colours.tips}
        selectionColor={colours.main}
        style={styles.input}
      />
      <Text style={styles.count}>{count ?? `${text.length} / ${most}`}</Text>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  box: {marginTop: scaleSize(24), padding: scaleSize(20), borderRadius: scaleSize(12), backgroundColor: colours.screen},
  input: {
    height: scaleSize(180),
    padding: 0,
    fontSize: scaleSize(30),
    lineHeight: scaleSize(42),
    textAlignVertical: 'top',
    color: colours.title,
  },
  count: {textAlign: 'right', fontSize: scaleSize(24), color: colours.content},
})
