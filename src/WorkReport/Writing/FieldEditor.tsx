import type {ComponentType} from 'react'
import {FileField} from '../../files/FileField'
import {ChoiceCard, ChoiceLine, FieldCard, OneOf, TextEditor} from '../../form/editors'
import {useFault, useValue} from '../../form/form'
import type {Places} from '../../form/places'
import {useOptions} from '../../office/options'
import {textOf} from '../../text/json'
import {useDay} from '../../ui/overlays/wheels'
import {BusinessFigures} from '../Components/BusinessFigures'
import {reportFiles} from '../files'
import {useDraft, type Draft} from './draft'
import {choicesOf, endsOf, type Kind, type ReportField} from './fields'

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
    <FieldCard title={field.title} required={field.required}>
      <TextEditor
        {...looks[field.kind]}
        ref={places.input(field.id)}
        label={field.title}
        value={value}
        change={typed => draft.answer(field, typed)}
        next={() => places.next(field.id, draft.form.now())}
      />
    </FieldCard>
  )
}

const optionsOf = ({settings}: ReportField): string[] => choicesOf(settings).map(({value}) => value)

const One = ({draft, field}: Props) => (
  <OneOf
    title={field.title}
    required={field.required}
    options={optionsOf(field)}
    chosen={useValue(draft.form, field)}
    change={option => draft.answer(field, option)}
  />
)

function Several({draft, field}: Props) {
  const pick = useOptions()
  const chosen: string[] = useValue(draft.form, field)
  const choose = async () => {
    const options = optionsOf(field)
    const ticked = await pick({options, chosen})
    if (ticked)
      draft.answer(
        field,
        options.filter(option => ticked.includes(option)),
      )
  }
  return <ChoiceCard title={field.title} required={field.required} text={chosen.join('、')} onPress={choose} />
}

/** `await pickDay(day, title)`: a day, or a month where the report is about one. */
function useFieldDay(draft: Draft) {
  const pickDay = useDay()
  const months = useDraft(draft, ({cycle}) => cycle === 3)
  return (day: string, title = '选择开始时间') => pickDay({title, day, from: '1970-01-01', months})
}

function Day({draft, field}: Props) {
  const pickDay = useFieldDay(draft)
  const value: string = useValue(draft.form, field)
  const choose = async () => {
    const day = await pickDay(value)
    if (day) draft.answer(field, day)
  }
  return <ChoiceCard title={field.title} required={field.required} text={value} onPress={choose} />
}

function Span({draft, field}: Props) {
  const pickDay = useFieldDay(draft)
  const days: string[] = useValue(draft.form, field)
  const choose = async (end: number) => {
    const day = await pickDay(days[end] ?? '', end === 1 ? '选择结束时间' : undefined)
    if (day)
      draft.answer(
        field,
        [0, 1].map(at => (at === end ? day : (days[at] ?? ''))),
      )
  }
  return (
    <FieldCard title={field.title} required={field.required}>
      {endsOf(field.settings).map(({titleVal}, end) => (
        <ChoiceLine key={end} caption={textOf(titleVal)} text={days[end] ?? ''} onPress={() => choose(end)} />
      ))}
    </FieldCard>
  )
}

function Files({draft, field}: Props) {
  const files = useValue(draft.form, field)
  return (
    <FieldCard title={field.title} required={field.required} fault={useFault(draft.form, field)}>
      <FileField
        source={reportFiles}
        label={field.title}
        files={files}
        change={next => draft.form.change(field, next)}
        add={picked => draft.attach(field, picked)}
      />
    </FieldCard>
  )
}

function Figures({draft, field}: Props) {
  const {cycle, period} = useDraft(draft, now => now)
  return (
    <FieldCard>
      <BusinessFigures title={field.title} businessId={field.settings.businessId ?? ''} cycle={cycle} period={period.shown} />
    </FieldCard>
  )
}

/** Can't be filled in here, so nobody is asked for it. */
const Fixed = ({field}: Props) => <ChoiceCard title={field.title} text="" />

const editors: Record<Kind, ComponentType<Props>> = {
  text: Words,
  textarea: Words,
  explain: Words,
  number: Words,
  money: Words,
  radio: One,
  select: One,
  checkbox: Several,
  date: Day,
  datesection: Span,
  upload: Files,
  readOnly: Figures,
  origin: Fixed,
  destination: Fixed,
  unknown: () => null,
}

/** A field of a report that is being written. */
export function FieldEditor(props: Props) {
  const Editor = editors[props.field.kind]
  return <Editor {...props} />
}
