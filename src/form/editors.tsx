import type {ComponentRef, ReactNode, Ref} from 'react'
import {Image, StyleSheet, View, type TextInput} from 'react-native'
import {useOption} from '../office/options'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {Pressable} from '../ui/Press'
import {Card} from '../ui/Row'
import {officeDesign} from '../ui/scale'
import {Input, Text} from '../ui/Text'

type TitleProps = {
  title: string
  required?: boolean
  /** stands at the right of the title */
  tool?: ReactNode
}

const Title = ({title, required, tool}: TitleProps) => (
  <View style={styles.head}>
    {required && <Image accessibilityLabel="必填" source={icons.required} style={styles.star} />}
    <Text style={styles.title}>{title}</Text>
    {tool}
  </View>
)

/** What is wrong with a field stands below it. */
type FaultProps = {fault?: string}

const Fault = ({fault}: FaultProps) => (fault ? <Text style={styles.fault}>{fault}</Text> : null)

/** A field of a form, under its title unless it brings its own. */
export const FieldCard = ({children, title, fault, ...more}: Partial<TitleProps> & FaultProps & {children: ReactNode}) => (
  <Card>
    <View style={styles.field}>
      {title !== undefined && <Title title={title} {...more} />}
      {children}
      <Fault fault={fault} />
    </View>
  </Card>
)

type TextProps = {
  label: string
  value: string
  change: (text: string) => void
  /** several lines, which grow with the text */
  lines?: boolean
  /** the keyboard's own key ends the writing, and begins no new line */
  ends?: boolean
  numeric?: boolean
  most?: number
  hint?: string
  ref?: Ref<ComponentRef<typeof TextInput>>
  /** the keyboard's own key leads on to the next field */
  next?: () => void
}

export const TextEditor = ({label, value, change, lines, ends, numeric, most, hint, ref, next}: TextProps) => (
  <Input
    ref={ref}
    returnKeyType={ends ? 'send' : lines ? undefined : 'next'}
    submitBehavior={ends ? 'blurAndSubmit' : lines ? 'newline' : 'submit'}
    onSubmitEditing={next}
    accessibilityLabel={label}
    value={value}
    onChangeText={change}
    multiline={lines}
    keyboardType={numeric ? 'numeric' : 'default'}
    maxLength={most}
    placeholder={hint || '请输入'}
    placeholderTextColor={colours.tips}
    style={[styles.text, lines && styles.lines]}
  />
)

type ChoiceProps = {
  /** what was chosen */
  text: string
  /** stands there until then */
  hint?: string
  /** opens a drawer to choose from; without it nothing can be chosen here */
  onPress?: () => void
}

const Chosen = ({text, hint, onPress}: ChoiceProps) => (
  <>
    <Text style={[styles.chosen, text === '' && styles.nothing]}>{text || hint || '请选择'}</Text>
    {onPress && <Image source={icons.right} style={styles.arrow} />}
  </>
)

/** A field for which something is chosen by a tap anywhere on it. */
export const ChoiceCard = ({title, required, text, hint, fault, onPress}: TitleProps & ChoiceProps & FaultProps) => (
  <Card>
    <Pressable touch="row" accessibilityLabel={title} aria-valuetext={text} style={styles.field} onPress={onPress}>
      <Title title={title} required={required} />
      <View style={styles.choice}>
        <Chosen text={text} hint={hint} onPress={onPress} />
      </View>
      <Fault fault={fault} />
    </Pressable>
  </Card>
)

type OneProps = TitleProps &
  FaultProps &
  Pick<ChoiceProps, 'hint'> & {options: readonly string[]; chosen: string; change: (option: string) => void}

/** A field for one of several options. */
export function OneOf({options, chosen, change, ...card}: OneProps) {
  const pick = useOption()
  const choose = async () => {
    const option = await pick({title: card.title, options, chosen})
    if (option) change(option)
  }
  return <ChoiceCard {...card} text={chosen} onPress={choose} />
}

/** One of several choices in a field. */
export const ChoiceLine = ({caption, text, hint, onPress}: ChoiceProps & {caption: string}) => (
  <Pressable accessibilityLabel={caption} aria-valuetext={text} style={[styles.choice, styles.choiceLine]} onPress={onPress}>
    <Text style={styles.caption}>{`${caption}:`}</Text>
    <Chosen text={text} hint={hint} onPress={onPress} />
  </Pressable>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  field: {gap: scaleSize(16), paddingVertical: scaleSize(28), paddingHorizontal: scaleSize(32)},
  head: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(8)},
  star: {width: scaleSize(16), height: scaleSize(16)},
  title: {flex: 1, fontSize: scaleSize(30), fontWeight: 'bold', color: colours.title},
  fault: {fontSize: scaleSize(24), color: colours.fault},
  text: {minHeight: scaleSize(56), paddingVertical: 0, paddingHorizontal: 0, fontSize: scaleSize(30), color: colours.title},
  lines: {minHeight: scaleSize(132), textAlignVertical: 'top', lineHeight: scaleSize(44)},
  choice: {minHeight: scaleSize(56), flexDirection: 'row', alignItems: 'center', gap: scaleSize(12)},
  choiceLine: {minHeight: scaleSize(88), marginVertical: -scaleSize(8)},
  caption: {maxWidth: '60%', fontSize: scaleSize(30), color: colours.content},
  chosen: {flex: 1, fontSize: scaleSize(30), lineHeight: scaleSize(44), color: colours.title},
  nothing: {color: colours.tips},
  arrow: {width: scaleSize(32), height: scaleSize(32)},
})
