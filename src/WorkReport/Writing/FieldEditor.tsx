import type {ComponentType} from 'react'
import {StyleSheet, View} from 'react-native'
import {FileField} from '../../files/FileField'
import {ChoiceLine, FieldCard, TextEditor} from '../../form/editors'
import {useValue} from '../../form/form'
import type {Places} from '../../form/places'
import {useOption, useOptions} from '../../office/options'
import {Card} from '../../ui/Row'
import {officeDesign} from '../../ui/scale'
import {useDay} from '../../ui/wheels'
import {BusinessFigures} from '../BusinessFigures'
import {reportFiles} from '../files'
import {useDraft, type Draft} from './draft'
import type {Kind, ReportField} from './fields'

type Props = {draft: Draft; field: ReportField; places: Places}

/** How the fields for texts differ. */
const looks: Partial<Record<Kind, {lines?: boolean; numeric?: boolean; most?: number}>> = {
  text: {most: 40},
  textarea: {lines: true},
  explain: {lines: true},
  number: {numeric: true, most: 40},
  money: {numeric: true, most: 50},
}

function Words({draft, field, places}: Props) {
  const value: string = useValue(draft.form, field)
  return (
    <TextEditor
      {...looks[field.kind]}
      ref={places.input(field.id)}
      label={field.title}
      value={value}
      change={typed => draft.answer(field, typed)}
      next={() => places.next(field.id, draft.form.now().fields.map(({id}) => id))}
    />
  )
}

const optionsOf = ({settings: {option = []}}: ReportField): string[] => option.map(({value}) => value)

function One({draft, field}: Props) {
  const pick = useOption()
  const chosen: string = useValue(draft.form, field)
  const choose = async () => {
    const option = await pick({title: field.title, options: optionsOf(field), chosen})
    if (option) draft.answer(field, option)
  }
  return <ChoiceLine label={field.title} text={chosen} onPress={choose} />
}

function Several({draft, field}: Props) {
  const pick = useOptions()
  const chosen: string[] = useValue(draft.form, field)
  const choose = async () => {
    const options = optionsOf(field)
    const ticked = await pick({options, chosen})
    if (ticked) draft.answer(field, options.filter(option => ticked.includes(option)))
  }
  return <ChoiceLine label={field.title} text={chosen.join('、')} onPress={choose} />
}

/** `await pickDay(day)`: a day, or a month where the report is about one. */
function useFieldDay(draft: Draft) {
  const pickDay = useDay()
  const months = useDraft(draft, ({cycle}) => cycle === 3)
  return (day: string) => pickDay({title: '选择开始时间', day, from: '1970-01-01', months})
}

function Day({draft, field}: Props) {
  const pickDay = useFieldDay(draft)
  const value: string = useValue(draft.form, field)
  const choose = async () => {
    const day = await pickDay(value)
    if (day) draft.answer(field, day)
  }
  return <ChoiceLine label={field.title} text={value} onPress={choose} />
}

function Span({draft, field}: Props) {
  const pickDay = useFieldDay(draft)
  const days: string[] = useValue(draft.form, field)
  const choose = async (end: number) => {
    const day = await pickDay(days[end] ?? '')
    if (day) draft.answer(field, [0, 1].map(at => (at === end ? day : (days[at] ?? ''))))
  }
  return field.settings.dateList?.map(({titleVal}, end) => (
    <ChoiceLine key={end} label={titleVal} caption={`${titleVal}:`} text={days[end] ?? ''} onPress={() => choose(end)} />
  ))
}

function Files({draft, field}: Props) {
  const files = useValue(draft.form, field)
  return (
    <Card>
      <View style={styles.files}>
        <FileField
          source={reportFiles}
          title={field.title}
          required={field.required}
          files={files}
          change={next => draft.form.change(field, next)}
          add={picked => draft.attach(field, picked)}
        />
      </View>
    </Card>
  )
}

function Figures({draft, field}: Props) {
  const {cycle, period} = useDraft(draft, now => now)
  return (
    <Card>
      <View style={styles.files}>
        <BusinessFigures title={field.title} businessId={field.settings.businessId ?? ''} cycle={cycle} period={period.shown} />
      </View>
    </Card>
  )
}

/** Can't be filled in here. */
const Fixed = ({field}: Props) => <ChoiceLine label={field.title} text="" />

/** Each kind's editor. A card with the field's title stands around it, unless it has its own title. */
const editors: Record<Kind, {Editor: ComponentType<Props>; titled?: boolean}> = {
  text: {Editor: Words},
  textarea: {Editor: Words},
  explain: {Editor: Words},
  number: {Editor: Words},
  money: {Editor: Words},
  radio: {Editor: One},
  select: {Editor: One},
  checkbox: {Editor: Several},
  date: {Editor: Day},
  datesection: {Editor: Span},
  upload: {Editor: Files, titled: true},
  readOnly: {Editor: Figures, titled: true},
  origin: {Editor: Fixed},
  destination: {Editor: Fixed},
  unknown: {Editor: () => null, titled: true},
}

/** A field of a report that is being written. */
export function FieldEditor(props: Props) {
  const {field} = props
  const {Editor, titled} = editors[field.kind]
  const editor = <Editor {...props} />
  if (titled) return editor
  // Nobody is asked for what can't be filled in here.
  return (
    <FieldCard title={field.title} required={field.required && Editor !== Fixed}>
      {editor}
    </FieldCard>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({files: {paddingVertical: scaleSize(28), paddingHorizontal: scaleSize(32)}})
