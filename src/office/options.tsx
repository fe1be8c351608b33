import {useState, type ReactNode} from 'react'
import {Image, ScrollView, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {useDrawer} from '../ui/overlays/drawers'
import {AnswerSheet} from '../ui/overlays/sheet'
import {Pressable} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'
import {Sheet} from './Sheet'

/** A text, or a record that is shown by its name. */
export type Option = string | {name: string}

const nameOf = (option: Option): string => (typeof option === 'string' ? option : option.name)

type One = {title: string; options: readonly Option[]; chosen?: string}

/** `await pickOption({title, options, chosen})`: the option that was tapped, also when it was chosen already. */
export function useOption() {
  const open = useDrawer<Option, [One]>((answer, {title, options, chosen}) => (
    <Sheet title={title} onClose={() => answer()}>
      <ScrollView keyboardShouldPersistTaps="handled">
        {options.map((option, at) => {
          const isChosen = nameOf(option) === chosen
          const mark = isChosen ? icons.radioOn : undefined
          return (
            <OptionRow key={at} role="radio" name={nameOf(option)} on={isChosen} mark={mark} onPress={() => answer(option)} />
          )
        })}
      </ScrollView>
    </Sheet>
  ))
  return <Some extends Option>(ask: {title: string; options: readonly Some[]; chosen?: string}) =>
    open(ask) as Promise<Some | undefined>
}

type Several = {
  /** without one, "取消" and "确定" stand over the options */
  title?: string
  options: readonly string[]
  chosen: readonly string[]
}

/** `await pickOptions({title, options, chosen})`: those that are ticked at the end, in the order in which they were. */
export function useOptions(): (ask: Several) => Promise<readonly string[] | undefined> {
  return useDrawer<readonly string[], [Several]>((answer, ask) => <Ticks {...ask} answer={answer} />)
}

function Ticks({title, options, chosen, answer}: Several & {answer: (chosen?: readonly string[]) => void}) {
  const [ticked, setTicked] = useState(chosen)
  const toggle = (option: string) =>
    setTicked(ticked.includes(option) ? ticked.filter(other => other !== option) : [...ticked, option])
  const confirm = () => answer(ticked)

  const rows = (
    <ScrollView keyboardShouldPersistTaps="handled">
      {options.map((option, at) => {
        const isTicked = ticked.includes(option)
        const mark = title ? (isTicked ? icons.boxOn : icons.boxOff) : isTicked ? icons.tickOn : icons.tickOff
        return <OptionRow key={at} role="checkbox" name={option} on={isTicked} mark={mark} onPress={() => toggle(option)} />
      })}
    </ScrollView>
  )
  if (title)
    return (
      <Sheet title={title} onClose={() => answer()} confirm={{onPress: confirm}}>
        {rows}
      </Sheet>
    )
  return (
    <PlainSheet cancel={() => answer()} confirm={confirm}>
      {rows}
    </PlainSheet>
  )
}

/** A list without a title, under "取消" and "确定". */
export const PlainSheet = ({children, ...answers}: {cancel: () => void; confirm: () => void; children: ReactNode}) => (
  <AnswerSheet {...answers}>
    <View style={styles.list}>{children}</View>
  </AnswerSheet>
)

type RowProps = {role: 'radio' | 'checkbox'; name: string; on: boolean; mark?: ImageSourcePropType; onPress: () => void}

export const OptionRow = ({role, name, on, mark, onPress}: RowProps) => (
  <Pressable accessibilityRole={role} accessibilityState={{checked: on}} style={styles.row} onPress={onPress}>
    <Text style={[styles.name, on && styles.on]} numberOfLines={2}>
      {name}
    </Text>
    {mark && <Image source={mark} style={styles.mark} />}
  </Pressable>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  row: {
    minHeight: scaleSize(96),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(24),
    paddingVertical: scaleSize(16),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  name: {flex: 1, fontSize: scaleSize(30), lineHeight: scaleSize(42), color: colours.title},
  on: {color: colours.main},
  mark: {width: scaleSize(40), height: scaleSize(40)},
  list: {flexShrink: 1, maxHeight: scaleSize(700), paddingHorizontal: scaleSize(52)},
})
