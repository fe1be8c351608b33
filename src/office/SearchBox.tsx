import type {ComponentRef, Ref} from 'react'
import {
  Image,
  StyleSheet,
  View,
  type StyleProp,
  type TextInput,
  type TextInputProps,
  type TextStyle,
  type ViewStyle,
} from 'react-native'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {Pressable} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {Input} from '../ui/Text'

type Props = {
  text: string
  change: (text: string) => void
  placeholder: string
  style?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
  ref?: Ref<ComponentRef<typeof TextInput>>
} & Pick<TextInputProps, 'autoFocus' | 'maxLength' | 'onSubmitEditing'>

/** A field for a word to search by, which can be emptied with one tap. */
export function SearchBox({text, change, style, textStyle, ...input}: Props) {
  return (
    <View style={[styles.box, style]}>
      <Image source={icons.search} style={styles.icon} />
      <Input
        {...input}
        value={text}
        onChangeText={change}
        style={[styles.input, textStyle]}
        placeholderTextColor={colours.tips}
        selectionColor={colours.main}
        returnKeyType="search"
      />
      {text !== '' && (
        <Pressable accessibilityLabel="清除" hitSlop={10} onPress={() => change('')}>
          <Image source={icons.clear} style={styles.icon} />
        </Pressable>
      )}
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  box: {
    height: scaleSize(72),
    flexDirection: 'row',
    alignItems: 'center',
    marginHorizontal: scaleSize(32),
    paddingHorizontal: scaleSize(24),
    borderRadius: scaleSize(36),
    backgroundColor: colours.white,
  },
  icon: {width: scaleSize(36), height: scaleSize(36)},
  input: {
    flex: 1,
    alignSelf: 'stretch',
    marginHorizontal: scaleSize(12),
    paddingVertical: 0,
    fontSize: scaleSize(28),
    color: colours.title,
  },
})
