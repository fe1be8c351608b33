import type {ComponentType} from 'react'
import {Alert, Linking, Pressable, StyleSheet} from 'react-native'
import {useStore} from 'zustand'
import {FileField} from '../../files/FileField'
import type {ChangeFiles} from '../../files/uploads'
import {ChoiceCard, ChoiceLine, FieldCard, TextEditor} from '../../form/editors'
import {useFault, useValue} from '../../form/form'
import type {Places} from '../../form/places'
import type {Field} from '../../form/state'
import {useOption, useOptions} from '../../office/options'
import {textOf} from '../../text/json'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useDay} from '../../ui/wheels'
import {approvalFiles} from '../files'
import {addressOf, placeOf} from '../places'
import type {AttachmentRecord} from '../records'
import {cleanNumber, endingAt, launchRules, optionsIn, startingAt} from './fields'
import type {Launch} from './launch'
import type {Widget} from './records'

type Props = {launch: Launch; field: Field<string, Widget>; places: Places}

/** How the fields for texts differ, and how what was typed becomes their value. */
const texts: Record<string, {lines?: boolean; numeric?: boolean; read?: (typed: string) => string; shown?: (value: string) => string}> = {
  textarea: {lines: true},
  number: {numeric: true, read: cleanNumber},
  money: {numeric: true, read: cleanNumber},
  origin: {read: typed => typed && placeOf(typed), shown: addressOf},
  destination: {read: typed => typed && placeOf(typed), shown: addressOf},
}

const same = (text: string): string => text
const withTips = ['text', 'number']

function Words({launch, field, places}: Props) {
  const {id, kind, title, required, settings} = field
  const value: string = useValue(launch, field)
  const fault = useFault(launch, field)
  const tip = withTips.includes(kind) && value !== '' ? launchRules[kind as 'text'].fault?.(value, field) : undefined
  const {lines, numeric, read = same, shown = same} = texts[kind] ?? {}
  const most = Number.parseInt(String(settings.len ?? ''), 10) || undefined
  const text = shown(value)
  return (
    <FieldCard title={title} required={required}>
      <TextEditor
        ref={places.input(id)}
        label={title}
        value={text}
        change={typed => launch.answer(field, read(typed))}
        lines={lines}
        ends={lines}
        numeric={numeric}
        most={most}
        hint={settings.placeholderVal}
        next={lines ? undefined : () => places.next(id, launch.now().fields.map(one => one.id))}
      />
      {lines && most && <Text style={styles.count}>{`${text.length} / ${most}`}</Text>}
      <Fault text={tip ?? fault} />
    </FieldCard>
  )
}

const Fault = ({text}: {text: string | undefined}) => (text ? <Text style={styles.fault}>{text}</Text> : null)

const optionsOf = ({settings: {option}}: Props['field']): string[] => (option ?? []).map(({value}) => value)

function One({launch, field}: Props) {
  const pick = useOption()
  const chosen: string = useValue(launch, field)
  const choose = async () => {
    const option = await pick({title: field.title, options: optionsOf(field), chosen})
    if (option) launch.answer(field, option)
  }
  return <ChoiceCard title={field.title} required={field.required} text={chosen} hint={field.settings.placeholderVal} onPress={choose} />
}

function Several({launch, field}: Props) {
  const pick = useOptions()
  const chosen: string = useValue(launch, field)
  const choose = async () => {
    const options = optionsOf(field)
    const ticked = await pick({title: field.title, options, chosen: optionsIn(chosen, options)})
    if (ticked) launch.answer(field, ticked.join(','))
  }
  return <ChoiceCard title={field.title} required={field.required} text={chosen} hint={field.settings.placeholderVal} onPress={choose} />
}

const hasClock = ({settings: {dategs}}: Props['field']): boolean => dategs === 'yyyy-mm-dd hh:mm:ss'

function Day({launch, field}: Props) {
  const pickDay = useDay()
  const value: string = useValue(launch, field)
  const choose = async () => {
    const day = await pickDay({title: field.title, day: value, clock: hasClock(field)})
    if (day) launch.answer(field, day)
  }
  return <ChoiceCard title={field.title} required={field.required} text={value} hint={field.settings.placeholderVal} onPress={choose} />
}

const usualEnds = ['开始时间', '结束时间']

function Span({launch, field}: Props) {
  const pickDay = useDay()
  const {toast} = useOverlays()
  const value: string = useValue(launch, field)
  const [start = '', end = ''] = value.split(',')

  async function choose(isEnd: boolean): Promise<void> {
    const title = usualEnds[isEnd ? 1 : 0]!
    const day = await pickDay({title, day: isEnd ? end || start : start, clock: hasClock(field)})
    if (!day) return
    launch.change(field, (range: string) => {
      const next = isEnd ? endingAt(range, day) : startingAt(range, day)
      if (next === undefined) toast('请选择比开始时间以后的时间点')
      return next ?? range
    })
  }

  return (
    <FieldCard title={field.title} required={field.required}>
      {[start, end].map((day, at) => (
        <ChoiceLine
          key={at}
          caption={textOf(field.settings.dateList?.[at]?.titleVal) || usualEnds[at]!}
          text={day}
          onPress={() => void choose(at === 1)}
        />
      ))}
    </FieldCard>
  )
}

function Files({launch, field}: Props) {
  const change: ChangeFiles<AttachmentRecord> = next => launch.change(field, next)
  return (
    <FieldCard>
      <FileField
        source={approvalFiles}
        title={field.title}
        required={field.required}
        files={useValue(launch, field)}
        change={change}
        add={picked => void approvalFiles.add(picked, change, launch.loseFile)}
      />
    </FieldCard>
  )
}

async function open(address: string): Promise<void> {
  const can = await Linking.canOpenURL(address).catch(() => false)
  if (can) await Linking.openURL(address).catch(() => undefined)
  else Alert.alert('提示', `Don't know how to open this URL: ${address}`)
}

const Link = ({field: {title, required, settings}}: Props) => (
  <FieldCard title={title} required={required}>
    <Pressable accessibilityRole="link" hitSlop={8} onPress={() => void open(settings.h5LinkUrl ?? '')}>
      <Text style={styles.link}>{settings.linkName}</Text>
    </Pressable>
  </FieldCard>
)

const Explanation = ({field: {title, settings}}: Props) => (
  <FieldCard title={title}>
    <Text style={styles.explanation}>{settings.chooseItem}</Text>
  </FieldCard>
)

const editors: Record<string, ComponentType<Props>> = {
  text: Words,
  textarea: Words,
  number: Words,
  money: Words,
  origin: Words,
  destination: Words,
  radio: One,
  select: One,
  checkbox: Several,
  date: Day,
  datesection: Span,
  upload: Files,
  link: Link,
  explain: Explanation,
}

/** A field of an application that is being made. What only other programs fill in isn't shown. */
export function LaunchField(props: Props) {
  const Editor = editors[props.field.kind]
  return Editor ? <Editor {...props} /> : null
}

/** The fields of a form; typing into one draws that one alone. */
export const useLaunchFields = ({store}: Launch) => useStore(store, ({fields}) => fields)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  count: {alignSelf: 'flex-end', fontSize: scaleSize(24), color: colours.tips},
  fault: {fontSize: scaleSize(24), color: '#F85757'},
  link: {fontSize: scaleSize(30), color: colours.main},
  explanation: {fontSize: scaleSize(26), lineHeight: scaleSize(40), color: colours.content},
})
