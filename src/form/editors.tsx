import type {ComponentRef, ReactNode, Ref} from 'react'
import {Image, Pressable, StyleSheet, View, type TextInput} from 'react-native'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {Card} from '../ui/Row'
import {officeDesign} from '../ui/scale'
import {Input, Text} from '../ui/Text'

type CardProps = {
  title: string
  required?: boolean
  /** stands at the right of the title */
  tool?: ReactNode
  children: ReactNode
}

/** A field of a form, under its title. */
export const FieldCard = ({title, required, tool, children}: CardProps) => (
    <Card>
      <View style={styles.field}>
        <View style={styles.head}>
          {required && <Image source={icons.star} style={styles.star} />}
          <Text style={styles.title}>{title}</Text>
          {tool}
        </View>
        {children}
      </View>
    </Card>
)

type TextProps = {
  label: string
  value: string
  change: (text: string) => void
  /** several lines, which grow with the text */
  lines?: boolean
  numeric?: boolean
  most?: number
  ref?: Ref<ComponentRef<typeof TextInput>>
  /** the keyboard's own key leads on to the next field */
  next?: () => void
}

export const TextEditor = ({label, value, change, lines, numeric, most, ref, next}: TextProps) => (
  <Input
    ref={ref}
    returnKeyType={lines ? undefined : 'next'}
    submitBehavior={lines ? 'newline' : 'submit'}
    onSubmitEditing={next}
    accessibilityLabel={label}
    value={value}
    onChangeText={change}
    multiline={lines}
    keyboardType={numeric ? 'numeric' : 'default'}
    maxLength={most}
    placeholder="请输入"
    placeholderTextColor={colours.tips}
    style={[styles.text, lines && styles.lines]}
  />
)

type ChoiceProps = {
  label: string
  /** stands before the choice, where a field has several */
  caption?: string
  /** what was chosen */
  text: string
  /** without it nothing can be chosen here */
  onPress?: () => void
}

/** What is chosen in a drawer, which a tap opens. */
export const ChoiceLine = ({label, caption, text, onPress}: ChoiceProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    disabled={!onPress}
    style={({pressed}) => [styles.choice, pressed && styles.pressed]}
    onPress={onPress}>
    {caption !== undefined && <Text style={styles.caption}>{caption}</Text>}
    <Text style={[styles.chosen, text === '' && styles.nothing]}>{text || '请选择'}</Text>
    <Image source={icons.right} style={styles.arrow} />
  </Pressable>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  field: {gap: scaleSize(16), paddingVertical: scaleSize(28), paddingHorizontal: scaleSize(32)},
  head: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(8)},
  star: {width: scaleSize(16), height: scaleSize(16)},
  title: {flex: 1, fontSize: scaleSize(30), fontWeight: 'bold', color: colours.title},
  text: {minHeight: scaleSize(56), paddingVertical: 0, paddingHorizontal: 0, fontSize: scaleSize(30), color: colours.title},
  lines: {minHeight: scaleSize(132), textAlignVertical: 'top', lineHeight: scaleSize(44)},
  choice: {minHeight: scaleSize(56), flexDirection: 'row', alignItems: 'center', gap: scaleSize(12)},
  pressed: {opacity: 0.6},
  caption: {fontSize: scaleSize(30), color: colours.content},
  chosen: {flex: 1, fontSize: scaleSize(30), lineHeight: scaleSize(44), color: colours.title},
  nothing: {color: colours.tips},
  arrow: {width: scaleSize(32), height: scaleSize(32)},
})
