import type {ComponentType} from 'react'
import {Alert, Linking, StyleSheet} from 'react-native'
import {FileField} from '../../files/FileField'
import {ChoiceCard, ChoiceLine, FieldCard, OneOf, TextEditor} from '../../form/editors'
import {useFault, useValue} from '../../form/form'
import type {Places} from '../../form/places'
import {valueOf} from '../../form/state'
import {useOptions} from '../../office/options'
import {textOf} from '../../text/json'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {useDay} from '../../ui/overlays/wheels'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {approvalFiles} from '../files'
import {addressOf, locationOf} from '../locations'
import type {Application} from './application'
import {applicationRules, cleanNumber, endingAt, optionsIn, startingAt, type ApplicationField, type Kind} from './fields'

type Props = {application: Application; field: ApplicationField; places: Places}

type Writing = {lines?: boolean; numeric?: boolean; read?: (typed: string) => string; shown?: (value: string) => string}

/** How the fields for texts differ, and how what was typed becomes their value. */
const texts: Partial<Record<Kind, Writing>> = {
  textarea: {lines: true},
  number: {numeric: true, read: cleanNumber},
  money: {numeric: true, read: cleanNumber},
  origin: {read: typed => typed && locationOf(typed), shown: addressOf},
  destination: {read: typed => typed && locationOf(typed), shown: addressOf},
}

const same = (text: string): string => text
const withTips: Kind[] = ['text', 'number']

function Words({application, field, places}: Props) {
  const {id, kind, title, required, settings} = field
  const value: string = useValue(application, field)
  const fault = useFault(application, field)
  const isChecked = withTips.includes(kind) && value !== ''
  const tip = isChecked ? applicationRules[kind as 'text'].fault?.(value, field) : undefined
  const {lines, numeric, read = same, shown = same} = texts[kind] ?? {}
  const most = Number.parseInt(String(settings.len ?? ''), 10) || undefined
  const text = shown(value)
  return (
    <FieldCard title={title} required={required} fault={tip ?? fault}>
      <TextEditor
        ref={places.input(id)}
        label={title}
        value={text}
        change={typed => application.answer(field, read(typed))}
        lines={lines}
        ends={lines}
        numeric={numeric}
        most={most}
        hint={settings.placeholderVal}
        next={lines ? undefined : () => places.next(id, application.now())}
      />
      {lines && most && <Text style={styles.count}>{`${text.length} / ${most}`}</Text>}
    </FieldCard>
  )
}

const optionsOf = ({settings: {option}}: Props['field']): string[] => (option ?? []).map(({value}) => value)

function useCard({application, field}: Props) {
  const {title, required, settings} = field
  return {title, required, hint: settings.placeholderVal, fault: useFault(application, field)}
}

function One(props: Props) {
  const {application, field} = props
  return (
    <OneOf
      {...useCard(props)}
      options={optionsOf(field)}
      chosen={useValue(application, field)}
      change={option => application.answer(field, option)}
    />
  )
}

function Several(props: Props) {
  const {application, field} = props
  const card = useCard(props)
  const pick = useOptions()
  const chosen: string = useValue(application, field)
  const choose = async () => {
    const options = optionsOf(field)
    const ticked = await pick({title: field.title, options, chosen: optionsIn(chosen, options)})
    if (ticked) application.answer(field, ticked.join(','))
  }
  return <ChoiceCard {...card} text={chosen} onPress={choose} />
}

const hasClock = ({settings: {dategs}}: Props['field']): boolean => dategs === 'yyyy-mm-dd hh:mm:ss'

function Day(props: Props) {
  const {application, field} = props
  const card = useCard(props)
  const pickDay = useDay()
  const value: string = useValue(application, field)
  const choose = async () => {
    const day = await pickDay({title: field.title, day: value, clock: hasClock(field)})
    if (day) application.answer(field, day)
  }
  return <ChoiceCard {...card} text={value} onPress={choose} />
}

const usualEnds = ['开始时间', '结束时间']

function Span({application, field}: Props) {
  const pickDay = useDay()
  const {toast} = useOverlays()
  const value: string = useValue(application, field)
  const [start = '', end = ''] = value.split(',')

  /** An end before the start is refused, and the wheels stand there for another one. */
  async function choose(isEnd: boolean): Promise<void> {
    const title = usualEnds[isEnd ? 1 : 0]!
    let day: string | undefined = isEnd ? end || start : start
    while (true) {
      day = await pickDay({title, day, clock: hasClock(field)})
      if (!day) return
      const range: string = valueOf(applicationRules, application.now(), field)
      const next = isEnd ? endingAt(range, day) : startingAt(range, day)
      if (next !== undefined) return application.answer(field, next)
      toast('请选择比开始时间以后的时间点')
    }
  }

  return (
    <FieldCard title={field.title} required={field.required} fault={useFault(application, field)}>
      {[start, end].map((day, at) => (
        <ChoiceLine
          key={at}
          caption={textOf(field.settings.dateList?.[at]?.titleVal) || usualEnds[at]!}
          text={day}
          hint={field.settings.placeholderVal}
          onPress={() => void choose(at === 1)}
        />
      ))}
    </FieldCard>
  )
}

const Files = ({application, field}: Props) => (
  <FieldCard fault={useFault(application, field)}>
    <FileField
      source={approvalFiles}
      title={field.title}
      required={field.required}
      files={useValue(application, field)}
      change={next => application.change(field, next)}
      add={picked => application.attach(field, picked, approvalFiles)}
    />
  </FieldCard>
)

/** Whether a phone can open it shows only by trying. An empty address throws at once. */
async function open(address: string): Promise<void> {
  try {
    await Linking.openURL(address)
  } catch {
    Alert.alert('提示', `Don't know how to open this URL: ${address}`)
  }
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

const editors: Record<Kind, ComponentType<Props>> = {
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
  unknown: () => null,
}

/** A field of an application that is being made. What only other programs fill in isn't shown. */
export function FieldEditor(props: Props) {
  const Editor = editors[props.field.kind]
  return <Editor {...props} />
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  count: {alignSelf: 'flex-end', fontSize: scaleSize(24), color: colours.content},
  link: {fontSize: scaleSize(30), color: colours.main},
  explanation: {fontSize: scaleSize(26), lineHeight: scaleSize(40), color: colours.content},
})
