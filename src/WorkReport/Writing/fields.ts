import {isUploading, newAttachment, storedIn, type Attachment} from '../../files/uploads'
import type {Field, FieldRule} from '../../form/state'
import {recordsOf, textOf, wordOf} from '../../text/json'
import type {ReportFile, TemplateField} from '../records'

/** A kind of field, and how the template keeps its value. */
type ReportRule<Value = any> = FieldRule<Value, TemplateField> & {
  read: (record: TemplateField) => Value
  write: (value: Value, record: TemplateField) => Partial<TemplateField>
}

/** Without a way to fill it in here, a field holds nobody up. */
const fixed: ReportRule<string> = {
  empty: '',
  isMissing: () => false,
  read: ({fieldVal}) => wordOf(fieldVal),
  write: fieldVal => ({fieldVal}),
}
const text: ReportRule<string> = {...fixed, isMissing: value => value.trim() === ''}

/** The choices of a field, and the two ends of a span of time. Servers write null for what a field hasn't got. */
export const choicesOf = ({option}: TemplateField) =>
  (recordsOf(option) as NonNullable<typeof option>).map(one => ({...one, value: wordOf(one.value)})).filter(({value}) => value)
export const endsOf = ({dateList}: TemplateField) => recordsOf(dateList) as NonNullable<typeof dateList>

const checkbox: ReportRule<string[]> = {
  empty: [],
  // Values may hold blanks, so the text alone can't tell them apart; the marks may be older than the text.
  read(record) {
    const choices = choicesOf(record)
    const marked = choices.filter(({isSelct}) => isSelct).map(({value}) => value)
    const text = wordOf(record.fieldVal)
    if (marked.join(' ') === text) return marked
    return choices.map(({value}) => value).filter(value => ` ${text} `.includes(` ${value} `))
  },
  write: (chosen, record) => ({
    fieldVal: choicesOf(record)
      .filter(({value}) => chosen.includes(value))
      .map(({value}) => value)
      .join(' '),
    option: choicesOf(record).map(one => ({...one, isSelct: chosen.includes(one.value)})),
  }),
}

const datesection: ReportRule<string[]> = {
  empty: ['', ''],
  read: record => endsOf(record).map(({fieldVal}) => textOf(fieldVal)),
  write: (days, record) => ({dateList: endsOf(record).map((end, at) => ({...end, fieldVal: days[at] ?? ''}))}),
  isMissing: (days, {settings}) => endsOf(settings).some(({placeholderVal}, at) => !days[at] || days[at] === placeholderVal),
  fault: ([start = '', end = ''], {required}) => (required && start > end ? '开始时间不能大于结束时间' : undefined),
}

const upload: ReportRule<Attachment<ReportFile>[]> = {
  empty: [],
  read: ({fieldVal}) =>
    recordsOf(fieldVal).map(file => {
      const name = textOf(file.fileName) || textOf(file.name)
      const url = textOf(file.filePath) || textOf(file.url)
      return newAttachment(name, {...(file as ReportFile), fileName: name, name, filePath: url, url})
    }),
  write: files => ({fieldVal: storedIn(files)}),
  isPending: isUploading,
}

/** The kinds of field that a template can have. */
export const reportRules = {
  text,
  textarea: text,
  explain: text,
  number: text,
  money: text,
  radio: text,
  select: text,
  date: text,
  checkbox,
  datesection,
  upload,
  readOnly: fixed,
  origin: fixed,
  destination: fixed,
  unknown: fixed,
} satisfies Record<string, ReportRule>

export type Kind = keyof typeof reportRules
export type ReportField = Field<Kind, TemplateField>

const isKind = (type: unknown): type is Kind => typeof type === 'string' && Object.hasOwn(reportRules, type)

/** The fields of a template as it comes from the server. */
export const fieldsIn = (content: unknown): ReportField[] =>
  (recordsOf(content) as TemplateField[]).map(record => {
    const kind = isKind(record.type) ? record.type : 'unknown'
    return {
      id: record.fieldName,
      kind,
      title: textOf(record.titleVal),
      required: Boolean(record.required),
      initial: reportRules[kind].read(record),
      settings: record,
    }
  })

/** The template as it goes back: what nobody touched stays as it came. */
export const contentOf = (fields: readonly ReportField[], answers: Readonly<Record<string, unknown>>): TemplateField[] =>
  fields.map(({id, kind, settings}) => {
    const {write}: ReportRule = reportRules[kind]
    return Object.hasOwn(answers, id) ? {...settings, ...write(answers[id], settings)} : settings
  })
